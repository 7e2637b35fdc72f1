/*
 * Draws the lesson state of one child and animates what it has gained. `show` sets the power, the
 * countdown and the buttons, then hands over to `compare`, which measures the child against the
 * snapshot in `shown`. Gains rise as texts, and new levels are queued in `pendingLevels` for
 * `fillLevels` to play one after another. The buttons send their requests for the child in that
 * same snapshot.
 */
import { clock } from '../../../core/clock';
import { formatRewardResourceNum } from '../../../core/numbers';
import { phrase } from '../../../core/phrases';
import { GameData } from '../../../core/services';
import type { Node } from '../../../engine/node';
import { Picture } from '../../../engine/picture';
import { time } from '../../../engine/time';
import { type Attributes, attributeNames, attributeTypes } from '../../../game/attributes';
import { itemInfo } from '../../../game/items';
import { canPay, price } from '../../../parts/cost';
import { flyTexts } from '../../../ui/feedback/FlyText';
import { badge } from '../../../widgets/badge';
import { grid, group, label, row } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { countdown } from '../../../widgets/countdown';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import { progress } from '../../../widgets/progress';
import { several } from '../../../widgets/several';
import { AttributeLine } from '../AttributeLine';
import { powerBottle } from '../rules';
import type { ChildInfo } from './ChildInfo';

class PowerPip extends Picture {
  constructor() {
    super();
    this.setSize(38, 38);
  }
}

const action = { right: 24, bottom: 30, width: 360 };
const gainColor = '#FED10F';
/**
 * Phrase for each attribute kind. `compare` picks one by kind and passes the gain as its value.
 */
const gains = { 1: 'child_27', 2: 'child_28', 3: 'child_29', 4: 'child_30' } as const;
/**
 * Offset of the rising gains, where they cover neither the child's face nor the message about the player's
 * new power.
 */
const gainOffset = { x: -212, y: -70 };
const fillSeconds = 0.2;

const layout = group(
  {
    lab_lv: label('heading', '', { left: 24, top: 11, align: 'start' }),
    lab_total: label('heading', '', { right: 24, top: 11, align: 'end', maxWidth: 380 }),
    bar_exp: progress({ left: 26, right: 26, top: 58 }),
    lab_exp: label('overPicture', '', { centerX: 0, top: 57 }),
    node_learning: group(
      {
        grid_attribute: grid(
          {
            node_force: use(AttributeLine),
            node_intelligence: use(AttributeLine),
            node_politics: use(AttributeLine),
            node_charm: use(AttributeLine),
          },
          { columns: 2, gap: 6, left: 24, top: 98 },
        ),
        node_power: row(
          {
            lab_power: label('item', 'child_66'),
            list_power: several(PowerPip, { gap: 4 }),
            lab_countdown: countdown('body', { phrase: 'child_40' }),
          },
          { right: 24, bottom: 116, gap: 10 },
        ),
      },
      fillParent,
    ),
    lab_ready: label('item', 'child_74', { width: 600, lines: 3, centerX: 0, top: 134 }),
    btn_foster: button('child_47', action),
    btn_recover: button('', action),
    node_exam: group(
      { btn_exam: button('child_45', { width: 360 }), badge_exam: badge() },
      { ...action, height: 76 },
    ),
  },
  { width: 720, height: 360 },
);

/** A child's attributes, experience and lessons. */
export class LessonPanel extends piece(layout) {
  /**
   * The state last accepted by `compare`, and the baseline for the next gains. It is undefined
   * before the first `show`, when taps do nothing.
   */
  private shown: { childId: number; lev: number; attributes: Attributes } | undefined;
  /** Number of new levels for which the bar must still be filled. */
  private pendingLevels = 0;
  /**
   * Lets one loop at a time drive the bar. Levels that arrive meanwhile are added to
   * `pendingLevels`, which the running loop reads again before each round.
   */
  private isFilling = false;

  protected override taps = this.onTaps({
    btn_foster: () => this.shown && GameData.ChildProxy.requestFoster(this.shown.childId),
    btn_recover: () => this.shown && void GameData.ChildProxy.requestRecoverPower(this.shown.childId),
    btn_exam: () => this.shown && void GameData.ChildProxy.requestExam(this.shown.childId),
  });

  /** Shows a child. What it has gained since the last time rises from `figure`. */
  show(child: ChildInfo, figure: Node): void {
    const { ui } = this;
    const { power, canExam } = child;
    const { maxPower } = GameData.ChildProxy;
    // One pip per point of maximum power: power 2 of 3 gives true, true, false, so the used pips
    // stand at the end.
    ui.list_power.show(
      Array.from({ length: maxPower }, (_, at) => at < power),
      (pip, isLeft) => {
        pip.path = isLeft ? 'scene/nursery/power' : 'scene/nursery/powerUsed';
      },
    );
    ui.lab_countdown.active = power === 0;
    // `timeToNext` is a remaining time, while the countdown takes the moment at which it ends.
    ui.lab_countdown.show(clock.now() + child.stamina.timeToNext);
    ui.node_learning.active = !canExam;
    ui.lab_ready.active = canExam;
    // Foster, recover and exam share one place, so their conditions must exclude each other. With
    // power 2 the child can be fostered, with power 0 it can be recovered, and `canExam` replaces
    // both whatever the power is.
    ui.btn_foster.active = !canExam && power > 0;
    ui.btn_recover.active = !canExam && power === 0;
    // A single bottle is both the price in the caption and the amount tested by `canPay`, so the
    // two can't disagree.
    const bottle = itemInfo(powerBottle, 1);
    ui.btn_recover.caption.runs = [{ text: `${phrase('child_46')}  ` }, ...price(bottle, true)];
    ui.btn_recover.isReady = canPay([bottle]);
    ui.node_exam.active = canExam;
    if (canExam) ui.badge_exam.watch('ChildWillExam', { child_id: child.child_id });
    // The attributes of a new level are unknown until the server has sent them.
    const isOther = this.shown?.childId !== child.child_id;
    // For a child already shown, skipping `compare` leaves the old level and attributes in
    // `shown`. The next comparison then covers the whole gain of the new level. Another child is
    // compared at once, because the buttons need its id.
    if (isOther || !child.willLevelUp) this.compare(child, figure);
  }

  private compare(child: ChildInfo, figure: Node): void {
    const { ui, shown } = this;
    const { child_id: childId, lev, base_attribute: attributes } = child;
    const isSame = shown?.childId === childId;
    // Only the field is replaced. The local `shown` still holds the previous snapshot, from which
    // the gains below are worked out.
    this.shown = { childId, lev, attributes };
    ui.lab_lv.say('child_8', [lev, child.max_lev]);
    ui.lab_total.say('child_9', [formatRewardResourceNum(child.attributeValue)]);
    // The order must match `attributeTypes`, since lines and kinds are paired by index.
    const lines = [ui.node_force, ui.node_intelligence, ui.node_politics, ui.node_charm];
    for (const [at, kind] of attributeTypes.entries()) lines[at]!.show(kind, attributes);
    if (!isSame) {
      this.pendingLevels = 0;
      // Zero seconds make the bar jump: sliding there from another child's experience would look
      // like a gain.
      this.fill(child, 0);
      return;
    }
    // Force rising from 10 to 14 yields its phrase with the value 4. An unchanged or lower
    // attribute yields an empty list, which `flatMap` drops.
    const news = attributeTypes.flatMap((kind) => {
      const name = attributeNames[kind];
      const gain = attributes[name] - shown.attributes[name];
      return gain > 0 ? [[gains[kind], [gain]] as const] : [];
    });
    void flyTexts(news, { from: figure, offset: gainOffset, color: gainColor });
    // At the highest level, the bar stays full.
    this.pendingLevels += lev - shown.lev - Number(lev > shown.lev && child.canExam);
    // Going from level 3 to 5 queues 2 fills, or 1 if the child can now take its exam, because the
    // closing `fill` then shows the full bar itself. With nothing queued, only that closing `fill`
    // runs.
    void this.fillLevels();
  }

  private fill(child: ChildInfo, seconds = fillSeconds): void {
    const { bar_exp: bar, lab_exp: caption } = this.ui;
    const need = GameData.ChildProxy.getRequireExp(child.lev);
    // A child ready for its exam gets a full bar whatever its experience is; otherwise the bar
    // shows experience against the need of its current level.
    if (child.canExam) {
      caption.say('child_25');
      bar.show(1, 1, seconds);
    } else {
      caption.say('child_26', [child.exp, need]);
      bar.show(child.exp, need, seconds);
    }
  }

  /** Fills the bar once for each new level, then up to the current experience. */
  private async fillLevels(): Promise<void> {
    if (this.isFilling) return;
    this.isFilling = true;
    const { bar_exp: bar } = this.ui;
    while (this.pendingLevels > 0) {
      bar.show(1, 1, fillSeconds);
      // Lasts as long as the fill. Without it the bar would be emptied in the same turn and the
      // fill would never be seen.
      await time.wait(fillSeconds, this.scope);
      this.pendingLevels--;
      // Emptied without animation, so that the next fill starts from zero.
      bar.show(0, 1, 0);
    }
    this.isFilling = false;
    // Looked up again because the selection or the experience may have changed during the waits.
    // If no child is found, the bar is left as it is.
    const child = GameData.ChildProxy.getChildInfo(this.shown?.childId ?? 0);
    if (child) this.fill(child);
  }
}

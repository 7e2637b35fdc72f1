/*
 * Shows the lords of one hall, one at a time, and takes the player's daily bow. Two identical
 * figures take turns: page says which lord is visible, isOnNew which figure shows it, and a turn
 * fills the hidden figure before sliding it in. The lords are read afresh from ImperialProxy on
 * each use, because titles expire while the screen is open, so refresh first brings page back into
 * range. A hall without lords shows a vacancy sign instead, and the bow stays possible there.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { play } from '../../../engine/clips';
import { parallel, run, to, wait } from '../../../engine/motion';
import { time } from '../../../engine/time';
import { itemAndResourceIcon, titlePath } from '../../../game/paths';
import { playerFigure } from '../../../parts/PlayerFigure';
import { fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { bubble } from '../../../widgets/bubble';
import { column, group, label, picture, row, skin } from '../../../widgets/build';
import { button, pictureButton } from '../../../widgets/button';
import { appear } from '../../../widgets/clips';
import { halo } from '../../../widgets/halo';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import { tapArea } from '../../../widgets/tapArea';
import type { Lord } from './ImperialProxy';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_ImperialPlayer: { player_data: Lord; title_id: number };
  }
}

const lordLayout = group(
  {
    MemberBody: playerFigure('large', { width: 252, centerX: 0, top: 0 }),
    node_name: column(
      {
        img_name: skin('namePlate', fillParent),
        lab_name: label('plate', '', { maxWidth: 440 }),
        lab_popularity: label('noteOnLacquer', '', { maxWidth: 380 }),
      },
      { centerX: 0, top: 742, padding: [32, 8] },
    ),
    node_reply: bubble(
      { lab_reply: label('story', 'Imperial_24', { width: 500, lines: 0 }) },
      { speaker: 'above', x: 0, y: 196, anchor: [0.5, 1], padding: [32, 18], hidden: true },
    ),
  },
  { width: 400, height: 830 },
);

const replyTime = 5;

class HallLord extends piece(lordLayout) {
  show({ member_id: memberId, title, name, hot }: Lord): void {
    // A lord without title data is drawn with title id 0.
    this.ui.MemberBody.show({ memberId, titleId: title?.data?.title_id ?? 0 });
    this.ui.lab_name.say('Imperial_7', { name, num: title?.server_id ?? 0 });
    this.ui.lab_popularity.say('Imperial_6', { num: hot });
  }

  /** Thanks the player for a bow. */
  reply(): void {
    const { node_reply } = this.ui;
    void play(node_reply, appear);
    node_reply.active = true;
    // The timer belongs to this figure's scope and hides the bubble again after five seconds.
    time.after(replyTime, () => Object.assign(node_reply, { active: false }), this.scope);
  }
}

/**
 * Both figures must share this box, since they replace each other in the same spot. Only their
 * centerX differs.
 */
const stand = { width: 400, height: 830, top: 222 };

const layout = fullScreen(
  'QVImperialRoom',
  { title: '', background: 'scene/throne' },
  {
    img_light: halo({ size: 300, centerX: 0, top: 106 }),
    node_old: group({ lord_old: use(HallLord), btn_old: tapArea(fillParent) }, { ...stand, centerX: 0 }),
    node_new: group({ lord_new: use(HallLord), btn_new: tapArea(fillParent) }, { ...stand, centerX: 900 }),
    img_title: picture('', { centerX: 0, top: 124 }),
    node_free: column(
      {
        img_vacantTitle: picture(),
        node_vacant: column(
          {
            img_vacant: skin('namePlate', fillParent),
            lab_free: label('title', 'Imperial_8', { maxWidth: 360 }),
          },
          { padding: [40, 12] },
        ),
      },
      { centerX: 0, top: 420, gap: 16, hidden: true },
    ),
    btn_left: pictureButton('skin/arrowBack', { left: 16, top: 560 }),
    btn_right: pictureButton('skin/arrow', { right: 16, top: 560 }),
    node_wage: group(
      {
        img_footer: skin('footer', fillParent),
        node_rank: column(
          {
            txt_position: label('noteOnLacquer', '', { maxWidth: 380, align: 'start' }),
            node_pay: row(
              {
                txt_wage: label('numberOnLacquer', '', { maxWidth: 330, align: 'start' }),
                img_wage: picture('', { size: [40, 40] }),
              },
              { gap: 8 },
            ),
          },
          { left: 28, top: 28, gap: 8, across: 'start' },
        ),
        btn_bow: button('Imperial_9', { right: 24, top: 30, width: 260 }),
        node_bowed: row(
          {
            img_tick: picture('icon/check', { size: [40, 40], tint: 0x8cc7ae }),
            lab_paid: label('numberOnLacquer', 'cabinet_51', { maxWidth: 200 }),
          },
          { right: 40, top: 48, gap: 10, hidden: true },
        ),
        lab_hint: label('noteOnLacquer', 'Imperial_10', { centerX: 0, bottom: 16, width: 660 }),
      },
      { left: 0, right: 0, bottom: 0, height: 174 },
    ),
  },
);

/**
 * The way equals the centerX of 900 at which node_new is laid out, so a figure that has slid out
 * rests as far from the centre as one that hasn't been used yet.
 */
const slide = { way: 900, seconds: 0.2 };

export class QVImperialRoom extends view('UI_ImperialRoom', layout) {
  static prepare(): Promise<boolean> {
    return GameData.ImperialProxy.requestLords();
  }

  /** Index of the visible lord, and which of the two figures shows it. */
  private page = 0;
  private isOnNew = false;
  /**
   * Locks turning while the figures move, and keeps refresh from writing to them meanwhile.
   */
  private isSliding = false;

  /**
   * The new day is listed because it makes the bow possible again, which has to bring the button
   * back.
   */
  protected override changesWith = ['S2C_GLOBAL_PALACE_RET', 'S2C_USER_PALACE_RET', 'NEW_DAY_COME'] as const;
  protected override taps = this.onTaps({
    btn_left: () => this.turn(-1),
    btn_right: () => this.turn(1),
    btn_old: () => this.openLord(),
    btn_new: () => this.openLord(),
    btn_bow: () => this.bow(),
  });

  override start(): void {
    // Titles can expire at any time.
    time.every(1, this.changed, this.scope);
  }

  private get title(): number {
    return this.params.roomInfo.title_id;
  }
  private get lords(): readonly Lord[] {
    return GameData.ImperialProxy.lordsOf(this.title);
  }

  /**
   * Tells the two figures apart by their present role. The result is a snapshot: it doesn't follow
   * a later change of isOnNew.
   */
  private figures() {
    const { node_old, lord_old, node_new, lord_new } = this.ui;
    const old = { node: node_old, lord: lord_old };
    const next = { node: node_new, lord: lord_new };
    return this.isOnNew ? { seen: next, hidden: old } : { seen: old, hidden: next };
  }

  override refresh(): void {
    const { ui, lords, title } = this;
    const { ImperialProxy, LevelProxy, TitleProxy } = GameData;
    const icon = TitleProxy.getTitleInfo(title)?.icon ?? '';
    // If the lord on page 1 is dropped and one lord remains, min(1, 0) gives page 0. For an empty
    // hall the upper bound is -1, so the outer max is needed to keep page at 0, where the lookup
    // finds no lord and the vacancy sign appears.
    this.page = Math.max(0, Math.min(this.page, lords.length - 1));
    const lord = lords[this.page];
    ui.lab_title.text = this.params.roomInfo.name;
    ui.img_title.path = titlePath(icon);
    ui.img_vacantTitle.path = titlePath(icon);
    ui.img_title.active = lord !== undefined;
    ui.node_free.active = lord === undefined;
    for (const node of [ui.node_old, ui.node_new]) node.active = lord !== undefined;
    for (const arrow of [ui.btn_left, ui.btn_right]) arrow.active = lords.length > 1;
    // During a slide the incoming figure already has its lord from turn. Changes that arrive
    // meanwhile are picked up by the next refresh after it, at most about a second later.
    if (lord && !this.isSliding) this.figures().seen.lord.show(lord);
    // A worn title takes precedence over the rank, which is the fallback when there is none.
    ui.txt_position.say('Imperial_3', { num: ImperialProxy.wornTitle ?? LevelProxy.getCurLvConfig().name });
    ui.txt_wage.say('Imperial_4', { num: ImperialProxy.wage.amount });
    ui.img_wage.path = itemAndResourceIcon(ImperialProxy.wage.id);
    // The button and the tick exclude each other, and depend only on the day's bow, not on whether
    // the hall has a lord.
    ui.btn_bow.active = ImperialProxy.canBow;
    ui.node_bowed.active = !ImperialProxy.canBow;
  }

  /** Slides the next lord in from one side, and the current one out. */
  private async turn(way: 1 | -1): Promise<void> {
    const { lords } = this;
    if (this.isSliding || lords.length < 2) return;
    // The roles have to be taken before isOnNew flips below, or the two figures would be swapped
    // and the visible one would jump.
    const { seen, hidden } = this.figures();
    this.isSliding = true;
    // Adding the length keeps the remainder from going negative. With three lords, going back from
    // page 0 gives (0 - 1 + 3) % 3 = 2, and going on from page 2 gives 4 % 3, which comes to 1
    // only after a full turn to 0 first.
    this.page = (this.page + way + lords.length) % lords.length;
    this.isOnNew = !this.isOnNew;
    hidden.lord.show(lords[this.page]!);
    // The hidden figure is put on the side opposite to where the visible one leaves. For a way of
    // 1 it starts at -900 and moves to 0, while the other goes from 0 to 900; a way of -1 mirrors
    // this.
    hidden.node.x = -slide.way * way;
    const slideOut = to(seen.node, slide.seconds, { x: slide.way * way });
    const slideIn = to(hidden.node, slide.seconds, { x: 0 });
    await run(this.scope, parallel(slideOut, slideIn), wait(0.1));
    this.isSliding = false;
  }

  private openLord(): void {
    const player_data = this.lords[this.page];
    // An empty hall has no lord on page 0, so a tap opens nothing.
    if (player_data) ports.open('UI_ImperialPlayer', { player_data, title_id: this.title });
  }

  private async bow(): Promise<void> {
    const { ImperialProxy } = GameData;
    // Read before the request, so that the items that fly are the wage that was on display at the
    // tap.
    const { wage } = ImperialProxy;
    // In an empty hall the lord passed here is undefined. Without a successful result nothing
    // flies and no lord answers.
    if (!(await this.whileValid(ImperialProxy.bow(this.title, this.lords[this.page])))) return;
    ports.flyItems([wage], this.ui.btn_bow);
    // Only a hall with lords has someone to give thanks; the bow itself has been paid either way.
    if (this.lords.length > 0) this.figures().seen.lord.reply();
    this.refresh();
  }
}

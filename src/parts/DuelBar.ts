/*
 * Draws the head of a duel: the player on the left, the opponent mirrored on the right, each with
 * portrait, name, soldier bar and force. `layout` declares the whole tree, and its named parts
 * become reachable through `ui`. Control comes in two steps: `show` fills in texts and pictures
 * and stores the starting armies in `full`, then `count` moves the numbers and bars to what is
 * left, measured against `full`. So `show` has to come before `count`, and by itself it leaves the
 * soldier displays untouched.
 */
import { formatBriefly } from '../core/numbers';
import { GameData } from '../core/services';
import { Node } from '../engine/node';
import type { ChapterSection } from '../features/campaign/ChapterProxy';
import type { Armies } from '../features/campaign/meeting';
import { chapterBossHead } from '../game/paths';
import { addTip } from '../ui/feedback/Tip';
import { clip, column, group, label, picture, row, skin } from '../widgets/build';
import { counter } from '../widgets/counter';
import { fill, fillParent, type Named, type Part, type Parts, type Place, place } from '../widgets/part';
import { piece } from '../widgets/piece';
import { progress } from '../widgets/progress';
import { playerFigure } from './PlayerFigure';

/** A portrait in the frame of its side. */
const portrait = <P extends Parts>(who: P, quality: number, where: Place): Part<Node, Named<P>> => ({
  // Hands `found` on only for the parts in `who`, so that those inside a portrait, such as
  // `img_monster`, end up in `ui` of the bar. The ground and the frame are made with an empty
  // callback and can't be reached by name.
  make: (found) => {
    // `where` is spread last, so it can replace any of these defaults; the layout uses it for
    // `left: 12` and `right: 12`.
    const node = place(new Node(), { width: 136, height: 152, top: 14, ...where });
    const ground = picture(`image/vamdo/peeragebg/peerageBg_${quality}`, {
      centerX: 0,
      top: 0,
      size: [136, 170],
    });
    // Insets of 3 turn the 136 by 152 box into a window of 130 by 146, which hides the lower part
    // of the 170 high ground. The frame is added after the clip, to lie over its edge.
    const inner = { left: 3, right: 3, top: 3, bottom: 3, shape: { radius: 10 } };
    const face = clip({ ground }, inner).make(() => {});
    fill(face, who, found);
    node.add(face);
    node.add(skin(`frame-${quality}`, fillParent).make(() => {}));
    return node;
  },
});

const sign = picture('icon/sword', { size: [26, 26], tint: 0xe0be92 });
/**
 * Leaves 4 on each side of the 166 wide army bar: (166 - 158) / 2.
 */
const middle: Place = { centerX: 0, centerY: 0, width: 158 };
/** A bar with the number of soldiers. */
const army = <P extends Parts>(parts: P): Part<Node, Named<P>> => group(parts, { width: 166, height: 28 });

const layout = group(
  {
    img_bar: skin('bar', fillParent),
    node_player: column(
      {
        lab_playerName: label('itemOnColor', '', { maxWidth: 200 }),
        lab_playerLv: label('noteOnLacquer', '', { maxWidth: 170 }),
        node_playerSoldiers: army({
          progress_player: progress({ kind: 'ours', width: 166 }),
          lab_playerSoldier: counter('overPicture', { ...middle, format: formatBriefly }),
        }),
        node_playerForce: row(
          { img_playerFight: sign, lab_playerFight: label('noteOnLacquer', '', { maxWidth: 134 }) },
          { gap: 4 },
        ),
      },
      { left: 160, top: 10, gap: 3, across: 'start' },
    ),
    node_enemy: column(
      {
        lab_monsterName: label('itemOnColor', '', { maxWidth: 200 }),
        lab_monsterLv: label('noteOnLacquer', 'item_3', { maxWidth: 170 }),
        node_monsterSoldiers: army({
          progress_monster: progress({ kind: 'foe', width: 166, flipped: true }),
          lab_monsterSoldier: counter('overPicture', { ...middle, format: formatBriefly }),
        }),
        node_enemyForce: row(
          { lab_monsterFight: label('noteOnLacquer', '', { maxWidth: 134 }), img_monsterFight: sign },
          { gap: 4 },
        ),
      },
      { right: 160, top: 10, gap: 3, across: 'end' },
    ),
    node_us: portrait({ MemberSmallBody: playerFigure('small', { width: 150, centerX: 0, top: 8 }) }, 2, {
      left: 12,
    }),
    node_foe: portrait({ img_monster: picture('', { size: [150, 188], centerX: 0, top: 6 }) }, 6, {
      right: 12,
    }),
    img_vs: group(
      {
        img_disc: picture('skin/menuDiscActive', { size: [64, 64], centerX: 0, centerY: 0 }),
        img_swords: picture('icon/fight', { size: [40, 40], tint: 0xfff3d6, centerX: 0, centerY: 0 }),
      },
      { width: 64, height: 64, centerX: 0, top: 58 },
    ),
    node_title: row(
      { img_plate: skin('plateSmall', fillParent), lab_name: label('plate', '', { maxWidth: 460 }) },
      { centerX: 0, bottom: -28, height: 52, padding: [52, 0] },
    ),
  },
  { width: 720, height: 176 },
);

/** The two opponents, with their remaining soldiers. */
export class DuelBar extends piece(layout) {
  /**
   * Soldiers at the start of the duel, against which the bars are measured. Both are 0 until
   * `show` runs.
   */
  private full: Armies = { ours: 0, foes: 0 };

  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    addTip(ui.node_playerForce, 'tip_1');
    addTip(ui.node_enemyForce, 'tip_1');
  }

  show(title: string, { icon, name, force }: ChapterSection, full: Armies): void {
    const { ui } = this;
    const { userInfo } = GameData.UserProxy;
    this.full = full;
    ui.lab_name.text = title;
    ui.MemberSmallBody.show();
    ui.lab_playerName.text = userInfo.name;
    ui.lab_playerLv.text = GameData.LevelProxy.getCurLvConfig().name;
    ui.lab_playerFight.say('chapter_1', { num: formatBriefly(userInfo.force) });
    ui.img_monster.path = chapterBossHead(icon);
    ui.lab_monsterName.text = name;
    ui.lab_monsterFight.say('chapter_1', { num: formatBriefly(force) });
  }

  /** Counts to the remaining soldiers within `seconds`. */
  count({ ours, foes }: Armies, seconds = 0): void {
    const { ui, full } = this;
    ui.lab_playerSoldier.show(ours, { seconds });
    ui.lab_monsterSoldier.show(foes, { seconds });
    // The bars need the starting size as well: with 2000 soldiers at first and 500 left, the bar
    // goes to 500 of 2000, a quarter. Bars and counters get the same `seconds`, to arrive
    // together.
    ui.progress_player.show(ours, full.ours, seconds);
    ui.progress_monster.show(foes, full.foes, seconds);
  }
}

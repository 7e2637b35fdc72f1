/*
 * Lists the demons and chests that the alliance has found, split by a tab into those left and
 * those done with. The proxy holds the finds and the direction of sorting. A refresh filters and
 * sorts them, fills the rows and ties each row's button to the monster it now shows. A tap on that
 * button requests the monster and then opens the screen that fits its kind.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { sortBy } from '../../core/sort';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tabs } from '../../widgets/tabs';
import type { Monster } from './DemonQueenProxy';
import { gainsOf, shareOf } from './looks';
import { MonsterFace } from './MonsterFace';
import { eventSettings, isChest, isLeft } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DemonQueenPool: object;
  }
}

/**
 * Texts start at 136 in a row 608 wide. With at most 320 they end at 456, just before the button,
 * which begins at 464.
 */
const words = { align: 'start', maxWidth: 320 } as const;
/**
 * These lines appear only when a find is done and the button is hidden, so they can run on to 594.
 */
const longWords = { ...words, maxWidth: 458, lines: 2 } as const;

/** Rows with more text are higher. */
const minHeight = 148;

const find = group(
  {
    img_row: skin('row', fillParent),
    node_face: use(MonsterFace, { left: 10, top: 16 }),
    node_words: column(
      {
        lab_name: label('item', '', words),
        bar_hp: progress({ kind: 'foe', height: 14, width: 310 }),
        lab_finder: label('note', '', words),
        lab_killer: label('note', '', longWords),
        lab_reward: label('note', '', longWords),
      },
      { left: 136, centerY: 0, gap: 8, across: 'start' },
    ),
    btn_go: button('demonqueen_50', { small: true, right: 10, centerY: 0, width: 134 }),
  },
  { width: 608, height: minHeight },
);

/** A monster found by the alliance. */
class FindRow extends piece(find) {
  /**
   * Two questions decide the look: chest or demon, and left or done. Only a demon that is left
   * shows its health, as a share in the name and as a bar.
   */
  show(monster: Monster): void {
    const { ui } = this;
    const { kind, finder, killer, drop } = monster;
    const isBox = isChest(kind);
    const isOpen = isLeft(kind, monster);
    ui.node_face.show(kind);
    if (isBox || !isOpen) ui.lab_name.text = kind.name;
    else ui.lab_name.say('demonqueen_30', [kind.name, shareOf(monster)]);
    ui.bar_hp.active = isOpen && !isBox;
    ui.bar_hp.show(monster.hp, kind.hp);
    ui.lab_finder.say('demonqueen_31', [finder]);
    for (const node of [ui.lab_killer, ui.lab_reward]) node.active = !isOpen;
    ui.lab_killer.say('demonqueen_32', [killer.name]);
    // This can only switch the line off. A finished chest without a drop loses it, while a
    // finished demon keeps it, as there are still score and points to tell.
    ui.lab_reward.active &&= drop !== undefined || !isBox;
    const gain = gainsOf(monster);
    if (drop) {
      // The order matters to the phrase: score, points, item name, amount.
      const found = [...gain, GameData.ItemProxy.getItemName(drop.id), drop.amount];
      ui.lab_reward.say(isBox ? 'demonqueen_33' : 'demonqueen_34', found);
    } else ui.lab_reward.say('demonqueen_44', gain);
    ui.btn_go.active = isOpen;
    ui.btn_go.say(isBox ? 'demonqueen_22' : 'demonqueen_50');
    // This must come last, as the column's height depends on the texts and hidden nodes set above.
    // A column of 110 gives 138 and is raised to the minimum of 148; one of 150 gives 178.
    this.height = Math.max(minHeight, ui.node_words.height + 28);
  }
}

const layout = dialog(
  'DemonQueenPool',
  { title: 'demonqueen_13', gap: 16 },
  {
    tab_pool: tabs(['demonqueen_47', 'demonqueen_48'], { width: 608, height: 60 }),
    list_find: list(FindRow, {
      width: 608,
      height: 760,
      gap: 10,
      measured: true,
      fadesInto: 'panel',
      empty: 'activity_77',
    }),
    node_foot: group(
      {
        lab_count: label('item', '', { left: 8, centerY: 0, align: 'start', maxWidth: 380 }),
        btn_sort: button('demonqueen_59', { kind: 'quiet', small: true, right: 0, centerY: 0, width: 190 }),
      },
      { width: 608, height: 64 },
    ),
  },
);

/** The finds of the alliance: those that are left, and those that were beaten. */
export class DemonQueenPool extends view('UI_DemonQueenPool', layout) {
  protected override changesWith = ['DemonQueenChange'] as const;
  protected override taps = this.onTaps({
    btn_sort: () => {
      // The direction switches between 1 and -1 and is kept in the proxy, not in this window. The
      // refresh is called directly to show the new order at once.
      GameData.DemonQueenProxy.poolSortType *= -1;
      this.refresh();
    },
  });

  protected override onLoad(): void {
    super.onLoad();
    // The rows of the new tab are filled in first and then scrolled to the top, so the position in
    // the other tab does not carry over.
    this.ui.tab_pool.onSelect = () => {
      this.refresh();
      this.ui.list_find.scrollTo({ y: 0 });
    };
  }

  override refresh(): void {
    const { ui } = this;
    const { pool, poolSortType } = GameData.DemonQueenProxy;
    const showsLeft = ui.tab_pool.selected === 0;
    // One comparison serves both tabs: the first keeps the finds for which the check is true, the
    // second those for which it is false.
    const finds = pool.filter((each) => isLeft(each.kind, each) === showsLeft);
    // The factor reverses the order without a second way of sorting: ids 3 and 8 become -3 and -8,
    // which swaps them.
    const sorted = sortBy(finds, ({ kind }) => kind.id * poolSortType);
    ui.list_find.show(sorted, (cell, monster) => {
      cell.show(monster);
      // Set at each fill, so that the button acts on the monster now in the row and not on an
      // earlier one.
      cell.ui.btn_go.onTap = () => void this.openFind(monster);
    });
    // The limit applies to finds that are left, so the count is hidden on the other tab.
    ui.lab_count.active = showsLeft;
    ui.lab_count.say('demonqueen_29', [finds.length, eventSettings().poolLimit]);
    ui.btn_sort.say(poolSortType === 1 ? 'demonqueen_59' : 'demonqueen_58');
  }

  /**
   * A chest goes to the find window, because that is where it is opened; a demon from the list
   * skips that window and goes straight to the battle. If the request fails, the pool stays in
   * front.
   */
  private async openFind(monster: Monster): Promise<void> {
    if (!(await this.whileValid(GameData.DemonQueenProxy.requestMonster(monster.id)))) return;
    ports.open(isChest(monster.kind) ? 'UI_DemonQueenFind' : 'UI_DemonQueenBattle', { monster });
  }
}

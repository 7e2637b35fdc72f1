/*
 * Lists the held items that can be used on heroes and uses one when its cell is tapped. `refresh`
 * gets a filtered and sorted list of ids from `gifts`, shows its length, and lets each cell look
 * up name, text and amount by id. The target is the panel's `heroID`, which a tap reads at that
 * moment.
 */
import { GameData } from '../../../core/services';
import { descending, sortBy } from '../../../core/sort';
import type { GainName } from '../../../game/gains';
import { itemBox } from '../../../parts/itemBox';
import { column, group, label, skin } from '../../../widgets/build';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';

const cellLayout = group(
  {
    img_row: skin('row', fillParent),
    box_item: itemBox(92, { left: 12, centerY: 0 }),
    node_words: column(
      {
        lab_name: label('item', '', { width: 206, lines: 2, height: 56, align: 'start' }),
        lab_desc: label('note', '', { width: 206, lines: 3, align: 'start' }),
      },
      { left: 116, centerY: 0 },
    ),
  },
  { width: 334, height: 152 },
);

class GiftCell extends piece(cellLayout) {
  show(id: number): void {
    const { ItemProxy } = GameData;
    const { name = '', explain = '' } = ItemProxy.getItemTemplate(id) ?? {};
    this.ui.lab_name.text = name;
    this.ui.lab_desc.text = explain;
    this.ui.box_item.setItem({ id, amount: ItemProxy.getItemCount(id) });
  }
}

/** Use types of items for one hero, and for all heroes. */
const forHeroes = [1, 3];
/**
 * Gains outside these four don't count towards an item's strength in the sorting below.
 */
const attributes: readonly GainName[] = ['force', 'brains', 'politics', 'charm'];

/** Returns the owned gifts, the strongest medicine first. */
function gifts(): number[] {
  const { ItemProxy } = GameData;
  const held = [...ItemProxy.itemInfos].flatMap(([id, count]) => {
    // An amount of zero or a missing template drops the item here, before its use type is read.
    const item = count > 0 ? ItemProxy.getItemTemplate(id) : undefined;
    return item && forHeroes.includes(item.use_type) ? [item] : [];
  });
  // Strength starts from `hero_random` and adds the matching gains: 5 with a force gain of 10
  // makes 15. Equal strengths fall back to the item id, which keeps the order stable between
  // refreshes.
  const sorted = sortBy(
    held,
    descending(({ hero_random, gains }) =>
      gains.reduce((sum, { gain, amount }) => sum + (attributes.includes(gain) ? amount : 0), hero_random),
    ),
    ({ item_id }) => item_id,
  );
  return sorted.map(({ item_id }) => item_id);
}

const layout = group(
  {
    lab_itemNum: label('body', '', { left: 24, top: 0, align: 'start' }),
    list_gift: list(GiftCell, {
      columns: 2,
      gap: 12,
      padding: 10,
      empty: 'item_30',
      left: 0,
      right: 0,
      top: 32,
      bottom: 0,
    }),
  },
  { width: 720, height: 380 },
);

/** Owned items that can be given to a hero. */
export class GiftsPanel extends piece(layout) {
  heroID = 0;

  protected override changesWith = ['ItemChange'] as const;

  override refresh(): void {
    const ids = gifts();
    // Counts different items, not pieces: three of one and two of another show 2.
    this.ui.lab_itemNum.say('halvix_60', [ids.length]);
    this.ui.list_gift.show(ids, (cell, id) => {
      cell.show(id);
      cell.onTap = () => GameData.ItemProxy.useFor(id, { heroID: this.heroID }, cell);
    });
  }
}

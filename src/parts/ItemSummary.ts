/*
 * Shows an item box beside its name and description. `show` accepts ids of items and of titles,
 * taking each text from the item template first and from the title otherwise. `say` can then swap
 * the description until the next `show`.
 */
import { quality } from '../art/kit';
import type { TextValues } from '../core/phrases';
import { GameData } from '../core/services';
import type { ItemId } from '../game/items';
import { column, label, row, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';
import { type BoxLook, itemBox } from './itemBox';

const layout = row(
  {
    img_inset: skin('inset', fillParent),
    box: itemBox(),
    node_words: column(
      {
        lab_name: label('item', '', { width: 448, align: 'start' }),
        lab_text: label('body', '', { width: 448, lines: 0, align: 'start' }),
      },
      { across: 'start', gap: 4, width: 448 },
    ),
  },
  { gap: 16, padding: [16, 16], across: 'start' },
);

/** An item with its name and description. */
export class ItemSummary extends piece(layout) {
  show(item: { id: ItemId; amount?: number }, look: BoxLook = {}): void {
    const { ItemProxy, TitleProxy } = GameData;
    const template = ItemProxy.getItemTemplate(item.id);
    const title = TitleProxy.getTitleInfo(Number(item.id));
    // `look` is spread last, so a caller can override `staysBright`.
    this.ui.box.setItem(item, { staysBright: true, ...look });
    this.ui.lab_name.text = template?.name ?? title?.name1 ?? '';
    // The name takes the color of the quality, or of quality 1 if the id is neither an item nor a
    // title.
    this.ui.lab_name.color = quality(template?.quality ?? title?.quality ?? 1).deep;
    this.say('item_21', { desc: template?.explain ?? title?.description ?? '' });
  }

  /** Replaces the description. */
  say(phrase: string, values: TextValues): void {
    this.ui.lab_text.say(phrase, values);
  }
}

import { Node } from '../engine/node';
import type { ItemInfo } from '../game/items';
import { type Part, type Place, part } from '../widgets/part';
import { Several } from '../widgets/several';
import { type BoxLook, ItemBox } from './itemBox';

/** A few items in lines: rewards, materials, what a box held. */
export class ItemGrid extends Node {
  private readonly boxes: Several<ItemBox>;

  constructor(columns: number, cell: number | undefined) {
    super();
    this.boxes = this.add(new Several(() => new ItemBox(cell), { columns, gap: 12 }));
    this.boxes.onResize = () => this.setSize(this.boxes.width, this.boxes.height);
  }

  /** The items come one by one. */
  arrive(): void {
    this.boxes.arrive();
  }

  show(items: readonly (ItemInfo | undefined)[], look?: BoxLook): void {
    this.boxes.show(items, (box, item) => box.setItem(item, look));
  }
}

export const itemGrid = ({
  columns = 5,
  cell,
  ...where
}: Place & { columns?: number; cell?: number } = {}): Part<ItemGrid> =>
  part(() => new ItemGrid(columns, cell), where);

import { GameData } from '../core/services';
import { Node } from '../engine/node';
import type { ItemInfo } from '../game/items';
import { column, label } from '../widgets/build';
import { type Named, type Part, type Place, part } from '../widgets/part';
import { Piece } from '../widgets/piece';
import { Several } from '../widgets/several';
import { type BoxLook, ItemBox, itemBox } from './itemBox';

const withName = (cell: number | undefined, width: number) => ({
  box: itemBox(cell),
  lab_name: label('item', '', { width, lines: 2 }),
});

/** An item with its name below it. */
class NamedBox extends Piece<Named<ReturnType<typeof withName>>> {
  constructor(cell: number | undefined, width: number) {
    super(column(withName(cell, width), { gap: 6 }));
    // In a line, the boxes stand level, however long the names.
    this.setAnchor(0.5, 1);
  }

  setItem(item?: ItemInfo, look?: BoxLook): void {
    this.ui.box.setItem(item, look);
    this.ui.lab_name.text = item ? GameData.ItemProxy.getItemName(item.id) : '';
  }
}

interface GridOptions {
  columns?: number;
  cell?: number;
  /** How wide the names of the items may be; without it, they aren't told. */
  names?: number;
}

/** A few items in lines: rewards, materials, what a box held. */
export class ItemGrid extends Node {
  private readonly boxes: Several<ItemBox | NamedBox>;

  constructor({ columns = 5, cell, names }: GridOptions) {
    super();
    const make = () => (names ? new NamedBox(cell, names) : new ItemBox(cell));
    this.boxes = this.add(new Several(make, { columns, gap: 12 }));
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

export const itemGrid = ({ columns, cell, names, ...where }: Place & GridOptions = {}): Part<ItemGrid> =>
  part(() => new ItemGrid({ columns, cell, names }), where);

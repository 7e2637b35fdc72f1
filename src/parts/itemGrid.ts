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

class NamedBox extends Piece<Named<ReturnType<typeof withName>>> {
  constructor(cell: number | undefined, width: number) {
    super(column(withName(cell, width), { gap: 6 }));
    // Aligns the boxes of a line, however long their names are.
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
  /** Maximum width of the names. By default, no names are shown. */
  names?: number;
}

/** A few items in lines: rewards, materials, the contents of a box. */
export class ItemGrid extends Node {
  private readonly boxes: Several<ItemBox | NamedBox>;

  constructor({ columns = 5, cell, names }: GridOptions) {
    super();
    const make = () => (names ? new NamedBox(cell, names) : new ItemBox(cell));
    this.boxes = this.add(new Several(make, { columns, gap: 12 }));
    this.boxes.onResize = () => this.setSize(this.boxes.width, this.boxes.height);
  }

  /** Shows the items one after the other. */
  arrive(): void {
    this.boxes.arrive();
  }

  show(items: readonly (ItemInfo | undefined)[], look?: BoxLook): void {
    this.boxes.show(items, (box, item) => box.setItem(item, look));
  }
}

export const itemGrid = ({ columns, cell, names, ...where }: Place & GridOptions = {}): Part<ItemGrid> =>
  part(() => new ItemGrid({ columns, cell, names }), where);

import type { ItemInfo } from '../core/items';
import { gridNode } from '../engine/layout';
import { Node } from '../engine/node';
import { type Part, type Place, part } from '../widgets/part';
import { type BoxLook, ItemBox } from './itemBox';

/** A few items in lines: rewards, materials, what a box held. */
export class ItemGrid extends Node {
  private readonly grid: Node;

  constructor(
    columns: number,
    private readonly cell: number | undefined,
  ) {
    super();
    this.grid = this.add(gridNode(columns, 12));
    this.grid.onResize = () => this.setSize(this.grid.width, this.grid.height);
  }

  show(items: readonly ItemInfo[], look?: BoxLook): void {
    this.grid.destroyChildren();
    for (const item of items) this.grid.add(new ItemBox(this.cell)).setItem(item, look);
  }
}

export const itemGrid = ({
  columns = 5,
  cell,
  ...where
}: Place & { columns?: number; cell?: number } = {}): Part<ItemGrid> =>
  part(() => new ItemGrid(columns, cell), where);

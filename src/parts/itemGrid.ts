import type { ItemInfo } from '../core/items';
import { play } from '../engine/clips';
import { gridNode } from '../engine/layout';
import { Node } from '../engine/node';
import { time } from '../engine/time';
import { appear } from '../widgets/clips';
import { type Part, type Place, part } from '../widgets/part';
import { type BoxLook, ItemBox } from './itemBox';

/** A few items in lines: rewards, materials, what a box held. */
export class ItemGrid extends Node {
  private readonly grid: Node;
  private readonly boxes: ItemBox[] = [];

  constructor(
    columns: number,
    private readonly cell: number | undefined,
  ) {
    super();
    this.grid = this.add(gridNode(columns, 12));
    this.grid.onResize = () => this.setSize(this.grid.width, this.grid.height);
  }

  /** The items come one by one. */
  arrive(): void {
    this.grid.children.forEach((box, at) => {
      box.opacity = 0;
      time.after(0.15 + at * 0.07, () => void play(box, appear), this.scope);
    });
  }

  show(items: readonly ItemInfo[], look?: BoxLook): void {
    while (this.boxes.length < items.length) this.boxes.push(this.grid.add(new ItemBox(this.cell)));
    for (const [at, box] of this.boxes.entries()) {
      box.active = at < items.length;
      if (box.active) box.setItem(items[at], look);
    }
  }
}

export const itemGrid = ({
  columns = 5,
  cell,
  ...where
}: Place & { columns?: number; cell?: number } = {}): Part<ItemGrid> =>
  part(() => new ItemGrid(columns, cell), where);

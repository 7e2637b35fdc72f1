import { play } from '../engine/clips';
import { Grid } from '../engine/layout';
import type { Node } from '../engine/node';
import { time } from '../engine/time';
import { appear } from './clips';
import { type Part, type Place, part } from './part';

interface SeveralOptions extends Place {
  /** Number of cells side by side, by default all of them. */
  columns?: number;
  gap?: number;
  /** Number of cells to create at first. */
  count?: number;
  /** Cells are named by this prefix and their number, from 1. */
  name?: string;
}

const interval = 0.07;

/** Shows nodes one after the other. */
export function appearStaggered(nodes: readonly Node[]): void {
  for (const [at, node] of nodes.entries()) {
    node.opacity = 0;
    time.after(0.15 + at * interval, () => void play(node, appear), node.scope);
  }
}

/** A few cells of one class, one for each item. It is as large as they need. Use `list` for many items. */
export class Several<C extends Node> extends Grid {
  /** All cells, including hidden ones. */
  readonly cells: C[] = [];
  private readonly cellName: string | undefined;

  constructor(
    private readonly makeCell: () => C,
    { columns = Number.POSITIVE_INFINITY, gap = 0, count = 0, name }: SeveralOptions = {},
  ) {
    super(columns, gap);
    this.cellName = name;
    this.ensureCells(count);
  }

  show<D>(items: readonly D[], fill: (cell: C, item: D, index: number) => void): void {
    this.ensureCells(items.length);
    for (const [at, cell] of this.cells.entries()) {
      cell.active = at < items.length;
      if (cell.active) fill(cell, items[at]!, at);
    }
  }

  /** Shows the cells one after the other. */
  arrive(): void {
    appearStaggered(this.cells);
  }

  private ensureCells(count: number): void {
    while (this.cells.length < count) {
      const cell = this.add(this.makeCell());
      if (this.cellName) cell.name = `${this.cellName}${this.cells.length + 1}`;
      this.cells.push(cell);
    }
  }
}

export const several = <C extends Node>(Cell: new () => C, options: SeveralOptions = {}): Part<Several<C>> =>
  part(() => new Several(() => new Cell(), options), options);

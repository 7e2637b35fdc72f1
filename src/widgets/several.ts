import { play } from '../engine/clips';
import { Grid } from '../engine/layout';
import type { Node } from '../engine/node';
import { time } from '../engine/time';
import { appear } from './clips';
import { type Part, type Place, part } from './part';

interface SeveralOptions extends Place {
  /** How many stand side by side; without it, all of them. */
  columns?: number;
  gap?: number;
  /** How many there are from the beginning. */
  count?: number;
  /** They are called by this name and their number, from 1. */
  name?: string;
}

const apart = 0.07;

/** Things come one by one. */
export function appearStaggered(nodes: readonly Node[]): void {
  for (const [at, node] of nodes.entries()) {
    node.opacity = 0;
    time.after(0.15 + at * apart, () => void play(node, appear), node.scope);
  }
}

/** A few pieces of one kind, as many as there are things to show. It is as large as they need; many belong into a `list`. */
export class Several<C extends Node> extends Grid {
  /** All that were made; some may not show. */
  readonly cells: C[] = [];
  private readonly cellName: string | undefined;

  constructor(
    private readonly makeCell: () => C,
    { columns = Number.POSITIVE_INFINITY, gap = 0, count = 0, name }: SeveralOptions = {},
  ) {
    super(columns, gap);
    this.cellName = name;
    this.provide(count);
  }

  show<D>(items: readonly D[], fill: (cell: C, item: D, index: number) => void): void {
    this.provide(items.length);
    for (const [at, cell] of this.cells.entries()) {
      cell.active = at < items.length;
      if (cell.active) fill(cell, items[at]!, at);
    }
  }

  /** They come one by one. */
  arrive(): void {
    appearStaggered(this.cells);
  }

  private provide(count: number): void {
    while (this.cells.length < count) {
      const cell = this.add(this.makeCell());
      if (this.cellName) cell.name = `${this.cellName}${this.cells.length + 1}`;
      this.cells.push(cell);
    }
  }
}

export const several = <C extends Node>(Cell: new () => C, options: SeveralOptions = {}): Part<Several<C>> =>
  part(() => new Several(() => new Cell(), options), options);

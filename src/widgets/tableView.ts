import type { Node } from '../engine/node';
import type { ScrollEvent } from '../engine/scroll';
import { Lantern } from './lantern';
import { List, type ListOptions } from './list';
import { type Part, part } from './part';

export type ListEnd = 'start' | 'end';

/** The ends where pulling loads more rows. */
type TableViewOptions = ListOptions & { asksAt: readonly ListEnd[] };

/** Distance that the rows must be pulled beyond the end. */
const pullDistance = 75;
const lanternHeight = 70;

/** A list that loads more rows when pulled beyond an end, and stays pulled until they have loaded. */
export class TableView<C extends Node> extends List<C> {
  onMore: ((end: ListEnd) => Promise<unknown>) | undefined;
  private readonly lantern = this.add(new Lantern());
  private isWaiting = false;
  /** Number of rows when a wheel last requested more. */
  private countAtWheel = 0;

  constructor(
    makeCell: () => C,
    private readonly ends: TableViewOptions,
  ) {
    super(makeCell, ends);
    this.lantern.setSize(lanternHeight, lanternHeight);
    this.lantern.active = false;
  }

  protected override emit(event: ScrollEvent): void {
    super.emit(event);
    const { y } = this.overscroll;
    if (event === 'touch-up' && Math.abs(y) > pullDistance) this.request(y < 0 ? 'start' : 'end');
  }

  /** A wheel can't pull. Since it keeps turning at the end, it requests more rows only once if there are none. */
  protected override wheeled(x: number, y: number): boolean {
    const hasMoved = super.wheeled(x, y);
    const end = y < 0 ? 'start' : 'end';
    if (!hasMoved && y !== 0 && this.ends.asksAt.includes(end) && this.countAtWheel !== this.count) {
      this.countAtWheel = this.count;
      this.request(end);
    }
    return hasMoved;
  }

  private request(end: ListEnd): void {
    if (this.onMore && this.ends.asksAt.includes(end)) void this.wait(end, this.onMore(end));
  }

  private async wait(end: ListEnd, more: Promise<unknown>): Promise<void> {
    const { lantern } = this;
    this.isWaiting = true;
    this.isEnabled = false;
    lantern.pin({ centerX: 0, ...(end === 'start' ? { top: 0 } : { bottom: 0 }) });
    lantern.active = true;
    await more.catch(() => {});
    lantern.active = false;
    this.isEnabled = true;
    this.isWaiting = false;
  }

  override update(dt: number): boolean {
    return !this.isWaiting && super.update(dt);
  }
}

export const tableView = <C extends Node>(Cell: new () => C, options: TableViewOptions): Part<TableView<C>> =>
  part(() => new TableView(() => new Cell(), options), options);

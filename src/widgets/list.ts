import { clamp, encloses } from '../engine/geometry';
import type { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { type ScrollEvent, ScrollView } from '../engine/scroll';
import { stage } from '../engine/stage';
import { time } from '../engine/time';
import { type Arrangement, equalCells, MeasuredRows } from './arrangement';
import { type Part, type Place, part } from './part';
import type { TextRole } from './roles';
import { type Background, softenEdges } from './softEdge';
import { TextLabel } from './textLabel';

export interface ListOptions extends Place {
  /** Number of items side by side, in a list that scrolls vertically. */
  columns?: number;
  /** Number of items below each other. Makes the list scroll horizontally. */
  rows?: number;
  gap?: number;
  /** Rows take the height of their content. */
  measured?: boolean;
  /** Phrase for an empty list. */
  empty?: string;
  /** Its style, if the list isn't on paper. */
  emptyRole?: TextRole;
  /** Space before the first and after the last item. */
  padding?: number;
  /** The list takes the height of its content, up to this height. */
  maxHeight?: number;
  /** The background that cut rows fade into. */
  fadesInto?: Background;
  /**
   * Starts at the last row and follows new ones, like a chat, unless the player has scrolled up. The position
   * then stays, even if older rows are added: rows are identified by their item objects.
   */
  startsAtEnd?: boolean;
}

/** Distance beyond the window in which cells are ready. */
const margin = 40;
/** Limits repeated layouts: new rows can move the window to further ones. */
const maxPasses = 10;
/** Closer to the end than this, the list follows new rows. */
const followDistance = 290;
const followSeconds = 0.5;

/**
 * A list of any length, with only as many cells as its window shows. Cells are reused for other items, and
 * stay in the order of their items.
 */
export class List<C extends Node> extends ScrollView {
  /** Called when the player reaches the upper end, once until other items are shown. */
  onOlder: (() => void) | undefined;
  private hasRequestedOlder = false;
  private items: readonly unknown[] = [];
  private fill: (cell: C, item: unknown, index: number) => void = () => {};
  private readonly shown = new Map<number, C>();
  private spare: C[] = [];
  private arrangement: Arrangement = new MeasuredRows(0, 0, 0);
  private readonly emptyText: TextLabel | undefined;
  private readonly emptyScene: Picture | undefined;
  private readonly across: number;
  private readonly isSideways: boolean;
  private cellSize = { width: 0, height: 0 };
  private isFilling = false;
  /**
   * Set while cells are still being created, some per frame. `cellAt` and `cells` create the rest at once.
   */
  private isIncomplete = false;

  constructor(
    private readonly makeCell: () => C,
    private readonly options: ListOptions,
  ) {
    super(options.rows !== undefined, options.rows === undefined);
    this.isSideways = options.rows !== undefined;
    this.across = options.rows ?? options.columns ?? 1;
    if (options.empty) {
      this.emptyText = this.add(new TextLabel(options.emptyRole ?? 'note'));
      this.emptyText.say(options.empty);
      this.emptyText.active = false;
      this.emptyScene = this.add(new Picture());
      this.emptyScene.active = false;
    }
    if (options.fadesInto !== undefined) softenEdges(this, options.fadesInto);
  }

  get count(): number {
    return this.items.length;
  }

  /** Shows these items, and keeps the scroll position as far as possible. */
  show<D>(items: readonly D[], fill: (cell: C, item: D, index: number) => void): void {
    const { startsAtEnd } = this.options;
    // Another conversation starts at its end too.
    const isFirst = [this.items[0], this.items.at(-1)].every((item) => !(items as unknown[]).includes(item));
    const follows = startsAtEnd && (isFirst || this.maximum.y - this.offset.y < followDistance);
    const hasNewEnd = items.at(-1) !== this.items.at(-1);
    const isOther = items.length !== this.items.length;
    const place = startsAtEnd && !follows ? this.scrollAnchor(items) : undefined;
    this.items = items;
    this.fill = fill as (cell: C, item: unknown, index: number) => void;
    this.hasRequestedOlder = false;
    this.arrange(place?.newAbove);
    if (place) this.shiftCells(place.newAbove);
    for (const index of [...this.shown.keys()]) if (index >= items.length) this.recycle(index);
    if (place) {
      const y = this.arrangement.at(place.index).start + place.within;
      this.move({ x: 0, y: Math.min(y, this.maximum.y) });
    }
    this.refresh();
    // Prepending older rows must not scroll away from the end.
    const seconds = isFirst || !hasNewEnd ? 0 : followSeconds;
    if (follows && (hasNewEnd || isOther)) this.scrollToIndex(items.length - 1, seconds, true);
  }

  /** Returns the row at the upper edge of the window, and how many new rows are before it. */
  private scrollAnchor(items: readonly unknown[]) {
    const { y } = this.offset;
    const [before] = this.arrangement.range(Math.max(0, y), y);
    const index = items.indexOf(this.items[before]);
    const within = y - this.arrangement.at(before).start;
    return index < 0 ? undefined : { index, within, newAbove: index - before };
  }

  private shiftCells(by: number): void {
    const cells = [...this.shown];
    this.shown.clear();
    for (const [index, cell] of cells) {
      if (index + by >= 0) this.shown.set(index + by, cell);
      else this.releaseCell(cell);
    }
  }

  /** Fills all visible cells again. */
  refresh(): void {
    this.withoutRecursion(() => {
      for (const [index, cell] of this.shown) this.fillCell(cell, index);
    });
    this.showWindow();
  }

  /** Returns the cell that currently shows an item. */
  cellAt(index: number): C | undefined {
    this.finish();
    return this.shown.get(index);
  }

  get cells(): C[] {
    this.finish();
    return [...this.shown.values()];
  }

  /** Whether all cells in the window have been created. */
  get isFinished(): boolean {
    return !this.isIncomplete;
  }

  private finish(budget = Number.POSITIVE_INFINITY): void {
    if (!this.isIncomplete) return;
    this.isIncomplete = false;
    this.showWindow(budget);
  }

  private finishLater(): void {
    this.isIncomplete = true;
    time.nextFrame(() => this.finish(stage.frameBudget), this.scope);
  }

  /** Scrolls an item to the start of the window; with `onlyIfHidden`, only as far as needed. */
  scrollToIndex(index: number, seconds = 0, onlyIfHidden = false): void {
    if (index < 0 || index >= this.items.length) return;
    const goal = () => {
      // The items may change during the motion.
      if (index >= this.items.length) return this.offset;
      const { start, size } = this.arrangement.at(index);
      const room = this.isSideways ? this.width : this.height;
      const at = this.isSideways ? this.offset.x : this.offset.y;
      const end = start + size + 2 * (this.options.padding ?? 0);
      if (onlyIfHidden && start >= at && end <= at + room) return this.offset;
      const to = onlyIfHidden && start > at ? end - room : start;
      return this.isSideways ? { x: to } : { y: to };
    };
    if (seconds > 0) {
      this.scrollTo(goal, seconds);
      return;
    }
    // New rows can be higher than expected, which moves the goal.
    for (let pass = 0, before = -1; pass < maxPasses && before !== this.content.height; pass++) {
      before = this.content.height;
      this.scrollTo(goal());
    }
  }

  protected override resized(): void {
    super.resized();
    if (this.items.length > 0) this.fitContent();
    for (const [index, cell] of this.shown) this.place(cell, index);
    this.showWindow();
  }

  private arrange(newAbove = 0): void {
    const { gap = 0, measured } = this.options;
    if (this.cellSize.width === 0) {
      const sample = this.takeCell();
      this.cellSize = { width: sample.width, height: sample.height };
      this.spare.push(sample);
    }
    const { width, height } = this.cellSize;
    const count = this.items.length;
    if (measured) {
      const before = this.arrangement instanceof MeasuredRows ? this.arrangement : undefined;
      this.arrangement = new MeasuredRows(count, height, gap, before, newAbove);
    } else {
      const [size, breadth] = this.isSideways ? [width, height] : [height, width];
      this.arrangement = equalCells({ count, perLine: this.across, size, breadth, gap });
    }
    this.fitContent();
  }

  /** On paper, fills the space below few or no rows with a picture of a lake. */
  private updateEmptyState(length: number): void {
    const { emptyText: text, emptyScene: scene } = this;
    if (!text || !scene) return;
    const isEmpty = this.items.length === 0;
    const taken = isEmpty ? 0 : length;
    text.active = isEmpty;
    const { emptyRole = 'note', maxHeight } = this.options;
    const hasRoom = this.width >= 480 && this.height - taken >= (isEmpty ? 420 : 320);
    scene.active = hasRoom && maxHeight === undefined && emptyRole === 'note';
    if (scene.active) scene.path = 'scene/quiet';
    scene.setPosition(0, isEmpty ? 90 : -taken / 2);
    text.setPosition(0, scene.active ? -80 : 0);
  }

  private fitContent(): void {
    const { padding = 0, maxHeight } = this.options;
    const length = this.arrangement.length + 2 * padding;
    this.content.setSize(this.isSideways ? length : this.width, this.isSideways ? this.height : length);
    this.updateEmptyState(this.isSideways ? this.height : length);
    if (maxHeight === undefined) return;
    const needed = this.emptyText?.active ? this.emptyText.height + 2 * margin : length;
    this.height = Math.min(maxHeight, needed);
  }

  /** Centers the items across the direction of scrolling. */
  private get crossStart(): number {
    const { gap = 0 } = this.options;
    const cell = this.isSideways ? this.cellSize.height : this.cellSize.width;
    const room = this.isSideways ? this.height : this.width;
    return Math.max(0, (room - this.across * (cell + gap) + gap) / 2);
  }

  /** Prevents recursion: rows of unexpected height move the content, which fills cells again. */
  private withoutRecursion(step: () => void): void {
    if (this.isFilling) return;
    this.isFilling = true;
    try {
      step();
    } finally {
      this.isFilling = false;
    }
  }

  protected override scrolled(): void {
    this.showWindow();
  }

  protected override emit(event: ScrollEvent): void {
    super.emit(event);
    const isAtStart =
      (event === 'touch-up' || (event === 'ended' && this.maximum.y > 0)) && this.offset.y <= 0;
    if (!this.onOlder || !isAtStart || this.hasRequestedOlder || this.items.length === 0) return;
    this.hasRequestedOlder = true;
    this.onOlder();
  }

  private showWindow(budget = stage.frameBudget): void {
    if (this.isIncomplete) return;
    this.withoutRecursion(() => {
      for (let pass = 0; pass < maxPasses && this.fillWindow(budget); pass++);
    });
  }

  /** Returns whether it has added cells, which may have moved the window. */
  private fillWindow(budget: number): boolean {
    if (this.items.length === 0 || this.width === 0 || this.height === 0) return false;
    const padding = this.options.padding ?? 0;
    const at = (this.isSideways ? this.offset.x : this.offset.y) - padding;
    const room = this.isSideways ? this.width : this.height;
    const [from, to] = this.arrangement.range(Math.max(0, at - margin), Math.max(0, at + room + margin));
    const first = clamp(from, 0, this.items.length - 1);
    const last = clamp(to, 0, this.items.length - 1);
    for (const index of [...this.shown.keys()]) if (index < first || index > last) this.recycle(index);
    let hasNew = false;
    const begun = performance.now();
    // Rows of unknown height can't wait: they determine the position of all rows below.
    const mayWait = !(this.arrangement instanceof MeasuredRows);
    for (let index = first; index <= last && !this.isIncomplete; index++) {
      if (this.shown.has(index)) continue;
      if (hasNew && mayWait && this.spare.length === 0 && performance.now() - begun > budget) {
        this.finishLater();
        break;
      }
      const cell = this.takeCell();
      this.shown.set(index, cell);
      this.fillCell(cell, index);
      cell.active = true;
      hasNew = true;
    }
    if (hasNew) this.sortCells();
    return hasNew && !this.isIncomplete;
  }

  private takeCell(): C {
    const spare = this.spare.pop();
    if (spare) return spare;
    const cell = this.makeCell();
    cell.active = false;
    return this.content.add(cell);
  }

  private recycle(index: number): void {
    const cell = this.shown.get(index);
    if (!cell) return;
    this.shown.delete(index);
    this.releaseCell(cell);
  }

  private releaseCell(cell: C): void {
    cell.active = false;
    this.spare.push(cell);
  }

  private fillCell(cell: C, index: number): void {
    this.fill(cell, this.items[index], index);
    if (this.arrangement instanceof MeasuredRows) this.measure(this.arrangement, cell, index);
    this.place(cell, index);
  }

  /** Keeps the visible rows in place when a row above them changes its height. */
  private measure(rows: MeasuredRows, cell: C, index: number): void {
    const { start, size } = rows.at(index);
    const edge = cell.active ? start + size : start;
    const isAbove = edge + (this.options.padding ?? 0) < this.offset.y;
    const difference = rows.measure(index, cell.height);
    if (difference === 0) return;
    for (const [other, each] of this.shown) this.place(each, other);
    if (isAbove) this.move({ x: this.offset.x, y: this.offset.y + difference });
    this.fitContent();
  }

  private place(cell: C, index: number): void {
    const { start, across } = this.arrangement.at(index);
    const along = start + (this.options.padding ?? 0);
    const cross = this.crossStart + across;
    const left = this.isSideways ? along : cross;
    const top = this.isSideways ? cross : along;
    cell.setPosition(left + cell.anchorX * cell.width, -top - (1 - cell.anchorY) * cell.height);
  }

  private sortCells(): void {
    const ordered = [...this.shown].sort(([a], [b]) => a - b).map(([, cell]) => cell);
    this.content.reorder([...ordered, ...this.spare]);
  }

  /** Whether an item is fully visible. */
  isWhollyVisible(index: number): boolean {
    const cell = this.cellAt(index);
    return cell !== undefined && encloses(this.worldBox, cell.worldBox);
  }
}

/** A list with cells of this class. */
export const list = <C extends Node>(Cell: new () => C, options: ListOptions = {}): Part<List<C>> =>
  part(() => new List(() => new Cell(), options), options);

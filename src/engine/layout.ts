import { Node } from './node';

export interface StackOptions {
  gap?: number;
  /** All sides, or [horizontal, vertical]. */
  padding?: number | [number, number];
  /** Alignment across the direction, like `align-items` in CSS. */
  across?: 'start' | 'center' | 'end' | 'stretch';
  /** Distribution of free space along the direction, like `justify-content` in CSS. */
  along?: 'start' | 'center' | 'end' | 'between';
}

const alignFactor = { start: 0, center: 0.5, end: 1, between: 0, stretch: 0 };

/**
 * Places its active children in a row or column and grows with them, except on sides with a size of their
 * own.
 */
class Stack extends Node {
  private isArranging = false;
  private fixedWidth = false;
  private fixedHeight = false;

  constructor(
    private readonly isRow: boolean,
    private readonly options: StackOptions,
  ) {
    super();
  }

  protected override sizeGiven(width: number | undefined, height: number | undefined): void {
    this.fixedWidth ||= width !== undefined;
    this.fixedHeight ||= height !== undefined;
  }

  protected override resized(): void {
    this.arrange();
  }

  protected override childChanged(): void {
    this.arrange();
  }

  private arrange(): void {
    if (this.isArranging) return;
    this.isArranging = true;
    this.place();
    this.isArranging = false;
  }

  private place(): void {
    const { gap = 0, padding = 0, across = 'center', along = 'start' } = this.options;
    const [padX, padY] = typeof padding === 'number' ? [padding, padding] : padding;
    const shown = this.children.filter((child) => child.active && !child.edges);
    const size = (child: Node) =>
      (this.isRow ? [child.width, child.height] : [child.height, child.width]) as [number, number];
    const [padAlong, padAcross] = this.isRow ? [padX, padY] : [padY, padX];
    const used = shown.reduce((sum, child) => sum + size(child)[0], 0) + Math.max(0, shown.length - 1) * gap;
    const widest = Math.max(0, ...shown.map((child) => size(child)[1]));
    const [fixedAlong, fixedAcross] = this.isRow
      ? [this.fixedWidth, this.fixedHeight]
      : [this.fixedHeight, this.fixedWidth];
    const [ownAlong, ownAcross] = size(this);
    const length = fixedAlong ? ownAlong : used + 2 * padAlong;
    const breadth = fixedAcross ? ownAcross : widest + 2 * padAcross;
    this.resize(this.isRow ? length : breadth, this.isRow ? breadth : length);

    const free = length - 2 * padAlong - used;
    const step = gap + (along === 'between' && shown.length > 1 ? Math.max(0, free) / (shown.length - 1) : 0);
    let at = padAlong + free * alignFactor[along];
    const area = this.box;
    for (const child of shown) {
      const room = breadth - 2 * padAcross;
      if (across === 'stretch') this.isRow ? child.setSize(undefined, room) : child.setSize(room, undefined);
      const [childAlong, childAcross] = size(child);
      const off = padAcross + (room - childAcross) * alignFactor[across];
      // Rows start at the left, columns at the top.
      const left = this.isRow ? at : off;
      const top = this.isRow ? off : at;
      child.setPosition(
        area.x + left + child.anchorX * child.width,
        area.y + area.height - top - (1 - child.anchorY) * child.height,
      );
      at += childAlong + step;
    }
  }
}

/** Places its children in rows of equal cells, from the top left. */
export class Grid extends Node {
  private isArranging = false;

  constructor(
    private readonly columns: number,
    private readonly gap: number,
  ) {
    super();
  }

  protected override childChanged(): void {
    if (this.isArranging) return;
    this.isArranging = true;
    const shown = this.children.filter((child) => child.active);
    const width = Math.max(0, ...shown.map((child) => child.width));
    const height = Math.max(0, ...shown.map((child) => child.height));
    const columns = Math.min(this.columns, shown.length);
    const rows = columns > 0 ? Math.ceil(shown.length / columns) : 0;
    const span = (count: number, cell: number) => Math.max(0, count * (cell + this.gap) - this.gap);
    this.setSize(span(columns, width), span(rows, height));
    const { x, y } = this.box;
    shown.forEach((child, index) => {
      const left = (index % columns) * (width + this.gap);
      const top = Math.floor(index / columns) * (height + this.gap);
      child.setPosition(
        x + left + child.anchorX * width,
        y + this.height - top - (1 - child.anchorY) * height,
      );
    });
    this.isArranging = false;
  }
}

export const rowNode = (options: StackOptions = {}): Node => new Stack(true, options);
export const columnNode = (options: StackOptions = {}): Node => new Stack(false, options);
export const gridNode = (columns: number, gap = 0): Node => new Grid(columns, gap);

/** Positions of the items in a list. */
export interface Arrangement {
  /** Start and size along the direction of scrolling, and the position across it. */
  at(index: number): { start: number; size: number; across: number };
  /** Returns the first and the last index within this stretch. */
  range(from: number, to: number): [number, number];
  length: number;
}

interface Cells {
  count: number;
  /** Number of cells side by side. */
  perLine: number;
  /** Along the direction of scrolling. */
  size: number;
  /** Across the direction of scrolling. */
  breadth: number;
  gap: number;
}

/** Cells of equal size, in lines. */
export const equalCells = ({ count, perLine, size, breadth, gap }: Cells): Arrangement => {
  const step = size + gap;
  const lines = Math.ceil(count / perLine);
  return {
    at: (index) => ({
      start: Math.floor(index / perLine) * step,
      size,
      across: (index % perLine) * (breadth + gap),
    }),
    range: (from, to) => [Math.floor(from / step) * perLine, (Math.floor(to / step) + 1) * perLine - 1],
    length: Math.max(0, lines * step - gap),
  };
};

/** Rows with the height of their content. Rows that haven't been shown yet count with the default height. */
export class MeasuredRows implements Arrangement {
  private starts: number[] = [];
  private valid = 0;
  private readonly sizes: number[];

  constructor(
    count: number,
    usual: number,
    private readonly gap: number,
    before?: MeasuredRows,
    /** Number of new rows before the old ones. */
    newAbove = 0,
  ) {
    this.sizes = Array.from({ length: count }, (_, at) => before?.sizes[at - newAbove] ?? usual);
  }

  /** Sets the height of a row. Returns the difference to the previous height. */
  measure(index: number, size: number): number {
    const difference = size - this.sizes[index]!;
    if (difference !== 0) {
      this.sizes[index] = size;
      this.valid = Math.min(this.valid, index + 1);
    }
    return difference;
  }

  private start(index: number): number {
    for (; this.valid <= index; this.valid++) {
      const before = this.valid - 1;
      this.starts[this.valid] = before < 0 ? 0 : this.starts[before]! + this.sizes[before]! + this.gap;
    }
    return this.starts[index]!;
  }

  at(index: number): { start: number; size: number; across: number } {
    return { start: this.start(index), size: this.sizes[index]!, across: 0 };
  }

  range(from: number, to: number): [number, number] {
    const find = (offset: number) => {
      let low = 0;
      let high = this.sizes.length - 1;
      while (low < high) {
        const middle = (low + high + 1) >> 1;
        if (this.start(middle) <= offset) low = middle;
        else high = middle - 1;
      }
      return low;
    };
    return [find(from), find(to)];
  }

  get length(): number {
    const last = this.sizes.length - 1;
    return last < 0 ? 0 : this.start(last) + this.sizes[last]!;
  }
}

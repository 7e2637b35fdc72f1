/** A row of random numbers; the same seed gives the same row. */
export class Random {
  constructor(private state: number) {}

  /** From 0 up to 1. */
  next(): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  /** A whole number, both ends included. */
  int(least: number, most: number): number {
    return least + Math.floor(this.next() * (most - least + 1));
  }

  pick<T>(list: readonly T[]): T {
    return list[this.int(0, list.length - 1)]!;
  }

  /** One of the rows, the heavier the likelier; nothing when none has any weight. */
  weighted<T extends { weight: number }>(rows: readonly T[]): T | undefined {
    let at = this.next() * rows.reduce((sum, row) => sum + row.weight, 0);
    return rows.find((row) => {
      at -= row.weight;
      return at < 0;
    });
  }

  /** Some of the list, in random order. */
  some<T>(list: readonly T[], count: number): T[] {
    const left = [...list];
    const taken: T[] = [];
    while (taken.length < count && left.length > 0) {
      taken.push(...left.splice(this.int(0, left.length - 1), 1));
    }
    return taken;
  }
}

/** A seed of its own for each feature, person and time: nobody's chance depends on what others drew. */
export function seedOf(...parts: readonly (string | number)[]): number {
  let seed = 0x811c9dc5;
  for (const letter of parts.join(' ')) seed = Math.imul(seed ^ letter.charCodeAt(0), 0x01000193);
  return seed;
}

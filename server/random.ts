/** A random number generator with a seed. */
export class Random {
  constructor(private state: number) {}

  /** Returns a number from 0 to below 1. */
  next(): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  /** Returns an integer, `min` and `max` included. */
  int(min: number, max: number): number {
    return min + Math.floor(this.next() * (max - min + 1));
  }

  pick<T>(list: readonly T[]): T {
    return list[this.int(0, list.length - 1)]!;
  }

  /** Picks a row by weight. Undefined if all weights are 0. */
  weighted<T extends { weight: number }>(rows: readonly T[]): T | undefined {
    let at = this.next() * rows.reduce((sum, row) => sum + row.weight, 0);
    return rows.find((row) => {
      at -= row.weight;
      return at < 0;
    });
  }

  /** Picks up to `count` different elements, in random order. */
  some<T>(list: readonly T[], count: number): T[] {
    const left = [...list];
    const taken: T[] = [];
    while (taken.length < count && left.length > 0) {
      taken.push(...left.splice(this.int(0, left.length - 1), 1));
    }
    return taken;
  }
}

/** Derives a seed from feature, person and time, so that results don't depend on what others have drawn. */
export function seedOf(...parts: readonly (string | number)[]): number {
  let seed = 0x811c9dc5;
  for (const letter of parts.join(' ')) seed = Math.imul(seed ^ letter.charCodeAt(0), 0x01000193);
  return seed;
}

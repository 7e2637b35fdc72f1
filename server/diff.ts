import { setImmediate as nextTurn } from 'node:timers/promises';

/** Copies `length` bytes of the old content from `from`, then adds new ones. */
export type Change = readonly [from: number, length: number, added: Uint8Array];

/** In bytes. Moved content is found by equal blocks of this size. */
const blockSize = 64;
/** In bytes. Most changes replace fewer bytes than this. They end where as many bytes are equal again. */
const near = 16;
/** In ms. Then other work gets its turn. */
const maxTurn = 25;

/** Counts the equal bytes from two positions on. */
function matchLength(
  one: Buffer,
  at: number,
  other: Buffer,
  otherAt: number,
  limit = Number.POSITIVE_INFINITY,
): number {
  const maxLength = Math.min(one.length - at, other.length - otherAt, limit);
  let length = 0;
  while (length < maxLength && one[at + length] === other[otherAt + length]) length++;
  return length;
}

function hashOf(text: Buffer, at: number): number {
  let hash = 0;
  for (let next = at; next < at + blockSize; next++) hash = (Math.imul(hash, 31) + text[next]!) | 0;
  return hash;
}

/** Returns the position of each block by its hash. */
function blocksOf(text: Buffer): Map<number, number> {
  const blocks = new Map<number, number>();
  for (let at = 0; at + blockSize <= text.length; at += blockSize) {
    const hash = hashOf(text, at);
    if (!blocks.has(hash)) blocks.set(hash, at);
  }
  return blocks;
}

/** Returns the changes that turn `before` into `after`. */
export async function diff(before: Buffer, after: Buffer): Promise<Change[]> {
  const changes: Change[] = [];
  let blocks: Map<number, number> | undefined;

  /** Finds the next positions from which both are equal again. */
  function findNextMatch(from: number, at: number): [from: number, at: number] {
    if (at === after.length) return [from, at];
    for (let skipped = 1; skipped <= near; skipped++) {
      if (matchLength(before, from + skipped, after, at + skipped, near) === near)
        return [from + skipped, at + skipped];
    }
    blocks ??= blocksOf(before);
    for (let next = at; next + blockSize <= after.length; next++) {
      let found = blocks.get(hashOf(after, next));
      if (found === undefined || matchLength(before, found, after, next, blockSize) < blockSize) continue;
      for (; next > at && found > 0 && before[found - 1] === after[next - 1]; next--) found--;
      return [found, next];
    }
    return [before.length, after.length];
  }

  let turnEnd = performance.now() + maxTurn;
  for (let [from, at] = [0, 0]; at < after.length; ) {
    const length = matchLength(before, from, after, at);
    const [nextFrom, next] = findNextMatch(from + length, at + length);
    changes.push([from, length, after.subarray(at + length, next)]);
    [from, at] = [nextFrom, next];
    if (performance.now() < turnEnd) continue;
    await nextTurn();
    turnEnd = performance.now() + maxTurn;
  }
  return changes;
}

export const patch = (text: Buffer, changes: readonly Change[]): Buffer =>
  Buffer.concat(changes.flatMap(([from, length, added]) => [text.subarray(from, from + length), added]));

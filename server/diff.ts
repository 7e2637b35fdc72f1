/** Copies `length` bytes of the old content from `from`, then adds new ones. */
export type Change = readonly [from: number, length: number, added: Uint8Array];

/** In bytes. Moved content is found by equal blocks of this size. */
const blockSize = 64;
/** In bytes. Most changes replace fewer bytes than this. They end where as many bytes are equal again. */
const near = 16;
const chunk = 4096;

/** Counts the equal bytes from two positions on. */
function matchLength(one: Buffer, at: number, other: Buffer, otherAt: number): number {
  const maxLength = Math.min(one.length - at, other.length - otherAt);
  let length = 0;
  const isChunkEqual = () =>
    one.compare(other, otherAt + length, otherAt + length + chunk, at + length, at + length + chunk) === 0;
  while (length + chunk <= maxLength && isChunkEqual()) length += chunk;
  while (length < maxLength && one[at + length] === other[otherAt + length]) length++;
  return length;
}

function blocksOf(text: Buffer): Map<string, number> {
  const blocks = new Map<string, number>();
  for (let at = 0; at + blockSize <= text.length; at += blockSize) {
    const content = text.toString('latin1', at, at + blockSize);
    if (!blocks.has(content)) blocks.set(content, at);
  }
  return blocks;
}

/** Returns the changes that turn `before` into `after`. */
export function diff(before: Buffer, after: Buffer): Change[] {
  const changes: Change[] = [];
  let blocks: Map<string, number> | undefined;

  /** Finds the next positions from which both are equal again. */
  function findNextMatch(from: number, at: number): [from: number, at: number] {
    if (at === after.length) return [from, at];
    for (let skipped = 1; skipped <= near; skipped++) {
      if (matchLength(before, from + skipped, after, at + skipped) >= near)
        return [from + skipped, at + skipped];
    }
    blocks ??= blocksOf(before);
    for (let next = at; next + blockSize <= after.length; next++) {
      let found = blocks.get(after.toString('latin1', next, next + blockSize));
      if (found === undefined) continue;
      for (; next > at && found > 0 && before[found - 1] === after[next - 1]; next--) found--;
      return [found, next];
    }
    return [before.length, after.length];
  }

  for (let [from, at] = [0, 0]; at < after.length; ) {
    const length = matchLength(before, from, after, at);
    const [nextFrom, next] = findNextMatch(from + length, at + length);
    changes.push([from, length, after.subarray(at + length, next)]);
    [from, at] = [nextFrom, next];
  }
  return changes;
}

export const patch = (text: Buffer, changes: readonly Change[]): Buffer =>
  Buffer.concat(changes.flatMap(([from, length, added]) => [text.subarray(from, from + length), added]));

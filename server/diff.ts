/** Some of the old text, from a place on, and what is new behind it. */
export type Change = readonly [from: number, length: number, added: Uint8Array];

/** Texts that are found again, wherever they have moved. */
const block = 64;
/** Most changes are a few bytes that stand where others were. */
const near = 16;
const leap = 4096;

/** For how many bytes two texts go on alike from here. */
function alike(one: Buffer, at: number, other: Buffer, otherAt: number): number {
  const most = Math.min(one.length - at, other.length - otherAt);
  let length = 0;
  const leaps = () =>
    one.compare(other, otherAt + length, otherAt + length + leap, at + length, at + length + leap) === 0;
  while (length + leap <= most && leaps()) length += leap;
  while (length < most && one[at + length] === other[otherAt + length]) length++;
  return length;
}

function blocksOf(text: Buffer): Map<string, number> {
  const blocks = new Map<string, number>();
  for (let at = 0; at + block <= text.length; at += block) {
    const content = text.toString('latin1', at, at + block);
    if (!blocks.has(content)) blocks.set(content, at);
  }
  return blocks;
}

/** What makes the new text of the old one. */
export function diff(before: Buffer, after: Buffer): Change[] {
  const changes: Change[] = [];
  let blocks: Map<string, number> | undefined;

  /** Where both texts go on alike after something new. */
  function meet(from: number, at: number): [from: number, at: number] {
    if (at === after.length) return [from, at];
    for (let skipped = 1; skipped <= near; skipped++) {
      if (alike(before, from + skipped, after, at + skipped) >= near) return [from + skipped, at + skipped];
    }
    blocks ??= blocksOf(before);
    for (let next = at; next + block <= after.length; next++) {
      let found = blocks.get(after.toString('latin1', next, next + block));
      if (found === undefined) continue;
      for (; next > at && found > 0 && before[found - 1] === after[next - 1]; next--) found--;
      return [found, next];
    }
    return [before.length, after.length];
  }

  for (let [from, at] = [0, 0]; at < after.length; ) {
    const length = alike(before, from, after, at);
    const [nextFrom, next] = meet(from + length, at + length);
    changes.push([from, length, after.subarray(at + length, next)]);
    [from, at] = [nextFrom, next];
  }
  return changes;
}

export const patch = (text: Buffer, changes: readonly Change[]): Buffer =>
  Buffer.concat(changes.flatMap(([from, length, added]) => [text.subarray(from, from + length), added]));

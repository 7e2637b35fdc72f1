/*
 * Tests `diff` and `patch` together on random edits, each round starting from the result of the
 * one before. The fixed seed makes a failure repeatable.
 */
import { expect, it } from 'vitest';
import { diff, patch } from './diff';
import { Random } from './random';

it('finds small changes for added, removed, moved and replaced content', async () => {
  const random = new Random(1);
  // So few byte values make short runs equal by chance, which `diff` must not be misled by.
  const some = (length: number) => Buffer.from(Array.from({ length }, () => random.int(0, 3)));
  let text = some(5000);
  for (let times = 0; times < 500; times++) {
    const at = random.int(0, text.length);
    const end = random.int(at, Math.min(at + 300, text.length));
    const [before, taken, after] = [text.subarray(0, at), text.subarray(at, end), text.subarray(end)];
    const added = some(random.int(0, 40));
    const next = Buffer.concat(
      random.pick([
        [before, added, after],
        [before, added, taken, after],
        [after, before, added],
        [before, taken, taken, after],
      ]),
    );
    const changes = await diff(text, next);
    expect(patch(text, changes).equals(next)).toBe(true);
    const news = changes.reduce((sum, [, , each]) => sum + each.length, 0);
    // Sending everything anew would break this limit, as `next` has at least 700 bytes and `added`
    // about 40.
    expect(news).toBeLessThan(added.length + 400);
    // Starts afresh before repeated removals leave too little text.
    text = next.length > 1000 ? next : some(5000);
  }
  expect(await diff(Buffer.alloc(0), text)).toHaveLength(1);
  expect(await diff(text, Buffer.alloc(0))).toEqual([]);
});

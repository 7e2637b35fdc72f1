/*
 * Checks with real sockets in a temporary folder that one of two simultaneous calls of `hold`
 * wins.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { hold } from './hold';

it('gives a file to one alone, also when two come at the same moment', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'hold-'));
  const file = join(folder, 'world');
  const first = await Promise.all([hold(file), hold(file)]);
  // Either call may win, so the results are sorted.
  expect(first.sort()).toEqual([false, true]);
  expect(await hold(file)).toBe(false);
  rmSync(folder, { recursive: true });
});

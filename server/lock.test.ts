/*
 * Checks that simultaneous calls of `lock` yield one owner, whose open socket then turns a later
 * call away.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { lock } from './lock';

it('locks a file for one owner only, also with simultaneous attempts', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'lock-'));
  const file = join(folder, 'world');
  const first = await Promise.all([lock(file), lock(file)]);
  // `sort` puts false first, whichever call wins.
  expect(first.sort()).toEqual([false, true]);
  expect(await lock(file)).toBe(false);
  rmSync(folder, { recursive: true });
});

/*
 * Resets the clock and the storage before the tests of a file, and afterwards puts back the global
 * fetch and the members of the shared objects.
 */
import { afterAll, beforeAll } from 'vitest';
import { hub } from '../src/core/hub';
import { ports } from '../src/core/ports';
import { GameConfig } from '../src/core/settings';
import { MemoryStore, storage } from '../src/core/storage';
import { time } from '../src/engine/time';
import { login } from '../src/net/login';

// All test files share one process, so each must restore what it has replaced.
const shared: object[] = [ports, login, GameConfig, storage];
const { fetch } = globalThis;
let before: object[] = [];
beforeAll(() => {
  time.clear();
  time.now = 0;
  time.setWall(0);
  hub.send('EnterForeground');
  storage.store = new MemoryStore();
  // The copies are shallow: a replaced member comes back, but a change inside a nested object
  // stays. The new store is set before, so it belongs to what is restored.
  before = shared.map((each) => ({ ...each }));
});
afterAll(() => {
  globalThis.fetch = fetch;
  for (const [at, each] of shared.entries()) Object.assign(each, before[at]);
});

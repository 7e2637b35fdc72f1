/*
 * Checks with a fake Worker that makeSound() keeps a worker for later sounds. The fake answers
 * with the bytes of the name it was sent, so each result shows which request it belongs to.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { makeSound } from './sounds';

afterEach(() => {
  vi.unstubAllGlobals();
});

it('renders further sounds after a new release has removed the script of the worker', async () => {
  let isRemoved = false;
  let running = 0;
  class FakeWorker {
    onmessage = (_event: { data: Uint8Array }) => {};
    onerror = (_event: Event) => {};
    /**
     * Fixed at construction: a worker from before the removal goes on working, a later one reports
     * an error.
     */
    private readonly isLost = isRemoved;
    constructor() {
      running++;
    }
    postMessage(name: string): void {
      const data = new TextEncoder().encode(name);
      queueMicrotask(() => (this.isLost ? this.onerror(new Event('error')) : this.onmessage({ data })));
    }
    terminate(): void {
      running--;
    }
  }
  vi.stubGlobal('Worker', FakeWorker);
  const load = async (name: string) => new TextDecoder().decode(await makeSound(`sound/vamdo${name}`));
  expect(await Promise.all(['/bgm/login', '/common/get'].map(load))).toEqual(['/bgm/login', '/common/get']);
  // Two sounds at once need two workers; the one that finishes second is terminated.
  expect(running).toBe(1);
  isRemoved = true;
  expect(await load('/common/miracle')).toBe('/common/miracle');
  expect(await load('/bgm/yamen')).toBe('/bgm/yamen');
});

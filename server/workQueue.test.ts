/*
 * Checks that queues take turns, one piece of work each per turn of the event loop, and that a
 * queue grown too long is dropped while later work still runs.
 */
import { expect, it } from 'vitest';
import { createWorkQueue } from './workQueue';

const waitTurns = (turns: number) =>
  Array.from({ length: turns }).reduce<Promise<unknown>>(
    (before) => before.then(() => new Promise((resolve) => setImmediate(resolve))),
    Promise.resolve(),
  );

it('alternates between connections', async () => {
  const done: string[] = [];
  const [one, other] = [createWorkQueue(() => {}), createWorkQueue(() => {})];
  for (const work of ['a', 'b', 'c']) one(() => done.push(work));
  other(() => done.push('other'));
  await waitTurns(4);
  expect(done).toEqual(['a', 'other', 'b', 'c']);
});

it('disconnects a client with too much pending work, and still runs its close handler', async () => {
  const done: string[] = [];
  const enqueue = createWorkQueue(() => done.push('disconnected'));
  // Adds 1001 pieces without yielding: the last one exceeds the limit of 1000, so the queue is
  // emptied before the first could run.
  for (let n = 0; n <= 1000; n++) enqueue(() => done.push('work'));
  enqueue(() => done.push('close'));
  await waitTurns(3);
  expect(done).toEqual(['disconnected', 'close']);
});

import { expect, it } from 'vitest';
import { createWorkQueue } from './workQueue';

const rest = (turns: number) =>
  Array.from({ length: turns }).reduce<Promise<unknown>>(
    (before) => before.then(() => new Promise((resolve) => setImmediate(resolve))),
    Promise.resolve(),
  );

it('lets nobody wait for more than one piece of work of another', async () => {
  const done: string[] = [];
  const [one, other] = [createWorkQueue(() => {}), createWorkQueue(() => {})];
  for (const work of ['a', 'b', 'c']) one(() => done.push(work));
  other(() => done.push('other'));
  await rest(4);
  expect(done).toEqual(['a', 'other', 'b', 'c']);
});

it('cuts off who sends more than can be done, and still hears that he is gone', async () => {
  const done: string[] = [];
  const inTurn = createWorkQueue(() => done.push('cut off'));
  for (let n = 0; n <= 1000; n++) inTurn(() => done.push('work'));
  inTurn(() => done.push('gone'));
  await rest(3);
  expect(done).toEqual(['cut off', 'gone']);
});

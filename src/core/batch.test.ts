import { afterEach, beforeEach, expect, it } from 'vitest';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { Batch, flushBatches } from './batch';
import { hub } from './hub';

let scope: Scope;
let sent: string[];
const batch = (name: string) =>
  new Batch(
    (sum, beautyId: number, itemId: number) => void sent.push(`${name} ${sum} ${beautyId} ${itemId}`),
    scope,
  );

beforeEach(() => {
  scope = new Scope();
  sent = [];
});
afterEach(() => {
  scope.end();
  time.clear();
});

it('sends the sums when the taps have paused, each purpose by itself', () => {
  const awards = batch('award');
  const skills = batch('skill');
  awards.add(1, 7, 106008);
  time.step(0.6);
  awards.add(1, 7, 106008);
  awards.add(5, 7, 106013);
  skills.add(1, 7, 0);
  expect(awards.pending(7, 106008)).toBe(2);
  time.step(0.6);
  skills.add(1, 7, 0);
  time.step(0.6);
  expect(sent).toEqual(['award 2 7 106008', 'award 5 7 106013']);
  expect(awards.pending(7, 106008)).toBe(0);
  time.step(5);
  expect(sent.slice(2)).toEqual(['skill 2 7 0']);
});

it.each([
  ['the game goes to the background', () => hub.send('EnterBackground')],
  ['a screen closes', flushBatches],
  ['its owner ends', () => scope.end()],
])('sends at once, and once, when %s', (_, happen) => {
  batch('award').add(3, 7, 1);
  happen();
  expect(sent).toEqual(['award 3 7 1']);
  time.step(5);
  expect(sent).toHaveLength(1);
});

it('is settled when the last answer has come, or none will', async () => {
  const answers: (() => void)[] = [];
  const taps = new Batch((_sum, _id: number) => new Promise<void>((done) => answers.push(done)), scope);
  taps.add(1, 7);
  taps.add(1, 8);
  let isSettled = false;
  const settled = taps.settle().then(() => {
    isSettled = true;
  });
  answers[0]!();
  await Promise.resolve();
  expect([isSettled, taps.isOpen]).toEqual([false, true]);
  answers[1]!();
  await settled;
  expect([isSettled, taps.isOpen]).toEqual([true, false]);
});

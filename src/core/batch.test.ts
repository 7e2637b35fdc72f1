import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { Batch, flushBatches } from './batch';
import { hub } from './hub';

let scope: Scope;
let sent: string[];
const batch = (name: string, options: Partial<ConstructorParameters<typeof Batch>[1]> = {}) =>
  new Batch(scope, {
    send: async (sum, beautyID: number, itemID: number) =>
      void sent.push(`${name} ${sum} ${beautyID} ${itemID}`),
    ...options,
  });

beforeEach(() => {
  scope = new Scope();
  sent = [];
});
afterEach(() => {
  scope.end();
  time.clear();
});

it('sends one sum per target after a pause', async () => {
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
  expect(awards.pending(7, 106008)).toBe(2);
  await new Promise(setImmediate);
  expect(awards.pending(7, 106008)).toBe(0);
  time.step(5);
  expect(sent.slice(2)).toEqual(['skill 2 7 0']);
});

it.each([
  ['the game goes to the background', () => hub.send('EnterBackground')],
  ['a screen closes', flushBatches],
  ['its scope ends', () => scope.end()],
])('sends once and immediately when %s', (_, happen) => {
  batch('award').add(3, 7, 1);
  happen();
  expect(sent).toEqual(['award 3 7 1']);
  time.step(5);
  expect(sent).toHaveLength(1);
});

it('sends every 5 s during continuous taps', () => {
  const awards = batch('award');
  for (let taps = 0; taps < 20; taps++) {
    awards.add(1, 7, 1);
    time.step(0.5);
  }
  expect(sent).toEqual(['award 10 7 1', 'award 10 7 1']);
});

it('sends the first tap of an eager batch at once', () => {
  const gifts = batch('gift', { isEager: true });
  const tap = (count: number) => {
    for (let n = 0; n < count; n++) gifts.add(1, 7, 1);
    time.step(0.1);
  };
  tap(1);
  expect(sent).toEqual(['gift 1 7 1']);
  tap(1);
  tap(1);
  expect(sent).toHaveLength(1);
  time.step(1);
  tap(2);
  expect(sent.slice(1)).toEqual(['gift 2 7 1', 'gift 2 7 1']);
});

it('reloads after a refusal, and after a snapshot that lacks pending taps', async () => {
  let answer = (_reply?: object) => {};
  const reload = vi.fn();
  const taps = batch('tap', {
    send: () => new Promise((resolve) => (answer = resolve)),
    reload,
    snapshotEvent: 'BeautyInit',
  });
  const settle = () => new Promise(setImmediate);
  hub.send('BeautyInit');
  taps.add(1, 7, 1);
  taps.flush();
  answer({});
  await settle();
  expect(reload).toHaveBeenCalledTimes(0);
  taps.add(1, 7, 1);
  taps.flush();
  answer();
  await settle();
  expect(reload).toHaveBeenCalledTimes(1);
  taps.add(1, 7, 1);
  hub.send('BeautyInit');
  await settle();
  expect(reload).toHaveBeenCalledTimes(1);
  answer({});
  await settle();
  expect(reload).toHaveBeenCalledTimes(2);
});

/*
 * Checks the rules of the world through an opened game: when deeds reach listeners, when planned
 * moments run, how a saved world resumes and how bots fare over a month. Tests start with a fresh
 * game and one player, then add small features to the array that the world itself reads. Most of
 * these features record what happened in `calls`, which is compared at the end.
 */
import { deserialize, serialize } from 'node:v8';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { gatherCourt } from '../test/court';
import { type Feature, feature } from './feature';
import { features } from './features';
import type { GameServer } from './game';
import { openWorld } from './play';
import type { Player } from './player';
import { Random } from './random';
import { Refusal } from './refusal';

const hour = 3_600_000;
const start = Date.UTC(2026, 4, 12);
const all = features as unknown as Feature[];
const known = [...all];
let game: GameServer;
let player: Player;
let calls: unknown[];

/**
 * The world loops over the features anew for deeds, moments and days, so a feature added to an
 * open world works at once. Its `begin` and `newState` wait until a player is prepared.
 */
const add = (parts: Feature) => all.push(feature(parts));

/** Returns the processor time of some work, in ms. */
function costOf(work: () => void): number {
  const began = process.cpuUsage();
  work();
  return process.cpuUsage(began).user / 1000;
}

/** Work to compare others with: it takes longer on a slow or busy machine, too. */
function sortNumbers(): void {
  const random = new Random(1);
  Array.from({ length: 1e6 }, () => random.next()).sort((a, b) => a - b);
}

beforeEach(() => {
  calls = [];
  // This clock stands still and never calls back, so time passes only through `moveClock`.
  game = openWorld({ now: () => start, after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
  gatherCourt(player);
  player.give({ id: 'money', amount: 500_000 });
});
// Restores the array in place, since the world holds the same one and would not see a replacement.
afterEach(() => void all.splice(0, features.length, ...known));

it('calls listeners for deeds of successful requests only', () => {
  add({
    onDeeds: {
      heroLevels: (who, levels) => calls.push([who.rid, levels]),
      all: (_who, amount, _world, deed) => calls.push(`${amount} ${deed}`),
    },
  });
  const raise = (up_lv: number) =>
    game.handle(player, 'C2S_HERO_LVUP_REQ', { hero_id: 900002, up_lv, add_exp: 0, miracle_lv: [] });
  const { power } = player.record;
  raise(2);
  expect(calls).toEqual([
    '20885 moneySpent',
    [player.rid, 2],
    '2 heroLevels',
    `${player.record.power - power} powerGained`,
  ]);
  const fail = () =>
    game.world.act(() => {
      game.world.did(player, 'heroLevels');
      throw new Refusal(1);
    });
  expect(fail).toThrow(Refusal);
  raise(1);
  // Each successful raise makes 4 calls, so two make 8. Deeds leaking from the failed `act` would
  // add 2 more.
  expect(calls).toHaveLength(8);
});

it('runs moments in order and at their planned time, also when the clock jumps', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { world } = game;
  const moments = {
    bell: (name: string) => {
      calls.push([name, (world.now - start) / hour]);
      if (name === 'b') world.plan(world.now + hour, 'bell' as never, 'c' as never);
      if (name === 'a') throw new Error('a bell that breaks');
    },
  };
  add({ moments: moments as never });
  for (const [hours, name] of [
    [3, 'd'],
    [1, 'b'],
    [1, 'a'],
    [9, 'e'],
  ] as const) {
    world.plan(start + hours * hour, 'bell' as never, name as never);
  }
  world.moveClock(5 * 3600);
  // b and a are due at the same hour and run in the order of planning. c is planned by b during
  // the jump, yet runs before d. e, at hour 9, is still to come after 5 hours.
  expect(calls).toEqual([
    ['b', 1],
    ['a', 1],
    ['c', 2],
    ['d', 3],
  ]);
  expect([world.now, errors.mock.calls.length]).toEqual([start + 5 * hour, 1]);
  errors.mockRestore();
});

it('starts a new day in every feature, even if one of them fails', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  add({
    newDay() {
      throw new Error('a day that breaks');
    },
  });
  add({ newDay: (who) => game.world.did(who, 'titles'), onDeeds: { titles: () => calls.push('a title') } });
  game.world.beginDay(player);
  expect([calls, errors.mock.calls.length]).toEqual([['a title'], 1]);
});

it('resumes a saved world: nothing is given twice, no moment is skipped', () => {
  const { world } = game;
  player.give({ id: 'money', amount: 5 });
  // Mail of the first hour has arrived.
  world.moveClock(3600);
  world.plan(start + 2 * hour, 'bell' as never, 'missed' as never);
  const begun = vi.fn();
  add({ begin: begun, newState: () => ({ later: 'new' }) as never });
  add({ moments: { bell: (name: string) => calls.push(name) } as never });

  // Opening a world changes its record, such as the seed, so the copy keeps the old world intact
  // for the comparisons below.
  const record = deserialize(serialize(world.record));
  const resumed = openWorld({ now: () => start + 50 * hour, after: () => () => {} }, record).game;
  const same = resumed.playerOf(1, 1)!;
  expect(calls).toEqual(['missed']);
  expect(same.state).toStrictEqual({ ...player.state, later: 'new' });
  expect([same.items, begun.mock.calls.length]).toEqual([player.items, 1]);
  expect(same.person).toEqual(player.person);
  expect(resumed.world.age).toBe(world.age + 2);
});

it('simulates 30 days quickly, and without errors', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { world } = game;
  const others = [...world.people.values()];
  const powers = others.map((person) => world.powerOf(person));
  const visits = vi.fn();
  const days: number[] = [];
  add({ playBot: visits, daily: { '22:00': ({ day }) => days.push(day) } });
  world.startBots();
  // The yardstick is measured before and after, so that a change in machine load affects both
  // sides of the ratio. With sorts of 500 ms each, a simulation of 4500 ms gives 4.5.
  const before = costOf(sortNumbers);
  const simulation = costOf(() => world.moveClock(30 * 24 * 3600));
  // Usually between 4 and 5.
  expect(simulation / (before + costOf(sortNumbers))).toBeLessThan(12);
  expect(days).toEqual(Array.from({ length: 30 }, (_, at) => world.day - 30 + at));
  // The average is not far above 30, because bots take long steps while catching up: a ninth of
  // the delay, so almost 80 hours at the start of a 30-day jump.
  expect(visits.mock.calls.length / others.length).toBeGreaterThan(30);
  expect(others.filter((person, at) => world.powerOf(person) < powers[at]!)).toEqual([]);
  expect(others.filter(({ day }) => day < world.day - 1)).toEqual([]);
  // Errors in moments and bot sessions are caught and logged, so only the log can reveal them
  // here.
  expect(errors.mock.calls).toEqual([]);
  errors.mockRestore();

  // After a move back, bots continue at once and keep their heroes.
  visits.mockClear();
  const courts = () => others.map(({ heroes }) => heroes);
  const grown = courts();
  // The bots are now 19 days younger than at their last growth, so `botProgress` may yield fewer
  // levels; `grow` then updates only their day.
  world.moveClock(-20 * 24 * 3600);
  world.moveClock(24 * 3600);
  expect(visits.mock.calls.length).toBeGreaterThan(others.length);
  expect(courts()).toEqual(grown);
});

import { deserialize, serialize } from 'node:v8';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { gatherCourt } from '../test/court';
import { type Feature, feature } from './feature';
import { features } from './features';
import type { GameServer } from './game';
import { openWorld } from './play';
import type { Player } from './player';
import { Refusal } from './refusal';

const hour = 3_600_000;
const start = Date.UTC(2026, 4, 12);
const all = features as unknown as Feature[];
const known = [...all];
let game: GameServer;
let player: Player;
let heard: unknown[];

const add = (parts: Feature) => all.push(feature(parts));

beforeEach(() => {
  heard = [];
  game = openWorld({ now: () => start, after: () => () => {} }).game;
  game.invite(1);
  player = game.playerOf(1, 1)!;
  gatherCourt(player);
  player.give({ id: 'money', amount: 500_000 });
});
afterEach(() => void all.splice(0, features.length, ...known));

it('tells of deeds once their request has succeeded, and of none of a refused one', () => {
  add({
    onDeeds: {
      heroLevels: (who, levels) => heard.push([who.rid, levels]),
      all: (_who, amount, _world, deed) => heard.push(`${amount} ${deed}`),
    },
  });
  const raise = (up_lv: number) =>
    game.handle(player, 'C2S_HERO_LVUP_REQ', { hero_id: 900002, up_lv, add_exp: 0, miracle_lv: [] });
  const { power } = player.record;
  raise(2);
  expect(heard).toEqual([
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
  expect(heard).toHaveLength(8);
});

it('lets moments come in their order and at their time, also when the clock jumps', () => {
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { world } = game;
  const moments = {
    bell: (name: string) => {
      heard.push([name, (world.now - start) / hour]);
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
  expect(heard).toEqual([
    ['b', 1],
    ['a', 1],
    ['c', 2],
    ['d', 3],
  ]);
  expect([world.now, failures.mock.calls.length]).toEqual([start + 5 * hour, 1]);
  failures.mockRestore();
});

it('lets a new day begin in every feature, also when one of them fails', () => {
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {});
  add({
    newDay() {
      throw new Error('a day that breaks');
    },
  });
  add({ newDay: (who) => game.world.did(who, 'titles'), onDeeds: { titles: () => heard.push('a title') } });
  game.world.beginDay(player);
  expect([heard, failures.mock.calls.length]).toEqual([['a title'], 1]);
});

it('goes on after a restart: nothing is given twice, nothing left out', () => {
  const { world } = game;
  player.give({ id: 'money', amount: 5 });
  // The letters of the first hour are there.
  world.moveClock(3600);
  world.plan(start + 2 * hour, 'bell' as never, 'missed' as never);
  const begun = vi.fn();
  add({ begin: begun, newState: () => ({ later: 'new' }) as never });
  add({ moments: { bell: (name: string) => heard.push(name) } as never });

  const record = deserialize(serialize(world.record));
  const again = openWorld({ now: () => start + 50 * hour, after: () => () => {} }, record).game;
  const same = again.playerOf(1, 1)!;
  expect(heard).toEqual(['missed']);
  expect(same.state).toStrictEqual({ ...player.state, later: 'new' });
  expect([same.items, begun.mock.calls.length]).toEqual([player.items, 1]);
  expect(same.person).toEqual(player.person);
  expect(again.world.age).toBe(world.age + 2);
});

it('is in good order after 30 days in one step, and soon', () => {
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { world } = game;
  const others = [...world.people.values()];
  const before = others.map((person) => world.powerOf(person));
  const visits = vi.fn();
  const days: number[] = [];
  add({ playBot: visits, daily: { '22:00': ({ day }) => days.push(day) } });
  world.wake();
  const began = process.cpuUsage();
  world.moveClock(30 * 24 * 3600);
  const { user } = process.cpuUsage(began);
  expect(user / 1e6).toBeLessThan(10);
  expect(days).toEqual(Array.from({ length: 30 }, (_, at) => world.day - 30 + at));
  expect(visits.mock.calls.length / others.length).toBeGreaterThan(30);
  expect(others.filter((person, at) => world.powerOf(person) < before[at]!)).toEqual([]);
  expect(others.filter(({ day }) => day < world.day - 1)).toEqual([]);
  expect(failures.mock.calls).toEqual([]);
  failures.mockRestore();

  // And back: nobody waits until the old time is reached again, or loses what he has.
  visits.mockClear();
  const courts = () => others.map(({ heroes }) => heroes);
  const grown = courts();
  world.moveClock(-20 * 24 * 3600);
  world.moveClock(24 * 3600);
  expect(visits.mock.calls.length).toBeGreaterThan(others.length);
  expect(courts()).toEqual(grown);
}, 100_000);

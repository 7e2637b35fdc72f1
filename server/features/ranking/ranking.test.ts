/*
 * Checks the order and paging of rankings, and the daily limit on worship, through real requests
 * to a world opened for each test. The first test adds its own ranking of type 999 to the global
 * feature list, which is restored after each test.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type Feature, feature } from '../../feature';
import { features } from '../../features';
import type { GameServer } from '../../game';
import type { Person } from '../../people';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';

/**
 * The same array under a wider type, not a copy, so a pushed feature is seen by the ranking code.
 */
const all = features as unknown as Feature[];
const known = [...all];
let game: GameServer;
let player: Player;

const ranked = (id: number, value: number, since: number) => ({
  who: { id, name: `Name ${id}`, lv: 1 },
  value,
  since,
});

beforeEach(() => {
  // The clock stands still, and the after function schedules nothing.
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
});
afterEach(() => void all.splice(0, features.length, ...known));

const ask = (begin_idx: number, count: number, self_id: number) =>
  game.handle(player, 'C2S_RANK_REQ', { begin_idx, count, rank_type: 999, self_id });

it("sorts by value, then by time, and includes the player's place beyond the page", () => {
  // Players 1 and 3 tie at 5, and the earlier time 20 puts 3 first. The order is 2, 3, 1, so
  // player 1 has index 2, just beyond a page of two.
  all.push(feature({ rankings: { 999: () => [ranked(1, 5, 30), ranked(2, 9, 50), ranked(3, 5, 20)] } }));
  expect(ask(0, 2, 1)).toMatchObject({
    objs: [{ id: 2, data: [9, 50] }, { id: 3 }],
    self_rank: 2,
    self_obj: { id: 1, data: [5, 30], rank_type: 999 },
  });
  expect(ask(1, 1, 7)).toMatchObject({ objs: [{ id: 3 }], begin_idx: 1, self_rank: -1 });
});

it('returns an empty list for an unknown ranking', () => {
  expect(ask(0, 100, player.rid)).toMatchObject({ objs: [], self_rank: -1 });
});

it('pays for one worship a day per leaderboard', () => {
  const worship = (rank_type: number) => game.handle(player, 'C2S_RANK_WORSHIP_REQ', { rank_type });
  const power = (who: Person) => game.world.powerOf(who);
  const ofServer = [...game.world.people.values()].filter(({ serverId }) => serverId === 1);
  const strongest = ofServer.sort((a, b) => power(b) - power(a))[0]!;
  const before = player.count('emoney');
  expect(worship(5)).toMatchObject({ rid: strongest.rid, reward: { item_id: 5 } });
  const paid = player.count('emoney');
  expect(paid).toBeGreaterThan(before);
  expect(() => worship(5)).toThrow(Refusal);
  expect(() => worship(999)).toThrow(Refusal);
  // Neither refused worship may have paid anything.
  expect(player.count('emoney')).toBe(paid);
  game.world.moveClock(86_400);
  // Worship counts are replaced at the start of a day, so leaderboard 5 can be worshipped again.
  game.world.beginDay(player);
  worship(5);
  expect(player.count('emoney')).toBeGreaterThan(paid);
});

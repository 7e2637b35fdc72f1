/*
 * Tests a digging event on a fresh server: the player spends tools on random finds, earns points
 * for themselves and their alliance, and trades them in shops. The run is started by a console
 * command before each test, and messages to the player are collected in an array for the tests to
 * inspect. Moving the clock leads from the run through the claims to the close.
 */
import { beforeEach, expect, it } from 'vitest';
import { pointsOf, toolShop } from '../../../src/features/digs/rules';
import { finds } from '../../../src/features/digs/tables';
import type { RequestName } from '../../../src/net/protocol/messages';
import { command } from '../../console';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';

const id = 62_001;
/**
 * In seconds, the unit that moveClock takes.
 */
const day = 86_400;
const guidebook = 106_164;
const pearl = 106_165;
const jade = 106_166;
let game: GameServer;
let player: Player;
let sent: [name: string, values: object][];

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12, 4), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
  player.person.name = 'Rowan Vale';
  game.world.people.set(player.rid, player.person);
  sent = [];
  // Replaced before the command below, so messages sent while the run starts are caught, too.
  player.sendToClient = (name, values) => sent.push([name, values]);
  command(game, `event ${id}`);
});

/**
 * The type never fits every reply type, so callers can declare the shape they expect.
 */
const ask = (name: RequestName, request: object) => game.handle(player, name, request as never) as never;
const dig = (item_id = guidebook): { reward_item_id: number; reward_item_num: number } =>
  ask('C2S_WABAOZANG_ACTIVITY_USE_ITEM', { id, item_id });
const claim = (type: number) => ask('C2S_WABAOZANG_ACTIVITY_GET_REWARD', { id, type });
const run = () => game.world.shared.runs.get(id)!;
/**
 * Updates both the person and the member lists, and leaves the old alliance first, so that no two
 * alliances list the player.
 */
const join = (allianceId: number) => {
  for (const { members } of game.world.shared.alliances.values()) {
    if (members.includes(player.rid)) members.splice(members.indexOf(player.rid), 1);
  }
  player.person.allianceId = allianceId;
  game.world.shared.alliances.get(allianceId)?.members.push(player.rid);
};

it('draws finds by weight for one tool each, and only announces rare ones', () => {
  const times = 10_000;
  player.give({ id: guidebook, amount: times });
  const counts = new Map<number, number>();
  for (let at = 0; at < times; at++) {
    const { reward_item_id } = dig();
    counts.set(reward_item_id, (counts.get(reward_item_id) ?? 0) + 1);
  }
  const rows = finds.with('reward_id', 11);
  const whole = rows.reduce((sum, { weight }) => sum + weight, 0);
  for (const { item_id, weight } of rows) {
    const expected = (times * weight) / whole;
    // Allows about five standard deviations, plus 1 for very rare finds. An expected count of 400
    // may be off by less than 5 * 20 + 1 = 101.
    expect(Math.abs((counts.get(item_id) ?? 0) - expected)).toBeLessThan(5 * Math.sqrt(expected) + 1);
  }
  // Each dig uses up one tool and earns 3 points.
  expect([player.count(guidebook), player.count(pointsOf(id))]).toEqual([0, times * 3]);
  expect(() => dig()).toThrow(Refusal);
  expect(() => dig(106_153)).toThrow(Refusal);
  const news = sent.flatMap(([name, values]) => (name.endsWith('NOTIFY_HISTORY') ? [values as never] : []));
  const rare = rows.filter(({ weight }) => weight < 100).map(({ item_id }) => item_id);
  expect(news.length).toBe(rare.reduce((sum, item) => sum + (counts.get(item) ?? 0), 0));
});

it('keeps the score with the alliance it was dug for, and rewards the members at the end', () => {
  player.give({ id: guidebook, amount: 3 });
  join(1);
  dig();
  join(2);
  dig();
  dig();
  const scores = () => [1, 2].map((each) => run().treasuries?.get(each)?.value);
  // One dig for the first alliance makes 3 points and two for the second make 6. Changing
  // alliances moves nothing.
  expect(scores()).toEqual([3, 6]);
  expect(sent).toContainEqual(['S2C_WABAOZANG_ACTIVITY_LEAGUE_PROGRESS', { id, progress: 6 }]);
  expect(() => claim(0)).toThrow(Refusal);

  // Drops the messages so far, so that only those from the end of the run are compared.
  sent = [];
  game.world.moveClock(5 * day);
  expect(sent.filter(([name]) => name.endsWith('_END')).map(([, values]) => values)).toEqual([
    { id, rank: 0 },
    { id, rank: 0 },
  ]);
  expect(claim(0)).toEqual({ id, rank: 1, type: 0 });
  expect(claim(1)).toEqual({ id, rank: 1, type: 2 });
  // Covers both prizes that were just claimed and a type that doesn't exist.
  for (const type of [0, 1, 7]) expect(() => claim(type)).toThrow(Refusal);
  expect(() => dig()).toThrow(Refusal);
});

it('limits purchases to the storage left, and accepts points until the end of the claims', () => {
  const buy = (type: number, goods_id: number, count: number) =>
    ask('C2S_BUY_REQ', { type, goods_id, count });
  // With 28 pearls in store, buying three is refused but two still fit.
  player.give({ id: 'emoney', amount: 100_000 }, { id: pearl, amount: 28 });
  expect(() => buy(toolShop(id), pearl, 3)).toThrow(Refusal);
  buy(toolShop(id), pearl, 2);
  buy(2, jade, 40);
  // Exactly the price of the purchase below, which leaves 0.
  player.give({ id: pointsOf(id), amount: 60 });
  game.world.moveClock(5 * day);
  expect(() => buy(2, jade, 1)).toThrow(Refusal);
  buy(9, 106_042, 1);
  expect(player.count(pointsOf(id))).toBe(0);
  game.world.moveClock(2 * day);
  // Gives enough points again, so that the refusal comes from the closed event and not from a lack
  // of points.
  player.give({ id: pointsOf(id), amount: 60 });
  expect(() => buy(9, 106_042, 1)).toThrow(Refusal);
});

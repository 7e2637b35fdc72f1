/*
 * Tests feasts mostly as a client would use them, by sending requests for two players, a guest and
 * a rival who usually is the host. Each test gets a new world, and time passes in it only when the
 * test moves the clock, which also lets planned events such as the arrival of bots' guests happen.
 */
import { beforeEach, expect, it, test } from 'vitest';
import { day } from '../../../src/core/spans';
import { ShareType } from '../../../src/features/chat/rules';
import type { Messages, Replies, RequestName, Sendable } from '../../../src/net/protocol/messages';
import { gatherCourt } from '../../../test/court';
import { refusal } from '../../../test/refusal';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';
import { freeSeats, startFeast } from './feasts';

let game: GameServer;
let player: Player;
let rival: Player;
const hero_id = 900002;

const newcomer = (uid: number): Player => {
  const one = game.world.newPlayer(uid, 1);
  one.person.lv = 6;
  gatherCourt(one);
  // Five of item 106034 pay for exactly one feast of type 1; the first test relies on none being
  // left.
  one.give({ id: 'emoney', amount: 200_000 }, { id: 106034, amount: 5 }, { id: 106035, amount: 5 });
  game.world.people.set(one.rid, one.person);
  return one;
};
beforeEach(() => {
  // The clock stands still and the timer never calls back, so nothing happens between the steps of
  // a test.
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  [player, rival] = [newcomer(1), newcomer(2)];
});

const ask = <N extends RequestName & keyof Replies>(name: N, values: Sendable<N>, who = player) =>
  game.handle(who, name, values) as Messages[Replies[N]];
/**
 * moveClock takes seconds, unlike the constants in spans, which are in milliseconds; hence the
 * division of day by 1000 below.
 */
const hours = (count: number) => game.world.moveClock(count * 3600);
const join = (pos: number, who = player, hero = hero_id, rid = rival.rid) =>
  ask('C2S_DINNER_JOIN', { rid, pos, hero_id: hero }, who);

it('seats one guest per desk, gives him a gift, and pays the host only once', () => {
  ask('C2S_DINNER_OPEN', { type: 1, hide: true }, rival);
  expect(rival.count(106034)).toBe(0);
  const before = player.items.length;
  expect(join(3).reward.length).toBeGreaterThan(0);
  expect(player.items.length).toBeGreaterThanOrEqual(before);
  // Sends another hero to the taken desk, and then the seated hero to a free desk, so that the two
  // refusals have different causes and codes.
  expect(refusal(() => join(3, player, 900032))).toBe(4503);
  expect(refusal(() => join(4))).toBe(2009);
  // The host can't collect while the feast is running. After 25 hours it is over: guests are
  // refused, and the reward is paid.
  expect(refusal(() => ask('C2S_DINNER_GET_REWARD', {}, rival))).toBe(2009);
  hours(25);
  expect(refusal(() => join(5, player, 900032))).toBe(4505);
  const score = ask('C2S_DINNER_GET_REWARD', {}, rival).score;
  expect(score).toBe(50);
  // Asking again returns the same score, but the count of 50 below shows that it wasn't added
  // twice.
  expect(ask('C2S_DINNER_GET_REWARD', {}, rival).score).toBe(score);
  expect([rival.count('feastScore'), rival.state.banquets.history]).toMatchObject([
    50,
    [{ hero_num: 1, score }],
  ]);
  expect(ask('C2S_DINNER_GET_DINNER_DATA', { rid: 0 }, rival).data ?? null).toBeNull();
});

// The requests are wrapped in functions because the table is built before beforeEach has assigned
// the players.
test.each<[string, () => unknown]>([
  ["the host's own hero", () => join(1, rival)],
  ['an unknown desk', () => join(10)],
  ['an unknown hero', () => join(1, player, 900_999)],
  ['a second feast', () => ask('C2S_DINNER_OPEN', { type: 1, hide: false }, rival)],
  ['a feast without the ingredients', () => ask('C2S_DINNER_OPEN', { type: 2, hide: false })],
])('refuses %s', (_, act) => {
  startFeast(rival.person, 1, false, game.world);
  // Taken after the feast has started, so that a difference can only come from the refused
  // request. As text, the copy doesn't change along with the items.
  const before = JSON.stringify([player.items, rival.items]);
  expect(act).toThrow(Refusal);
  expect(JSON.stringify([player.items, rival.items])).toBe(before);
});

it('sends each hero once a week', () => {
  startFeast(rival.person, 1, false, game.world);
  join(0);
  expect(() => join(1)).toThrow(Refusal);
  // The first feast has ended by then, so the hero needs a new one to go to.
  hours(24 * 7);
  startFeast(rival.person, 1, false, game.world);
  expect(join(1).pos).toBe(1);
});

it("always lists enough feasts, and soon sends a player's first guest", () => {
  const { world } = game;
  world.startBots();
  for (let date = 0; date < 3; date++) {
    const { list } = ask('C2S_DINNER_GET_LIST', {});
    // The date is part of the comparison so that a failure shows on which day it happened.
    expect([date, list.length > 6, list.length <= 30]).toEqual([date, true, true]);
    expect(new Set(list.map(({ hero_num }) => hero_num)).size).toBeGreaterThan(2);
    world.moveClock(day / 1000);
  }
  ask('C2S_DINNER_OPEN', { type: 1, hide: false });
  const own = world.shared.feasts.get(player.rid)!;
  // One minute is enough for the first guest of a listed feast; the hidden one below still has
  // none after an hour.
  world.moveClock(60);
  expect(own.seats.size).toBe(1);
  hours(23);
  expect(freeSeats(own).length).toBeLessThan(4);
  // Guests take the first free seat.
  expect([...own.seats.keys()]).toEqual([...own.seats].map((_, place) => place));
});

it("doesn't list hidden feasts, but sends guests who have read the host's id", () => {
  const { world } = game;
  ask('C2S_DINNER_OPEN', { type: 1, hide: true });
  const own = world.shared.feasts.get(player.rid)!;
  expect(ask('C2S_DINNER_GET_LIST', {}, rival).list.map(({ rid }) => rid)).not.toContain(player.rid);
  expect(ask('C2S_DINNER_GET_DINNER_BRIEF', { rid: player.rid }, rival).brief?.name).toBe(player.person.name);
  hours(1);
  expect(own.seats.size).toBe(0);
  // Plans a chat message containing the host's id, due at once but handled when the clock next
  // moves. Six minutes later a guest must have come.
  world.plan(world.now, 'heard', {
    rid: player.rid,
    channel: 0,
    type: ShareType.Common,
    text: `Soup! ${player.rid}`,
  });
  hours(0.1);
  expect(own.seats.size).toBeGreaterThan(0);
});

/*
 * Exercises the study rooms through the same requests a client sends, in a world with a fixed
 * clock and timers that do nothing. Each test starts with a fresh world, a host of rank 10 and a
 * guest of rank 9. Time moves only through `pass`, which also lets planned events such as the
 * closing of a room take place. The tests then compare replies, refusal codes, and the `scholar`
 * record of each person.
 */
import { beforeEach, expect, it } from 'vitest';
import { academyCodes } from '../../../src/features/academy/rules';
import { readings } from '../../../src/features/academy/tables';
import type { Messages, Replies, RequestName, Sendable } from '../../../src/net/protocol/messages';
import { refusal } from '../../../test/refusal';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { codes } from '../../refusal';

const [tea, shield] = [106161, 106090];
const minute = 60;
let game: GameServer;
let host: Player;
let guest: Player;

function join(uid: number, lv: number): Player {
  const player = game.world.newPlayer(uid, 1);
  Object.assign(player.person, { memberId: 1001, name: `Player ${uid}`, lv });
  game.world.people.set(player.rid, player.person);
  player.give({ id: tea, amount: 5 }, { id: shield, amount: 5 });
  return player;
}

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12, 4), after: () => () => {} }).game;
  host = join(1, 10);
  guest = join(2, 9);
});

/**
 * Restricted to requests that have a reply, so that the result can be typed by the request's name.
 */
const ask = <N extends keyof Replies & RequestName>(player: Player, name: N, values: Sendable<N>) =>
  game.handle(player, name, values) as Messages[Replies[N]];

const open = (player = host) => ask(player, 'C2S_HANLIN_CREATE_TEAM_REQ', {}).data!.team_id;
/**
 * Returns 0 for success. A lost duel comes back as a code in the reply, while other failures throw
 * and need `refusal` to be seen.
 */
const sit = (player: Player, team_id: number, idx: number) =>
  ask(player, 'C2S_HANLIN_SIT_REQ', { team_id, idx }).code ?? 0;
/**
 * `moveClock` takes seconds.
 */
const pass = (minutes: number) => game.world.moveClock(minutes * minute);

it("pays readers by the host's rank, title and seat when the room closes, and sends the result until it is confirmed", () => {
  const room = open();
  guest.person.titleId = 103001;
  pass(30);
  sit(guest, room, 2);
  pass(200);
  // 16 a minute: 20% more for the host over 180 minutes, 10% more for the title over 150.
  expect([host, guest].map(({ person }) => person.scholar.exp)).toEqual([3456, 2640]);
  // The result is put into the reply before it is cleared, so the confirming request still shows
  // 2640 and only the one after it shows 0.
  for (const is_clear of [false, true]) {
    expect(ask(guest, 'C2S_HANLIN_REQ', { is_clear }).data).toMatchObject({ add_exp: 2640, team_id: 0 });
  }
  expect(ask(guest, 'C2S_HANLIN_REQ', { is_clear: false }).data).toMatchObject({ add_exp: 0 });
  expect(ask(guest, 'C2S_HANLIN_TEAM_DETAILS_REQ', { team_id: room }).seats).toEqual([]);
});

// The third player reads for 10 minutes at 16 a minute, which makes 160, and is driven out at
// minute 10. The rest ends exactly at minute 70, when sitting is allowed again. Losing as a
// challenger causes no rest, so the seat right after the lost duel is granted.
it('gives a seat to the higher rank, and makes the loser wait for an hour', () => {
  const room = open();
  const third = join(3, 8);
  sit(third, room, 1);
  pass(10);
  expect(sit(guest, room, 1)).toBeFalsy();
  expect(third.person.scholar).toMatchObject({ room: 0, exp: 160 });
  expect(refusal(() => sit(third, room, 2))).toBe(academyCodes.resting);
  expect(refusal(() => open(third))).toBe(academyCodes.resting);
  pass(60);
  expect(sit(third, room, 1)).toBe(academyCodes.duelLost);
  expect(sit(third, room, 3)).toBeFalsy();
  const types = ask(host, 'C2S_HANLIN_TEAM_DETAILS_REQ', { team_id: room }).notices.map(({ type }) => type);
  expect(types).toEqual([10201, 10202, 10203, 10204, 10202]);
});

// With half of the 180 minutes left, only two of five shields fit, and three stay in the bag. The
// last challenger has rank 18 and would win the duel, so the refusal comes from the shield alone.
it('consumes only shields that help, and blocks challengers meanwhile', () => {
  const room = open();
  sit(guest, room, 1);
  pass(90);
  expect(ask(guest, 'C2S_HANLIN_SHIELD_REQ', { count: 5 }).count).toBe(2);
  expect(guest.count(shield)).toBe(3);
  expect(refusal(() => ask(guest, 'C2S_HANLIN_SHIELD_REQ', { count: 1 }))).toBe(academyCodes.shielded);
  expect(refusal(() => sit(join(3, 18), room, 1))).toBe(academyCodes.otherShielded);
});

// Each case runs after the host has opened a room, and must fail with its code before it changes
// rooms or items.
it.each<[string, number, (room: number) => unknown]>([
  ['a second seat', academyCodes.seated, (room) => sit(host, room, 1)],
  ['the seat of the host', academyCodes.noSeat, (room) => sit(guest, room, 0)],
  ['a fifth seat', academyCodes.noSeat, (room) => sit(guest, room, 4)],
  ['an unknown room', academyCodes.noRoom, () => sit(guest, 999, 1)],
  [
    'a shield without a seat',
    academyCodes.notSeated,
    () => ask(guest, 'C2S_HANLIN_SHIELD_REQ', { count: 1 }),
  ],
  [
    'a negative number of shields',
    codes.wrongAmount,
    () => ask(host, 'C2S_HANLIN_SHIELD_REQ', { count: -1 }),
  ],
  ['a book without experience', academyCodes.notEnough, () => ask(guest, 'C2S_HANLIN_LVUP_REQ', {})],
  ['a room for a low rank', codes.wrongAmount, () => open(join(3, 6))],
])('refuses %s', (_what, code, work) => {
  const room = open();
  // The map is spread into its entries because `JSON.stringify` would turn a `Map` into an empty
  // object and hide changes.
  const before = JSON.stringify([...game.world.shared.studyRooms, guest.items, host.items]);
  expect(refusal(() => work(room))).toBe(code);
  expect(JSON.stringify([...game.world.shared.studyRooms, guest.items, host.items])).toBe(before);
});

it('strengthens all heroes with a book', () => {
  const { person } = host;
  const power = game.world.powerOf(person);
  // One more than the price, so that the remainder of 1 shows that only the price is taken.
  person.scholar.exp = readings.all[0]!.national_academy_exp + 1;
  ask(host, 'C2S_HANLIN_LVUP_REQ', {});
  expect([person.scholar.exp, person.scholar.lv]).toEqual([1, 1]);
  expect(game.world.powerOf(person)).toBeGreaterThan(power);
});

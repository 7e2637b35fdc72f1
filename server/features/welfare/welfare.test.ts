/*
 * Tests the welfare and invitation requests by calling `game.handle` directly, so a refusal shows
 * up as a thrown error and not as a reply. `begin` opens a fresh world for a test, with a clock
 * that the test moves through `advance` and timers that never fire. Its `newPlayer` returns a
 * player together with an `ask` function bound to it. Some tests write to the player's state to
 * reach cases that would take many days of play.
 */
import { expect, it } from 'vitest';
import type { RequestName } from '../../../src/net/protocol/messages';
import { openWorld } from '../../play';

const hour = 3_600_000;
/**
 * 16:00 UTC is midnight at the server's offset of eight hours, so a minute less falls on the
 * previous server day.
 */
const midnight = Date.UTC(2026, 4, 12, 16);

function begin(now = midnight) {
  let time = now;
  const { game, gate } = openWorld({ now: () => time, after: () => () => {} });
  const newPlayer = (uid: number) => {
    const player = game.world.newPlayer(uid, 1);
    player.person.memberId = 1;
    game.world.people.set(player.rid, player.person);
    const ask = (name: RequestName, values: object = {}) => game.handle(player, name, values);
    return { player, ask };
  };
  const advance = (hours: number) => {
    time += hours * hour;
  };
  return { game, gate, newPlayer, advance };
}

it('allows one sign-in per server day, and starts over after the last entry', () => {
  // Starts at 23:59 server time. The later `advance(1 / 30)` adds two minutes, which is enough to
  // cross midnight.
  const { newPlayer, advance } = begin(midnight - 60_000);
  const { player, ask } = newPlayer(1);
  ask('C2S_DAILY_SIGN_REWARD');
  expect(() => ask('C2S_DAILY_SIGN_REWARD')).toThrow('refused');
  advance(1 / 30);
  ask('C2S_DAILY_SIGN_REWARD');
  // The next sign-in raises this to 22, past the last entry.
  player.state.signs.count = 21;
  advance(24);
  const before = player.count(106026);
  ask('C2S_DAILY_SIGN_REWARD');
  expect(player.count(106026) - before).toBe(2);
});

it('grants the gifts of the first seven days not before their day', () => {
  const { game, newPlayer } = begin();
  const { player, ask } = newPlayer(1);
  ask('C2S_GET_SEVEN_DAY_REWARD', { day: 1 });
  expect(() => ask('C2S_GET_SEVEN_DAY_REWARD', { day: 1 })).toThrow('refused');
  expect(() => ask('C2S_GET_SEVEN_DAY_REWARD', { day: 2 })).toThrow('refused');
  // Counts a second login day without moving the clock, which unlocks day 2.
  game.world.beginDay(player);
  ask('C2S_GET_SEVEN_DAY_REWARD', { day: 2 });
  expect(player.state.heroes.has(900033)).toBe(true);
  expect(() => ask('C2S_GET_SEVEN_DAY_REWARD', { day: 8 })).toThrow('refused');
});

it('rewards only accounts linked to a platform', () => {
  const { game, newPlayer } = begin();
  const { ask } = newPlayer(1);
  const account = { uid: 1, name: 'ann', type: 8, boundTo: 0, createdAt: 0, secret: undefined };
  game.world.shared.accounts.set('8/ann', account);
  expect(() => ask('C2S_GET_BIND_ACCOUNT_REWARD')).toThrow('refused');
  // The map holds this same object, so the change is seen without setting it again.
  account.boundTo = 7;
  ask('C2S_GET_BIND_ACCOUNT_REWARD');
  expect(() => ask('C2S_GET_BIND_ACCOUNT_REWARD')).toThrow('refused');
});

it('counts a friend once, and adds a point when the friend is strong enough', () => {
  const { game, newPlayer } = begin();
  const host = newPlayer(1);
  const guest = newPlayer(2);
  const { invite_code } = host.ask('C2S_INVITE_GET_DATA') as { invite_code: string };
  const accept = (code: string) => guest.ask('C2S_INVITE_BE_INVITE', { invite_code: code });
  expect(() => accept('nobody')).toThrow('refused');
  expect(() => host.ask('C2S_INVITE_BE_INVITE', { invite_code })).toThrow('refused');
  // A leading space and lower case are tolerated.
  accept(` ${invite_code.toLowerCase()}`);
  expect(() => accept(invite_code)).toThrow('refused');
  expect(host.player.state.invitations).toMatchObject({ friends: 1, points: 0 });

  guest.ask('C2S_INVITE_GET_REWARD', { reward_type: 2 });
  // Type 2 is in the list again because the claim above has used it up.
  for (const reward_type of [0, 1, 2, 3]) {
    expect(() => guest.ask('C2S_INVITE_GET_REWARD', { reward_type })).toThrow('refused');
  }
  for (const hero of guest.player.state.heroes.values()) hero.lv = 400;
  game.world.act(() => game.world.did(guest.player, 'powerGained', 1));
  // Repeats the event to show that a friend yields at most one point.
  game.world.act(() => game.world.did(guest.player, 'powerGained', 1));
  expect(host.player.state.invitations).toMatchObject({ friends: 1, points: 1 });

  expect(() => host.ask('C2S_INVITE_GET_POINT_REWARD', { point: 5 })).toThrow('refused');
  host.player.state.invitations.points = 5;
  host.ask('C2S_INVITE_GET_POINT_REWARD', { point: 5 });
  expect(() => host.ask('C2S_INVITE_GET_POINT_REWARD', { point: 5 })).toThrow('refused');
});

it('adds bots as friends, who grow stronger', () => {
  const { game, newPlayer } = begin();
  const { player } = newPlayer(1);
  // 40 rounds of 5 hours make 200 hours, a little over eight days.
  for (let round = 0; round < 40; round++) {
    for (const person of game.world.people.values()) {
      if (person !== player.person) game.world.playBot(person);
    }
    game.world.moveClock(5 * 3600);
  }
  const { friends, points } = player.state.invitations;
  expect(friends).toBeGreaterThan(1);
  expect(points).toBeGreaterThan(0);
});

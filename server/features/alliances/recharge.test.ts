/*
 * Tests the alliance top-up event through its requests, in a world whose clock moves only when a
 * test moves it. Before each test the player joins the first of two alliances and a console
 * command starts the event. Top-ups are reported as vipExp deeds, and the tests read the results
 * from the activity messages.
 */
import { beforeEach, expect, it } from 'vitest';
import type { Messages, Replies, RequestName, Sendable } from '../../../src/net/protocol/messages';
import { refusal } from '../../../test/refusal';
import { notEarned } from '../../activities';
import { command } from '../../console';
import type { GameServer } from '../../game';
import type { Person } from '../../people';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Random } from '../../random';
import { type Alliance, alliancesOn } from './alliance';
import { admit, removeMember } from './membership';
import recharge from './recharge';

const id = 21_002;
/**
 * In seconds, as moveClock expects.
 */
const day = 86_400;
let game: GameServer;
let player: Player;
let alliance: Alliance;
let other: Alliance;

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12, 4), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
  player.person.name = 'Rowan Vale';
  player.sendToClient = () => {};
  // peopleOf looks members up in this map and assumes that it finds them, so the player must be in
  // it.
  game.world.people.set(player.rid, player.person);
  [alliance, other] = alliancesOn(1, game.world) as [Alliance, Alliance];
  admit(alliance, player.person, game.world);
  command(game, `event ${id}`);
});

const ask = <N extends keyof Replies & RequestName>(name: N, values: Sendable<N>) =>
  game.handle(player, name, values) as Messages[Replies[N]];
const topUp = (who: Person, exp = 60_000) => game.world.act(() => game.world.did(who, 'vipExp', exp));
const peopleOf = ({ members }: Alliance) => members.map((rid) => game.world.people.get(rid)!);
const lastMessage = () => {
  const { activity_list } = ask('C2S_LEAGUE_REWARD_ACTIVITY_GET', {});
  const { progress, extra, got_reward } = activity_list[0]!;
  return { progress, extra, got_reward };
};
/**
 * Returns the refusal code, or undefined if the gift was granted.
 */
const claim = (progress: number) =>
  refusal(() => ask('C2S_LEAGUE_REWARD_ACTIVITY_GET_REWARD', { id, progress }));

it('counts each member once, and sums up their top-ups, during the event', () => {
  const [first, second] = peopleOf(alliance) as [Person, Person];
  topUp(first);
  topUp(first, 300_000);
  topUp(second);
  topUp(peopleOf(other)[0]!);
  // Two members paid 60,000 + 300,000 and 60,000, which makes 420,000. The payer from the other
  // alliance doesn't count.
  expect(lastMessage()).toEqual({ progress: 2, extra: 420_000, got_reward: [] });
  // After five days the event still answers but no longer counts top-ups, so the totals stay the
  // same.
  game.world.moveClock(5 * day);
  topUp(player.person);
  expect(lastMessage()).toEqual({ progress: 2, extra: 420_000, got_reward: [] });
});

it("keeps a former member's top-ups, and sends them to members only", () => {
  const [chief, deserter] = peopleOf(alliance) as [Person, Person];
  topUp(chief);
  topUp(deserter);
  removeMember(alliance, deserter, game.world);
  const list = (league_id: number) =>
    ask('C2S_LEAGUE_REWARD_ACTIVITY_MEMBER_PROGRESS', { id, league_id }).member_progress;
  expect(list(alliance.id)).toMatchObject([
    { rid: chief.rid, name: chief.name, progress: 60_000, authority: 0 },
    { rid: deserter.rid, authority: -1 },
  ]);
  expect(lastMessage().progress).toBe(2);
  topUp(peopleOf(other)[0]!);
  // The other alliance does have a payer now, but the player isn't a member there and gets an
  // empty list.
  expect(list(other.id)).toEqual([]);
});

it('gives each gift once, even after a change of alliance', () => {
  // Five payers in each alliance reach the gift at 5 but not the one at 10.
  for (const each of [alliance, other]) for (const person of peopleOf(each).slice(0, 5)) topUp(person);
  expect([claim(10), claim(5), claim(5)]).toEqual([notEarned, undefined, notEarned]);
  removeMember(alliance, player.person, game.world);
  expect([lastMessage().progress, claim(5)]).toEqual([0, notEarned]);
  admit(other, player.person, game.world);
  // Progress comes from the new alliance's five payers, while the claimed gift stays with the
  // player, so joining doesn't unlock it again.
  expect([lastMessage(), claim(5)]).toEqual([
    { progress: 5, extra: expect.any(Number), got_reward: [5] },
    notEarned,
  ]);
});

it('bots top up over several days, and unlock the first gift halfway', () => {
  const random = new Random(5);
  const all = [...game.world.people.values()];
  // A day is simulated as five turns for everybody, without moving the clock. At a chance of 0.07
  // per turn, about 30% have paid after 5 turns (1 - 0.93^5) and about 77% after 20.
  const counts = [1, 2, 3, 4].map(() => {
    for (let visit = 0; visit < 5; visit++) {
      for (const person of all) recharge.playBot!(person, game.world, random);
    }
    const sizes = [...game.world.shared.runs.get(id)!.topUps!.values()].map(({ size }) => size);
    // Alliances without a payer have no entry in topUps, so the average divides by the number of
    // all alliances.
    return sizes.reduce((sum, size) => sum + size, 0) / game.world.shared.alliances.size;
  });
  expect(counts[0]).toBeLessThan(4);
  expect(counts[3]).toBeGreaterThan(5);
});

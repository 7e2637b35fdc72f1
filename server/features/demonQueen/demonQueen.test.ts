/*
 * Plays a fresh game server through the same requests that a client sends, then checks the replies
 * and the shared event behind them. Each test gets its own world and player, and the clock stands
 * still unless a test moves it. The cases cover the last hit on a demon, refusals that must cost
 * nothing, and days of play by bots up to the start of the next event.
 */
import { beforeEach, expect, it, test } from 'vitest';
import { day } from '../../../src/core/spans';
import { isChest } from '../../../src/features/demonQueen/rules';
import type { Messages, Replies, RequestName, Sendable } from '../../../src/net/protocol/messages';
import { gatherCourt } from '../../../test/court';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';
import { addMonster, kindOf, queen } from './event';

let game: GameServer;
let player: Player;
const hero_id = 900002;

const newcomer = (uid: number): Player => {
  // The rank has to be set before the day begins, because the searches granted for a day depend on
  // it.
  const one = game.world.newPlayer(uid, 1);
  one.person.lv = 6;
  game.world.beginDay(one);
  gatherCourt(one);
  game.world.people.set(one.rid, one.person);
  return one;
};
beforeEach(() => {
  // The timer does nothing, so time passes only through moveClock.
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = newcomer(1);
});

const ask = <N extends RequestName & keyof Replies>(name: N, values: Sendable<N>, who = player) =>
  game.handle(who, name, values) as Messages[Replies[N]];
/** Adds a monster that the player has found. */
const meet = (kind: number) => {
  // The alliance is 0, so only the entry in met lets a player attack this monster.
  const monster = addMonster(game.world.shared.demonQueen, kind, player.rid, 0);
  player.state.demonQueen.met.add(monster.id);
  return monster;
};
const weakest = 7;
const chest = 10;

it('counts one last hit per demon; a later attack returns an error and uses up the hero', () => {
  const monster = meet(weakest);
  const other = newcomer(2);
  other.state.demonQueen.met.add(monster.id);
  monster.hp = 100;
  const { hp_left, reward } = ask('C2S_DEMON_QUEEN_ATTACK', { monster_id: monster.id, hero_id });
  expect([hp_left, reward.length]).toEqual([0, 1]);
  const late = ask('C2S_DEMON_QUEEN_ATTACK', { monster_id: monster.id, hero_id }, other);
  expect([late.code, other.count('demon_queen_integral')]).toEqual([4802, 0]);
  // The refused code above still marked the hero as used, so the same request now throws instead
  // of returning a code.
  expect(() => ask('C2S_DEMON_QUEEN_ATTACK', { monster_id: monster.id, hero_id }, other)).toThrow(Refusal);
  expect(game.world.shared.demonQueen.news.at(-1)).toMatchObject({
    rid: player.rid,
    monster_cfg_id: weakest,
  });
});

test.each<[string, () => unknown]>([
  [
    'a demon that only others have found',
    () => {
      const monster_id = addMonster(game.world.shared.demonQueen, weakest, 100_005, 7).id;
      return ask('C2S_DEMON_QUEEN_ATTACK', { monster_id, hero_id });
    },
  ],
  ['an attack on a chest', () => ask('C2S_DEMON_QUEEN_ATTACK', { monster_id: meet(chest).id, hero_id })],
  ['a chest without its key', () => ask('C2S_DEMON_QUEEN_OPEN_TREASURE', { monster_id: meet(chest).id })],
  [
    'a sixth search',
    () => {
      // With since at the current time, nothing has refilled yet and the count stays 0.
      player.state.demonQueen.searches = { value: 0, since: game.world.now };
      return ask('C2S_DEMON_QUEEN_SEARCH_MONSTER', {});
    },
  ],
  ["a revival of a hero who hasn't fought", () => ask('C2S_DEMON_QUEEN_USE_BATTLE_TOKEN', { hero_id })],
  ['a claim while the event runs', () => ask('C2S_DEMON_QUEEN_ACTIVITY_GET_REWARD', { type: 0 })],
  [
    'a player whose rank is too low',
    () => {
      player.person.lv = 1;
      return ask('C2S_DEMON_QUEEN_SEARCH_MONSTER', {});
    },
  ],
])('refuses %s', (_, act) => {
  // Taken as text, so later changes to the items in place can't alter it.
  const before = JSON.stringify(player.items);
  expect(act).toThrow(Refusal);
  expect(JSON.stringify(player.items)).toBe(before);
});

it('is played by bots until the queen falls, then starts again', () => {
  const { world } = game;
  world.startBots();
  const first = world.shared.demonQueen;
  const her = first.monsters.get(queen)!;
  const whole = kindOf(her).hp;
  for (let times = 0; times < 3; times++) world.moveClock(day / 1000);
  // After 3 of 13 days, findDueQueen plans for about 1 - 3 / 13 * 1.03 = 76% of her health, and
  // bots strike her only while she has more.
  expect(her.hp).toBeLessThan(whole * 0.85);
  expect(her.hp).toBeGreaterThan(whole * 0.6);
  expect(first.scores.size).toBeGreaterThan(100);
  const opened = [...first.monsters.values()].filter((each) => isChest(kindOf(each)) && each.dead);
  expect(opened.length).toBeGreaterThan(0);
  // Ends the event now and its claims a day later, so a midnight within the next two days replaces
  // it.
  Object.assign(first, { endsAt: world.now, closesAt: world.now + day });
  world.moveClock((2 * day) / 1000);
  expect(world.shared.demonQueen.startsAt).toBeGreaterThan(first.startsAt);
  expect(ask('C2S_DEMON_QUEEN_ACTIVITY_GET', {}).activity).toMatchObject({ personal_progress: 0 });
});

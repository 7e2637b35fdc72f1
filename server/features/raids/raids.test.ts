/*
 * Tests the fleet and the admiral's dinner through the requests that a client sends, in a world
 * whose clock moves only through goTo. Each test starts with a fresh world and one player prepared
 * by gatherCourt, and bots act while goTo passes their planned times. Some tests read or change
 * world.shared directly, for instance to get a nearly beaten boss.
 */
import { beforeEach, expect, it, test } from 'vitest';
import { hour } from '../../../src/core/spans';
import type { Messages, Replies, RequestName, Sendable } from '../../../src/net/protocol/messages';
import { gatherCourt } from '../../../test/court';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';

let game: GameServer;
let player: Player;
const weak = 900002;

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
  gatherCourt(player);
  player.give({ id: 106025, amount: 9 });
});

/**
 * Moves forward to the next time the local clock shows this hour, given as a decimal. From 14.1,
 * goTo(12.5) passes (12.5 - 14.1 + 24) % 24 = 22.4 hours and so ends on the next day.
 */
const goTo = (time: number) => {
  const { world } = game;
  const now = ((world.now + world.zone) / hour) % 24;
  world.moveClock(((time - now + 24) % 24) * 3600);
  if (player.person.day !== world.day) world.beginDay(player);
};
const ask = <N extends RequestName & keyof Replies>(name: N, values: Sendable<N>, who = player) =>
  game.handle(who, name, values) as Messages[Replies[N]];
const heroes = () => [...player.state.heroes.keys()];

it('lets bots win items from the fleet, and starts over at noon', () => {
  goTo(14.1);
  const { fleetNews } = game.world.shared;
  const wins = [...fleetNews.values()].flat();
  // The news keep at most 20 wins for each server, so this needs wins on more than one.
  expect(wins.length).toBeGreaterThan(20);
  expect(new Set(wins.map(({ wave }) => wave)).size).toBeGreaterThan(3);
  goTo(12.5);
  for (const hero_id of heroes()) ask('C2S_MONGOLIA_ATTACK', { hero_id });
  const { wave } = ask('C2S_MONGOLIA_GET_DATA', {});
  expect(wave).toBeGreaterThan(1);
  // This is 23.4 hours later but still before noon: midnight alone must not reset the progress.
  goTo(11.9);
  expect(ask('C2S_MONGOLIA_GET_DATA', {}).wave).toBe(wave);
  goTo(12.1);
  expect(ask('C2S_MONGOLIA_GET_DATA', {})).toMatchObject({ wave: 1, hp_left: 200_110, hero_fight: [] });
});

test.each<[string, number, RequestName & keyof Replies, number, () => void]>([
  ['the fleet before noon', 11, 'C2S_MONGOLIA_ATTACK', weak, () => {}],
  ['the admiral after dinner', 21.5, 'C2S_GAERDAN_FIGHT_REQ', weak, () => {}],
  ['a hero that the player does not have', 12.5, 'C2S_MONGOLIA_ATTACK', 900_999, () => {}],
  [
    'a hero that has fought the fleet',
    12.5,
    'C2S_MONGOLIA_ATTACK',
    weak,
    () => void ask('C2S_MONGOLIA_ATTACK', { hero_id: weak }),
  ],
  [
    'a hero that has fought the admiral',
    20.1,
    'C2S_GAERDAN_FIGHT_REQ',
    weak,
    () => void ask('C2S_GAERDAN_FIGHT_REQ', { hero_id: weak }),
  ],
  ['a revival of a hero that has not fought', 12.5, 'C2S_MONGOLIA_USE_BATTLE_TOKEN', weak, () => {}],
  [
    'a second revival',
    20.1,
    'C2S_GAERDAN_HERO_USE_ITEM_REQ',
    weak,
    () => {
      // Fights, revives and fights again, so that the hero has fought when the tested request asks
      // for a second revival.
      for (let times = 0; times < 2; times++) {
        ask('C2S_GAERDAN_FIGHT_REQ', { hero_id: weak });
        if (times === 0) ask('C2S_GAERDAN_HERO_USE_ITEM_REQ', { hero_id: weak });
      }
    },
  ],
  ['a reward without a place', 22, 'C2S_GAERDAN_DAMAGE_REWARD_REQ', 0, () => {}],
])('refuses %s', (_, time, name, hero_id, prepare) => {
  goTo(time);
  prepare();
  // Taken after prepare, whose own costs and scores are allowed. The refused request must change
  // neither.
  const before = JSON.stringify([player.items, player.person.raidScore]);
  expect(() => ask(name, { hero_id } as never)).toThrow(Refusal);
  expect(JSON.stringify([player.items, player.person.raidScore])).toBe(before);
});

it('starts the dinner in a world created during the evening', () => {
  // 12:30 UTC falls into dinner time in the world's zone, when the 20:00 entry has already been
  // missed, so the lateDinner moment has to start it.
  const { world } = openWorld({ now: () => Date.UTC(2026, 4, 12, 12, 30), after: () => () => {} }).game;
  expect(world.shared.dinners.get(1)).toMatchObject({ isOpen: true, day: world.day });
});

it("has one last hit, and the total damage equals the boss's health", () => {
  const other = game.world.newPlayer(2, 1);
  gatherCourt(other);
  goTo(20.1);
  const dinner = game.world.shared.dinners.get(1)!;
  const [first, second] = heroes();
  expect(ask('C2S_GAERDAN_FIGHT_REQ', { hero_id: first! })).toMatchObject({ rank: -1, is_kill: false });
  // Lowers both values by the same amount, so that the damage already done still adds up: whole
  // 1000 and left 900 would become 110 and 10, with 100 done.
  dinner.whole -= dinner.left - 10;
  dinner.left = 10;
  const before = player.count('chapter_integral');
  const last = ask('C2S_GAERDAN_FIGHT_REQ', { hero_id: second! });
  expect(last).toMatchObject({ is_kill: true, atk: 10, cur_hp: 0 });
  // A beaten boss gives a reply with a code instead of a thrown refusal, and the rank is -1
  // because this player never hit it.
  expect(ask('C2S_GAERDAN_FIGHT_REQ', { hero_id: second! }, other)).toMatchObject({ code: 3702, rank: -1 });
  expect([...dinner.hits.values()].reduce((sum, { damage }) => sum + damage, 0)).toBe(dinner.whole);
  expect(ask('C2S_GLOBAL_GAERDAN_REQ', {})).toMatchObject({
    state: 0,
    cur_hp: 0,
    kill_data: [{ rid: player.rid }],
  });
  expect(player.count('chapter_integral')).toBeGreaterThan(before + 10);
  // The place is rewarded separately, and only once.
  expect(ask('C2S_GAERDAN_DAMAGE_REWARD_REQ', {}).rank).toBe(last.rank);
  expect(() => ask('C2S_GAERDAN_DAMAGE_REWARD_REQ', {})).toThrow(Refusal);
});

it('bots defeat the admiral on most evenings, late and at different times', () => {
  const ends: number[] = [];
  for (let evening = 0; evening < 14; evening++) {
    // Stopping at noon first makes each pass reach a new evening.
    goTo(12);
    goTo(21.1);
    const { kills } = game.world.shared.dinners.get(1)!;
    const last = kills.at(-1);
    // Minutes past the hour of tonight's kill. The list also holds earlier evenings, so a last
    // entry from another day means that the boss survived, which is noted as 60.
    const minutes = last && game.world.dayOf(last.time) === game.world.day ? (last.time / 60_000) % 60 : 60;
    ends.push(Math.floor(minutes));
  }
  const beaten = ends.filter((minutes) => minutes < 60);
  expect(beaten.length).toBeGreaterThan(6);
  expect(beaten.length).toBeLessThan(14);
  expect(Math.min(...beaten)).toBeGreaterThan(25);
  expect(new Set(ends).size).toBeGreaterThan(3);
});

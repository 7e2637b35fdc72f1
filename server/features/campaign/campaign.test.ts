/*
 * Tests the campaign by sending requests to a game with a fixed clock and timers that do not run.
 * Each test starts with a new player, sets fightsWon and the number of soldiers directly, sends
 * requests through ask, and then compares the player's state with the campaign rules. Refused
 * requests must leave that state as it was.
 */
import { beforeEach, expect, it, test } from 'vitest';
import {
  checkpointAt,
  foesOf,
  planQuickBattle,
  positionAt,
  progressOf,
} from '../../../src/features/campaign/rules';
import { targetOf } from '../../../src/features/quests/rules';
import { QuestKind, quests } from '../../../src/features/quests/tables';
import type { RequestName } from '../../../src/net/protocol/messages';
import { gatherCourt } from '../../../test/court';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';

let game: GameServer;
let player: Player;

beforeEach(() => {
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
  gatherCourt(player);
});

/**
 * A chapter has 41 fights, and its boss is the last: after 40 victories the player stands before
 * the first boss.
 */
const bossOfFirst = 40;
const hero = 900002;
/**
 * Snapshot of what a refused request must not change. JSON.stringify writes a Set as {}, so the
 * heroes in fought are also spread into an array; otherwise a change there would go unnoticed.
 */
const everything = () =>
  JSON.stringify([
    player.items,
    player.person.fightsWon,
    player.state.campaign,
    [...player.state.campaign.fought],
  ]);
const ask = (name: RequestName, values: object) => game.handle(player, name, values);

test.each<[string, RequestName, object, () => void]>([
  [
    'a fight without soldiers',
    'C2S_CHAPTER_PLAY_REQ',
    {},
    () => player.pay({ id: 'soldier', amount: player.count('soldier') }),
  ],
  [
    'an ordinary fight at the boss',
    'C2S_CHAPTER_PLAY_REQ',
    {},
    () => {
      player.person.fightsWon = bossOfFirst;
    },
  ],
  ['an early attack on the boss', 'C2S_CHAPTER_BOSS_REQ', { hero_id: hero }, () => {}],
  [
    'an unknown hero',
    'C2S_CHAPTER_BOSS_REQ',
    { hero_id: 900099 },
    () => {
      player.person.fightsWon = bossOfFirst;
    },
  ],
  [
    'a hero who has fought',
    'C2S_CHAPTER_BOSS_REQ',
    { hero_id: hero },
    () => {
      player.person.fightsWon = bossOfFirst;
      player.state.campaign.fought.add(hero);
    },
  ],
  [
    'a revival without a pill',
    'C2S_CHAPTER_HERO_RECOVERY_REQ',
    { hero_id: hero },
    () => player.state.campaign.fought.add(hero),
  ],
  [
    'reviving a hero who can fight',
    'C2S_CHAPTER_HERO_RECOVERY_REQ',
    { hero_id: hero },
    () => player.give({ id: 106025, amount: 1 }),
  ],
  [
    'a quick battle backwards',
    'C2S_CHAPTER_PLAY_TO_REQ',
    { level: 1, node: 1 },
    () => {
      // After five victories, the first node of level 1 lies behind the player.
      player.person.fightsWon = 5;
    },
  ],
  ['a quick battle past the boss', 'C2S_CHAPTER_PLAY_TO_REQ', { level: 6, node: 1 }, () => {}],
  ['a quick battle to an unknown section', 'C2S_CHAPTER_PLAY_TO_REQ', { level: 2, node: 99 }, () => {}],
  [
    'a fight beyond the last chapter',
    'C2S_CHAPTER_PLAY_REQ',
    {},
    () => {
      // The fights are numbered from 0, so 132 * 41 = 5412 is the first number after the last
      // boss.
      player.person.fightsWon = 132 * 41;
    },
  ],
])('refuses %s and changes nothing', (_, name, values, prepare) => {
  prepare();
  // Taken after prepare, so that only changes by the request itself count.
  const before = everything();
  expect(() => ask(name, values)).toThrow(Refusal);
  expect(everything()).toBe(before);
});

it('keeps the remaining foes for the next attack', () => {
  player.person.fightsWon = 45;
  player.pay({ id: 'soldier', amount: player.count('soldier') - 10 });
  // 45 is 41 + 4: one chapter is complete, and the player faces the fifth node of the next.
  const { soldiers } = foesOf(checkpointAt(positionAt(45))!, 5)!;
  ask('C2S_CHAPTER_PLAY_REQ', {});
  const { foesLeft } = player.state.campaign;
  expect(player.count('soldier')).toBe(0);
  // Ten soldiers weaken the foes but do not beat them, so the remaining number lies between 0 and
  // the full one, and the progress stays at 45.
  expect([foesLeft > 0, foesLeft < soldiers, player.person.fightsWon]).toEqual([true, true, 45]);
  player.give({ id: 'soldier', amount: 10 ** 7 });
  ask('C2S_CHAPTER_PLAY_REQ', {});
  expect([player.state.campaign.foesLeft, player.person.fightsWon]).toEqual([0, 46]);
});

it('runs quick battles exactly as planned, up to the boss', () => {
  const { force } = game.world.strengthOf(player.person);
  for (const soldiers of [1, 300, 20_000, 200_000, 10 ** 8]) {
    player.person.fightsWon = 3;
    player.state.campaign.foesLeft = 0;
    // Empties the stock before filling it, so that the army has exactly the size given to the
    // plan.
    player.pay({ id: 'soldier', amount: player.count('soldier') });
    player.give({ id: 'soldier', amount: soldiers });
    const plan = planQuickBattle(positionAt(3), { soldiers, force });
    ask('C2S_CHAPTER_PLAY_TO_REQ', { level: plan.level, node: plan.node + 1 });
    expect([player.person.fightsWon - 3, soldiers - player.count('soldier')]).toEqual([
      plan.times,
      plan.costSoldier,
    ]);
  }
  // The largest army wins all 37 fights from 3 up to the boss, and stops there.
  expect(player.person.fightsWon).toBe(bossOfFirst);
});

it('beats a boss for good, and pays fame every day from then on', () => {
  player.person.fightsWon = bossOfFirst;
  ask('C2S_CHAPTER_BOSS_REQ', { hero_id: 900030 });
  // The victory itself pays 25 fame. The next day adds another 25, and the day after adds nothing,
  // because the daily payment stops at twice its amount.
  expect([player.person.fightsWon, player.count('fame')]).toEqual([41, 25]);
  game.world.beginDay(player);
  expect([player.count('fame'), player.state.campaign.fought.size]).toEqual([50, 0]);
  game.world.beginDay(player);
  expect(player.count('fame')).toBe(50);
});

it('gives bots a plausible progress, and converts it to positions', () => {
  const others = [...game.world.people.values()].filter(({ rid }) => rid !== player.rid);
  const farthest = Math.max(...others.map(({ fightsWon }) => fightsWon));
  expect(farthest).toBeGreaterThan(20 * 41);
  expect(farthest).toBeLessThan(132 * 41);
  expect(player.person.fightsWon).toBe(0);
  // Converts there and back around the ends of a chapter: 40 is the first boss, 41 the start of
  // the second chapter, and 5411 the last fight of all.
  for (const won of [0, 7, 8, 40, 41, 42, 5411]) expect(progressOf(positionAt(won))).toBe(won);
});

it('gives new players enough soldiers for the first quests', () => {
  const beginner = game.world.newPlayer(2, 1);
  const { campaign } = beginner.state;
  // A victory resets foesLeft to 0 and a defeat leaves some foes, so the loop ends with the first
  // lost fight.
  while (campaign.foesLeft === 0) game.handle(beginner, 'C2S_CHAPTER_PLAY_REQ', {});
  const first = quests.with('deed', 'battles').find(({ first_type }) => first_type === QuestKind.Main)!;
  expect(beginner.person.fightsWon).toBeGreaterThanOrEqual(targetOf(first));
  expect(beginner.person.fightsWon).toBeLessThan(bossOfFirst);
});

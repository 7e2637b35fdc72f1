/*
 * Tests the quest and chest handlers against a world with one player, whose clock stands still
 * until tomorrow moves it. Deeds are reported through collect, rewards are requested through claim
 * and openChest, and listed reads the result back as a client would see it.
 */
import { deserialize, serialize } from 'node:v8';
import { beforeEach, expect, it } from 'vitest';
import { rewardsOf, targetOf } from '../../../src/features/quests/rules';
import { QuestKind, quests } from '../../../src/features/quests/tables';
import type { Messages, RoleQuest } from '../../../src/net/protocol/messages';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';

const start = Date.UTC(2026, 4, 12, 4);
let game: GameServer;
let player: Player;

function open(record?: object): void {
  // The after stub never calls back, so no timer runs in the background.
  game = openWorld({ now: () => start, after: () => () => {} }, record as never).game;
  game.issueTicket(1);
  player = game.playerOf(1, 1)!;
}
beforeEach(() => open());

const listed = () =>
  (game.handle(player, 'C2S_ROLE_QUESTS', {}) as Messages['S2C_ROLE_QUESTS']).quests as RoleQuest[];
const quest = (id: number) => listed().find(({ quest_id }) => quest_id === id);
const main = () => listed().find(({ quest_id }) => quests.get(quest_id)?.first_type === QuestKind.Main);
const claim = (quest_id: number) => game.handle(player, 'C2S_ROLE_QUEST_GET_REWARD', { quest_id });
const openChest = (liveness: number) => game.handle(player, 'C2S_LIVENESS_GET_REWARD', { liveness });
const collect = (times: number) => game.world.act(() => game.world.did(player, 'moneyCollects', times));
const tomorrow = () => {
  game.world.moveClock(86_400);
  game.world.beginDay(player);
};

it('counts deeds in total and per day, and keeps the counts after a restart', () => {
  collect(7);
  // Serialization by v8 keeps maps and sets, and yields a copy that shares no objects with the old
  // world.
  open(deserialize(serialize(game.world.record)));
  collect(5);
  // Progress of the daily quest 1020 is capped at its target, which 7 + 5 collections meet
  // exactly.
  expect([quest(1020), quest(108001)]).toEqual([
    { quest_id: 1020, progress: 12, is_finish: false },
    { quest_id: 108001, progress: 12, is_finish: false },
  ]);
  claim(1020);
  expect([quest(1020)?.is_finish, player.count('exp'), player.count('liveness')]).toEqual([true, 20, 10]);
  openChest(10);
  tomorrow();
  expect([quest(1020), quest(108001)?.progress, quest(101001)?.progress]).toEqual([
    { quest_id: 1020, progress: 0, is_finish: false },
    12,
    2,
  ]);
  expect([player.count('liveness'), player.state.quests.chestsToday.size]).toEqual([0, 0]);
});

it.each([
  ['an unfinished task', () => claim(1020)],
  ['an unknown task', () => claim(7)],
  ['a later step of an achievement', () => claim(101003)],
  ['a later main quest', () => claim(200006)],
  ['a chest without activity', () => openChest(10)],
  ['an unknown chest', () => openChest(15)],
  [
    'a task twice',
    () => {
      // Twelve collections are enough for 1020, so the first claim passes and the second is
      // refused.
      collect(12);
      claim(1020);
      claim(1020);
    },
  ],
  [
    'a chest twice',
    () => {
      player.give({ id: 'liveness', amount: 10 });
      openChest(10);
      openChest(10);
    },
  ],
])('refuses %s', (_, cheat) => {
  expect(cheat).toThrow(Refusal);
});

it('continues with the next main quest, and grants heroes with some', () => {
  collect(2);
  const { next_quest } = claim(200001) as Messages['S2C_ROLE_QUEST_GET_REWARD'];
  expect(next_quest?.quest_id).toBe(200002);
  const ids: number[] = [];
  // Walks the whole chain by marking each quest as claimed, without meeting its target. It ends
  // when main finds no unclaimed quest and the lookup of id 0 yields nothing.
  for (let row = quests.get(main()?.quest_id ?? 0); row; row = quests.get(main()?.quest_id ?? 0)) {
    ids.push(row.quest_id);
    player.state.quests.claimed.add(row.quest_id);
    // A target of 0 would be met at once, and the sum is 0 only for a quest with neither items nor
    // a hero.
    expect([targetOf(row), rewardsOf(row).length + row.hero_id]).not.toContain(0);
  }
  // The default sort compares strings, which matches numeric order only for ids of equal length.
  expect(ids).toEqual([...ids].sort());
  const heroQuests = quests.with('first_type', QuestKind.Main).filter(({ hero_id }) => hero_id > 0);
  expect(new Set(heroQuests.map(({ hero_id }) => hero_id)).size).toBe(10);
});

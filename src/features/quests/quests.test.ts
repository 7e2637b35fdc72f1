/*
 * Tests quests from the client's proxies and screens through to the server in a `TestWorld`. Each
 * test enters a new world, changes something on the server or through the proxy, and steps the
 * world before it checks the outcome. Expected ids and amounts depend on the quest tables, so a
 * change to those can fail tests without any change of logic.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { grantBeauty } from '../../../server/features/beauties/beauties';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { findNode } from '../../ui/nodes';
import { screens } from '../../ui/screens';
import { beautyTemplates } from '../beauties/tables';
import type { QVDailyTask } from './QVDailyTask';
import type { QVMainTask } from './QVMainTask';
import type { QVMainTaskBox } from './QVMainTaskBox';
import { chestFill, chestItems, targetOf } from './rules';
import { chests, QuestKind, quests } from './tables';

let world: TestWorld;

beforeEach(async () => {
  world = await TestWorld.enter();
});
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

/**
 * The deed is counted on the server, so the client's quests follow only after the step.
 */
const does = async (deed: 'moneyCollects' | 'riceCollects', times: number) => {
  world.server.world.act(() => world.server.world.did(world.player, deed, times));
  await world.step(0.1);
};
/**
 * Searches the list on each call, so a check after a claim sees the present state rather than an
 * older quest object.
 */
const task = (id: number) =>
  GameData.DailyTaskProxy.getDailyTaskList(QuestKind.Daily).find(({ row }) => row.quest_id === id)!;
const claim = async (id: number) => {
  void GameData.DailyTaskProxy.claim(task(id));
  await world.step(0.2);
};

it('sorts quests by their progress', async () => {
  await does('riceCollects', 12);
  const { DailyTaskProxy, ReminderProxy } = GameData;
  const first = () => DailyTaskProxy.getDailyTaskList(QuestKind.Daily)[0]!;
  // Twelve rice collections make 1030 claimable, which puts it first and accounts for the single
  // reminder.
  expect([first().row.quest_id, ReminderProxy.getReminderCount('DailyTaskList')]).toEqual([1030, 1]);
  await claim(1030);
  expect(first().row.quest_id).toBe(1010);
  // Once claimed, the task drops from the first place to the last.
  expect(DailyTaskProxy.getDailyTaskList(QuestKind.Daily).at(-1)?.row.quest_id).toBe(1030);
  expect(GameData.UserProxy.userInfo.liveness).toBe(10);
  // This reminder belongs to the chest for 10 liveness, which the claim has just paid for; it is
  // gone after the chest is opened.
  expect(ReminderProxy.getReminderCount(['DailyTaskList', 'DailyTask'])).toBe(1);
  void DailyTaskProxy.openChest(10);
  await world.step(0.2);
  expect([DailyTaskProxy.isOpened(10), ReminderProxy.getReminderCount('DailyTask')]).toEqual([true, 0]);
  expect(screens.opened.at(-1)).toBe('UI_FlyItem');
});

it('claims a reward once, even if the reply is lost', async () => {
  await does('moneyCollects', 12);
  const { faults } = world.server;
  const main = () => GameData.DailyTaskProxy.mainQuest?.row.quest_id;
  faults.refuse('C2S_ROLE_QUEST_GET_REWARD', 1);
  await claim(1020);
  // A refused claim has to leave the reward claimable, so that the player can try again.
  expect(task(1020).canClaim).toBe(true);
  faults.twice('C2S_ROLE_QUEST_GET_REWARD');
  await claim(1020);
  // The main quest must still be the first one, since only the daily task has been claimed.
  expect([task(1020).isFinished, main()]).toEqual([true, 200001]);
  faults.never('C2S_ROLE_QUEST_GET_REWARD');
  void GameData.DailyTaskProxy.claim(GameData.DailyTaskProxy.mainQuest!);
  // Leaves plenty of time, because without a reply the client has to learn the result in another
  // way.
  await world.step(20);
  // `exp` is read from the server's player, so 30 shows what was really granted and not just what
  // the client assumes.
  expect([main(), world.player.count('exp')]).toEqual([200002, 30]);
});

it('resets at midnight, even between a claim and its reply', async () => {
  await does('moneyCollects', 12);
  ports.open('UI_DailyTask');
  await world.step(1);
  // `midnight` is the start of today, so a day in milliseconds is added to reach the next one. At
  // 18:00 the result is 21600 seconds.
  const untilMidnight = (clock.midnight() + 86_400_000 - clock.now()) / 1000;
  // Stops one second before midnight: the claim is sent on the old day, and its reply, delayed by
  // 3, arrives on the new one.
  world.server.world.moveClock(untilMidnight - 1);
  clock.set(world.server.world.now, 8);
  world.server.faults.late('C2S_ROLE_QUEST_GET_REWARD', 3);
  void GameData.DailyTaskProxy.claim(task(1020));
  await world.step(8);
  // The late reply must not mark the new day's task as finished.
  expect(task(1020)).toMatchObject({ progress: 0, isFinished: false });
  // Compares client and server, as the liveness of the old claim could survive on either side.
  expect([GameData.UserProxy.userInfo.liveness, world.player.count('liveness')]).toEqual([0, 0]);
  const { ui } = screens.get('UI_DailyTask') as unknown as QVDailyTask;
  expect(ui.txt_active.text).toBe('0');
  await does('moneyCollects', 1);
  // Counting has started again: one collection gives 1, not 13.
  expect(world.texts).toContain('Target: 1 / 12');
});

it("opens chests of the new day even if the device's clock is fast", async () => {
  const { DailyTaskProxy } = GameData;
  const { world: court } = world.server;
  // Gives the liveness directly on the server and sends the change, without completing tasks for
  // it.
  const gainLiveness = async () => {
    world.player.give({ id: 'liveness', amount: 100 });
    world.server.sendChanges();
    await world.step(0.5);
  };
  await gainLiveness();
  void DailyTaskProxy.openChest(30);
  await world.step(0.5);
  expect(DailyTaskProxy.isOpened(30)).toBe(true);
  // Puts the server 7 seconds before midnight and the client's clock 4 seconds ahead of it. The
  // client would thus reach the new day after 3 seconds and the server after 7, both within the
  // step of 10.
  court.moveClock((court.next('00:00') - court.now) / 1000 - 7);
  clock.set(court.now + 4000, 8);
  await world.step(10);
  await gainLiveness();
  // This chest was opened the day before, so it can open again only if that has been forgotten and
  // the new liveness counts.
  expect(DailyTaskProxy.canOpen(30)).toBe(true);
});

it('runs through the main quests, and grants a hero with the second one', async () => {
  ports.open('UI_MAINSCENE');
  await world.step(1);
  // Closes whatever else has opened, so that the taps below start from the main scene alone.
  for (const id of screens.opened) if (id !== 'UI_MAINSCENE') ports.close(id);
  await world.step(1);
  const box = findNode('Canvas/wrapper/node_btns/btn_maintask') as QVMainTaskBox;
  expect(box.ui.node_unlocked.active).toBe(false);
  // Two collections complete the first main quest, and the box has to light up while the scene
  // stays open.
  await does('moneyCollects', 2);
  expect(box.ui.node_unlocked.active).toBe(true);
  await world.tap(box);
  await world.step(1);
  const { ui } = screens.get('UI_MainTask') as unknown as QVMainTask;
  await world.tap(ui.btn_receive);
  await world.step(0.5);
  // The rewards are shown before the next quest.
  expect([ui.txt_task_name.text.startsWith('1.'), screens.isOpen('UI_FlyItem')]).toEqual([true, true]);
  await world.step(1);
  expect(ui.txt_task_name.text).toContain('2.');

  const hero = 900001;
  // The second main quest requires level 10 of this hero. Level 1 leaves it open, so that `btn_go`
  // can be tapped.
  world.player.state.heroes.get(hero)!.lv = 1;
  // The state was edited directly on the server, so the client has to request it.
  GameData.DailyTaskProxy.requestInfos();
  await world.step(0.5);
  await world.tap(ui.btn_go);
  await world.step(1);
  // Besides opening the list, the quest has to pass on which hero it is about.
  expect([screens.isOpen('UI_HEROLIST'), GameData.HeroProxy.lightHero]).toEqual([true, [hero]]);
  ports.close('UI_HEROLIST');
  world.player.state.heroes.get(hero)!.lv = 10;
  // Removes the hero that the quest grants, so that finding it later proves that the claim has
  // added it.
  world.player.state.heroes.delete(900029);
  GameData.DailyTaskProxy.requestInfos();
  await world.step(1);
  void GameData.DailyTaskProxy.claim(GameData.DailyTaskProxy.mainQuest!);
  await world.step(1);
  expect(GameData.HeroProxy.getHero(900029)).toBeDefined();
  expect(screens.isOpen('UI_HeroDrama')).toBe(true);
});

it('shows all steps of an achievement', async () => {
  // With 130 collections and the first step claimed, the second step is current and claimable as
  // well.
  world.player.state.quests.ever.set('moneyCollects', 130);
  world.player.state.quests.claimed.add(108001);
  GameData.DailyTaskProxy.requestInfos();
  await world.step(0.2);
  const { current, steps } = GameData.DailyTaskProxy.getSteps(108);
  // The current step comes first in the list, and the claimed one moves to the end although its id
  // is lower.
  expect([current, steps[0]?.row.quest_id, steps[0]?.canClaim]).toEqual([108002, 108002, true]);
  expect(steps.at(-1)).toMatchObject({ row: { quest_id: 108001 }, isFinished: true });
  expect(GameData.DailyTaskProxy.getAchievementTask()[0]?.canClaim).toBe(true);
});

it('counts the initial intimacy of a new beauty', async () => {
  const totalIntimacy = () =>
    GameData.DailyTaskProxy.getAchievementTask().find(({ row }) => row.second_type === 115)?.progress;
  expect(totalIntimacy()).toBe(0);
  world.server.world.act(() => grantBeauty(world.player, beautyTemplates.all[0]!.beauty_id));
  await world.step(0.2);
  // The grant alone has to raise the sum from 0 to 1, without any further deed for the beauty.
  expect(totalIntimacy()).toBe(1);
});

test('reads the tables', () => {
  // Four chests are reached at 120, which lies between the thresholds 100 and 140: 20 * 4 - 3 + 20
  // * 20 / 40 = 87. Below the first chest any liveness above 0 gives a fixed 10, and from the last
  // one on the bar is full.
  const fill = [0, 5, 10, 20, 45, 100, 120, 140].map((liveness) => Math.round(100 * chestFill(liveness)));
  expect(fill).toEqual([0, 10, 17, 27, 47, 77, 87, 100]);
  // The first id is the chest's own, followed by its possible extras.
  expect(chestItems(chests.get(140)!)).toEqual([1, 5, 105001, 106001, 106002, 106003, 106004]);
  // Covers the three ways to find a target: a card quest counts as 1 whatever its data, a hero
  // quest takes the level after the comma, and others take the first number.
  expect([1100, 200002, 200003].map((id) => targetOf(quests.get(id)!))).toEqual([1, 10, 3]);
});

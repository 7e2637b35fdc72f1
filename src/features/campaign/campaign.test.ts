/*
 * Plays the campaign through its screens and proxies against a test server, with real replies or
 * with faults planned for single requests. A test starts with enter(), which builds the world,
 * sets the player's fights and soldiers, and begins recording chapter requests in sent. It then
 * taps or calls proxies, advances with world.step, and checks screens, requests, or views(), which
 * sets the client's state beside the server's. world and sent are shared by the helpers, so
 * nothing may use them before enter() has finished.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { Random } from '../../../server/random';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { MemoryStore, storage } from '../../core/storage';
import { itemInfo } from '../../game/items';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';
import type { View } from '../../ui/view';
import type { QVChapter } from './QVChapter';
import type { QVChapterBoss } from './QVChapterBoss';
import type { QVChapterQuick } from './QVChapterQuick';
import type { QVChapterVictory } from './QVChapterVictory';
import type { QVCheckPoint } from './QVCheckPoint';
import { planQuickBattle, progressOf } from './rules';

let world: TestWorld;
let sent: string[];

/**
 * A chapter has 41 fights. With 40 of them won, only the boss is left, so progress % 41 === 40
 * means that he is next.
 */
const atBoss = 40;
const pill = 106025;

async function enter(fightsWon = 0, soldiers = 200_000): Promise<void> {
  world = await TestWorld.enter({
    player: (player) => {
      gatherCourt(player);
      player.person.memberId = 1001;
      player.person.fightsWon = fightsWon;
      // Takes away all soldiers the player already has, so that the next line leaves exactly the
      // number asked for.
      player.pay(itemInfo('soldier', player.count('soldier')));
      player.give(itemInfo('soldier', soldiers), itemInfo(pill, 50));
    },
  });
  // Kept from before the spy: calling ports.send inside the mock would call the mock again without
  // end.
  const { send } = ports;
  // Emptied after entering, so that only requests of the test itself count.
  sent = [];
  vi.spyOn(ports, 'send').mockImplementation((name, values) => {
    if (name.startsWith('C2S_CHAPTER_')) sent.push(name);
    return send(name, values);
  });
}

beforeEach(() => {
  storage.store = new MemoryStore();
});
afterEach(() => {
  // Takes the spies off ports first, so that the world ends with the real functions.
  vi.restoreAllMocks();
  world.end();
});

/** Returns the same values from the client and the server. */
const views = () => {
  // Both lists must keep the same order, because they are compared by position: data.solider
  // stands opposite foesLeft, for example. The order of heroes within the spread lists counts too.
  const { ChapterProxy, UserProxy } = GameData;
  const { userInfo } = UserProxy;
  const { data, roster } = ChapterProxy;
  const { player } = world;
  const { campaign } = player.state;
  return {
    client: [
      progressOf(data),
      data.solider,
      data.bossHp,
      [...roster.wasBattleHeros],
      [...roster.wasUseItemHeros],
      userInfo.soldier,
      userInfo.money,
      userInfo.exp,
      userInfo.fame,
    ],
    server: [
      player.person.fightsWon,
      campaign.foesLeft,
      campaign.bossLeft,
      [...campaign.fought],
      [...campaign.revived],
      ...(['soldier', 'money', 'exp', 'fame'] as const).map((id) => player.count(id)),
    ],
  };
};

it('matches the server exactly after 1,000 fights with faults', async () => {
  await enter();
  // The fixed seed repeats the same fights and faults in every run, so a failure can be
  // reproduced.
  const random = new Random(5);
  const { ChapterProxy, HeroProxy, UserProxy } = GameData;
  const requests = ['C2S_CHAPTER_PLAY_REQ', 'C2S_CHAPTER_PLAY_TO_REQ', 'C2S_CHAPTER_BOSS_REQ'];
  // Calls of ports.open do nothing here; the proxies are tested without their screens.
  vi.spyOn(ports, 'open').mockImplementation(() => {});
  const heroes = HeroProxy.heroInfos.map(({ heroID }) => heroID);
  const { faults } = world.server;
  for (let fights = 0; fights < 1000; fights++) {
    const { userInfo } = UserProxy;
    if (random.next() < 0.1) world.player.give(itemInfo('soldier', random.int(1, 10 ** 6)));
    if (random.next() < 0.1) faults.refuse(random.pick(requests), 2009);
    if (random.next() < 0.1) faults.late(random.pick(requests), random.next());
    // With a chance of 2% per round, about 20 drops are to be expected in 1,000 rounds.
    if (random.next() < 0.02) world.server.drop();
    if (progressOf(ChapterProxy.data) % 41 === atBoss) {
      const hero = random.pick(heroes);
      // Neither request is awaited, so the attack is called while the recovery may still be open.
      if (ChapterProxy.roster.canRevive(hero)) void ChapterProxy.roster.requestRecoverHero(hero);
      void ChapterProxy.requestAtkBoss(hero);
    } else if (random.next() < 0.1) {
      const ours = { soldiers: userInfo.soldier, force: userInfo.force };
      void ChapterProxy.fightQuickly(planQuickBattle(ChapterProxy.data, ours));
    } else void ChapterProxy.requestChapterPlay();
    // Such short steps let new requests start while earlier ones are still unanswered, which is
    // where client and server could drift apart.
    await world.step(random.next() / 20);
  }
  // Leaves time for late replies and for the client to catch up; comparing earlier could catch it
  // halfway.
  await world.step(15);
  const { client, server } = views();
  expect(client).toEqual(server);
  // Equal states alone would prove little if nearly every fight had been refused.
  expect(world.player.person.fightsWon).toBeGreaterThan(100);
});

/**
 * The caller names the view's type, and nothing checks that it fits the id. The short step lets
 * the screen settle before it is used.
 */
const open = async <V>(id: UIID, params = {}): Promise<V> => {
  const view = await screens.open(id, params as never);
  await world.step(0.1);
  return view as V;
};
/** Waits until a screen is open or closed. */
const until = async (id: UIID, isOpen = true): Promise<void> => {
  // Looks before each step, so it returns at once if the state is already reached. It gives up
  // after 30.5 seconds, which keeps a missing screen from hanging the test.
  for (let passed = 0; screens.isOpen(id) !== isOpen; passed += 0.5) {
    if (passed > 30) throw new Error(`${id} is still ${isOpen ? 'closed' : 'open'}`);
    await world.step(0.5);
  }
};
const readStory = async () => {
  // Does nothing without an open story. After 60 taps it stops without an error, so callers have
  // to check what comes next.
  for (let taps = 0; screens.isOpen('UI_GameDrama') && taps < 60; taps++) {
    (screens.get('UI_GameDrama') as View).tap();
    await world.step(0.1);
  }
};

it('opens fights from the map after their story, continues them automatically, and returns', async () => {
  await enter(6);
  const map = await open<QVChapter>('UI_Chapter');
  // The second place can't be tapped until the first is finished.
  expect(map.ui.node_enemy2.onTap).toBeUndefined();
  await world.tap(map.ui.node_enemy1);
  await until('UI_CheckPoint');
  await world.step(0.5);
  // The only tap on start: the second fight has to follow by itself, and the screen has to close
  // after it.
  await world.tap((screens.get('UI_CheckPoint') as QVCheckPoint).ui.btn_start);
  await until('UI_CheckPoint', false);
  await world.step(1);
  // From 6 victories, two fights lead to 8, which finishes the first place and opens the second.
  expect(sent.filter((name) => name === 'C2S_CHAPTER_PLAY_REQ')).toHaveLength(2);
  expect(progressOf(GameData.ChapterProxy.data)).toBe(8);
  const { node_enemy1: won, node_enemy2: next } = map.ui;
  expect([won.ui.img_pass.active, won.ui.img_pass.scaleX, next.ui.node_flags.active]).toEqual([
    true,
    1,
    true,
  ]);

  await world.tap(next);
  await world.step(0.5);
  // The fight's screen must wait until the story has been read.
  expect([screens.isOpen('UI_GameDrama'), screens.isOpen('UI_CheckPoint')]).toEqual([true, false]);
  await readStory();
  await until('UI_CheckPoint');
  screens.close('UI_CheckPoint');
  await world.step(0.5);
  // On the second visit the story is skipped and the fight's screen opens directly.
  await world.tap(next);
  await world.step(0.5);
  expect([screens.isOpen('UI_GameDrama'), screens.isOpen('UI_CheckPoint')]).toEqual([false, true]);
});

test.each([
  {
    what: 'is refused',
    // A function, because the world doesn't exist yet when this table is built. A refused fight
    // costs nothing, so all 5,000 soldiers remain.
    plan: () => world.server.faults.refuse('C2S_CHAPTER_PLAY_REQ', 2009),
    soldiers: 5000,
  },
  {
    what: 'is never answered',
    // The server does hold this fight and only the reply is missing: 5000 - 4939 = 61 soldiers are
    // lost, and the client has to find out by refetching.
    plan: () => world.server.faults.never('C2S_CHAPTER_PLAY_REQ'),
    soldiers: 4939,
  },
])('shows no victory after a fight that $what, and refetches the state', async ({ plan, soldiers }) => {
  await enter(0, 5000);
  const { ui } = await open<QVCheckPoint>('UI_CheckPoint');
  plan();
  await world.tap(ui.btn_start);
  // Long enough for the client to stop waiting for the missing reply and fetch the state.
  await world.step(25);
  expect(screens.isOpen('UI_ChapterVictory')).toBe(false);
  const { client, server } = views();
  expect(client).toEqual(server);
  expect(GameData.UserProxy.userInfo.soldier).toBe(soldiers);
});

test('sends one request per fight, however it is skipped, and none if the player leaves before', async () => {
  await enter();
  // Starts a fight and returns its nodes the given number of seconds after the tap, with sent
  // counting from zero.
  const fight = async (after: number) => {
    sent = [];
    const view = await open<QVCheckPoint>('UI_CheckPoint');
    await world.tap(view.ui.btn_start);
    await world.step(after);
    return view.ui;
  };
  // Half a second after the start the player can still leave, and the request must not follow
  // later.
  await world.tap((await fight(0.5)).btn_close);
  await world.step(3);
  expect(sent).toEqual([]);
  // Skips once right after the start, before the request would go out by itself, and once in the
  // middle of the fight.
  for (const after of [0.2, 4]) {
    world.server.faults.twice('C2S_CHAPTER_PLAY_REQ');
    await world.tap((await fight(after)).btn_skip);
    await until('UI_ChapterVictory');
    // sent holds what the client sends, so the fault set above adds nothing to it; a second entry
    // would mean that skipping had sent the fight again.
    expect(sent).toEqual(['C2S_CHAPTER_PLAY_REQ']);
    screens.close('UI_ChapterVictory');
    screens.close('UI_CheckPoint');
    await world.step(1);
    await readStory();
  }
});

it("can't be left during a fight; a tap beside the victory starts the next one", async () => {
  await enter();
  const { ui } = await open<QVCheckPoint>('UI_CheckPoint');
  await world.tap(ui.btn_start);
  await world.step(4);
  // Four seconds in, this tap must have no effect: the victory still appears.
  await world.tap(ui.btn_close);
  await until('UI_ChapterVictory');
  await world.step(0.5);
  await world.tap(screens.get('UI_ChapterVictory')!.find('DialogBgNode')!);
  await world.step(0.5);
  await readStory();
  await until('UI_ChapterVictory');
  expect(sent).toEqual(['C2S_CHAPTER_PLAY_REQ', 'C2S_CHAPTER_PLAY_REQ']);
});

test('shows where to get soldiers when none are left', async () => {
  await enter(200, 20_000);
  const { ui } = await open<QVCheckPoint>('UI_CheckPoint');
  // A new soldier arrives before the fight.
  world.player.give(itemInfo('soldier', 1));
  world.server.sendChanges();
  await world.step(0.1);
  // The label already counts the new soldier: 20,001 is shown as 20.00K.
  expect(ui.node_duel.ui.lab_playerSoldier.text).toBe('20.00K');
  await world.tap(ui.btn_start);
  await until('UI_BOTTOMTIP');
  expect(screens.isOpen('UI_ChapterDefeat')).toBe(true);
  // A lost fight still weakens the foes, and both sides must agree on how many are left.
  expect(GameData.ChapterProxy.data.solider).toBe(world.player.state.campaign.foesLeft);
  screens.close('UI_BOTTOMTIP');
  await world.step(1);
  // Closing the tip also has to close the defeat and the fight beneath it.
  expect(screens.opened).toEqual(['UI_LOADINGPROGRESS']);
});

it('shows a new rank above the map', async () => {
  await enter();
  const { LevelProxy } = GameData;
  // Gives the full experience that the current level asks for, so that the upgrade is possible.
  world.player.give(itemInfo('exp', LevelProxy.getCurLvConfig().exp));
  world.server.sendChanges();
  const { userData } = (await open<QVChapter>('UI_Chapter')).ui;
  const before = userData.ui.lab_lv.text;
  void LevelProxy.onUpgrade();
  await world.step(0.5);
  expect(userData.ui.lab_lv.text).not.toBe(before);
});

it('opens the boss with a tap on his figure', async () => {
  await enter(atBoss);
  const map = await open<QVChapter>('UI_Chapter');
  await world.tap(map.ui.node_enemy6.ui.img_boss);
  await world.step(1);
  // Either is right, since a story may come before the boss.
  expect(screens.isOpen('UI_GameDrama') || screens.isOpen('UI_ChapterBoss')).toBe(true);
});

it('attacks the boss until he is beaten, and celebrates only then', async () => {
  // 9 * 41 + 40 = 409 victories lead to the boss of chapter 10, so beating him opens chapter 11.
  await enter(9 * 41 + atBoss);
  const { ChapterProxy } = GameData;
  const view = await open<QVChapterBoss>('UI_ChapterBoss');
  const weakest = ChapterProxy.roster.sorted.at(-1)!.heroID;
  // Returns whether the screens for a surviving and for a beaten boss were open, read before the
  // first is closed for the next attack.
  const attack = async (heroID: number) => {
    view.setHero(heroID);
    await world.tap(view.ui.btn_start);
    await world.step(4);
    const shown = [screens.isOpen('UI_ChapterProcess'), screens.isOpen('UI_ChapterPass')];
    screens.close('UI_ChapterProcess');
    await world.step(1);
    return shown;
  };
  world.server.faults.refuse('C2S_CHAPTER_BOSS_REQ', 2009);
  expect(await attack(weakest)).toEqual([false, false]);
  // A refused attack must not use up the hero; the answered one below does.
  expect(ChapterProxy.roster.canFight(weakest)).toBe(true);
  expect(await attack(weakest)).toEqual([true, false]);
  expect(ChapterProxy.roster.canFight(weakest)).toBe(false);
  const { client, server } = views();
  expect(client).toEqual(server);
  const strongest = ChapterProxy.roster.sorted[0]!.heroID;
  expect(await attack(strongest)).toEqual([false, true]);
  expect(ChapterProxy.curChapterId).toBe(11);

  screens.close('UI_ChapterPass');
  await until('UI_ChapterSynopsis');
  // The player opens the next boss meanwhile.
  screens.close('UI_ChapterBoss');
  await world.step(0.5);
  await open('UI_ChapterBoss');
  // Outlasts whatever follows the synopsis, which must not close the boss screen opened in the
  // meantime.
  await world.step(26);
  expect(screens.isOpen('UI_ChapterBoss')).toBe(true);
});

it('offers all heroes in the open dialog when a new day begins', async () => {
  await enter(atBoss);
  const { heroInfos } = GameData.HeroProxy;
  // Marks every hero as used, so that the dialog offers recovery.
  GameData.ChapterProxy.roster.take(heroInfos.map(({ heroID }) => heroID));
  await open('UI_ChapterHeroSelect');
  expect(world.texts).toContain('Recovery');
  // 86,400 seconds are a full day, so a new day begins whatever the time was before. The dialog
  // stays open and has to update itself.
  world.jump(86_400);
  await world.step(0.5);
  expect(world.texts).not.toContain('Recovery');
});

it('celebrates the defeat of a boss once, even if the last reply was lost', async () => {
  await enter(atBoss);
  const view = await open<QVChapterBoss>('UI_ChapterBoss');
  // The attack counts on the server, but the client can learn of the victory only from the state
  // it fetches afterwards.
  world.server.faults.never('C2S_CHAPTER_BOSS_REQ');
  await world.tap(view.ui.btn_start);
  await until('UI_ChapterPass');
  expect([GameData.ChapterProxy.curChapterId, view.ui.img_boss.active]).toEqual([2, false]);
  screens.close('UI_ChapterPass');
  await world.step(1);
  // The victory must not be announced again once its screen has been closed.
  expect(screens.isOpen('UI_ChapterPass')).toBe(false);
});

it('starts a quick battle only after confirmation', async () => {
  await enter(10);
  await open<QVChapter>('UI_Chapter');
  const offer = async (button: 'btn_ok' | 'btn_cancel') => {
    GameData.ChapterProxy.quickRequestChapterPlay();
    await world.step(0.5);
    const view = screens.get('UI_ChapterQuick') as QVChapterQuick;
    // New soldiers arrive meanwhile.
    world.player.give(itemInfo('soldier', 77));
    world.server.sendChanges();
    await world.tap(view.ui[button]);
    await world.step(1);
  };
  await offer('btn_cancel');
  // Cancelling sends nothing, and the 77 soldiers who arrived meanwhile are kept: 200,000 + 77.
  expect([GameData.UserProxy.userInfo.soldier, sent]).toEqual([200_077, []]);
  await offer('btn_ok');
  expect(screens.isOpen('UI_ChapterQuickReward')).toBe(true);
  // The quick battle wins 30 fights, from 10 to 40, and stops before the boss.
  expect(progressOf(GameData.ChapterProxy.data)).toBe(atBoss);
  const { client, server } = views();
  expect(client).toEqual(server);
});

it("doesn't send a quick battle without a single victory", async () => {
  // A single soldier can't win even one fight, so confirming shows a tip instead of sending a
  // request.
  await enter(10, 1);
  GameData.ChapterProxy.quickRequestChapterPlay();
  await world.step(0.5);
  await world.tap((screens.get('UI_ChapterQuick') as QVChapterQuick).ui.btn_ok);
  await until('UI_BOTTOMTIP');
  expect([GameData.UserProxy.userInfo.soldier, sent]).toEqual([1, []]);
});

it("fights the lesson's battle without the server: first lost, then won", async () => {
  await enter();
  const { lesson } = GameData.ChapterProxy;
  let isOver = false;
  // Both functions read isOver when called, so setting it later ends the lesson for the code that
  // holds this object.
  Object.assign(lesson, { isRunning: () => !isOver, hasBattle: () => !isOver });
  const view = await open<QVCheckPoint>('UI_CheckPoint');
  await world.tap(view.ui.btn_start);
  await until('UI_ChapterDefeat');
  await world.step(0.5);
  screens.close('UI_ChapterDefeat');
  await until('UI_GameDrama');
  await readStory();
  await world.step(0.5);
  // Counts the fallen by their opacity of 32, rounded because fading may leave a fraction.
  const lying = () => view.ui.battleGrid.children.filter(({ opacity }) => Math.round(opacity) === 32).length;
  expect(lying()).toBeGreaterThan(60);
  await world.tap(view.ui.btn_start);
  await until('UI_ChapterVictory');
  // Includes the rewards that the next lesson credits.
  const { exp } = GameData.UserProxy.userInfo;
  expect((screens.get('UI_ChapterVictory') as QVChapterVictory).ui.lab_exp.text).toMatch(`${exp + 5}/`);
  // Set before the victory is closed, so that closing it doesn't find the lesson still running.
  isOver = true;
  expect(sent).toEqual([]);
  screens.close('UI_ChapterVictory');
  await world.step(1);
  expect(lying()).toBe(0);
});

test.each([
  [0, ['chapter_27', 0, 'VI']],
  [40, ['chapter_27', 1, 'V']],
  [41, ['chapter_27', 1, 'VI']],
  [42, ['chapter_27', 2, 'I']],
  [82, ['chapter_27', 2, 'VI']],
  [10_000, ['chapter_24']],
])('names the place for a progress of %i', async (progress, [key, chapter, idx]) => {
  await enter();
  const { ChapterProxy } = GameData;
  const name = ChapterProxy.getChapterByID(Number(chapter))?.name;
  const expected = idx ? [key, { name, idx, color: 'red' }] : [key];
  expect(ChapterProxy.getPlayerCurChapterName(progress, 'red')).toEqual(expected);
});

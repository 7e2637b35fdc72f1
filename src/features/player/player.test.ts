/*
 * Runs the player's services against a simulated server and compares the client's state, the
 * events on the hub and the toasts with what the server holds. A test enters a world with some
 * items, starts a request or sends a message, and steps the world so that the reply can arrive.
 * That is why many requests are started with `void` or kept as promises: they are read after the
 * step. World, spies and the stored rank-up mark are cleared after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { storage } from '../../core/storage';
import { waits } from '../../core/waits';
import { itemInfo } from '../../game/items';
import { invalidateStrength } from '../../game/strengthCache';
import { screens } from '../../ui/screens';

let world: TestWorld;
const enter = async (...items: [id: number, amount: number][]) => {
  world = await TestWorld.enter({
    player: (player) => player.give(...items.map(([id, amount]) => itemInfo(id, amount))),
  });
};
const spyOnToasts = () => vi.spyOn(ports, 'toast').mockImplementation(() => {});

afterEach(() => {
  vi.restoreAllMocks();
  // Removes the stored mark, so that an announcement made in one test can't suppress the one
  // expected in the next.
  storage.store.removeItem('upGradeMark1001');
  world.end();
});

it('applies absolute amounts of resources and items from the server', async () => {
  await enter([101001, 2]);
  const { ItemProxy, UserProxy } = GameData;
  expect([ItemProxy.getItemCount(101001), ItemProxy.getItemCount(1), UserProxy.userInfo.money]).toEqual([
    2, 500_000, 500_000,
  ]);
  const changes: unknown[] = [];
  hub.on('ItemChange', (...change) => changes.push(change), world.scope);
  const sync = (num_type: number, num: number) => ({ num_type, num, data1: 0 });
  // The numbers replace the held amounts instead of adding to them: money falls from 500,000 to 5.
  // Type 8 leads to no ItemChange, and type 24 is announced by its name instead of its number.
  hub.send('S2C_SYNC_NUM', { nums: [sync(1, 5), sync(8, 9), sync(21, 3), sync(24, 7)] });
  // A deletion is announced as a change to 0, here from 2.
  hub.send('S2C_SYNC_ITEMS_DEL', { del_ids: [101001] });
  expect(changes).toEqual([
    ['money', 500_000, 5],
    [21, 0, 3],
    ['demon_queen_integral', 0, 7],
    [101001, 2, 0],
  ]);
  // Name and number lead to the same amount.
  expect([ItemProxy.getItemCount('demon_queen_integral'), ItemProxy.getItemCount(24)]).toEqual([7, 7]);
  const toasts = spyOnToasts();
  // Money is 5 by now, so 10 is too much. Just one toast appears, for the first item of the list.
  expect(ItemProxy.hasEnoughItems([itemInfo(1, 10), itemInfo(2, 999_999_999)], true)).toBe(false);
  expect(toasts.mock.calls).toEqual([['item_1', ['Silver']]]);
});

it('has the right amounts after a thousand changes within a second', async () => {
  await enter();
  // Changes are sent in every round, but the world steps only in every twentieth, so that messages
  // pile up in between.
  for (let n = 1; n <= 1000; n++) {
    world.player.give(itemInfo('money', 3));
    if (n % 4 === 0) world.player.pay(itemInfo('rice', 10));
    world.server.sendChanges();
    if (n % 20 === 0) await world.step();
  }
  await world.step();
  const { money, rice } = GameData.UserProxy.userInfo;
  // 1000 × 3 makes 3,000 more money. Rice is paid in every fourth round, 250 × 10, which takes
  // 2,500 from 200,000.
  expect([money, rice]).toEqual([503_000, 197_500]);
});

it('recalculates strength only after a change', async () => {
  await enter();
  const { userInfo, strength } = GameData.UserProxy;
  const [hero] = GameData.HeroProxy.heroInfoDic.values();
  const sum = vi.spyOn(hero!, 'getAttribute');
  strength.children = (kind) => kind * 100;
  // Drops the cached sums, so that the next read takes the new `children` function into account.
  invalidateStrength();
  const before = userInfo.battlevalue;
  // Force and two reads of the battle value together cost four calls of `getAttribute`, so the
  // later reads come from the cache.
  expect([userInfo.battlevalue, userInfo.force > 0, sum.mock.calls.length]).toEqual([before, true, 4]);
  const changes: unknown[] = [];
  hub.on('BattleValueChange', (...change) => changes.push(change), world.scope);
  hub.send('MainSceneLoaded');
  // Nothing differs yet, so this event must not be reported as a change of strength.
  hub.send('ChildNumChange');
  strength.children = (kind) => kind * 100 + 5;
  // The 5 more for each of four kinds raise the value by 20. This event reports no change itself,
  // but the next report starts from the raised value.
  hub.send('HeroNumChange', 900099);
  strength.children = (kind) => kind * 100 + 10;
  hub.send('ChildNumChange');
  // 10 more for each of four kinds makes 40 over the start, reported once with the event that
  // caused it.
  expect(changes).toEqual([[before + 40, before + 20, 'ChildNumChange']]);
});

// Tabs, line breaks and zero-width characters are dropped before the checks, so a name made of
// them counts as empty. A space at the end is refused instead. Nine characters pass and ten don't,
// and banned words are found in any case.
it.each([
  { wish: '', toast: 'createrole_4' },
  { wish: '\n\t', toast: 'createrole_4' },
  { wish: 'Bo ', toast: 'userinfo_1' },
  { wish: '一二三四五六七八九十', toast: 'userinfo_2' },
  { wish: 'Admin', toast: 'clan_9' },
  { wish: '小混蛋', toast: 'clan_9' },
  { wish: 'Bo\t', name: 'Bo' },
  { wish: '\u200b', toast: 'createrole_4' },
  { wish: '一二三四五六七八九', name: '一二三四五六七八九' },
])('validates the name $wish', async ({ wish, toast, name }) => {
  await enter();
  const toasts = spyOnToasts();
  // Rows without a name expect undefined, the result of a refusal.
  expect(GameData.UserProxy.validateName(wish)).toBe(name);
  expect(toasts.mock.calls.map(([phrase]) => phrase)).toEqual(toast ? [toast] : []);
});

it("changes figure and name after the server's reply", async () => {
  await enter([106029, 2]);
  const { userInfo } = GameData.UserProxy;
  // The refusal hits one request: the figure stays 0 for 1004, and the second attempt with 1005
  // succeeds.
  world.server.faults.refuse('C2S_USE_PROP', 2002);
  for (const member of [1004, 1005]) {
    void GameData.UserProxy.changeMember(member, 106029);
    await world.step(0.2);
    expect(userInfo.member_id).toBe(member === 1004 ? 0 : 1005);
  }
  void GameData.UserProxy.rename('Wen\n Zhaoyi');
  await world.step(0.2);
  // The line break is gone but the space within the name stays, and client and server agree.
  expect([userInfo.name, world.player.person.name]).toEqual(['Wen Zhaoyi', 'Wen Zhaoyi']);
  const toasts = spyOnToasts();
  // Without its tab this is the current name. It is refused before any request, so the result can
  // be awaited without a step.
  expect(await GameData.UserProxy.rename('Wen Zhaoyi\t')).toBe(false);
  expect(toasts.mock.calls).toEqual([['itemUse_21']]);
});

it('ranks up, and grants the heroes of the new rank', async () => {
  await enter([6, 400]);
  const { userInfo } = GameData.UserProxy;
  const toasts = spyOnToasts();
  const heroes: unknown[] = [];
  hub.on('GetNewHero', (id) => heroes.push(id), world.scope);
  void GameData.LevelProxy.onUpgrade();
  await world.step(0.2);
  void GameData.LevelProxy.onUpgrade();
  await world.step(0.2);
  // Only 100 exp are left for this third attempt, so it ends in the toast.
  void GameData.LevelProxy.onUpgrade();
  await world.step(0.2);
  // The first rank-up costs 60 and the second 240, which leaves 100 of 400.
  expect([userInfo.lv, userInfo.exp, heroes]).toEqual([3, 100, [900006, 900007]]);
  expect(toasts.mock.calls).toEqual([['userUpgrade_7']]);
  expect(GameData.LevelProxy.getDescribe(5)[1]).toEqual([expect.any(String), 7, 7, 7, 7, 50]);
});

it('migrates the mark stored per device, once', async () => {
  // Has to be stored before entering, since the mark is moved to the role's storage by the time
  // the world is ready.
  storage.store.setItem('upGradeMark', 'true');
  await enter();
  expect([storage.ofRole.get('upGradeMark', false), storage.store.getItem('upGradeMark')]).toEqual([
    true,
    null,
  ]);
});

it('uses one item at a time, and returns the result', async () => {
  await enter([101002, 4], [106005, 1]);
  const take = vi.fn();
  GameData.ItemProxy.receivers.heroes.take = take;
  // Both calls start before any reply. The second gives undefined, and only 3 of the 4 items are
  // spent.
  const uses = [1, 2].map(() => GameData.ItemProxy.requestUseItem(101002, 3, { heroID: 900001 }));
  await world.step(0.2);
  const gains = [{ target: 900001, gain: 'force', amount: 150 }];
  const result = { itemID: 101002, count: 3, gains, items: [], wealth: 0 };
  expect(await Promise.all(uses)).toEqual([result, undefined]);
  expect(take.mock.calls).toEqual([[result]]);
  expect(GameData.ItemProxy.getItemCount(101002)).toBe(1);
  // A refusal or a lost reply also ends the use.
  world.server.faults.refuse('C2S_USE_PROP', 2002);
  const refused = GameData.ItemProxy.requestUseItem(101002, 1, { heroID: 900001 });
  await world.step(0.2);
  // This use can start because the refusal has ended the one before.
  world.server.faults.never('C2S_USE_PROP');
  const lost = GameData.ItemProxy.requestUseItem(101002, 1, { heroID: 900001 });
  // Another tap meanwhile shows the waiting indicator.
  const signs = [waits.isVisible];
  void GameData.ItemProxy.requestUseItem(101002, 1, { heroID: 900001 });
  signs.push(waits.isVisible);
  expect(signs).toEqual([false, true]);
  // Long enough for the unanswered request to give up; otherwise awaiting `lost` would never end.
  await world.step(11);
  expect([await refused, await lost]).toEqual([undefined, undefined]);
});

it('composes as often as materials and the daily limit allow', async () => {
  await enter([106060, 7], [106118, 100]);
  const { ItemProxy, ComposeProxy } = GameData;
  // Each 106119 takes 2 of 106118, so 100 would suffice for 50, but the daily limit allows 10.
  // 102001 can't be composed at all.
  expect([106059, 106119, 102001].map((id) => ComposeProxy.getComposeNum(id))).toEqual([3, 10, 0]);
  const toasts = spyOnToasts();
  const compose = async (id: number, count: number) => {
    const done = ComposeProxy.requestComposeItem(id, count);
    await world.step(0.2);
    return done;
  };
  // The second call fails on the used-up daily limit, the third on materials for 3 instead of 4.
  expect([await compose(106119, 10), await compose(106119, 1), await compose(106059, 4)]).toEqual([
    true,
    false,
    false,
  ]);
  expect(toasts.mock.calls).toEqual([['compose_4'], ['compose_1']]);
  // Ten pieces cost 20 materials, and the refused attempts cost nothing.
  expect([ItemProxy.getItemCount(106119), ItemProxy.getItemCount(106118)]).toEqual([10, 80]);
  world.server.world.moveClock(86_400);
  await world.step(0.2);
  // The event makes the client count the day anew. The remaining 80 materials would allow 40, so
  // the limit decides again.
  hub.send('NEW_DAY_COME');
  expect(ComposeProxy.getComposeNum(106119)).toBe(10);
});

it('announces a possible rank-up once, also above other screens', async () => {
  await enter();
  await screens.open('UI_MAINSCENE');
  await screens.open('UI_Bag');
  const open = vi.spyOn(ports, 'open');
  const announcements = () => open.mock.calls.filter(([id]) => id === 'UI_PropBox').length;
  const earn = async (exp: number) => {
    world.player.give(itemInfo('exp', exp));
    world.server.sendChanges();
    await world.step(0.1);
    return announcements();
  };
  // The first rank-up needs 60: 59 isn't enough, 1 more triggers the announcement, and another 240
  // doesn't repeat it.
  expect([await earn(59), await earn(1), await earn(240)]).toEqual([0, 1, 1]);
  expect(screens.isOpen('UI_PropBox')).toBe(true);
  void GameData.LevelProxy.onUpgrade();
  await world.step(0.2);
  // The rank-up took 60 of 300, and the 240 left already pay for the next one. It is announced
  // once more, and 10,000 further exp add nothing.
  expect([await earn(1), await earn(10_000)]).toEqual([2, 2]);
});

it('wears an owned title until it expires', async () => {
  await enter();
  const { TitleProxy, UserProxy } = GameData;
  // An end of 0 means that the title doesn't expire; the other one ends in a second.
  world.player.person.titles.set(103001, 0).set(103011, clock.now() + 1000);
  TitleProxy.requestInfos();
  await world.step(0.1);
  const held = () => [103001, 103002, 103011].map((id) => TitleProxy.getTitleIsExist(id));
  expect(held()).toEqual([true, false, true]);
  for (const title of [103011, 0, 103002]) {
    void TitleProxy.sendTitleUse(title);
    await world.step(0.1);
    // 0 takes the title off, and 103002 isn't owned, so the request for it changes nothing.
    expect(UserProxy.userInfo.title_id).toBe(title === 103002 ? 0 : title);
  }
  // The steps so far took 0.4 s, within the title's second; this one goes past its end.
  await world.step(1);
  expect(held()).toEqual([true, false, false]);
});

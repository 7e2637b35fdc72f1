/*
 * Plays purchases through the client against a test server, with time moved on by world.step.
 * Before a test, the player has entered and the products have been fetched. Purchases are made by
 * tapping in the screens, by crediting them on the server directly, or by reporting signed
 * receipts as the app does. Client and server settings are shared objects, so what a test changes
 * there has to be put back for the next one.
 */
import { generateKeyPairSync, sign } from 'node:crypto';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { credit } from '../../../server/features/recharge/purchases';
import { settings } from '../../../server/settings';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { storage } from '../../core/storage';
import { stage } from '../../engine/stage';
import { ActivityMenu, activityRows } from '../../parts/ActivityMenu';
import { sceneQueue } from '../../ui/sceneQueue';
import { screens } from '../../ui/screens';
import { shell } from '../startup/shell';
import type { QVWelfare } from '../welfare/QVWelfare';
import type { ActivityRechage } from './ActivityRechage';
import type { CardPage } from './CardPage';
import type { QVFirstRechageTip } from './QVFirstRechageTip';
import type { QVFirstRecharge } from './QVFirstRecharge';
import type { QVRecharge } from './QVRecharge';

let world: TestWorld;
beforeEach(async () => {
  // A desktop is neither Android nor iOS, so without this no product would be offered outside
  // debug mode.
  GameConfig.sellsToDesktops = true;
  settings.givesPurchases = true;
  world = await TestWorld.enter();
  // The step lets the reply arrive. Without product data, a purchase would end with a message.
  GameData.RechargeProxy.requestProductInfos();
  await world.step(0.5);
});
afterEach(() => {
  world.end();
  settings.givesPurchases = false;
  Object.assign(GameConfig, { isNative: false, debugMode: false });
});

/**
 * The cast isn't checked at run time, so the type given must match the id.
 */
const screen = <T>(id: Parameters<typeof screens.get>[0]) => screens.get(id) as unknown as T;
/**
 * What a purchase brings is shown after the VIP celebration. This waits for that screen, closes
 * it, and leaves time for what follows.
 */
const closeCards = async () => {
  await world.step(2);
  ports.close('UI_VIPLevelUp');
  await world.step(0.5);
};

it('sells a pack once per tap, marks first purchases, and shows the progress to the next VIP level', async () => {
  ports.open('UI_Recharge');
  await world.step(1);
  const { ui } = screen<QVRecharge>('UI_Recharge');
  const marked = () => ui.scroll_rechargeitem.cells.map((cell) => cell.ui.node_double.active);
  expect(marked()).toEqual(Array(6).fill(true));
  expect(ui.txt_nextlvtip.text).toContain('60000');
  const before = GameData.UserProxy.userInfo.emoney;
  await world.tap(ui.scroll_rechargeitem.cellAt(0)!);
  await closeCards();
  // Only the pack that was bought loses its mark; its neighbour keeps it.
  expect(marked().slice(0, 2)).toEqual([false, true]);
  const { emoney, vipLevel, recharge_amount } = GameData.UserProxy.userInfo;
  // One pack for 6 raises the total to 6 and the VIP level to 9.
  expect([emoney - before, vipLevel, recharge_amount]).toEqual([120_000, 9, 6]);
  await world.step(4);
  expect(ui.progress_vipexp.value).toBeCloseTo(0.2);

  // A refused purchase must leave both the total and the count alone, since they change on the
  // notification and not on the tap.
  world.server.faults.refuse('C2S_PRODUCT_BUY', 4202);
  await world.tap(ui.scroll_rechargeitem.cellAt(1)!);
  await world.step(1);
  expect(GameData.UserProxy.userInfo.recharge_amount).toBe(6);
  expect(GameData.RechargeProxy.rechargeCount).toBe(1);
});

it('grants the first gift once, then moves its page to the end', async () => {
  // Replaces the flight of the items, so that its calls can be counted.
  const fly = vi.spyOn(ports, 'flyItems').mockImplementation(() => {});
  // Credits the product on the server directly, without a tap in the client.
  credit(world.player, 10001);
  await closeCards();
  ports.open('UI_Welfare');
  await world.step(1);
  const hall = screen<QVWelfare>('UI_Welfare');
  // Looked up on each use, because the hall may show another page by then.
  const page = () => (hall.ui.node_page.current as QVFirstRecharge).ui;
  expect(GameData.ReminderProxy.getReminderCount('WelfareFirstRecharge')).toBe(1);
  world.server.faults.refuse('C2S_FIRST_RECHARGE_GIFT', 4200);
  await world.tap(page().btn_reward);
  await world.step(0.5);
  // After the refusal, the button is still there for another try, and no items have flown.
  expect([page().btn_reward.active, fly.mock.calls.length]).toEqual([true, 0]);
  await world.tap(page().btn_reward);
  await world.step(0.5);
  expect([page().btn_reward.active, page().btn_rewarded.active]).toEqual([false, true]);
  // The hero must exist on both sides: in the server's state and in the client's.
  expect(world.player.state.heroes.has(900053)).toBe(true);
  expect(GameData.HeroProxy.getHero(900053)).toBeDefined();
  ports.close('UI_Welfare');
  await world.step(0.5);
  ports.open('UI_Welfare');
  await world.step(1);
  // The claimed gift now has order 1000, so the hall opens with another page.
  expect(screen<QVWelfare>('UI_Welfare').ui.lab_title.text).toBe('Daily Sign-in');
});

it('keeps a card valid until the end of its last day, and counts the gems once', async () => {
  ports.open('UI_Welfare', { viewMode: 3 });
  await world.step(1);
  const page = () => (screen<QVWelfare>('UI_Welfare').ui.node_page.current as CardPage).ui;
  const before = GameData.UserProxy.userInfo.emoney;
  await world.tap(page().btn_buy);
  await closeCards();
  // An exact difference, so gems that were counted twice would fail here.
  expect(GameData.UserProxy.userInfo.emoney - before).toBe(280_000);
  expect(page().lab_expireTime.text).toContain('2026-06-10');
  const { card_expire_time } = GameData.RechargeProxy.getCardInfo(20001)!;
  GameData.RechargeProxy.requestProductInfos();
  await world.step(0.3);
  // The first value was calculated by the client on the notification, the second comes from the
  // server. They are equal only if both sides extend a card by the same rule.
  expect(GameData.RechargeProxy.getCardInfo(20001)!.card_expire_time).toBe(card_expire_time);
  expect(GameData.DailyTaskProxy.getDailyTaskList(1).find(({ row }) => row.quest_id === 1100)?.canClaim).toBe(
    true,
  );
  vi.spyOn(clock, 'now').mockReturnValue(card_expire_time);
  expect(GameData.RechargeProxy.hasCard(20001)).toBe(false);
});

it("shows a message and refetches the products if prices haven't loaded", async () => {
  // An empty reply clears the products that were fetched before the test, as if none had arrived
  // yet.
  hub.send('S2C_PRODUCT', { items: [], recharge_count: 0, get_first_gift: false });
  const toast = vi.spyOn(ports, 'toast');
  const buy = () => GameData.RechargeProxy.requestRecharge(20001);
  await buy();
  expect(toast).toHaveBeenCalledWith('recharge_15');
  await world.step(0.5);
  // Not awaited, because the reply needs the world to be stepped.
  void buy();
  await world.step(0.5);
  expect(GameData.RechargeProxy.hasCard(20001)).toBe(true);
});

it('unlocks the gifts for a total as soon as it is reached', async () => {
  const fly = vi.spyOn(ports, 'flyItems').mockImplementation(() => {});
  const { ActivityTotalRechageProxy: gifts } = GameData;
  expect([gifts.hasActivityInShow(), gifts.reminderCnt]).toEqual([9, 0]);
  credit(world.player, 10006);
  await closeCards();
  // The purchase reaches three totals at once. The gift for 1000 is still out of reach, so asking
  // for it gives false.
  expect(gifts.reminderCnt).toBe(3);
  expect(await gifts.requestGet(1000)).toBe(false);
  void gifts.requestGet(300);
  await world.step(0.5);
  // Claiming one of the three gifts leaves two, and brings the beauty.
  expect([gifts.reminderCnt, GameData.BeautyProxy.getBeauty(910029) !== undefined]).toEqual([2, true]);
  void fly;
});

it('shows the next offer in the main scene', async () => {
  // Orders 6 and 7 are the rows for the next gift and the next card.
  const titles = () =>
    activityRows.home.filter(({ order }) => order === 6 || order === 7).map(({ sign }) => sign()?.title);
  expect(titles()).toEqual([['activity_68'], ['activity_70']]);
  credit(world.player, 20001);
  // Set on the server behind the client's back, so the client learns of it through the refetch
  // below.
  world.player.state.recharge.hasFirstGift = true;
  GameData.RechargeProxy.requestProductInfos();
  await closeCards();
  expect(titles()).toEqual([['activity_69', { vip: 2 }], ['activity_71']]);
});

it('credits a store purchase once despite lost connections, and completes it in the store last', async () => {
  // The server gets the public key, and the test signs with the private one in place of the store.
  const { privateKey, publicKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const shipped = { ...settings };
  settings.googlePlayKey = publicKey.export({ type: 'spki', format: 'pem' }).toString();
  GameConfig.isNative = true;
  // Together with isNative, this makes the client take itself for the Android app, so payType and
  // the texts follow that platform.
  vi.stubGlobal('navigator', { userAgent: 'Android' });
  const { post } = shell;
  const messages: [string, object][] = [];
  // push returns the new length, so this also reports that the message was posted.
  shell.post = (key, data) => messages.push([key, data]) > 0;

  // The first reply to each gate call is lost.
  const tried = new Set<string>();
  // The server answers before the connection is cut, so its work is done although the client sees
  // an error. A repeated call must therefore not credit again. Calls are told apart by their full
  // address, including the parameters.
  vi.stubGlobal('fetch', async (address: string) => {
    const { pathname, searchParams } = new URL(address, 'http://localhost');
    const reply = await world.gate.answer(pathname, Object.fromEntries(searchParams));
    const isFirst = !tried.has(address);
    tried.add(address);
    if (isFirst) throw new Error('connection lost');
    return Response.json(reply);
  });
  const purchase = (order_id: string, isForged = false) => {
    const product_id = 'court.10001';
    const original_json = JSON.stringify({ orderId: order_id, productId: product_id });
    // The signature covers the exact text of original_json, so that text has to travel unchanged.
    const signature = isForged
      ? 'forged'
      : sign('sha1', Buffer.from(original_json), privateKey).toString('base64');
    return { product_id, order_id, original_json, signature, purchase_token: `of ${order_id}` };
  };
  const report = (type: 'normal' | 'callback', ...data: object[]) =>
    GameData.NativeBridgeProxy.receive(
      encodeURIComponent(JSON.stringify({ key: 'ReCheckPurchase', type, data })),
    );
  // One forged and one incomplete purchase stand among two good ones, and must not keep those from
  // being credited.
  report('normal', purchase('1', true), purchase('2'), { order_id: 3 }, purchase('4'));
  // Leaves time for the repeated calls after the lost replies.
  await world.step(16);
  const settled = () => messages.filter(([key]) => key === 'RechargeSuccess').map(([, data]) => data);
  expect(settled()).toEqual([{ purchase_token: 'of 2' }, { purchase_token: 'of 4' }]);
  // Two purchases of 6 make 12.
  expect([world.player.state.topUps, GameData.RechargeProxy.rechargeCount]).toEqual([12, 2]);

  // The app has missed the reply, and reports the purchase again.
  report('callback', purchase('2'));
  await world.step(16);
  // The app is told a third time, so that it can complete the purchase, but the total stays at 12.
  expect([settled().length, world.player.state.topUps]).toEqual([3, 12]);
  // These two are plain assignments, which unstubAllGlobals doesn't undo.
  shell.post = post;
  Object.assign(settings, shipped);
  vi.unstubAllGlobals();
});

it('gives each menu icon its own cell, and rotates them if there are too many', async () => {
  // The rows read this on each call, so raising it adds icons to the same menu.
  let shown = 4;
  const rows = Array.from({ length: 7 }, (_, order) => ({
    order,
    sign: () =>
      order < shown
        ? { title: ['demonqueen_51', [order]] as [string, number[]], icon: 'icon/ingot', open: () => {} }
        : undefined,
  }));
  const menu = stage.root.add(new ActivityMenu(rows));
  menu.lines = [3, 1, 1];
  const cells = () => menu.children.filter((cell) => cell.active);
  const names = () => world.texts.filter((text) => text.startsWith('Reach') || text === 'More');
  await world.step(0.1);
  // Four icons in four different places; two in the same cell would make the set smaller.
  expect(new Set(cells().map(({ x, y }) => `${x}/${y}`)).size).toBe(4);
  shown = 7;
  hub.send('ActivityChange');
  await world.step(0.1);
  const first = names();
  await world.tap(cells()[4]!);
  expect([first.at(-1), names().at(-1)]).toEqual(['More', 'More']);
  // Five cells hold four icons and "More". Two rounds must show all 7 names between them, which
  // makes 8 different texts with "More".
  expect(new Set([...first, ...names()]).size).toBe(8);
  menu.destroy();
});

it('recommends the first gift after the notices of the second day, then continues', async () => {
  storage.ofRole.set('FirstLoginTime', 0);
  GameData.SevenDayProxy.openDay = 2;
  ports.open('UI_MAINSCENE');
  await world.step(2);
  // The tip has to wait while the notices are open.
  expect(screens.isOpen('UI_FirstRechageTip')).toBe(false);
  ports.close('UI_Notice');
  await world.step(1);
  const tip = screens.get('UI_FirstRechageTip') as unknown as QVFirstRechageTip;
  // The queue stays busy while the tip is open, and also while the recharge screen that it leads
  // to is open. Closing that screen frees it.
  expect(sceneQueue.isFree).toBe(false);
  await world.tap(tip.ui.btn_go);
  await world.step(1);
  expect([screens.isOpen('UI_FirstRechageTip'), screens.isOpen('UI_Recharge')]).toEqual([false, true]);
  ports.close('UI_Recharge');
  await world.step(1);
  expect(sceneQueue.isFree).toBe(true);

  const callback = vi.fn();
  ports.open('UI_FirstRechageTip', { callback });
  await world.step(1);
  await world.tap((screens.get('UI_FirstRechageTip') as unknown as QVFirstRechageTip).ui.btn_close);
  await world.step(0.5);
  // Closing the tip calls the callback exactly once.
  expect([callback.mock.calls.length, screens.isOpen('UI_FirstRechageTip')]).toEqual([1, false]);
});

it('limits the daily purchases of gift packs', async () => {
  const toast = vi.spyOn(ports, 'toast');
  // Not sold on any device yet.
  GameConfig.debugMode = true;
  ports.open('UI_ActivityRecharge');
  await world.step(1);
  const { ui } = screen<ActivityRechage>('UI_ActivityRecharge');
  // The label reads "bought/limit", so the limit follows the slash.
  const limit = Number(ui.lab_limit.text.split('/')[1]);
  await world.tap(ui.btn_buy);
  await world.step(0.5);
  expect(ui.lab_limit.text).toContain(`1/${limit}`);
  expect([world.player.count(101001), screens.isOpen('UI_ActivityGetReward')]).toEqual([1000, true]);
  ports.close('UI_ActivityGetReward');
  await world.step(0.5);
  // Only the server knows that the limit is reached, so the client still lets the tap through, and
  // the unchanged item count shows that nothing was granted.
  world.player.state.recharge.today.set(30001, limit);
  await world.tap(ui.btn_buy);
  await world.step(0.5);
  expect(world.player.count(101001)).toBe(1000);
  // Now the client knows the count too, and answers the tap with a message.
  GameData.ActivityRechargeProxy.requestInfos();
  await world.step(0.5);
  await world.tap(ui.btn_buy);
  expect(toast).toHaveBeenLastCalledWith('activity_155');
});

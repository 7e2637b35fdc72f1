/*
 * Tests the shop against a simulated server. Purchases change the client's items at once, so the
 * tests let time pass with `world.step` and then compare both sides through `holdings`. Each test
 * enters a new `TestWorld` with the same gifts and the goods of `CommonShop` already requested.
 * The server's feature list outlives a test, so it is restored after each one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Feature, feature } from '../../../server/feature';
import { features } from '../../../server/features';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { itemInfo } from '../../game/items';
import { type Goods, ShopType } from '../../game/shop';
import { screens } from '../../ui/screens';
import type { QVShop } from './QVShop';

/**
 * The same array as `features`, only typed differently: a push here changes the shared list, hence
 * the copy in `known`.
 */
const serverFeatures = features as unknown as Feature[];
const known = [...serverFeatures];
let world: TestWorld;

const { CommonShop, GM1, DungeonPoint, Clan } = ShopType;
const medicine = 106026;
const pearl = 102016;
/**
 * Server and client both take these goods from here. Clan has a limit of 0, so even its first
 * purchase fails.
 */
const shelves: Record<number, Goods[]> = {
  [DungeonPoint]: [
    { id: 1, items: [itemInfo(pearl, 1)], price: itemInfo('chapter_integral', 100), growth: 1.2, limit: 10 },
  ],
  [Clan]: [{ id: 1, items: [itemInfo(pearl, 1)], price: itemInfo('personal_contribution', 1), limit: 0 }],
};

beforeEach(async () => {
  serverFeatures.push(
    feature({ shops: { [DungeonPoint]: () => shelves[DungeonPoint]!, [Clan]: () => shelves[Clan]! } }),
  );
  const player = (who: TestWorld['player']) =>
    who.give(itemInfo('chapter_integral', 400), itemInfo('emoney', 100_000));
  world = await TestWorld.enter({ player });
  for (const [type, goods] of Object.entries(shelves)) {
    GameData.ShopProxy.shelves.set(Number(type), () => goods);
  }
  GameData.ShopProxy.requestShopInfo(CommonShop);
  // Lets the goods of `CommonShop` arrive; until then, `requestBuy` would find none and show
  // 'shop_1'.
  await world.step(0.3);
});
afterEach(() => {
  vi.restoreAllMocks();
  serverFeatures.splice(0, features.length, ...known);
  world.end();
});

/** The player's items and purchases, on the client and on the server. */
const holdings = (type: number, id: number) => {
  const things = [medicine, pearl, 'emoney', 'chapter_integral'] as const;
  const { ItemProxy, ShopProxy } = GameData;
  return {
    client: [...things.map((item) => ItemProxy.getItemCount(item)), ShopProxy.getBuyCount(type, id)],
    server: [
      ...things.map((item) => world.player.count(item)),
      world.player.state.bought.get(type)?.get(id) ?? 0,
    ],
  };
};
const expectAgreement = (type: number, id: number) => {
  const { client, server } = holdings(type, id);
  expect(client).toEqual(server);
};
/**
 * Needs a spy on `ports.send`, which the test must set before it buys.
 */
const requests = () =>
  vi.mocked(ports.send).mock.calls.flatMap(([name, values]) => (name === 'C2S_BUY_REQ' ? [values] : []));

it('shows each purchase at once, and sends quick ones in a batch', async () => {
  vi.spyOn(ports, 'send');
  const before = GameData.ItemProxy.getItemCount(medicine);
  for (let n = 0; n < 3; n++) expect(GameData.ShopProxy.requestBuy(CommonShop, 1002)).toBe(true);
  // 17 is the limit of 20 less three purchases, which count although none has been sent yet.
  expect([
    GameData.ItemProxy.getItemCount(medicine),
    GameData.ShopProxy.canBuyCount(CommonShop, 1002),
  ]).toEqual([before + 3, 17]);
  expect(requests()).toEqual([]);
  await world.step(1.5);
  expect(requests()).toEqual([{ type: CommonShop, goods_id: 1002, count: 3 }]);
  expectAgreement(CommonShop, 1002);
});

it('raises the price with each purchase, on client and server', async () => {
  const { ItemProxy, ShopProxy } = GameData;
  // The prices are 100, 120 and 144, so 36 of the 400 remain and the fourth purchase, at 172,
  // fails.
  expect([1, 2, 3, 4].map(() => ShopProxy.requestBuy(DungeonPoint, 1))).toEqual([true, true, true, false]);
  expect(ItemProxy.getItemCount('chapter_integral')).toBe(400 - 100 - 120 - 144);
  await world.step(1.5);
  expectAgreement(DungeonPoint, 1);
  // Three rises of 1.2 take 100 to 172.8, and the fraction is dropped.
  expect(ShopProxy.getCost(DungeonPoint, shelves[DungeonPoint]![0]!).amount).toBe(172);
});

it("shows why goods can't be bought", () => {
  const toast = vi.spyOn(ports, 'toast');
  const alert = vi.spyOn(ports, 'alert').mockResolvedValue(false);
  const toastOf = (type: number, id: number, count?: number) => {
    expect(GameData.ShopProxy.requestBuy(type, id, count)).toBe(false);
    return toast.mock.lastCall?.[0];
  };
  expect(toastOf(CommonShop, 77)).toBe('shop_1');
  expect(toastOf(CommonShop, 1002, 21)).toBe('shop_3');
  expect(toastOf(Clan, 1)).toBe('shop_3');
  expect(toastOf(DungeonPoint, 1, 5)).toBe('item_1');
  // Forgets the earlier toasts, so `undefined` below proves that a lack of gems opens the alert
  // instead of a toast.
  toast.mockClear();
  expect([toastOf(CommonShop, 1014, 100), alert.mock.lastCall?.[0]]).toEqual([undefined, 'shop_11']);
});

it('shows the further tabs that have goods, wherever the shop is opened', async () => {
  ports.open('UI_Shop');
  await world.step(1);
  expect(world.texts).toContain('GM1');
  expect(world.texts).not.toContain('GM4');
  const toast = vi.spyOn(ports, 'toast');
  expect(GameData.ShopProxy.requestBuy(GM1, 3102)).toBe(false);
  expect(toast).toHaveBeenCalledWith('shop_17', [30]);
});

it.each([
  ['refused', () => world.server.faults.refuse('C2S_BUY_REQ', 3900)],
  ['lost', () => world.server.faults.never('C2S_BUY_REQ')],
  ['interrupted', () => void world.step(0.9).then(() => world.server.drop())],
])('agrees with the server after a purchase that is %s', async (_, trouble) => {
  // Called here because the functions in the table use `world`, which is only set before each
  // test.
  trouble();
  for (let n = 0; n < 20; n++) GameData.ShopProxy.requestBuy(CommonShop, 1002);
  GameData.ShopProxy.requestBuy(CommonShop, 1008);
  // The client applied every gain before any reply, so by the end of this step it must have
  // corrected whatever the server didn't book.
  await world.step(15);
  expectAgreement(CommonShop, 1002);
  expectAgreement(CommonShop, 1008);
});

it('resets the limits at midnight, even if the reply to the last purchase arrives later', async () => {
  world.server.faults.late('C2S_BUY_REQ', 3);
  GameData.ShopProxy.requestBuy(DungeonPoint, 1, 2);
  await world.step(1.5);
  // The batch has been sent by now, but its reply is held back until after midnight, when it must
  // not count for the new day.
  world.jump(86_400);
  await world.step(5);
  expectAgreement(DungeonPoint, 1);
  expect(GameData.ShopProxy.getBuyCount(DungeonPoint, 1)).toBe(0);
});

it('leaves a further shop when its goods are gone at midnight', async () => {
  // From Tuesday noon to the end of Sunday.
  world.jump(5 * 86_400 + 12 * 3600 - 15);
  // 15 s remain until midnight; the steps of 2 and 1 use three of them, and the step of 20 crosses
  // it.
  ports.open('UI_Shop');
  await world.step(2);
  const { tab_type, list_common } = (screens.get('UI_Shop') as QVShop).ui;
  tab_type.tabs[4]!.tap();
  await world.step(1);
  expect([world.texts.includes('GM3'), list_common.cells.length > 0]).toEqual([true, true]);
  await world.step(20);
  // Cells remain because `refresh` has gone back to the first tab, which still has goods.
  expect([world.texts.includes('GM3'), list_common.cells.length > 0]).toEqual([false, true]);
});

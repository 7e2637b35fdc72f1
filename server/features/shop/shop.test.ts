/*
 * Tests the shop through the requests that a client sends, in a new world for each test. The clock
 * is fixed on a Tuesday and moves only when a test calls `moveClock`.
 */
import { beforeEach, expect, it } from 'vitest';
import { ShopType } from '../../../src/game/shop';
import type { GameServer } from '../../game';
import { openWorld } from '../../play';
import type { Player } from '../../player';
import { Refusal } from '../../refusal';

let game: GameServer;
let player: Player;
const { CommonShop, DiscountShop, GM3 } = ShopType;

beforeEach(() => {
  // Callbacks passed to `after` never run; it just returns a function that does nothing.
  game = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  player = game.world.newPlayer(1, 1);
});

const buy = (goods_id: number, count: number, type: number = CommonShop) =>
  game.handle(player, 'C2S_BUY_REQ', { type, goods_id, count });
const listed = (type: number) =>
  Object.keys((game.handle(player, 'C2S_SHOP_INFO_REQ', { type }) as { map_goods: object }).map_goods);

it('rejects purchases beyond limit, balance and VIP level, and invalid amounts', () => {
  player.give({ id: 'emoney', amount: 10_000_000 });
  const before = player.count('emoney');
  // 21 lies within the 1 to 1000 allowed per request, so a later check has to refuse it.
  for (const count of [0, -1, 1.5, 21, 1e9]) expect(() => buy(1002, count)).toThrow(Refusal);
  expect(() => buy(77, 1)).toThrow(Refusal);
  expect(() => buy(1014, 900)).not.toThrow();
  // 900 pieces at 6000 took 5,400,000 of the money; another 1000 at that price would cost
  // 6,000,000.
  expect(() => buy(1014, 1000)).toThrow(Refusal);
  expect(() => buy(2204, 1, DiscountShop)).toThrow(Refusal);
  // Shows that the refused requests cost nothing.
  expect(player.count('emoney')).toBe(before - 900 * 6000);
  player.person.vip = 3;
  buy(2204, 1, DiscountShop);
  expect(() => buy(2204, 1, DiscountShop)).toThrow(Refusal);
});

it('changes the packs at midnight', () => {
  const tuesday = listed(DiscountShop);
  expect(tuesday).toContain('2201');
  // One day in seconds: Tuesday's ids begin with 22, Wednesday's with 23.
  game.world.moveClock(86_400);
  expect(listed(DiscountShop)).toContain('2301');
  expect(listed(DiscountShop)).toHaveLength(tuesday.length);
});

it('sells more goods at weekends', () => {
  expect(listed(GM3)).toEqual([]);
  // Four days after Tuesday is Saturday.
  game.world.moveClock(4 * 86_400);
  expect(listed(GM3)).toContain('3301');
});

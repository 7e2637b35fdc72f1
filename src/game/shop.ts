import { grownPrice, priceOfSeveral } from '../core/numbers';
import type { ItemInfo } from './items';

/** The shops, by the numbers that the messages have for them. */
export const ShopType = {
  DungeonPoint: 0,
  Clan: 1,
  CommonShop: 2,
  DiscountShop: 3,
  BarShop: 4,
  GM1: 15,
  GM2: 16,
  GM3: 17,
  GM4: 18,
  GM5: 19,
  GM6: 20,
} as const;

/** Further shops of the mall, which show only when they have something. */
export const furtherShops: readonly number[] = [15, 16, 17, 18, 19, 20];
export const mallShops: readonly number[] = [ShopType.CommonShop, ShopType.DiscountShop, ...furtherShops];

/** Something that a shop sells. The client and the server make it of the same rows and ask it the same questions. */
export interface Goods {
  readonly id: number;
  /** What one piece brings. */
  readonly items: readonly ItemInfo[];
  /** What the first piece of a day costs. */
  readonly price: ItemInfo;
  /** Each further piece of the day costs so many times the one before. */
  readonly growth?: number;
  /** How many pieces a day: `Infinity` for any number, 0 while it is locked. */
  readonly limit: number;
  /** The VIP level it asks. */
  readonly vip?: number;
  /** How much the player must have paid in all. */
  readonly topUps?: number;
}

/** What the next pieces cost, when so many have been bought today. Each has its own price. */
export function costOf({ price, growth = 1 }: Goods, bought: number, count = 1): ItemInfo {
  const at = (times: number) => (growth === 1 ? price.amount : grownPrice(price.amount, growth, times));
  return { id: price.id, amount: priceOfSeveral(bought, count, at) };
}

interface Buyer {
  /** Pieces of these goods today. */
  bought: number;
  vip: number;
  topUps: number;
}

/** Why somebody can't have so many, whatever he pays. */
export function obstacleTo(
  { limit, vip = 0, topUps = 0 }: Goods,
  count: number,
  buyer: Buyer,
): 'limit' | 'vip' | 'topUps' | undefined {
  if (buyer.bought + count > limit) return 'limit';
  if (buyer.vip < vip) return 'vip';
  if (buyer.topUps < topUps) return 'topUps';
  return undefined;
}

import { grownPrice, priceOfSeveral } from '../core/numbers';
import type { ItemInfo } from './items';

/** Numbers of the shops in messages. */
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

/** Further shops of the mall, visible only when they have goods. */
export const furtherShops: readonly number[] = [
  ShopType.GM1,
  ShopType.GM2,
  ShopType.GM3,
  ShopType.GM4,
  ShopType.GM5,
  ShopType.GM6,
];
export const mallShops: readonly number[] = [ShopType.CommonShop, ShopType.DiscountShop, ...furtherShops];

/** An offer of a shop. Client and server build it from the same tables, and apply the same rules. */
export interface Goods {
  readonly id: number;
  /** Contents of one piece. */
  readonly items: readonly ItemInfo[];
  /** Price of the first piece of a day. */
  readonly price: ItemInfo;
  /** Factor by which each further piece of the day costs more. */
  readonly growth?: number;
  /** Pieces per day: `Infinity` for any number, 0 while locked. */
  readonly limit: number;
  /** Required VIP level. */
  readonly vip?: number;
  /** Required sum of all payments. */
  readonly topUps?: number;
}

/**
 * Returns the price of the next `count` pieces. It can rise with each piece, so it depends on the number
 * already bought today.
 */
export function costOf({ price, growth = 1 }: Goods, bought: number, count = 1): ItemInfo {
  const at = (times: number) => (growth === 1 ? price.amount : grownPrice(price.amount, growth, times));
  return { id: price.id, amount: priceOfSeveral(bought, count, at) };
}

interface Buyer {
  /** Number of these pieces bought today. */
  bought: number;
  vip: number;
  topUps: number;
}

/** Returns what prevents a purchase, apart from its price. */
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

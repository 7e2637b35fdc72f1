import { flag, int, ints, raw, table, text } from '../../core/table';
import { itemInfo, itemInfos } from '../../game/items';

/** Products for real money. */
export const products = table('cfg_product', {
  product_id: int,
  name: text,
  explain: text,
  icon: raw,
  product_type: int,
  price: int,
  token: int,
  /** Replaces `token` on the first purchase. */
  first_token: int,
  vip_exp: int,
  /** In days. */
  card_day: int,
  ios_show: flag,
  android_show: flag,
});
export type RechargeItemTplInfo = (typeof products.all)[number];

export const RechrageProductType = { Emoney: 0, MonthCard: 1, YearCard: 2, Gift: 3 } as const;
export const CardProductID = { MonthCard: 20001, MonthSupremeCard: 20002, YearCard: 20004 } as const;

const productItems = table('cfg_product_gift', { id: int, product_id: int, item_id: int, number: int });

/** Contents of a pack besides gems. */
export const itemsOf = (productId: number) =>
  productItems.with('product_id', productId).map(({ item_id, number }) => itemInfo(item_id, number));

/** Only the first row is used. */
export const firstGifts = table('cfg_first_product_gift', {
  id: int,
  hero_id: int,
  beauty_id: int,
  rewards: itemInfos('item_id', 'number'),
});

/** Login days on which the first gift is recommended. */
export const pushDays = table('cfg_first_product_push', { id: int, data2: ints });

/** Packs that are sold together for a limited time. */
export const combos = table('cfg_activity_gift_product', {
  id: int,
  combo_id: int,
  start_day: int,
  product_id: int,
  /** Per day. */
  limit_buy: int,
});

/** Gifts by the total amount paid. */
export const totalGifts = table('cfg_accumulative_recharge', {
  id: int,
  rmb: int,
  item: int,
  is_hero: flag,
  is_beauty: flag,
  num: int,
});

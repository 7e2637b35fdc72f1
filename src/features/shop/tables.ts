import { int, table, text } from '../../core/table';

const columns = {
  shop_id: int,
  type: int,
  name: text,
  emoney_price: int,
  /** How many a day; 0 for any number. */
  limit_buy: int,
  vip_lv: int,
  reward_id: int,
};
export const mallGoods = table('cfg_shop', { ...columns, original_price: int, rmb: int });
export const seasonalGoods = table('cfg_activity_shop', columns);
export type MallGoods = (typeof mallGoods.all)[number];

/** What is in a pack. */
export const packs = table('cfg_shop_reward', { id: int, reward_id: int, item_id: int, number: int });

/*
 * Declares the shop tables with their column types; `ShopProxy` looks up names in `seasonalGoods`
 * first, then in `mallGoods`.
 */
import { int, table, text } from '../../core/table';

/**
 * Shared, so that code can read either goods table alike.
 */
const columns = {
  shop_id: int,
  type: int,
  name: text,
  emoney_price: int,
  /** Per day; 0 means unlimited. */
  limit_buy: int,
  vip_lv: int,
  reward_id: int,
};
export const mallGoods = table('cfg_shop', { ...columns, original_price: int, rmb: int });
export const seasonalGoods = table('cfg_activity_shop', columns);
export type MallGoods = (typeof mallGoods.all)[number];

/** Contents of the packs. */
export const packs = table('cfg_shop_reward', { id: int, reward_id: int, item_id: int, number: int });

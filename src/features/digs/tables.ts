import { int, raw, table, text } from '../../core/table';

export const digs = table('cfg_wabaozang_description', {
  id: int,
  /** The key of its name. */
  title: (_, row) => String(row.name),
  name: text,
  description: text,
  /** Says who has found what: {0} to {3}. */
  news: raw,
  main_back: raw,
  back: raw,
  enter_icon: raw,
  music_bgm: int,
});

/** What one digs with, from the plainest to the best. */
export const tools = table('cfg_wabaozang_shop', {
  id: int,
  combo_data_id: int,
  item_id: int,
  /** Score and points of a dig. */
  integral: int,
  /** How many one can keep; 0 for any number. */
  limit_storage: int,
  money_price: int,
  emoney_price: int,
  limit_buy: int,
  /** What can be found with it. */
  use_reward: int,
});
export type Tool = (typeof tools.all)[number];

export const finds = table('cfg_wabaozang_reward', {
  id: int,
  reward_id: int,
  item_id: int,
  weight: int,
  number: int,
});

export const prizes = table('cfg_wabaozang_integral_shop', {
  id: int,
  combo_data_id: int,
  item_id: int,
  number: int,
  integral: int,
  limit_number: int,
});

export const shouts = table('cfg_wabaozang_npc_shout', { id: int, type: int, description: text });

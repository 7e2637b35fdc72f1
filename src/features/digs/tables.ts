import { int, raw, table, text } from '../../core/table';

export const digs = table('cfg_wabaozang_description', {
  id: int,
  /** Key of the name. */
  title: (_, row) => String(row.name),
  name: text,
  description: text,
  /** Phrase for a find, with the placeholders {0} to {3}. */
  news: raw,
  main_back: raw,
  back: raw,
  enter_icon: raw,
  music_bgm: int,
});

/** Tools, from the simplest to the best. */
export const tools = table('cfg_wabaozang_shop', {
  id: int,
  combo_data_id: int,
  item_id: int,
  /** Added to both the score and the points. */
  integral: int,
  /** Most that a player can store; 0 for no limit. */
  limit_storage: int,
  money_price: int,
  emoney_price: int,
  limit_buy: int,
  /** Id of the possible finds. */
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

import { int, raw, table, text } from '../../core/table';

/** The ships of the fleet, and who leads each. */
export const waves = table('cfg_fb_1_guanqia', {
  id: int,
  name: text,
  icon: raw,
  hp: int,
  score: int,
  integral: int,
  multiple: int,
  number: int,
});
export type Wave = (typeof waves.all)[number];

/** What the first hundred at the boss's table get, by their place. */
export const rankRewards = table('cfg_fb_2_ranking_reward', {
  id: int,
  item_id: int,
  number: int,
  score: int,
  integral: int,
});
export type RankReward = (typeof rankRewards.all)[number];

export const raidShop = table('cfg_fb_shop', {
  id: int,
  item_id: int,
  integral: int,
  limit_number: int,
});

export const shouts = table('cfg_fb_shout', { id: int, type: int, shout: text });

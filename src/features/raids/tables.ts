import { int, raw, table, text } from '../../core/table';

/** Ships of the fleet, with their captains. */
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

/** Rewards by place at the admiral's dinner. */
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

import { int, ints, raw, table, text } from '../../core/table';
import { itemInfo } from '../../game/items';

/** Talents, from 1 to 5. */
export const talents = table('cfg_beauty_son_type', { son_type: int, son_type_name: text });

export const levelLimits = table('cfg_child_lv_limit', { minor_type: int, lv_limit: int });

/** Experience needed to complete a level. */
export const levelExp = table('cfg_child_exp', { lv: int, exp: int });

export const seats = table('cfg_child_expand_cost', { id: int, emoney: int });

/** Lines of children. The first one is for babies. */
export const childLines = table('cfg_child_shout', {
  id: int,
  description: text,
  music_id_boy: ints,
  music_id_girl: ints,
});
export type ChildLine = (typeof childLines.all)[number];

export const childNames = table('cfg_random_child_name', {
  first_name: raw,
  final_name: raw,
  lan: raw,
  sex: int,
});

/** Price of a marriage by identity, and the id of its gifts. */
export const identities = table('cfg_Matchmaker', {
  identity_type: int,
  emoney: int,
  item: int,
  num: int,
  reward_id: int,
});

const rewards = table('cfg_matchmaker_reward', { id: int, reward_id: int, item: int, num: int });

export const marriageReward = (rewardId: number) =>
  rewards.with('reward_id', rewardId).map(({ item, num }) => itemInfo(item, num));

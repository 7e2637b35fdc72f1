import { int, raw, table, text } from '../../core/table';
import { itemInfos } from '../../game/items';

export const QuestKind = { Daily: 1, Achievement: 2, Main: 3 } as const;
export type QuestKind = (typeof QuestKind)[keyof typeof QuestKind];

/** Daily tasks, steps of achievements, and the main quests in order. */
export const quests = table('cfg_quest', {
  quest_id: int,
  name: text,
  explain: text,
  first_type: int,
  /** The target of a task, or the achievement to which a step belongs. */
  second_type: int,
  liveness: int,
  need_data: raw,
  rewards: itemInfos(),
  hero_id: int,
  icon: raw,
  /** The deed to count. */
  deed: raw,
});
export type QuestRow = (typeof quests.all)[number];

/** By the liveness that they require. */
export const chests = table('cfg_quest_liveness', { liveness: int, id: int, number: int, reward: int });
export type Chest = (typeof chests.all)[number];

/** Random additional contents of the chests. */
export const chestExtras = table('cfg_quest_liveness_reward', {
  id: int,
  reward_id: int,
  item_id: int,
  number_min: int,
  number_max: int,
  weight: int,
});

/** Main quests before which the welfare screen opens. */
export const pushes = table('cfg_first_product_push', { id: int, data1: raw });

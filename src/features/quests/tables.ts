import { int, raw, table, text } from '../../core/table';
import { itemInfos } from '../../game/items';

export const QuestKind = { Daily: 1, Achievement: 2, Main: 3 } as const;
export type QuestKind = (typeof QuestKind)[keyof typeof QuestKind];

/** Tasks of the day, steps of achievements, and the main quests in their order. */
export const quests = table('cfg_quest', {
  quest_id: int,
  name: text,
  explain: text,
  first_type: int,
  /** Where a task leads; of an achievement, which one it belongs to. */
  second_type: int,
  liveness: int,
  need_data: raw,
  rewards: itemInfos(),
  hero_id: int,
  icon: raw,
  /** What counts. */
  deed: raw,
});
export type QuestRow = (typeof quests.all)[number];

/** The chests that open with the day's liveness. */
export const chests = table('cfg_quest_liveness', { liveness: int, id: int, number: int, reward: int });
export type Chest = (typeof chests.all)[number];

/** What else may lie in a chest. */
export const chestExtras = table('cfg_quest_liveness_reward', {
  id: int,
  reward_id: int,
  item_id: int,
  number_min: int,
  number_max: int,
  weight: int,
});

/** Before these main quests the welfare hall shows what it has. */
export const pushes = table('cfg_first_product_push', { id: int, data1: raw });

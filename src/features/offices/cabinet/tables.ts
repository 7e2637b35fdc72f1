import { int, table, text } from '../../../core/table';
import { itemInfo } from '../../../game/items';

export const matters = table('cfg_neige_event', {
  id: int,
  /** 1 great, 2 medium, 3 small. */
  event_type: int,
  /** An `AttributeType`, or 5 for the sum of all. */
  attribute_type: int,
  name: text,
  description: text,
});

/** Matters per day, by size. */
export const mattersPerDay = table('cfg_neige_event_number', { event_type: int, number: int });

const costs = table('cfg_neige_event_cost', { event_type: int, item_id: int, number: int });

export const seatCost = (greatness: number) => {
  const { item_id = 0, number = 0 } = costs.get(greatness) ?? {};
  return itemInfo(item_id, number);
};

export const placeRewards = table('cfg_neige_event_reward', {
  id: int,
  event_type: int,
  ranking: int,
  item_id: int,
  number: int,
  /** For each hero sent. */
  book_exp: int,
});
export type PlaceReward = (typeof placeRewards.all)[number];

/** Undefined for places without a reward. */
export const rewardOf = (matter: number, place: number): PlaceReward | undefined =>
  placeRewards
    .with('event_type', matters.get(matter)?.event_type ?? 0)
    .find(({ ranking }) => ranking === place);

import { int, table, text } from '../../../core/table';
import { itemInfo } from '../../../game/items';

/** What the sovereign wants to see settled. */
export const matters = table('cfg_neige_event', {
  id: int,
  /** How great it is: 1 great, 2 middling, 3 small. */
  event_type: int,
  /** The attribute that counts, 1 to 4; 5 for all of them. */
  attribute_type: int,
  name: text,
  description: text,
});

/** How many of each greatness there are a day. */
export const mattersADay = table('cfg_neige_event_number', { event_type: int, number: int });

const costs = table('cfg_neige_event_cost', { event_type: int, item_id: int, number: int });

/** What a seat costs. */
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
  /** For each hero who was sent. */
  book_exp: int,
});
export type PlaceReward = (typeof placeRewards.all)[number];

/** What a place in a matter is worth; nothing for the last ones. */
export const rewardOf = (matter: number, place: number): PlaceReward | undefined =>
  placeRewards
    .with('event_type', matters.get(matter)?.event_type ?? 0)
    .find(({ ranking }) => ranking === place);

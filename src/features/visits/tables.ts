import { int, ints, raw, table, text } from '../../core/table';

/** People in the twelve houses. Beauties have their texts in their own records. */
export const people = table('cfg_find_role', {
  role_id: int,
  isBeauty: (_, row) => String(row.role_id).startsWith('2'),
  /** Id of a beauty; 0 if nobody is at home. */
  object: int,
  house_id: int,
  /** Hearts won by meeting a beauty that the player doesn't have, and the number that wins her. */
  advanced: int,
  full: int,
  /** Intimacy gained by meeting one of the player's beauties. */
  beauty_intimacy: int,
  dialogue: text,
  name: text,
  identity: text,
  description: text,
  icon: raw,
  house_name: text,
});
export type Resident = (typeof people.all)[number];

export const EventType = { Normal: 1, Beauty: 2 } as const;

/** Events of a visit, with a row for each range of luck. */
export const events = table('cfg_find_event', {
  event_id: int,
  /** The resource gained or lost; 0 means none. */
  reward_id: int,
  /** 1 for a gain, -1 for a loss. */
  add_deduct: int,
  event_type: int,
  fate_range: ints,
  weight: int,
  /** Weights for one, two and three times the gain. */
  crits: ints,
  /** Share of the player's amount, in 1/10,000. */
  percent: int,
});

/** People by event. */
export const encounters = table('cfg_find_event_distribution', {
  id: int,
  fate_range: ints,
  event_id: int,
  role_id: int,
  weight: int,
});

/** Opinions of a beauty that the player doesn't have, by the share of hearts won in 1/10,000. */
export const opinions = table('cfg_find_beauty_favor', {
  id: int,
  favor_percent_min: int,
  favor_percent_max: int,
  description: text,
});

export const OfferingType = { Natural: 1, Money: 2, Rice: 3, Gems: 4 } as const;
export type OfferingType = (typeof OfferingType)[keyof typeof OfferingType];

/** Sources of luck. The first one is the refill over time. */
export const offerings = table('cfg_find_fate_recover', {
  recover_id: int,
  type: int,
  /** Luck gained. */
  num: int,
  /** In ms, for luck that refills over time. */
  cd: int,
  /** Highest luck that it can reach. */
  fate_limit: int,
  fate_min: int,
  fate_max: int,
  cost_id: int,
  initial_cost: int,
  /** Increase of the price for each offering of the day. */
  add_cost: int,
});
export type Offering = (typeof offerings.all)[number];

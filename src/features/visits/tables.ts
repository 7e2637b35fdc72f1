import { int, ints, raw, table, text } from '../../core/table';

/** Those one can meet in the twelve houses; the beauties among them have their own records. */
export const people = table('cfg_find_role', {
  role_id: int,
  isBeauty: (_, row) => String(row.role_id).startsWith('2'),
  /** A beauty by her number; 0 for nobody at home. */
  object: int,
  house_id: int,
  /** The hearts that a meeting brings with a beauty who isn't met yet, and how many win her. */
  advanced: int,
  full: int,
  /** What a meeting with one of the own beauties brings. */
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

/** What can happen on a visit: a row for each band of luck. */
export const events = table('cfg_find_event', {
  event_id: int,
  /** The resource that is gained or lost; 0 for none. */
  reward_id: int,
  /** 1 for a gain, -1 for a loss. */
  add_deduct: int,
  event_type: int,
  fate_range: ints,
  weight: int,
  /** The weights of one, two, three times the gain. */
  crits: ints,
  /** Of what the player has, in ten thousandths. */
  percent: int,
});

/** Whom one meets then. */
export const encounters = table('cfg_find_event_distribution', {
  id: int,
  fate_range: ints,
  event_id: int,
  role_id: int,
  weight: int,
});

/** What a beauty who isn't met yet thinks of the player, by the share of her hearts in ten thousandths. */
export const favours = table('cfg_find_beauty_favor', {
  id: int,
  favor_percent_min: int,
  favor_percent_max: int,
  description: text,
});

export const OfferingType = { Natural: 1, Money: 2, Rice: 3, Gems: 4 } as const;
export type OfferingType = (typeof OfferingType)[keyof typeof OfferingType];

/** Ways to more luck. The first one is time. */
export const offerings = table('cfg_find_fate_recover', {
  recover_id: int,
  type: int,
  /** The luck that it brings. */
  num: int,
  /** Milliseconds for the luck that comes by itself. */
  cd: int,
  /** It leads no further than this. */
  fate_limit: int,
  fate_min: int,
  fate_max: int,
  cost_id: int,
  initial_cost: int,
  /** Each one of the day makes the next dearer by this. */
  add_cost: int,
});
export type Offering = (typeof offerings.all)[number];

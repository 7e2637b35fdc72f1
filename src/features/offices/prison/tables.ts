import { type Column, int, table, text } from '../../../core/table';

/** 0 means unlimited. */
const limit: Column<number> = (cell, row) => {
  const lessons = int(cell, row);
  return lessons > 0 ? lessons : Number.POSITIVE_INFINITY;
};

export const prisoners = table('cfg_prisoner', {
  id: int,
  name: text,
  /** The kind of prisoner. */
  description: text,
  /** Number of the pictures. */
  boss_head: int,
  /** In fame, per lesson. */
  cost: int,
  /** Lessons per day. */
  toplimit: limit,
  reward_id: int,
  /** Chance of a double reward, in 1/10,000. */
  crits_probability: int,
});
export type Prisoner = (typeof prisoners.all)[number];

/** A `num` of -1 is the yield of one collect. */
export const lessonRewards = table('cfg_prison_reward', {
  id: int,
  reward_id: int,
  item_id: int,
  num: int,
  weight: int,
});

export const shouts = table('cfg_prison_shout', { id: int, description: text });

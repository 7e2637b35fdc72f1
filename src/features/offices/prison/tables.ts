import { type Column, int, table, text } from '../../../core/table';

/** Without a limit, he is never done. */
const limit: Column<number> = (cell, row) => {
  const lessons = int(cell, row);
  return lessons > 0 ? lessons : Number.POSITIVE_INFINITY;
};

export const prisoners = table('cfg_prisoner', {
  id: int,
  name: text,
  /** What kind of prisoner he is. */
  description: text,
  /** The number of his pictures. */
  boss_head: int,
  /** The fame that a lesson takes. */
  cost: int,
  /** How many lessons a day he takes. */
  toplimit: limit,
  reward_id: int,
  /** How many of 10,000 lessons bring double. */
  crits_probability: int,
});
export type Prisoner = (typeof prisoners.all)[number];

/** What lessons may bring; -1 is as much of a resource as the court can collect at once. */
export const lessonRewards = table('cfg_prison_reward', {
  id: int,
  reward_id: int,
  item_id: int,
  num: int,
  weight: int,
});

export const shouts = table('cfg_prison_shout', { id: int, description: text });

/** Table columns with their messages, in the order of checking. */
export const conditions = {
  prisoner_num: 'featureunlock_5',
  open_lv: 'featureunlock_6',
  baby: 'featureunlock_7',
  adult: 'featureunlock_8',
  married: 'featureunlock_9',
  hero: 'featureunlock_10',
  beauty: 'featureunlock_11',
  chapter_checkpoint: 'featureunlock_12',
  days: 'featureunlock_13',
} as const;
export type Condition = keyof typeof conditions;

/**
 * Object.keys keeps the order in which these names were written, so that order decides which
 * message the player sees.
 */
const conditionOrder = Object.keys(conditions) as Condition[];

/**
 * A requirement of 0 means none. With hero 15 against 14 and beauty 3 against 0, the result is
 * hero, which comes first.
 */
export const firstUnmet = (
  required: Readonly<Record<Condition, number>>,
  has: (condition: Condition) => number,
): Condition | undefined =>
  conditionOrder.find((condition) => required[condition] > 0 && required[condition] > has(condition));

import { type Column, int, raw, table, text } from '../../core/table';

const positions = [1, 2, 3, 4, 5, 6];

export const beautyTemplates = table('cfg_beauty', {
  beauty_id: int,
  name: text,
  icon: raw,
  background: raw,
  description: text,
  /** Explains how to meet her. */
  unlock_way: text,
  identity: text,
  /** The hero whom her skills strengthen. */
  hero_id: int,
  /** Not 0 if she is listed before the player has met her. */
  show_type: int,
  music_id: int,
  beauty_intimacy: int,
  beauty_charm: int,
  /** Story of her arrival; 0 for none. */
  drama_group: int,
  skills: (_, row) =>
    positions.map((n) => ({ id: int(row[`skill${n}`], row), name: text(row[`skill${n}_name`], row) })),
  shouts: (_, row) => positions.map((n) => text(row[`shout_${n}`], row)),
});
export type BeautyTemplate = (typeof beautyTemplates.all)[number];

/** Reads several columns as a list, one for each attribute or skill. */
const each =
  (...columns: string[]): Column<readonly number[]> =>
  (_, row) =>
    columns.map((column) => int(row[column], row));

/** Gain of the hero's attributes per level: in points, or in ten thousandths. */
export const beautySkills = table('cfg_beauty_skill', {
  skill_id: int,
  points: each('force_att_up', 'brains_att_up', 'politics_att_up', 'charm_att_up'),
  shares: each('force_per_up', 'brains_per_up', 'politics_per_up', 'charml_per_up'),
});

/** Intimacy that unlocks a skill, by its position. */
export const skillThresholds = table('cfg_beauty_skill_unlock', { unlock_skill: int, intimacy: int });

/** Experience to the next level of each skill; 0 at the highest. */
export const skillCosts = table('cfg_beauty_skill_cost', {
  lv: int,
  costs: each(...positions.map((n) => `skill${n}_exp`)),
});

export const GreetingType = { Random: 1, Exact: 2 } as const;

/** Prices of greetings, and their probabilities of a child. */
export const greetings = table('cfg_beauty_greeting', {
  type: int,
  /** In ms per point of stamina. */
  recover_time: int,
  item_id: int,
  number: int,
  /** In ten thousandths. */
  son_probability: int,
  attribute_min: int,
  attribute_max: int,
});
export type Greeting = (typeof greetings.all)[number];

/** Presents, and what they raise. */
export const presents = table('cfg_beauty_award', { id: int, beauty_intimacy: int, beauty_charm: int });

/** Highest first. */
export const grades = table('cfg_beauty_grade', {
  grade_type: int,
  grade_name: text,
  /** Maximum number of beauties; 0 for no limit. */
  number_max: int,
  beauty_intimacy: int,
  beauty_charm: int,
  /** Bonus on the training of all children, in ten thousandths. */
  add_son_attribute: int,
  grade_name_icon: raw,
  bg_title: raw,
});
export type Grade = (typeof grades.all)[number];

/** Beauties that join a player with enough power. */
export const powerGifts = table('cfg_power_get_gift', { id: int, power: int, beauty_id: int });

import { type Column, int, raw, table, text } from '../../core/table';

const positions = [1, 2, 3, 4, 5, 6];

export const beautyTemplates = table('cfg_beauty', {
  beauty_id: int,
  name: text,
  icon: raw,
  background: raw,
  description: text,
  /** How she is met. */
  unlock_way: text,
  /** Who she is. */
  identity: text,
  /** The hero whom her skills strengthen. */
  hero_id: int,
  /** Listed while the player hasn't met her. */
  show_type: int,
  music_id: int,
  beauty_intimacy: int,
  beauty_charm: int,
  /** The story with which she comes; 0 for none. */
  drama_group: int,
  skills: (_, row) =>
    positions.map((n) => ({ id: int(row[`skill${n}`], row), name: text(row[`skill${n}_name`], row) })),
  shouts: (_, row) => positions.map((n) => text(row[`shout_${n}`], row)),
});
export type BeautyTemplate = (typeof beautyTemplates.all)[number];

/** A number for each attribute, in their order. */
const each =
  (...columns: string[]): Column<readonly number[]> =>
  (_, row) =>
    columns.map((column) => int(row[column], row));

/** What a level of a skill adds to the attributes of her hero: points, or a share in ten thousandths. */
export const beautySkills = table('cfg_beauty_skill', {
  skill_id: int,
  points: each('force_att_up', 'brains_att_up', 'politics_att_up', 'charm_att_up'),
  shares: each('force_per_up', 'brains_per_up', 'politics_per_up', 'charml_per_up'),
});

/** The intimacy that opens a skill, by its place. */
export const skillDoors = table('cfg_beauty_skill_unlock', { unlock_skill: int, intimacy: int });

/** The experience for the next level of each skill; 0 at the top. */
export const skillCosts = table('cfg_beauty_skill_cost', {
  lv: int,
  costs: each(...positions.map((n) => `skill${n}_exp`)),
});

export const GreetingType = { Random: 1, Exact: 2 } as const;

/** What greetings cost and how likely they bring a child. */
export const greetings = table('cfg_beauty_greeting', {
  type: int,
  /** Milliseconds for a point of stamina. */
  recover_time: int,
  item_id: int,
  number: int,
  /** In ten thousandths. */
  son_probability: int,
  attribute_min: int,
  attribute_max: int,
});
export type Greeting = (typeof greetings.all)[number];

/** What she likes to be given, and what it raises. */
export const presents = table('cfg_beauty_award', { id: int, beauty_intimacy: int, beauty_charm: int });

/** The grades, the highest first. */
export const grades = table('cfg_beauty_grade', {
  grade_type: int,
  grade_name: text,
  /** How many may have it; 0 for any number. */
  number_max: int,
  beauty_intimacy: int,
  beauty_charm: int,
  /** What it adds to the training of all children, in ten thousandths. */
  add_son_attribute: int,
  grade_name_icon: raw,
  bg_title: raw,
});
export type Grade = (typeof grades.all)[number];

/** Who comes to a player of so much power. */
export const powerGifts = table('cfg_power_get_gift', { id: int, power: int, beauty_id: int });

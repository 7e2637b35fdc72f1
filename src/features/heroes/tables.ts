import { type Column, int, ints, numbered, raw, table, text } from '../../core/table';
import { attributeTypes } from '../../game/attributes';
import { itemInfos } from '../../game/items';

/** Drops zeros, which are placeholders. */
const ids: Column<number[]> = (cell, row) => ints(cell, row).filter((id) => id > 0);

export const heroTemplates = table('cfg_hero', {
  hero_id: int,
  name: text,
  icon: raw,
  description: text,
  speciality: text,
  /** Attributes that the hero excels in. */
  speciality_icon1: ids,
  book_id: ids,
  /** Halos. */
  fetter_id: ids,
  shouts: (_, row) => [1, 2, 3, 4, 5, 6].map((n) => text(row[`shout_${n}`], row)),
  music_id: int,
});

export const levelCosts = table('cfg_hero_lv_cost', { hero_lv: int, cost: int });

export const peerages = table('cfg_hero_peerage', {
  peerage_id: int,
  peerage_name: text,
  book_lv_max: int,
  hero_lv_max: int,
  /** Granted with the promotion from this rank to the next. */
  book_exp: int,
  cost: itemInfos(),
});

export const skillLevels = table('cfg_hero_skill_lv_cost', {
  skill_lv: int,
  skill_exp: int,
  crit: int,
  crit_probability: int,
});

export const bookTemplates = table('cfg_hero_book', { book_id: int, book_name: text, type: int, star: int });

/**
 * Costs to raise a book, by stars and kind. Experience always succeeds, items with a probability in ten
 * thousandths.
 */
export const bookCosts = table('cfg_hero_book_lv_cost', {
  star: int,
  type: int,
  book_exp: int,
  items: (_, row) =>
    itemInfos()(_, row).map((cost, at) => ({ cost, probability: int(row[`probability${at + 1}`], row) })),
});

const bonusColumns = ['force_per_up', 'brains_per_up', 'politics_per_up', 'charml_per_up'];

/** How a halo is raised: by the heroes of a group, by items, or by items after other halos. */
export const HaloKind = { Group: 1, Items: 2, Locked: 3 } as const;

/** One row per level of a halo. */
const haloLevels = table('cfg_hero_fetter', {
  id: int,
  fetter_id: int,
  lv: int,
  icon: raw,
  name: text,
  description: text,
  upgrade_conditions_description: text,
  /** Bonus for each attribute, in ten thousandths. */
  addAttributeType: (_, row) =>
    attributeTypes.map((type, at) => ({ type, addPercent: int(row[bonusColumns[at]!], row) })),
  upgrade_type: int,
  hero_number: int,
  /** The heroes of the group. */
  hero_id: ids,
  cost: (_, row) => ({ id: int(row.itemid, row), amount: int(row.number, row) }),
  /** Required levels of the hero's other halos. */
  unlock: (_, row) => {
    const levels = numbered('parameter')(_, row);
    return numbered('unlock')(_, row)
      .map((halo, at) => ({ halo, lv: levels[at] ?? 0 }))
      .filter(({ halo }) => halo !== 0);
  },
  unlock_description: text,
});
export type HaloLevel = (typeof haloLevels.all)[number];

export const haloLevel = (id: number, lv = 0): HaloLevel | undefined =>
  haloLevels.with('fetter_id', id).find((row) => row.lv === lv);

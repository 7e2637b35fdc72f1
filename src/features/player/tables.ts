import { type Column, int, ints, raw, table, text } from '../../core/table';
import type { GainName } from '../../game/gains';
import { itemInfos } from '../../game/items';

export interface Gain {
  readonly gain: GainName;
  readonly amount: number;
}

const gainColumns: Record<GainName, string> = {
  force: 'hero_force',
  brains: 'hero_brains',
  politics: 'hero_politics',
  charm: 'hero_charm',
  skillExp: 'skill_exp',
  bookExp: 'book_exp',
  intimacy: 'beauty_intimacy',
  beautyCharm: 'beauty_charm',
};

/** Gains per item, from one column for each. */
const gains: Column<readonly Gain[]> = (_, row) =>
  (Object.entries(gainColumns) as [GainName, string][])
    .map(([gain, column]) => ({ gain, amount: int(row[column], row) }))
    .filter(({ amount }) => amount > 0);

export const itemTemplates = table('cfg_item', {
  item_id: int,
  name: text,
  first_type: int,
  explain: text,
  get_way: text,
  icon: raw,
  list_type: int,
  use_type: int,
  quality: int,
  /** Above 0, the server draws the attribute that it raises. */
  hero_random: int,
  /** The group from which the server draws the gain of each hero or beauty. */
  attribute: int,
  hero_id: int,
  gains,
});
export type ItemTemplate = (typeof itemTemplates.all)[number];

export const recipes = table('cfg_item_compose', {
  id: int,
  materials: itemInfos('item_id', 'number'),
  /** Per day; 0 means unlimited. */
  limit_number: int,
});

/** Recipes that are only available while one of the activities runs. */
export const seasonalRecipes = table('cfg_limit_makeup', { item_id: int, activity_id: ints });

export const levels = table('cfg_lv', {
  lv: int,
  name: text,
  lv_name: text,
  figure: raw,
  head: raw,
  hero_id: (cell, row) => ints(cell, row).filter((id) => id > 0),
  beauty_id: int,
  exp: int,
  description: text,
});

export const levelCaps = table('cfg_manage', {
  lv: int,
  business_num: int,
  agriculture_num: int,
  soldiers_num: int,
});

export const titles = table('cfg_title', {
  title_id: int,
  name1: text,
  icon: raw,
  quality: int,
  limit_day: int,
  show_type: int,
  type: int,
  figure: raw,
  head: raw,
  description: text,
  get_way: text,
});
export type Title = (typeof titles.all)[number];

/** Figures at court. Type 1 is offered for a new role, the others with a card. */
export const faces = table('cfg_head_group', { id: int, head_group: int, face_id: int, type: int, sex: int });
export type Face = (typeof faces.all)[number];

/** The group of figures that each card unlocks. */
export const faceCards = table('cfg_head_item', { item: int, head_group: int });

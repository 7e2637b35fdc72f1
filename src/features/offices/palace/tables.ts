import { int, table, text } from '../../../core/table';
import { itemInfo } from '../../../game/items';

/** The titles of the palace. Those of the lower ones come with a hall: `icon1` is its number, from 1. */
export const houses = table('cfg_palace_house', { title_id: int, icon1: int, name: text });
export type House = (typeof houses.all)[number];

const titleWages = table('cfg_palace_title_reward', { title_id: int, id: int, number: int });
const rankWages = table('cfg_palace_lv_reward', { lv: int, id: int, number: int });

/** What a day at court pays: by the title of the palace that somebody wears, or else by his rank. */
export function wageOf(titleId: number, lv: number) {
  const { id, number } = titleWages.get(titleId) ?? rankWages.get(lv) ?? { id: 0, number: 0 };
  return itemInfo(id, number);
}
export const isPalaceTitle = (titleId: number): boolean => titleWages.get(titleId) !== undefined;

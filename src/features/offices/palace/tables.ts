import { int, table, text } from '../../../core/table';
import { itemInfo } from '../../../game/items';

/** Palace titles. Those with a hall have its number in `icon1`, from 1. */
export const houses = table('cfg_palace_house', { title_id: int, icon1: int, name: text });
export type House = (typeof houses.all)[number];

const titleWages = table('cfg_palace_title_reward', { title_id: int, id: int, number: int });
const rankWages = table('cfg_palace_lv_reward', { lv: int, id: int, number: int });

/** Daily wage by palace title, or by rank without one. */
export function wageOf(titleId: number, lv: number) {
  const { id, number } = titleWages.get(titleId) ?? rankWages.get(lv) ?? { id: 0, number: 0 };
  return itemInfo(id, number);
}
export const isPalaceTitle = (titleId: number): boolean => titleWages.get(titleId) !== undefined;

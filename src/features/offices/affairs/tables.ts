import { type Column, int, ints, raw, table, text } from '../../../core/table';
import { type ItemInfo, itemInfo } from '../../../game/items';

/** Parses an item and its amount, `101001,1`. */
const item: Column<ItemInfo> = (cell, row) => {
  const [id = 0, amount = 0] = ints(cell, row);
  return itemInfo(id, amount);
};

/** Rewards by rank. An amount of -1 depends on the player's attributes. */
export const affairRewards = table('cfg_affairs', {
  lv: int,
  exp: int,
  government_num: int,
  item1: item,
  item2: item,
  item3: item,
  money: int,
  rice: int,
  soldier: int,
  item1_weight: int,
  item2_weight: int,
  item3_weight: int,
  money_weight: int,
  rice_weight: int,
  soldier_weight: int,
});
export type AffairRewards = (typeof affairRewards.all)[number];

export const petitions = table('cfg_affairs_dialogue', {
  dialogue_id: int,
  back_icon: raw,
  question: text,
  answer1: text,
  answer2: text,
  visitors: raw,
});
export type Petition = (typeof petitions.all)[number];

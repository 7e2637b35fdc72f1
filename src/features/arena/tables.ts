import { int, table, text } from '../../core/table';
import { type ItemInfo, itemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';

/** Items that pay for additional series. */
export const Fee = { Letter: 1, Warrant: 2, Token: 3 } as const;
export type Fee = (typeof Fee)[keyof typeof Fee];

const fees = table('cfg_yamen_cost', { type: int, id: int, number: int });
export function feeOf(kind: Fee): ItemInfo {
  const { id = 0, number = 0 } = fees.get(kind) ?? {};
  return itemInfo(id, number);
}

/** By price tier and grade. Ranges are in ten thousandths. */
export const bonuses = table('cfg_yamen_attribute', {
  type: int,
  lv_type: int,
  green_pill: int,
  item_id: int,
  number: int,
  att_min: int,
  att_max: int,
  skill_min: int,
  skill_max: int,
  hp_min: int,
  hp_max: int,
});

/** The first row is the fixed reward of a victory, the others are on the cards. */
export const prizes = table('cfg_yamen_reward', {
  reward_id: int,
  type: int,
  skill_exp: int,
  book_exp: int,
  green_pill: int,
  id: int,
  number: int,
  weight: int,
});
export type Prize = (typeof prizes.all)[number];

export const hitShouts = table('cfg_yamen_hit_shout', { id: int, hit_shout: text });

export const arenaSettings = () => {
  const { data5, data7, data8 } = moduleSettings(ModuleID.YaMen);
  return { heroes: data5, freePlays: data7, heroLevel: data8 };
};

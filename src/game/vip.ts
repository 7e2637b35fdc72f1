import { flag, int, table, text } from '../core/table';
import { itemInfos } from './items';
import { ModuleID, moduleSettings } from './modules';

/** Benefits of the VIP levels, from 1. */
export const vipLevels = table('cfg_vip', {
  vip_lv: int,
  /** Required VIP experience. 0 for the first levels: only the server knows when they are reached. */
  vip_exp: int,
  description: text,
  /** In hundredths of a percent. */
  son_probability: int,
  hero_id: int,
  beauty_id: int,
  find_power: int,
  greeting_vigor: int,
  son_vigor: int,
  miracles: int,
  transfer: int,
  once_find: flag,
  once_catch: flag,
  once_greeting: flag,
  rewards: itemInfos(),
  /** Player level that the gift requires. */
  get_lv: int,
});
export type VipInfo = (typeof vipLevels.all)[number];

/** Whether a VIP level allows doing this for all at once. */
export const doesAtOnce = (vip: number, what: 'once_find' | 'once_catch' | 'once_greeting'): boolean =>
  vipLevels.all.some((row) => row[what] && row.vip_lv <= vip);

const greetings = table('cfg_beauty_greeting', { type: int, vigor_number: int });

/** Limits at a VIP level, including what every player has. */
export const vipLimits = {
  visitStamina: (vip: number): number =>
    moduleSettings(ModuleID.Find).data2 + (vipLevels.get(vip)?.find_power ?? 0),
  greetingStamina: (vip: number): number =>
    (greetings.get(1)?.vigor_number ?? 0) + (vipLevels.get(vip)?.greeting_vigor ?? 0),
  luckRefills: (vip: number): number => vipLevels.get(vip)?.transfer ?? 0,
  childPower: (vip: number): number =>
    moduleSettings(ModuleID.Child).data4 + (vipLevels.get(vip)?.son_vigor ?? 0),
  /** Per day, of each kind. */
  miracles: (vip: number): number => 1 + (vipLevels.get(vip)?.miracles ?? 0),
};

import { flag, int, table } from '../../../core/table';

/** By rank: caps of the collects, and whether all can be used at once. */
export const offices = table('cfg_manage', {
  lv: int,
  business_num: int,
  agriculture_num: int,
  soldiers_num: int,
  quick_manage: flag,
});

import { flag, int, table } from '../../../core/table';

/** How often each office may collect at each rank, and whether all at once. */
export const offices = table('cfg_manage', {
  lv: int,
  business_num: int,
  agriculture_num: int,
  soldiers_num: int,
  quick_manage: flag,
});

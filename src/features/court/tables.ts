import { int, ints, raw, table, text } from '../../core/table';

/** Miracles: what they multiply, and when they can happen. */
export const miracles = table('cfg_vip_miracles', {
  miracles_id: int,
  name: text,
  icon: raw,
  description: text,
  description1: text,
  /** In ten thousandths. */
  probability: int,
  data: int,
  data1: int,
  data2: ints,
});
export type Miracle = (typeof miracles.all)[number];

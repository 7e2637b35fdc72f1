import { int, raw, table } from '../core/table';

/** The prices of the chests' keys at the opera. */
export const keys = table('cfg_demon_queen_shop', {
  id: int,
  combo_data_id: int,
  item_id: int,
  emoney_price: int,
});
/** Family names and given names, in each language. */
export const names = table('cfg_random_name', { id: int, lan: raw, type: int, name: raw });
/** Which columns of which tables are texts. */
export const textColumns = table('cfg_characters_table', {
  id: int,
  t_name: raw,
  field: raw,
  field_where: raw,
});
/** Nothing stands in them yet. */
export const palaces = table('cfg_palace', { id: int });
export const throneRewards = table('cfg_palace_throne_reward', { id: int });

import { int, raw, table } from '../core/table';

/** Prices of the keys for chests at the opera. */
export const keys = table('cfg_demon_queen_shop', {
  id: int,
  combo_data_id: int,
  item_id: int,
  emoney_price: int,
});
/** Family names and given names in each language. */
export const names = table('cfg_random_name', { id: int, lan: raw, type: int, name: raw });
/** Text columns by table. */
export const textColumns = table('cfg_characters_table', {
  id: int,
  t_name: raw,
  field: raw,
  field_where: raw,
});
/** These tables are still empty. */
export const palaces = table('cfg_palace', { id: int });
export const throneRewards = table('cfg_palace_throne_reward', { id: int });

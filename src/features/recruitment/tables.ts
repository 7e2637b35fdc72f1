import { int, table } from '../../core/table';
import { itemInfo } from '../../game/items';

/** Heroes of each event, with their price in tokens. */
export const candidates = table('cfg_activity_recruit', {
  id: int,
  combo_data_id: int,
  hero_id: int,
  cost: (_, row) => itemInfo(int(row.item_id, row), int(row.number, row)),
});
export type Candidate = (typeof candidates.all)[number];

import { type Column, pairs } from '../core/table';

/** Item ids of the player's resources. */
const resourceIds = {
  money: 1,
  rice: 2,
  soldier: 3,
  fame: 4,
  emoney: 5,
  exp: 6,
  chapter_integral: 7,
  feastScore: 9,
  personal_contribution: 10,
  book_exp: 17,
  liveness: 19,
  demon_queen_integral: 24,
} as const;

/** Counters of a player. The last three have no item id. */
const resources = [
  'money',
  'rice',
  'soldier',
  'fame',
  'emoney',
  'exp',
  'chapter_integral',
  'feastScore',
  'personal_contribution',
  'book_exp',
  'liveness',
  'greenpill',
  'chapter_score',
  'skill_exp',
] as const;

export type ResourceName = (typeof resources)[number];
/** The id of an item or, for a resource, its name. */
export type ItemId = number | ResourceName | 'demon_queen_integral';

const idsByName = new Map<ItemId, number>(
  Object.entries(resourceIds) as [keyof typeof resourceIds, number][],
);
const namesById = new Map([...idsByName].map(([name, id]) => [id, name]));

/** Returns the key of an item: `emoney` for both 5 and `emoney`. */
export const itemKey = (id: ItemId): ItemId => namesById.get(Number(id)) ?? id;

/** Returns the id of an item in tables and messages; 0 for a resource without one. */
export const itemNumber = (id: ItemId): number => idsByName.get(id) ?? (Number(id) || 0);

export const isResource = (id: ItemId): boolean => (resources as readonly ItemId[]).includes(itemKey(id));

/** Item that revives a hero for another fight. */
export const secondWind = 106025;

/** An item with an amount: a reward, a cost, a gain. */
export interface ItemInfo {
  readonly id: ItemId;
  readonly amount: number;
}

export const itemInfo = (id: ItemId, amount = 0): ItemInfo => ({ id: itemKey(id), amount });

/** Returns one entry for each item, with the sum of its amounts. */
export function mergeItemInfos(items: Iterable<ItemInfo>): ItemInfo[] {
  const sums = new Map<ItemId, number>();
  for (const { id, amount } of items) {
    if (amount !== 0) sums.set(itemKey(id), (sums.get(itemKey(id)) ?? 0) + amount);
  }
  return [...sums].map(([id, amount]) => ({ id, amount }));
}

/** Reads items from numbered columns: `id1` and `number1` ... */
export const itemInfos = (id = 'id', amount = 'number'): Column<ItemInfo[]> => {
  const read = pairs(id, amount);
  return (cell, row) => read(cell, row).map((pair) => itemInfo(pair.id, pair.amount));
};

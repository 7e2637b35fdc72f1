import { type ItemInfo, itemInfo } from './items';

/** Items, possibly with a hero and a beauty. Their ids are 0 if there is none. */
export interface Gift {
  readonly hero_id: number;
  readonly beauty_id: number;
  readonly rewards: readonly ItemInfo[];
}

interface Row {
  readonly item: number;
  readonly num: number;
  readonly is_hero: boolean;
  readonly is_beauty: boolean;
}

/** Reads a gift from a table with a row for each item and each person. */
export function giftOf(rows: readonly Row[]): Gift {
  const things = rows.filter((row) => !row.is_hero && !row.is_beauty);
  return {
    hero_id: rows.find((row) => row.is_hero)?.item ?? 0,
    beauty_id: rows.find((row) => row.is_beauty)?.item ?? 0,
    rewards: things.map(({ item, num }) => itemInfo(item, num)),
  };
}

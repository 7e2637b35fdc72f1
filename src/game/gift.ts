import { type ItemInfo, itemInfo } from './items';

/** Things, and who comes with them; 0 for nobody. */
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

/** A gift whose table has a row for each thing and each person in it. */
export function giftOf(rows: readonly Row[]): Gift {
  const things = rows.filter((row) => !row.is_hero && !row.is_beauty);
  return {
    hero_id: rows.find((row) => row.is_hero)?.item ?? 0,
    beauty_id: rows.find((row) => row.is_beauty)?.item ?? 0,
    rewards: things.map(({ item, num }) => itemInfo(item, num)),
  };
}

import { type ItemInfo, itemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';
import type { Goods } from '../../game/shop';
import { type RankReward, raidShop, type Wave } from './tables';

/** The fleet at noon, and its admiral in the evening. */
export const DungeonType = { Self: 1, Server: 2 } as const;

export const DungeonTimeState = {
  BeforSelf: 1,
  inSelf: 2,
  BeforServer: 3,
  inServer: 4,
  AfterServer: 5,
} as const;
export type DungeonTimeState = (typeof DungeonTimeState)[keyof typeof DungeonTimeState];

export const bossIsBeaten = 3702;
export const raidIsClosed = 3703;
/** The player has no reward to claim. */
export const noPlace = 3704;

/** In ms after midnight. */
export function raidHours() {
  const hours = (id: number) => {
    const { data2: begin, data3: length } = moduleSettings(id);
    return { begin, length, end: begin + length };
  };
  return { fleet: hours(ModuleID.DungeonSelf), dinner: hours(ModuleID.DungeonServer) };
}

/** `time` is in ms after midnight. */
export function phaseAt(time: number): DungeonTimeState {
  const { fleet, dinner } = raidHours();
  if (time < fleet.begin) return DungeonTimeState.BeforSelf;
  if (time < fleet.end) return DungeonTimeState.inSelf;
  if (time < dinner.begin) return DungeonTimeState.BeforServer;
  return time < dinner.end ? DungeonTimeState.inServer : DungeonTimeState.AfterServer;
}

/** Reward for defeating a ship, without the item that its captain drops. */
export const waveReward = (wave: Wave, brains: number): ItemInfo[] => [
  itemInfo('chapter_score', wave.score),
  itemInfo('chapter_integral', wave.integral),
  itemInfo('money', Math.floor((brains * wave.multiple) / 10_000 + wave.number)),
];

/** Score and points for a hit on the admiral, at most 1000. */
export const hitScore = (damage: number): number => Math.ceil((1000 * damage) / (damage + 10 ** 9));

export const placeReward = ({ item_id, number }: RankReward): ItemInfo => itemInfo(item_id, number);

/** The price rises by 20 % with each purchase of the day. */
export const raidGoods = (): Goods[] =>
  raidShop.all.map(({ id, item_id, integral, limit_number }) => ({
    id,
    items: [itemInfo(item_id, 1)],
    price: itemInfo('chapter_integral', integral),
    growth: 1.2,
    limit: limit_number || Infinity,
  }));

import { type Column, int, raw, table } from '../../core/table';
import { type ItemInfo, itemInfo } from '../items';

/** A step of a reward table: the gifts for a progress or a range of places. */
export interface Tier {
  /** Required progress, or the last place. */
  limit: number;
  /** The first place. */
  from: number;
  /** By group: all players or the chief first, then the members. */
  gifts: ItemInfo[][];
}

export type TierReader = (set: number, startDay?: number, ticket?: number) => Tier[];

/** Placeholder in the tables for the item that an activity awards as its ticket. */
const ticketId = 200_000;

const items = table('cfg_activity_reward', { id: int, reward_id: raw, item_id: int, number: int });

/** Reads the first column that exists: the tables name the same value differently. */
const firstOf =
  (...columns: string[]): Column<number> =>
  (_, row) =>
    Number(columns.map((column) => row[column]).find((cell) => cell !== undefined)) || 0;

const itemsOf = (reward: string, ticket: number): ItemInfo[] =>
  items
    .with('reward_id', reward)
    .map(({ item_id, number }) => itemInfo(item_id === ticketId ? ticket : item_id, number))
    .filter(({ id }) => id !== 0);

/**
 * Reads a reward table: `tiersIn('cfg_activity_people_list')(set)` returns the tiers of a set, lowest limit
 * first.
 */
export function tiersIn(name: string): TierReader {
  const rows = table(name, {
    id: int,
    combo_data_id: int,
    start_day: int,
    limit: firstOf('need_data', 'ranking', 'product_number'),
    group: firstOf('clan_player_type', 'server_player_type', 'rank_type'),
    reward_id: raw,
  });
  return (set, startDay = 0, ticket = 0) => {
    const all = rows.with('combo_data_id', set);
    const days = all.map(({ start_day }) => start_day).sort((a, b) => a - b);
    const version = days.find((day) => day >= startDay) ?? days.at(-1);
    const tiers = new Map<number, ItemInfo[][]>();
    for (const { start_day, limit, group, reward_id } of all) {
      if (start_day !== version) continue;
      const gifts = tiers.get(limit) ?? [];
      while (gifts.length <= group) gifts.push([]);
      gifts[group]!.push(...itemsOf(reward_id, ticket));
      tiers.set(limit, gifts);
    }
    return inRow([...tiers].map(([limit, gifts]) => ({ limit, gifts })));
  };
}

/** Sorts the tiers. Each one begins after the limit of the previous one. */
export function inRow(tiers: readonly Omit<Tier, 'from'>[]): Tier[] {
  const sorted = [...tiers].sort((a, b) => a.limit - b.limit);
  return sorted.map((tier, at) => ({ ...tier, from: at === 0 ? tier.limit : sorted[at - 1]!.limit + 1 }));
}

/** Limits a reward table to the gifts of some groups. */
export const forGroups =
  (read: TierReader, ...groups: number[]): TierReader =>
  (set, startDay, ticket) =>
    inRow(
      read(set, startDay, ticket)
        .map(({ limit, gifts }) => ({ limit, gifts: groups.map((group) => gifts[group] ?? []) }))
        .filter(({ gifts }) => gifts.some(({ length }) => length > 0)),
    );

/** Returns the tier of a place in a ranking, from 1. */
export const tierOfPlace = (tiers: readonly Tier[], place: number): Tier | undefined =>
  tiers.find(({ limit }) => place <= limit);

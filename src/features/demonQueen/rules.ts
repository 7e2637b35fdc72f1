import type { RefillRule } from '../../core/refill';
import { forGroups } from '../../game/activities/tiers';
import { ModuleID, moduleSettings } from '../../game/modules';
import { inspirations, type MonsterKind, pauses, placeTiers } from './tables';

export const DemonQueenMonsterType = { boss: 1, normal: 2, box: 3 } as const;
/** The shops of the event, for gems and for points. */
export const EventShop = { Gems: 13, Points: 14 } as const;
export const beatenCode = 4802;

export function eventSettings() {
  const row = moduleSettings(ModuleID.DemonQueen);
  return {
    openLv: row.open_lv,
    story: row.help2,
    /** Number of finds that an alliance can share. */
    poolLimit: row.data1,
    searches: row.data2,
    firstPrice: row.data3,
    priceRise: row.data4,
    damagePerPoint: row.data5,
  };
}

/** Searches refill one by one, without a limit, until midnight. */
export const searchRule = (lv: number): RefillRule => ({
  cap: Number.POSITIVE_INFINITY,
  period: pauses.get(lv)?.cd ?? 0,
});

export const searchPrice = (bought: number): number => {
  const { firstPrice, priceRise } = eventSettings();
  return firstPrice + bought * priceRise;
};

/** Returns the bonus of the drums in ten thousandths, by the number bought today. */
export const inspirationAfter = (times: number): number => inspirations.all[times - 1]?.percent ?? 0;

export const applyInspiration = (fighting: number, times: number): number =>
  Math.round((fighting * (10_000 + inspirationAfter(times))) / 10_000);

export const worthOf = (damage: number): number =>
  Math.max(1, Math.floor(damage / eventSettings().damagePerPoint));

export const isChest = ({ type }: Pick<MonsterKind, 'type'>): boolean => type === DemonQueenMonsterType.box;

/** Whether a chest is closed, or a demon alive. */
export const isLeft = (kind: MonsterKind, { dead, hp }: { dead: boolean; hp: number }): boolean =>
  !dead || (!isChest(kind) && hp > 0);

export const personalTiers = forGroups(placeTiers, 0);
/** For the chief, and for the members. */
export const allianceTiers = forGroups(placeTiers, 1, 2);

import type { Refill } from '../../../core/refill';
import { sortBy } from '../../../core/sort';
import { minute } from '../../../core/spans';
import { clamp } from '../../../engine/geometry';
import { offices } from './tables';

/** The item that adds a collect. */
export const levyOrder = 106026;

/** Resource of each office, by the type in messages. */
export const businesses = { 1: 'money', 2: 'rice', 3: 'soldier' } as const;
export type BusinessType = keyof typeof businesses;
export const businessTypes = [1, 2, 3] as const;

const caps = { 1: 'business_num', 2: 'agriculture_num', 3: 'soldiers_num' } as const;
export const capOf = (type: BusinessType, lv: number): number => offices.get(lv)?.[caps[type]] ?? 0;

/** In ms. Grows with the player's intelligence, as the yield does. */
export const collectPeriod = (brains: number): number => minute * clamp(Math.ceil(brains / 10_000), 1, 30);

/** Remaining collects of each office. All share one period. */
export interface Levy {
  period: number;
  readonly counts: Record<BusinessType, Refill>;
}

interface LimitFactors {
  readonly lv: number;
  readonly brains: number;
}

export const newLevy = (): Levy => ({
  period: minute,
  counts: { 1: { value: 0, since: 0 }, 2: { value: 0, since: 0 }, 3: { value: 0, since: 0 } },
});

/**
 * Adds the collects refilled until now. Goes through the offices in the order of time, as each refill
 * recalculates their shared period.
 */
export function refillLevy(
  levy: Levy,
  { lv, brains }: LimitFactors,
  now: number,
  types: readonly BusinessType[] = businessTypes,
): void {
  const { counts } = levy;
  const isGrowing = (type: BusinessType) => counts[type].since > 0 && counts[type].value < capOf(type, lv);
  for (;;) {
    const [next] = sortBy(types.filter(isGrowing), (type) => counts[type].since);
    if (!next || counts[next].since + levy.period > now) return;
    const { value, since } = counts[next];
    counts[next] = { value: value + 1, since: since + levy.period };
    levy.period = collectPeriod(brains);
  }
}

/** Recalculates the period. Collects that are refilling now still arrive as planned. */
export function updatePeriod(levy: Levy, brains: number): void {
  const period = collectPeriod(brains);
  for (const type of businessTypes) {
    const { value, since } = levy.counts[type];
    if (since > 0) levy.counts[type] = { value, since: since + levy.period - period };
  }
  levy.period = period;
}

/** Collecting at the cap starts a new period. */
export function useTimes(
  levy: Levy,
  type: BusinessType,
  times: number,
  factors: LimitFactors,
  now: number,
): void {
  const { value, since } = levy.counts[type];
  const isFull = value >= capOf(type, factors.lv);
  if (isFull) levy.period = collectPeriod(factors.brains);
  levy.counts[type] = { value: value - times, since: isFull ? now : since };
}

/** May exceed the cap. */
export function addTimes({ counts }: Levy, type: BusinessType, times: number): void {
  counts[type] = { ...counts[type], value: counts[type].value + times };
}

/** Adds a collect to each office, up to the cap of the new rank. */
export function applyRankUp(levy: Levy, lv: number): void {
  for (const type of businessTypes) {
    const { value, since } = levy.counts[type];
    levy.counts[type] = { value: Math.min(value + 1, capOf(type, lv)), since };
  }
}

/** Multiplier for money after a miracle. */
export const miracleTimes = 10;

interface YieldFactors extends LimitFactors {
  readonly politics: number;
  readonly charm: number;
}

/** Amount of one collect. Each recruit costs one unit of rice. */
export const yieldOf = (
  type: BusinessType,
  { brains, politics, charm }: YieldFactors,
  rice: number,
): number => [brains, politics, Math.min(charm, rice)][type - 1]!;

import { type Refill, refilled } from '../../../core/refill';
import { clamp } from '../../../engine/geometry';
import { offices } from './tables';

/** The item that brings a collect back. */
export const levyOrder = 106026;

/** What the three offices collect, by their numbers in messages. */
export const businesses = { 1: 'money', 2: 'rice', 3: 'soldier' } as const;
export type BusinessType = keyof typeof businesses;
export const businessTypes = [1, 2, 3] as const;

const caps = { 1: 'business_num', 2: 'agriculture_num', 3: 'soldiers_num' } as const;
export const capOf = (type: BusinessType, lv: number): number => offices.get(lv)?.[caps[type]] ?? 0;

const minute = 60_000;
/** How long it takes until one can collect again: the cleverer the court, the more there is to fetch. */
export const collectPeriod = (brains: number): number => minute * clamp(Math.ceil(brains / 10_000), 1, 30);

/** How often each office can collect, and since when it recovers. One period holds for all. */
export interface Levy {
  period: number;
  readonly counts: Record<BusinessType, Refill>;
}

interface Court {
  readonly lv: number;
  readonly brains: number;
}

export const newLevy = (): Levy => ({
  period: minute,
  counts: { 1: { value: 0, since: 0 }, 2: { value: 0, since: 0 }, 3: { value: 0, since: 0 } },
});

/** How often an office can collect now. The period follows the court whenever a time has come back. */
export function timesLeft(levy: Levy, type: BusinessType, { lv, brains }: Court, now: number): number {
  const cap = capOf(type, lv);
  for (let count = levy.counts[type]; ; ) {
    const { period } = levy;
    const next = refilled(count, { cap, period }, Math.min(now, count.since + period));
    if (next === count) return next.value;
    levy.period = collectPeriod(brains);
    levy.counts[type] = next;
    count = next;
  }
}

/** Uses up some times. From the cap, recovery begins anew. */
export function useTimes(levy: Levy, type: BusinessType, times: number, court: Court, now: number): void {
  const value = timesLeft(levy, type, court, now);
  const isFull = value >= capOf(type, court.lv);
  if (isFull) levy.period = collectPeriod(court.brains);
  levy.counts[type] = { value: value - times, since: isFull ? now : levy.counts[type].since };
}

/** More times than the office has by itself. */
export function addTimes({ counts }: Levy, type: BusinessType, times: number): void {
  counts[type] = { ...counts[type], value: counts[type].value + times };
}

/** A new rank gives every office one more time, up to its new cap. */
export function riseWith(levy: Levy, lv: number): void {
  for (const type of businessTypes) {
    const { value, since } = levy.counts[type];
    levy.counts[type] = { value: Math.min(value + 1, capOf(type, lv)), since };
  }
}

/** A miracle brings ten times the money. */
export const miracleTimes = 10;

interface Means extends Court {
  readonly politics: number;
  readonly charm: number;
}

/** What one collect brings. Recruits eat: each takes as much rice as there are of them. */
export const yieldOf = (type: BusinessType, { brains, politics, charm }: Means, rice: number): number =>
  [brains, politics, Math.min(charm, rice)][type - 1]!;

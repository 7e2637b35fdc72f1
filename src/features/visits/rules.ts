import { type Refill, type RefillRule, refill } from '../../core/refill';
import { type ItemInfo, itemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';
import { vipLimits } from '../../game/vip';
import { type Offering, OfferingType, offerings, opinions } from './tables';

const settings = () => moduleSettings(ModuleID.Find);

/** The item that refills stamina. */
export const strongBoots = 106016;

export const visitCost = () => ({ stamina: settings().data5, luck: settings().data6 });

export const staminaRule = (vip: number): RefillRule => ({
  cap: vipLimits.visitStamina(vip),
  period: settings().data1,
  gain: settings().data4,
});

/** Luck refills over time only up to a limit. */
export function luckRule(): RefillRule {
  const { fate_limit = 0, cd = 0, num = 0 } = offerings.all[0] ?? {};
  return { cap: fate_limit, period: cd, gain: num };
}

/** Only gems have several offerings: the higher the luck, the higher the price. */
export function offeringOf(type: OfferingType, luck: number): Offering {
  const ofType = offerings.with('type', type);
  if (type !== OfferingType.Gems) return ofType[0]!;
  return ofType.find(({ fate_min, fate_max }) => luck >= fate_min && luck <= fate_max) ?? ofType.at(-1)!;
}

/** The price grows with today's number of offerings. */
export const priceOf = ({ cost_id, initial_cost, add_cost }: Offering, made: number): ItemInfo =>
  itemInfo(cost_id, initial_cost + made * add_cost);

export function luckAfter(luck: Refill, { num, fate_limit }: Offering, now: number): Refill {
  const { value, since } = refill(luck, luckRule(), now);
  return { value: Math.min(value + num, fate_limit), since };
}

/** The means for automatic offerings, and the current luck. */
export interface Means {
  readonly luck: number;
  /** Number of today's offerings. */
  readonly made: number;
  readonly rice: number;
  readonly money: number;
}

const automatic = { rice: OfferingType.Rice, money: OfferingType.Money };

/** Plans offerings of rice, then of money, until the luck reaches the goal or the means are used up. */
export function planOfferings(means: Means, goal: number, allowed: { rice: boolean; money: boolean }) {
  const counts = { rice: 0, money: 0 };
  let left = means;
  for (const name of ['rice', 'money'] as const) {
    const offering = offeringOf(automatic[name], left.luck);
    while (allowed[name] && left.luck < goal) {
      const { amount } = priceOf(offering, left.made);
      if (left[name] < amount) break;
      counts[name]++;
      left = { ...left, luck: left.luck + offering.num, made: left.made + 1, [name]: left[name] - amount };
    }
  }
  return { ...counts, total: counts.rice + counts.money, left };
}

/** A beauty's opinion of the player by the hearts won; undefined when all are. */
export function opinionAt(hearts: number, full: number): string | undefined {
  const share = Math.round((hearts / full) * 10_000);
  return opinions.all.find(
    ({ favor_percent_min: min, favor_percent_max: max }) => share >= min && share <= max,
  )?.description;
}

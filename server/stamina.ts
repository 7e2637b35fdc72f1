import { type Refill, type RefillRule, refill, spend } from '../src/core/refill';

/** Refills over time. When the cap rises, the difference is added at once. */
export interface Stamina extends Refill {
  /** The cap for which `value` was calculated. */
  readonly cap: number;
}

export const fullStamina = (cap: number): Stamina => ({ value: cap, since: 0, cap });

export function staminaNow(stamina: Stamina, rule: RefillRule, now: number): Stamina {
  const { value, since } = refill(stamina, { ...rule, cap: stamina.cap }, now);
  return { value: value + Math.max(0, rule.cap - stamina.cap), since, cap: rule.cap };
}

export const spendStamina = (stamina: Stamina, rule: RefillRule, amount: number, now: number): Stamina => ({
  ...spend(staminaNow(stamina, rule, now), rule, amount, now),
  cap: rule.cap,
});

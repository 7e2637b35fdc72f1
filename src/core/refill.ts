/** What is kept of a count that grows by itself: stamina, luck, collects. Client and server count alike. */
export interface Refill {
  readonly value: number;
  /** When the running period began, in milliseconds; 0 while none runs. */
  readonly since: number;
}

/** How it grows. */
export interface RefillRule {
  /** Where it stops growing; it may be above. `Infinity` for none. */
  readonly cap: number;
  /** In milliseconds. */
  readonly period: number;
  /** What a period adds, if not 1. */
  readonly gain?: number;
  /** Time spent at the cap is kept for the day the cap rises. Otherwise it is lost. */
  readonly keepsTime?: boolean;
  /** Whenever some is taken, a new period begins. */
  readonly restarts?: boolean;
}

const isGrowing = ({ value, since }: Refill, { cap, period }: RefillRule): boolean =>
  value < cap && since > 0 && period > 0;

/** How things stand now. */
export function refilled(state: Refill, rule: RefillRule, now: number): Refill {
  const { value, since } = state;
  const { cap, period, gain = 1, keepsTime = false } = rule;
  const passed = isGrowing(state, rule) ? Math.floor((now - since) / period) : 0;
  if (passed <= 0) return state;
  const counted = keepsTime ? Math.min(passed, Math.ceil((cap - value) / gain)) : passed;
  return { value: Math.min(cap, value + passed * gain), since: since + counted * period };
}

/** Takes some away. From the cap, a new period begins. */
export function spent(state: Refill, rule: RefillRule, amount: number, now: number): Refill {
  const { value, since } = refilled(state, rule, now);
  return { value: value - amount, since: value >= rule.cap || rule.restarts ? now : since };
}

/** The rule has changed: what was under way comes when it was due, and the rest by the new rule. */
export function changeRefillRule(state: Refill, before: RefillRule, after: RefillRule, now: number): Refill {
  const { value, since } = refilled(state, before, now);
  return since > 0 ? { value, since: since + before.period - after.period } : { value, since };
}

/** The time until it grows next; 0 when it doesn't. */
export function timeToNext(state: Refill, rule: RefillRule, now: number): number {
  const current = refilled(state, rule, now);
  return isGrowing(current, rule) ? current.since + rule.period - now : 0;
}

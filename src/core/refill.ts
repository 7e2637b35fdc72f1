/** State of a value that regenerates over time, such as stamina. Client and server share these rules. */
export interface Refill {
  readonly value: number;
  /** Start of the current period in ms; 0 if none is running. */
  readonly since: number;
}

export interface RefillRule {
  /** Regeneration stops here, though the value may be higher. `Infinity` for no limit. */
  readonly cap: number;
  /** In milliseconds. */
  readonly period: number;
  /** Amount per period, 1 by default. */
  readonly gain?: number;
  /** Time at the cap counts later, when the cap rises. */
  readonly keepsTime?: boolean;
  /** Spending restarts the period. */
  readonly restarts?: boolean;
}

const isGrowing = ({ value, since }: Refill, { cap, period }: RefillRule): boolean =>
  value < cap && since > 0 && period > 0;

/** The state after regeneration up to `now`. */
export function refill(state: Refill, rule: RefillRule, now: number): Refill {
  const { value, since } = state;
  const { cap, period, gain = 1, keepsTime = false } = rule;
  const passed = isGrowing(state, rule) ? Math.floor((now - since) / period) : 0;
  if (passed <= 0) return state;
  const counted = keepsTime ? Math.min(passed, Math.ceil((cap - value) / gain)) : passed;
  return { value: Math.min(cap, value + passed * gain), since: since + counted * period };
}

/** Subtracts an amount. Starts a new period if the value was at its cap. */
export function spend(state: Refill, rule: RefillRule, amount: number, now: number): Refill {
  const { value, since } = refill(state, rule, now);
  return { value: value - amount, since: value >= rule.cap || rule.restarts ? now : since };
}

/** Applies a new rule. The current period ends as planned. */
export function changeRefillRule(state: Refill, before: RefillRule, after: RefillRule, now: number): Refill {
  const { value, since } = refill(state, before, now);
  return since > 0 ? { value, since: since + before.period - after.period } : { value, since };
}

/** 0 if it isn't regenerating. */
export function timeToNext(state: Refill, rule: RefillRule, now: number): number {
  const current = refill(state, rule, now);
  return isGrowing(current, rule) ? current.since + rule.period - now : 0;
}

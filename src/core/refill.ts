/** A count that grows by itself: stamina, luck, collects. All times are in milliseconds. */
export interface Refill {
  readonly value: number;
  /** When the running period began; 0 while none runs. */
  readonly since: number;
  /** Where it stops growing; it may be above. `Infinity` for none. */
  readonly cap: number;
  readonly period: number;
  /** What a period adds, if not 1. */
  readonly gain?: number;
  /** Time spent at the cap is kept for the day the cap rises. Otherwise it is lost. */
  readonly keepsTime?: boolean;
}

const isGrowing = ({ value, since, cap, period }: Refill): boolean => value < cap && since > 0 && period > 0;

/** How things stand now. */
export function refilled<R extends Refill>(state: R, now: number): R {
  const { value, since, cap, period, gain = 1, keepsTime = false } = state;
  const passed = isGrowing(state) ? Math.floor((now - since) / period) : 0;
  if (passed <= 0) return state;
  const counted = keepsTime ? Math.min(passed, Math.ceil((cap - value) / gain)) : passed;
  return { ...state, value: Math.min(cap, value + passed * gain), since: since + counted * period };
}

/** Takes some away. From the cap, a new period begins. */
export function spent<R extends Refill>(state: R, amount: number, now: number): R {
  const current = refilled(state, now);
  return {
    ...current,
    value: current.value - amount,
    since: current.value >= current.cap ? now : current.since,
  };
}

/** The time until it grows next; 0 when it doesn't. */
export function timeToNext(state: Refill, now: number): number {
  const current = refilled(state, now);
  return isGrowing(current) ? current.since + current.period - now : 0;
}

/** The time until it reaches its cap. */
export function timeToFull(state: Refill, now: number): number {
  const current = refilled(state, now);
  if (!isGrowing(current)) return 0;
  const periods = Math.ceil((current.cap - current.value) / (current.gain ?? 1));
  return current.since + periods * current.period - now;
}

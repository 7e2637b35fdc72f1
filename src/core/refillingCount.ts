import { clock } from './clock';
import { type Refill, type RefillRule, refilled, spent, timeToNext } from './refill';

/** A count of the player's that grows by itself, at the time of the server's clock. */
export class RefillingCount {
  /** As the server told it, or as it was when something was taken. */
  state: Refill = { value: 0, since: 0 };

  /** The rule is asked each time, for rank and VIP level change it. */
  constructor(private readonly rule: () => RefillRule) {}

  get value(): number {
    return refilled(this.state, this.rule(), clock.now()).value;
  }

  get cap(): number {
    return this.rule().cap;
  }

  /** Milliseconds until it grows next; 0 when it doesn't. */
  get timeToNext(): number {
    return timeToNext(this.state, this.rule(), clock.now());
  }

  spend(amount: number): void {
    this.state = spent(this.state, this.rule(), amount, clock.now());
  }

  /** Adds some, as a higher rank or an item does: up to the cap, or beyond it. */
  add(amount: number, most = this.cap): void {
    const { value, since } = refilled(this.state, this.rule(), clock.now());
    this.state = { value: Math.min(most, value + amount), since };
  }
}

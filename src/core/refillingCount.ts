import { clock } from './clock';
import { type Refill, type RefillRule, refill, spend, timeToNext } from './refill';

/** A value of the player that regenerates, by the server's clock. */
export class RefillingCount {
  /** From the server, or from the last change. */
  state: Refill = { value: 0, since: 0 };

  /** Evaluated on every access, since rank and VIP level change the rule. */
  constructor(private readonly rule: () => RefillRule) {}

  get value(): number {
    return refill(this.state, this.rule(), clock.now()).value;
  }

  get cap(): number {
    return this.rule().cap;
  }

  /** In ms; 0 if it isn't regenerating. */
  get timeToNext(): number {
    return timeToNext(this.state, this.rule(), clock.now());
  }

  spend(amount: number): void {
    this.state = spend(this.state, this.rule(), amount, clock.now());
  }

  /** Adds an amount, up to the cap or to a higher limit. */
  add(amount: number, most = this.cap): void {
    const { value, since } = refill(this.state, this.rule(), clock.now());
    this.state = { value: Math.min(most, value + amount), since };
  }
}

import { day, hour, minute } from '../src/core/spans';
import type { Clock } from './clock';
import type { Moments } from './world';

/** Planned work. */
export interface Moment {
  at: number;
  kind: string;
  data: unknown;
}

/** The saved state of the calendar. */
export interface CalendarRecord {
  /** In ms. How far `moveClock` has shifted the time. */
  shift: number;
  /** Sorted, latest first. */
  moments: Moment[];
}

/** The world's clock and its planned moments. After a jump or pause of the clock, all missed moments run. */
export abstract class Calendar {
  /** UTC offset in ms. */
  readonly zone = 8 * hour;
  /** Wraps the execution of due moments, so that their messages can be sent together. */
  batch: (work: () => void) => void = (work) => work();
  /** Planned time of the running moment. */
  private momentTime: number | undefined;
  private cancelTimer = () => {};

  constructor(
    private readonly clock: Clock,
    private readonly times: CalendarRecord,
  ) {}

  protected abstract run(kind: string, data: unknown): void;
  /** Plans the recurring moments that are missing. */
  protected abstract planRecurring(planned: readonly Moment[]): void;

  get now(): number {
    return this.momentTime ?? this.clockTime;
  }

  /** Days since 1970 in the server's time zone. */
  get day(): number {
    return this.dayOf(this.now);
  }

  dayOf(time: number): number {
    return Math.floor((time + this.zone) / day);
  }

  after(seconds: number, run: () => void): () => void {
    return this.clock.after(seconds, run);
  }

  /** Plans a moment. A time in the past means now. */
  plan<M extends keyof Moments>(at: number, kind: M, data: Moments[M]): void {
    const { moments } = this.times;
    const moment = { at: Math.max(Math.round(at), this.now), kind, data };
    // Moments with the same time run in the order in which they were planned.
    let [from, to] = [0, moments.length];
    while (from < to) {
      const middle = (from + to) >> 1;
      if (moments[middle]!.at <= moment.at) to = middle;
      else from = middle + 1;
    }
    moments.splice(from, 0, moment);
    if (this.momentTime === undefined) this.scheduleNext();
  }

  /** Returns the next occurrence of a time of day such as '20:00', in the server's time zone. */
  next(time: string): number {
    const [hours = 0, minutes = 0] = time.split(':').map(Number);
    const today = this.day * day - this.zone + hours * hour + minutes * minute;
    return today > this.now ? today : today + day;
  }

  /** Moves the clock forward or back, and runs all moments that are due. */
  moveClock(seconds: number): void {
    this.times.shift += seconds * 1000;
    if (seconds < 0) this.clearRecurring();
    this.catchUp();
  }

  /** Runs all moments that are due. */
  catchUp(): void {
    this.planRecurring(this.times.moments);
    this.batch(() => {
      for (let next = this.times.moments.at(-1); next && next.at <= this.clockTime; ) {
        this.times.moments.pop();
        this.momentTime = next.at;
        this.run(next.kind, next.data);
        this.momentTime = undefined;
        next = this.times.moments.at(-1);
      }
    });
    this.scheduleNext();
  }

  end(): void {
    this.cancelTimer();
  }

  /** The actual time. While a moment runs, `now` is its planned time instead. */
  protected get clockTime(): number {
    return Math.round(this.clock.now() + this.times.shift);
  }

  /** After the clock was set back, recurring moments would wait until the old time is reached again. */
  private clearRecurring(): void {
    this.times.moments = this.times.moments.filter(({ kind }) => kind !== 'daily' && kind !== 'visit');
  }

  private scheduleNext(): void {
    this.cancelTimer();
    const next = this.times.moments.at(-1);
    if (next) this.cancelTimer = this.after((next.at - this.now) / 1000, () => this.catchUp());
  }
}

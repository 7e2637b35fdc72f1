import { day, hour } from '../src/core/spans';
import type { Clock } from './clock';
import type { Moments } from './world';

/** Work that is due at a time of the world's clock. */
export interface Moment {
  at: number;
  kind: string;
  data: unknown;
}

/** What is stored of the time. */
export interface CalendarRecord {
  /** How far the clock was moved. */
  shift: number;
  /** What is planned, the latest first. */
  moments: Moment[];
}

/** The world's time, and what is due when. A jump or a pause of the clock leaves nothing out. */
export abstract class Calendar {
  /** How far the server's time zone is ahead of UTC, in milliseconds. */
  readonly zone = 8 * hour;
  /** Surrounds the moments that pass at once. */
  during: (work: () => void) => void = (work) => work();
  /** The time of the moment that is running. */
  private moment: number | undefined;
  private cancelWait = () => {};

  constructor(
    private readonly clock: Clock,
    private readonly times: CalendarRecord,
  ) {}

  protected abstract run(kind: string, data: unknown): void;
  /** Plans what comes again and again, where it is missing. */
  protected abstract planRounds(planned: readonly Moment[]): void;

  get now(): number {
    return this.moment ?? this.clockTime;
  }

  /** The number of the day in the server's zone. */
  get day(): number {
    return this.dayOf(this.now);
  }

  dayOf(time: number): number {
    return Math.floor((time + this.zone) / day);
  }

  after(seconds: number, run: () => void): () => void {
    return this.clock.after(seconds, run);
  }

  /** Lets a feature's moment come at a time of this clock. */
  plan<M extends keyof Moments>(at: number, kind: M, data: Moments[M]): void {
    const { moments } = this.times;
    const moment = { at: Math.max(Math.round(at), this.now), kind, data };
    // Of those due at the same time, the first that was planned comes first.
    let [from, to] = [0, moments.length];
    while (from < to) {
      const middle = (from + to) >> 1;
      if (moments[middle]!.at <= moment.at) to = middle;
      else from = middle + 1;
    }
    moments.splice(from, 0, moment);
    if (this.moment === undefined) this.awaitNext();
  }

  /** The next time of the day, such as '20:00', in the server's zone. */
  next(time: string): number {
    const [hours = 0, minutes = 0] = time.split(':').map(Number);
    const today = this.day * day - this.zone + hours * hour + minutes * 60_000;
    return today > this.now ? today : today + day;
  }

  /** Puts the clock forward or back. What is due in between happens at once. */
  moveClock(seconds: number): void {
    this.times.shift += seconds * 1000;
    if (seconds < 0) this.forgetRounds();
    this.catchUp();
  }

  /** Lets everything happen that is due. */
  catchUp(): void {
    this.planRounds(this.times.moments);
    this.during(() => {
      for (let next = this.times.moments.at(-1); next && next.at <= this.clockTime; ) {
        this.times.moments.pop();
        this.moment = next.at;
        this.run(next.kind, next.data);
        this.moment = undefined;
        next = this.times.moments.at(-1);
      }
    });
    this.awaitNext();
  }

  end(): void {
    this.cancelWait();
  }

  /** The time of the clock, also while older moments are being caught up with. */
  protected get clockTime(): number {
    return Math.round(this.clock.now() + this.times.shift);
  }

  /** What comes every day would else wait until the old time is reached again. */
  private forgetRounds(): void {
    this.times.moments = this.times.moments.filter(({ kind }) => kind !== 'daily' && kind !== 'visit');
  }

  private awaitNext(): void {
    this.cancelWait();
    const next = this.times.moments.at(-1);
    if (next) this.cancelWait = this.after((next.at - this.now) / 1000, () => this.catchUp());
  }
}

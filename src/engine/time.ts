import { frameLoop } from './frameLoop';
import { runSafely } from './report';
import type { Scope } from './scope';

interface Timer {
  at: number;
  order: number;
  /** The first frame in which it may fire. */
  frame: number;
  every: number;
  run: () => void;
}

/**
 * The only source of time in the client. Frames advance it, so that a test controls everything by stepping
 * frames.
 */
export class Time {
  /** Reads the device's clock. In tests, frames advance the wall clock. */
  device: (() => number) | undefined;
  /** A monotonic clock in ms, whatever the device's date. */
  steady = () => this.now * 1000;
  /** Seconds since the frame loop went to sleep. */
  sleptFor = () => 0;
  private stepped = 0;
  private wallOffset = 0;
  private readonly timers = new Set<Timer>();
  private order = 0;
  private frame = 0;

  /** Game time in seconds. */
  get now(): number {
    return this.stepped + this.sleptFor();
  }
  set now(seconds: number) {
    this.stepped = seconds;
  }

  /** The device's time, in ms since 1970. */
  get wall(): number {
    return this.device?.() ?? this.wallOffset + this.now * 1000;
  }

  setWall(milliseconds: number): void {
    this.wallOffset = milliseconds - this.now * 1000;
  }

  /** Runs once after a delay. The returned function cancels it. */
  after(seconds: number, run: () => void, scope?: Scope): () => void {
    return this.plan(seconds, 0, run, scope);
  }

  every(seconds: number, run: () => void, scope?: Scope): () => void {
    return this.plan(seconds, Math.max(seconds, 0.001), run, scope);
  }

  nextFrame(run: () => void, scope?: Scope): () => void {
    return this.plan(0, 0, run, scope);
  }

  /** Resolves after a delay, unless the scope ends before. */
  wait(seconds: number, scope?: Scope): Promise<void> {
    return new Promise((resolve) => this.after(seconds, resolve, scope));
  }

  /** Returns a promise that rejects with the error if the work takes longer. */
  limit<T>(work: Promise<T>, seconds: number, error = new Error(`timed out after ${seconds} s`)): Promise<T> {
    return new Promise((resolve, reject) => {
      const cancel = this.after(seconds, () => reject(error));
      work.then(resolve, reject).finally(cancel);
    });
  }

  get secondsToNextTimer(): number {
    let next = Number.POSITIVE_INFINITY;
    for (const { at } of this.timers) next = Math.min(next, at);
    return Math.max(0, next - this.now);
  }

  /** Adds the time of the sleep that ends now. */
  wake(): void {
    this.now = this.stepped + this.sleptFor();
    this.sleptFor = () => 0;
  }

  /** Advances the time and fires timers, in the order of their time, then of their creation. */
  step(seconds: number): void {
    const until = this.stepped + seconds;
    this.frame++;
    for (;;) {
      let next: Timer | undefined;
      for (const timer of this.timers) {
        if (timer.at > until || timer.frame > this.frame) continue;
        if (!next || timer.at < next.at || (timer.at === next.at && timer.order < next.order)) next = timer;
      }
      if (!next) break;
      this.stepped = Math.max(this.stepped, next.at);
      if (next.every > 0) {
        // After a long pause, an interval fires once, not once per missed period.
        next.at += next.every * (Math.floor((until - next.at) / next.every) + 1);
      } else {
        this.timers.delete(next);
      }
      runSafely('timer', next.run);
    }
    this.stepped = until;
  }

  clear(): void {
    this.timers.clear();
  }

  private plan(seconds: number, every: number, run: () => void, scope?: Scope): () => void {
    const timer: Timer = {
      at: this.now + Math.max(0, seconds),
      order: ++this.order,
      frame: seconds > 0 ? this.frame : this.frame + 1,
      every,
      run,
    };
    this.timers.add(timer);
    frameLoop.requestFrame();
    const cancel = () => {
      this.timers.delete(timer);
    };
    if (!scope) return cancel;
    const end = scope.add(cancel);
    if (every === 0) {
      timer.run = () => {
        scope.drop(end);
        run();
      };
    }
    return end;
  }
}

export const time = new Time();

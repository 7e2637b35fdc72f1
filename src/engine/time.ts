import { frameLoop } from './frameLoop';
import { guarded } from './report';
import type { Scope } from './scope';

interface Timer {
  at: number;
  order: number;
  /** The first frame in which it may run. */
  frame: number;
  every: number;
  run: () => void;
}

/**
 * The one source of time. Frames drive it; nothing else in the client reads a clock,
 * so a test that steps the frames steps everything.
 */
export class Time {
  /** Where a page reads the device's clock. Without it, only frames move the wall clock. */
  device: (() => number) | undefined;
  /** Milliseconds that have really passed, whatever date the device is given. */
  steady = () => this.now * 1000;
  /** Seconds since the stage fell asleep. */
  sleptFor = () => 0;
  private stepped = 0;
  private wallOffset = 0;
  private readonly timers = new Set<Timer>();
  private order = 0;
  private frame = 0;

  /** Seconds of game time since the start. */
  get now(): number {
    return this.stepped + this.sleptFor();
  }
  set now(seconds: number) {
    this.stepped = seconds;
  }

  /** Milliseconds since 1970, as the device tells. */
  get wall(): number {
    return this.device?.() ?? this.wallOffset + this.now * 1000;
  }

  setWall(milliseconds: number): void {
    this.wallOffset = milliseconds - this.now * 1000;
  }

  /** Runs once, after so many seconds; the returned function cancels it. */
  after(seconds: number, run: () => void, scope?: Scope): () => void {
    return this.plan(seconds, 0, run, scope);
  }

  every(seconds: number, run: () => void, scope?: Scope): () => void {
    return this.plan(seconds, Math.max(seconds, 0.001), run, scope);
  }

  nextFrame(run: () => void, scope?: Scope): () => void {
    return this.plan(0, 0, run, scope);
  }

  /** Resolves after so many seconds, unless the scope ends before. */
  wait(seconds: number, scope?: Scope): Promise<void> {
    return new Promise((resolve) => this.after(seconds, resolve, scope));
  }

  /** Seconds until something is due. */
  get secondsToNextTimer(): number {
    let next = Number.POSITIVE_INFINITY;
    for (const { at } of this.timers) next = Math.min(next, at);
    return Math.max(0, next - this.now);
  }

  /** Counts the time of a sleep that ends now. */
  wake(): void {
    this.now = this.stepped + this.sleptFor();
    this.sleptFor = () => 0;
  }

  /** Moves time on and runs what has become due, in order of time, then of planning. */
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
        // A long pause brings one late call, not a burst of them.
        next.at += next.every * (Math.floor((until - next.at) / next.every) + 1);
      } else {
        this.timers.delete(next);
      }
      guarded('timer', next.run);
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

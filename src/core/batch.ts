import { guarded } from '../engine/report';
import type { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { hub } from './hub';

type Ids = readonly (number | string)[];

const all = new Set<{ flush(): void }>();

/** Sends all taps that wait: the player leaves a screen. */
export function flushBatches(): void {
  for (const batch of all) batch.flush();
}

/**
 * Makes one request of repeated taps, with their sum, for each thing they were meant for:
 *
 *     levelUps = new Batch((count, heroId: number) => ask('C2S_HERO_LVUP_REQ', { ... }), this.scope);
 *     levelUps.add(1, hero.id);
 *
 * It is sent when the taps have paused, a screen closes, the game goes to the background or the owner ends.
 * Send it with `flush` before the same data is asked again.
 */
export class Batch<I extends Ids> {
  private sums = new Map<string, { sum: number; ids: I }>();
  private readonly unanswered = new Set<Promise<unknown>>();
  private stopWaiting = () => {};

  constructor(
    private readonly send: (sum: number, ...ids: I) => unknown,
    scope: Scope,
    private readonly pause = 1,
  ) {
    all.add(this);
    hub.on('EnterBackground', () => this.flush(), scope);
    scope.add(() => {
      this.flush();
      all.delete(this);
    });
  }

  add(amount: number, ...ids: I): void {
    this.sums.set(ids.join(), { sum: this.pending(...ids) + amount, ids });
    this.stopWaiting();
    this.stopWaiting = time.after(this.pause, () => this.flush());
  }

  /** What has been added and not been sent. */
  pending(...ids: I): number {
    return this.sums.get(ids.join())?.sum ?? 0;
  }

  /** Whether something waits to be sent, or to be answered. */
  get isOpen(): boolean {
    return this.sums.size > 0 || this.unanswered.size > 0;
  }

  flush(): void {
    this.stopWaiting();
    const waiting = this.sums;
    this.sums = new Map();
    for (const { sum, ids } of waiting.values()) {
      guarded('batch', () => this.watch(Promise.resolve(this.send(sum, ...ids))));
    }
  }

  /** Sends what waits; there when everything has been answered or given up. */
  async settle(): Promise<void> {
    this.flush();
    await Promise.all(this.unanswered);
  }

  private watch(answer: Promise<unknown>): void {
    this.unanswered.add(answer);
    void answer.finally(() => this.unanswered.delete(answer));
  }
}

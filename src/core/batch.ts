import { guarded } from '../engine/report';
import type { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { hub } from './hub';

type Ids = readonly (number | string)[];

/**
 * Makes one request of repeated taps, with their sum, for each thing they were meant for:
 *
 *     levelUps = new Batch((count, heroId: number) => this.ask('C2S_HERO_LVUP_REQ', { ... }), this.scope);
 *     levelUps.add(1, hero.id);
 *
 * It is sent when the taps have paused, a screen closes, the game goes to the background or the owner ends.
 * Send it with `flush` before the same data is asked again.
 */
export class Batch<I extends Ids> {
  private sums = new Map<string, { sum: number; ids: I }>();
  private stopWaiting = () => {};

  constructor(
    private readonly send: (sum: number, ...ids: I) => void,
    scope: Scope,
    private readonly pause = 1,
  ) {
    hub.on('OnViewClosed', () => this.flush(), scope);
    hub.on('EnterBackground', () => this.flush(), scope);
    scope.add(() => this.flush());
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

  flush(): void {
    this.stopWaiting();
    const waiting = this.sums;
    this.sums = new Map();
    for (const { sum, ids } of waiting.values()) guarded('batch', () => this.send(sum, ...ids));
  }
}

import { runSafely } from '../engine/report';
import type { Scope } from '../engine/scope';
import { time } from '../engine/time';
import type { ItemId } from '../game/items';
import type { EventName } from './events';
import { hub } from './hub';
import { ports } from './ports';
import { GameData } from './services';

type Ids = readonly (number | string)[];

const batches = new Set<{ flush(): void }>();
let isSending = false;

/**
 * In seconds. Sends even during continuous taps, to limit what can be lost and to notice a dead connection.
 */
const maxDelay = 5;

/** Sends the pending taps of all batches. */
export function flushBatches(): void {
  if (!isSending) for (const batch of batches) batch.flush();
}

/** Pending taps for one target, with the resources they have spent or gained ahead of the server. */
class Taps<I extends Ids> {
  sum = 0;
  private readonly changes = new Map<ItemId, number>();

  constructor(readonly ids: I) {}

  spend(id: ItemId, amount: number): this {
    return this.gain(id, -amount);
  }

  gain(id: ItemId, amount: number): this {
    this.changes.set(id, (this.changes.get(id) ?? 0) + amount);
    GameData.ItemProxy.addEarly(id, amount);
    return this;
  }

  /** From now on, the server's item counts include these taps. */
  markSent(): void {
    for (const [id, amount] of this.changes) GameData.ItemProxy.markSent(id, amount);
  }

  /** After a refusal, the item counts are unknown. */
  recount(): void {
    if (this.changes.size > 0) GameData.ItemProxy.recount([...this.changes.keys()]);
  }
}

interface BatchOptions<I extends Ids> {
  /** Sends the request, usually with `ask`. Resolves to undefined if it failed. */
  send: (sum: number, ...ids: I) => Promise<unknown>;
  /** Refetches the state after a refusal or an unknown outcome. */
  reload?: () => void;
  /** An event with the server's state. Taps that it doesn't include yet are sent, then `reload` runs. */
  snapshotEvent?: EventName;
  /** Seconds without a tap after which the batch is sent, 1 by default. */
  debounce?: number;
  /** Sends the first tap after a pause at once. */
  isEager?: boolean;
}

/**
 * Combines repeated taps into one request with their sum, for each target:
 *
 *     levelUps = new Batch(this.scope, {
 *       send: (levels, heroID: number) => ask('C2S_HERO_LVUP_REQ', { hero_id: heroID, up_lv: levels }),
 *       reload: () => this.requestInfos(),
 *     });
 *     levelUps.add(1, hero.id).spend('money', price);
 *
 * Sends when the taps pause or take too long, before any other request, when a screen closes, when the game goes
 * to the background and when the scope ends. While disconnected, it waits.
 */
export class Batch<I extends Ids> {
  private waiting = new Map<string, Taps<I>>();
  private readonly sent = new Map<Taps<I>, Promise<void>>();
  private stopWaiting = () => {};
  /** When the next tap counts as the first again. */
  private quietAt = 0;
  private sendsAtOnce = false;
  private firstTapAt: number | undefined;

  constructor(
    private readonly scope: Scope,
    private readonly options: BatchOptions<I>,
  ) {
    batches.add(this);
    hub.on('EnterBackground', () => this.flush(), scope);
    if (options.snapshotEvent)
      hub.on(options.snapshotEvent, () => void this.refresh(), scope, { rank: 'service' });
    scope.add(() => {
      this.flush();
      batches.delete(this);
    });
  }

  add(amount: number, ...ids: I): Taps<I> {
    const taps = this.waiting.get(ids.join()) ?? new Taps(ids);
    this.waiting.set(ids.join(), taps);
    taps.sum += amount;
    this.plan();
    return taps;
  }

  /** The sum of all taps without a reply. */
  pending(...ids: I): number {
    const key = ids.join();
    const open = [...this.waiting.values(), ...this.sent.keys()].filter((taps) => taps.ids.join() === key);
    return open.reduce((sum, taps) => sum + taps.sum, 0);
  }

  flush(): void {
    // Batches are sent after reconnecting, with the first request.
    if (ports.isConnecting()) return;
    this.stopWaiting();
    this.sendsAtOnce = false;
    this.firstTapAt = undefined;
    const { waiting } = this;
    this.waiting = new Map();
    const wasSending = isSending;
    isSending = true;
    for (const taps of waiting.values()) {
      taps.markSent();
      runSafely('batch', () => this.send(taps));
    }
    isSending = wasSending;
  }

  private plan(): void {
    const { isEager, debounce = 1 } = this.options;
    this.sendsAtOnce ||= isEager === true && time.now >= this.quietAt;
    this.quietAt = time.now + debounce;
    this.firstTapAt ??= time.now;
    const maxWait = Math.max(0, this.firstTapAt + maxDelay - time.now);
    this.stopWaiting();
    this.stopWaiting = time.after(this.sendsAtOnce ? 0 : Math.min(debounce, maxWait), () => this.flush());
  }

  private send(taps: Taps<I>): void {
    const answer = this.options.send(taps.sum, ...taps.ids).then((reply) => {
      this.sent.delete(taps);
      if (reply !== undefined || this.scope.isOver) return;
      taps.recount();
      this.options.reload?.();
    });
    this.sent.set(taps, answer);
  }

  /** The server's new state lacks taps that are still pending. */
  private async refresh(): Promise<void> {
    if (this.waiting.size === 0 && this.sent.size === 0) return;
    this.flush();
    await Promise.all(this.sent.values());
    this.options.reload?.();
  }
}

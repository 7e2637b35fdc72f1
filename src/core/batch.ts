import { guarded } from '../engine/report';
import type { Scope } from '../engine/scope';
import { time } from '../engine/time';
import type { ItemId } from '../game/items';
import type { EventName } from './events';
import { hub } from './hub';
import { ports } from './ports';
import { GameData } from './services';

type Ids = readonly (number | string)[];

const all = new Set<{ flush(): void }>();
let isSending = false;

/** Whoever taps without a pause is heard after so many seconds: a dead line shows, and little can get lost. */
const longestGathering = 5;

/** Sends all taps that wait: the player leaves a screen, or asks for something else. */
export function flushBatches(): void {
  if (!isSending) for (const batch of all) batch.flush();
}

/** Taps for one purpose that wait to be sent, and what they have cost or brought before the server knows. */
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

  /** From now on the counts of the server have them in. */
  tell(): void {
    for (const [id, amount] of this.changes) GameData.ItemProxy.told(id, amount);
  }

  /** The server hasn't agreed, so that nobody knows what is left. */
  recount(): void {
    if (this.changes.size > 0) GameData.ItemProxy.recount([...this.changes.keys()]);
  }
}

interface BatchOptions<I extends Ids> {
  /** Makes the request, mostly an `ask`. Nothing means that the server hasn't agreed. */
  send: (sum: number, ...ids: I) => Promise<unknown>;
  /** Asks how things stand, after a refusal or when nobody knows what the server has done. */
  reload?: () => void;
  /** What tells how things stand. When it comes between a tap and its answer, `reload` asks again. */
  snapshotEvent?: EventName;
  /** It is sent when the taps have paused for so many seconds. */
  debounce?: number;
  /** The first tap after a pause goes at once. */
  isEager?: boolean;
}

/**
 * Makes one request of repeated taps, with their sum, for each thing they were meant for:
 *
 *     levelUps = new Batch(this.scope, {
 *       send: (levels, heroID: number) => ask('C2S_HERO_LVUP_REQ', { hero_id: heroID, up_lv: levels }),
 *       reload: () => this.requestInfos(),
 *     });
 *     levelUps.add(1, hero.id).spend('money', price);
 *
 * It is sent when the taps have paused or go on for long, before any other request, when a screen closes, when the
 * game goes to the background and when the owner ends. While the line is lost, it waits.
 */
export class Batch<I extends Ids> {
  private waiting = new Map<string, Taps<I>>();
  private readonly sent = new Map<Taps<I>, Promise<void>>();
  private stopWaiting = () => {};
  /** When a tap is the first one again. */
  private calmAt = 0;
  private goesAtOnce = false;
  /** When the first of the taps came that wait. */
  private gatheringSince: number | undefined;

  constructor(
    private readonly scope: Scope,
    private readonly options: BatchOptions<I>,
  ) {
    all.add(this);
    hub.on('EnterBackground', () => this.flush(), scope);
    if (options.snapshotEvent)
      hub.on(options.snapshotEvent, () => void this.renew(), scope, { rank: 'service' });
    scope.add(() => {
      this.flush();
      all.delete(this);
    });
  }

  add(amount: number, ...ids: I): Taps<I> {
    const taps = this.waiting.get(ids.join()) ?? new Taps(ids);
    this.waiting.set(ids.join(), taps);
    taps.sum += amount;
    this.plan();
    return taps;
  }

  /** How much the server hasn't answered yet. */
  pending(...ids: I): number {
    const key = ids.join();
    const open = [...this.waiting.values(), ...this.sent.keys()].filter((taps) => taps.ids.join() === key);
    return open.reduce((sum, taps) => sum + taps.sum, 0);
  }

  flush(): void {
    // After a lost line, the first request sends what has waited.
    if (ports.isConnecting()) return;
    this.stopWaiting();
    this.goesAtOnce = false;
    this.gatheringSince = undefined;
    const { waiting } = this;
    this.waiting = new Map();
    const wasSending = isSending;
    isSending = true;
    for (const taps of waiting.values()) {
      taps.tell();
      guarded('batch', () => this.send(taps));
    }
    isSending = wasSending;
  }

  private plan(): void {
    const { isEager, debounce = 1 } = this.options;
    this.goesAtOnce ||= isEager === true && time.now >= this.calmAt;
    this.calmAt = time.now + debounce;
    this.gatheringSince ??= time.now;
    const patience = Math.max(0, this.gatheringSince + longestGathering - time.now);
    this.stopWaiting();
    this.stopWaiting = time.after(this.goesAtOnce ? 0 : Math.min(debounce, patience), () => this.flush());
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

  /** What the server has just told doesn't know of taps that were made meanwhile. */
  private async renew(): Promise<void> {
    if (this.waiting.size === 0 && this.sent.size === 0) return;
    this.flush();
    await Promise.all(this.sent.values());
    this.options.reload?.();
  }
}

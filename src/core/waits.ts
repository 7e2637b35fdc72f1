import { time } from '../engine/time';

/** In seconds. Without a reply for this long, the connection counts as dead. */
export const waitTimeout = 10;

interface WaitOptions {
  /** Doesn't show the waiting indicator. */
  isQuiet?: boolean;
  seconds?: number;
}

/** Everything the player is waiting for. All waits share one timeout, which restarts with each new wait. */
class Waits {
  private readonly open = new Set<unknown>();
  private readonly watchers = new Set<() => void>();
  private cancelTimeout = () => {};
  private isShowing = false;
  /** Called after a timeout, when all waits have been cleared. */
  onTimeout: () => void = () => {};

  get isEmpty(): boolean {
    return this.open.size === 0;
  }

  /** Whether to show the waiting indicator. Once visible, it stays until all waits are done. */
  get isVisible(): boolean {
    return this.isShowing;
  }

  add(wait: unknown, { isQuiet = false, seconds = waitTimeout }: WaitOptions = {}): void {
    this.open.add(wait);
    this.isShowing ||= !isQuiet;
    this.cancelTimeout();
    this.cancelTimeout = time.after(seconds, () => this.timeOut());
    this.notify();
  }

  /** Shows the waiting indicator until a promise settles. */
  async showUntil<T>(promise: Promise<T>): Promise<T> {
    this.add(promise);
    try {
      return await promise;
    } finally {
      this.remove(promise);
    }
  }

  /** Hides the indicator; the waits continue. */
  hideIndicator(): void {
    this.isShowing = false;
    this.notify();
  }

  timeOut(): void {
    this.clear();
    this.onTimeout();
  }

  remove(wait: unknown): void {
    if (!this.open.delete(wait)) return;
    if (this.isEmpty) this.clear();
    else this.notify();
  }

  clear(): void {
    this.open.clear();
    this.isShowing = false;
    this.cancelTimeout();
    this.notify();
  }

  /** Calls back after every change. The returned function stops it. */
  watch(watcher: () => void): () => void {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  }

  private notify(): void {
    for (const watcher of this.watchers) watcher();
  }
}

export const waits = new Waits();

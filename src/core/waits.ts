import { time } from '../engine/time';

/** Without news for this long, the line is taken for dead. */
export const waitLimit = 10;

interface WaitOptions {
  /** Counts, but shows nothing. */
  isQuiet?: boolean;
  seconds?: number;
}

/**
 * Everything the player waits for just now. One time-out serves all, counted from the latest: when it passes,
 * all waits are given up together.
 */
class Waits {
  private readonly open = new Set<unknown>();
  private readonly watchers = new Set<() => void>();
  private cancelTimeout = () => {};
  private isShowing = false;
  /** Called when the time has passed and the waits are given up. */
  onTimeout: () => void = () => {};

  get isEmpty(): boolean {
    return this.open.size === 0;
  }

  /** Whether the player should see that something is under way. What shows once stays until all have come. */
  get isVisible(): boolean {
    return this.isShowing;
  }

  add(wait: unknown, { isQuiet = false, seconds = waitLimit }: WaitOptions = {}): void {
    this.open.add(wait);
    this.isShowing ||= !isQuiet;
    this.cancelTimeout();
    this.cancelTimeout = time.after(seconds, () => this.giveUp());
    this.tell();
  }

  /** Shows that the player waits for something that is on its way. */
  async showUntil<T>(coming: Promise<T>): Promise<T> {
    this.add(coming);
    try {
      return await coming;
    } finally {
      this.remove(coming);
    }
  }

  /** Takes the sign away; the waits go on. */
  hideIndicator(): void {
    this.isShowing = false;
    this.tell();
  }

  giveUp(): void {
    this.clear();
    this.onTimeout();
  }

  remove(wait: unknown): void {
    if (!this.open.delete(wait)) return;
    if (this.isEmpty) this.clear();
    else this.tell();
  }

  clear(): void {
    this.open.clear();
    this.isShowing = false;
    this.cancelTimeout();
    this.tell();
  }

  /** Calls back after every change. */
  watch(watcher: () => void): () => void {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  }

  private tell(): void {
    for (const watcher of this.watchers) watcher();
  }
}

export const waits = new Waits();

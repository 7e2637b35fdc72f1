import { time } from '../engine/time';

/** A wait is a named thing the player waits for. Quiet ones count, but show nothing. */
interface Wait {
  isQuiet: boolean;
}

/** Without news for this long, the line is taken for dead. */
export const waitLimit = 10;

/**
 * Everything the player waits for just now. One time-out serves all, counted from the latest: when it passes,
 * all waits are given up together.
 */
class Waits {
  private readonly list = new Map<string, Wait>();
  private readonly watchers = new Set<() => void>();
  private cancelTimeout = () => {};
  /** Called when the time has passed and the waits are given up. */
  onTimeout: () => void = () => {};

  get isEmpty(): boolean {
    return this.list.size === 0;
  }

  /** Whether the player should see that something is under way. */
  get isVisible(): boolean {
    return [...this.list.values()].some((wait) => !wait.isQuiet);
  }

  add(name: string, { isQuiet = false, seconds = waitLimit } = {}): void {
    const before = this.list.get(name);
    this.list.set(name, { isQuiet: isQuiet && (before?.isQuiet ?? true) });
    this.cancelTimeout();
    this.cancelTimeout = time.after(seconds, () => this.giveUp());
    this.tell();
  }

  /** Lets the player see a quiet wait that goes on. */
  reveal(name: string): void {
    if (this.list.has(name)) this.list.set(name, { isQuiet: false });
    this.tell();
  }

  giveUp(): void {
    this.clear();
    this.onTimeout();
  }

  remove(name: string): void {
    if (!this.list.delete(name)) return;
    if (this.isEmpty) this.cancelTimeout();
    this.tell();
  }

  clear(): void {
    this.list.clear();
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

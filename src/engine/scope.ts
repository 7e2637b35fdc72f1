import { runSafely } from './report';

/** Owns resources that end together: subscriptions, timers, motions, loads. */
export class Scope {
  private readonly endings = new Set<() => void>();
  private ended = false;

  /** @param owner endless motions pause while it is hidden. */
  constructor(readonly owner?: { readonly isVisibleInTree: boolean }) {}

  get isOver(): boolean {
    return this.ended;
  }

  /** Adds a cleanup and returns a function that runs it early, once. */
  add(end: () => void): () => void {
    if (this.ended) {
      end();
      return () => {};
    }
    const once = () => {
      if (this.endings.delete(once)) end();
    };
    this.endings.add(once);
    return once;
  }

  /** Removes a cleanup that is no longer needed, such as that of a timer that has fired. */
  drop(once: () => void): void {
    this.endings.delete(once);
  }

  /** Runs all cleanups, newest first. Call `renew` to use the scope again. */
  end(): void {
    this.ended = true;
    for (const end of [...this.endings].reverse()) runSafely('cleanup', end);
  }

  renew(): void {
    this.ended = false;
  }
}

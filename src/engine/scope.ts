import { guarded } from './report';

/** Owns whatever must end together: subscriptions, timers, motions, loads. */
export class Scope {
  private readonly endings = new Set<() => void>();
  private ended = false;

  /** @param owner what it belongs to, if that can be seen. */
  constructor(readonly owner?: { readonly isVisibleInTree: boolean }) {}

  get isOver(): boolean {
    return this.ended;
  }

  /** Adds an ending and returns the function that runs it now, once. */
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

  /** Forgets an ending that has become unnecessary, such as that of a timer that fired. */
  drop(once: () => void): void {
    this.endings.delete(once);
  }

  /** Ends everything, newest first. The scope can be used again only after `renew`. */
  end(): void {
    this.ended = true;
    for (const end of [...this.endings].reverse()) guarded('ending', end);
  }

  renew(): void {
    this.ended = false;
  }
}

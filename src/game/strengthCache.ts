let revision = 0;

/** Call it when something that strength depends on has changed: a hero, a book, a beauty, a child. */
export function invalidateStrength(): void {
  revision++;
}

/** Caches a value that depends on strength. */
export function cachedByStrength<T>(work: () => T): () => T {
  let known: { revision: number; value: T } | undefined;
  return () => {
    if (known?.revision !== revision) known = { revision, value: work() };
    return known.value;
  };
}

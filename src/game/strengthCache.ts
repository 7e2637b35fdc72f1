let revision = 0;

/** Call it when something that strength depends on has changed: a hero, a book, a beauty, a child. */
export function invalidateStrength(): void {
  revision++;
}

/** Caches a value that depends on strength. */
export function cachedByStrength<T>(compute: () => T): () => T {
  let cached: { revision: number; value: T } | undefined;
  return () => {
    if (cached?.revision !== revision) cached = { revision, value: compute() };
    return cached.value;
  };
}

let revision = 0;

/** To be called after a change in what strength is made of: a hero, a book, a beauty, a child. */
export function invalidateStrength(): void {
  revision++;
}

/** Works out a value that depends on strength, and again only when something has changed. */
export function cachedByStrength<T>(work: () => T): () => T {
  let known: { revision: number; value: T } | undefined;
  return () => {
    if (known?.revision !== revision) known = { revision, value: work() };
    return known.value;
  };
}

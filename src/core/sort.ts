/** What a list is sorted by: smaller values come first, and false before true. */
export type SortKey<T> = (item: T) => number | boolean;

/** Turns a key round: larger values come first. */
export const descending =
  <T>(key: SortKey<T>): SortKey<T> =>
  (item) =>
    -Number(key(item));

/** A sorted copy. The first key that tells two items apart decides; equal ones keep their order. */
export const sortBy = <T>(items: Iterable<T>, ...keys: SortKey<T>[]): T[] =>
  [...items].sort((a, b) => {
    for (const key of keys) {
      const difference = Number(key(a)) - Number(key(b));
      if (difference) return difference;
    }
    return 0;
  });

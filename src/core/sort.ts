/** Smaller values come first, and false before true. */
export type SortKey<T> = (item: T) => number | boolean;

/** Reverses a sort key. */
export const descending =
  <T>(key: SortKey<T>): SortKey<T> =>
  (item) =>
    -Number(key(item));

/** Returns a sorted copy. Later keys break ties; equal items keep their order. */
export const sortBy = <T>(items: Iterable<T>, ...keys: SortKey<T>[]): T[] =>
  Array.from(items, (item) => ({ item, values: keys.map((key) => Number(key(item))) }))
    .sort((a, b) => {
      const at = a.values.findIndex((value, index) => value !== b.values[index]);
      return at < 0 ? 0 : a.values[at]! - b.values[at]!;
    })
    .map(({ item }) => item);

/** Undefined if the list is empty. */
export const pickRandom = <T>(things: readonly T[]): T | undefined =>
  things[Math.floor(Math.random() * things.length)];

/**
 * Picks a random thing that isn't in `used`, and adds it there. When all have been used, it starts again without
 * the last one.
 */
export function pickUnused<T>(things: readonly T[], used: Set<T>): T | undefined {
  if (things.every((thing) => used.has(thing))) {
    const last = [...used].at(-1);
    used.clear();
    if (last !== undefined && things.length > 1) used.add(last);
  }
  const picked = pickRandom(things.filter((thing) => !used.has(thing)));
  if (picked !== undefined) used.add(picked);
  return picked;
}

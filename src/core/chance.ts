/** Undefined if the list is empty. */
export const pickRandom = <T>(things: readonly T[]): T | undefined =>
  things[Math.floor(Math.random() * things.length)];

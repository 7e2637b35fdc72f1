/** Any of these; nothing when there are none. */
export const pickRandom = <T>(things: readonly T[]): T | undefined =>
  things[Math.floor(Math.random() * things.length)];

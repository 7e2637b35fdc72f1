/** Any of these; nothing when there are none. */
export const anyOf = <T>(things: readonly T[]): T | undefined =>
  things[Math.floor(Math.random() * things.length)];

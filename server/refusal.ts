/** What any request may be refused with. A feature's own codes stand in its files; any number will do. */
export const codes = {
  unknown: 1,
  notIdentified: 203,
  loggedInElsewhere: 204,
  notEnough: 2002,
  wrongAmount: 2009,
} as const;

/** Thrown by a handler to answer its request with a code. */
export class Refusal extends Error {
  constructor(readonly code: number) {
    super(`refused with ${code}`);
  }
}

export function refuse(code: number): never {
  throw new Refusal(code);
}

/** Takes a number out of a request; anything but a whole number in this range is refused. */
export function requireInt(value: number | string, least = 0, most = Number.MAX_SAFE_INTEGER): number {
  const isFine = typeof value === 'number' && Number.isSafeInteger(value) && value >= least && value <= most;
  return isFine ? value : refuse(codes.wrongAmount);
}

/** Error codes that any request can return. Features define their own; any number will do. */
export const codes = {
  unknown: 1,
  notIdentified: 203,
  loggedInElsewhere: 204,
  notEnough: 2002,
  wrongAmount: 2009,
} as const;

/** Thrown by handlers to reply with an error code. */
export class Refusal extends Error {
  constructor(readonly code: number) {
    super(`refused with ${code}`);
  }
}

export function refuse(code: number): never {
  throw new Refusal(code);
}

/** Returns a number from a request. Refuses the request unless it is an integer within the limits. */
export function requireInt(value: number | string, min = 0, max = Number.MAX_SAFE_INTEGER): number {
  const isValid = typeof value === 'number' && Number.isSafeInteger(value) && value >= min && value <= max;
  return isValid ? value : refuse(codes.wrongAmount);
}

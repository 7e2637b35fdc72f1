import { Refusal } from '../server/refusal';

/** Returns the error code with which the server refuses `work`; undefined if it succeeds. */
export function refusal(work: () => unknown): number | undefined {
  try {
    work();
  } catch (error) {
    if (error instanceof Refusal) return error.code;
    throw error;
  }
  return undefined;
}

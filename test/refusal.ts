import { Refusal } from '../server/refusal';

/** The code with which the server refuses this; nothing when it agrees. */
export function refusal(work: () => unknown): number | undefined {
  try {
    work();
  } catch (error) {
    if (error instanceof Refusal) return error.code;
    throw error;
  }
  return undefined;
}

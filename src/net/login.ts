import type { TextValues } from '../core/phrases';
import { waits } from '../core/waits';

/** The functions of the login that connections need. Its screens set them. */
export const login = {
  /**
   * Logs in again in the background, then connects. Returns to the login if that fails. Must stop when the
   * player leaves the game.
   */
  retry(): void {},
  /** Shows a phrase, and resolves when it has been closed. */
  alert: (_phrase: string, _values?: TextValues): Promise<void> => Promise.resolve(),
  /** Returns to the login scene. */
  leave(): void {},
};

let isLeaving = false;

/**
 * Shows why the game can't continue, then returns to the login scene. Ignored while such an alert
 * is open.
 */
export async function leaveGame(phrase: string, values?: TextValues): Promise<void> {
  if (isLeaving) return;
  isLeaving = true;
  // The waiting indicator would cover the alert.
  waits.clear();
  try {
    await login.alert(phrase, values);
  } finally {
    isLeaving = false;
  }
  login.leave();
}

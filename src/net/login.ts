import { waits } from '../core/waits';

/** The functions of the login that connections need. Its screens set them. */
export const login = {
  /** Logs in again in the background, then connects. Must stop when the player leaves the game. */
  retry(): void {},
  /** Shows a phrase, and resolves when it has been closed. */
  alert: (_phrase: string): Promise<void> => Promise.resolve(),
  /** Returns to the login scene. */
  leave(): void {},
};

let isLeaving = false;

/**
 * Shows why the game can't continue, then returns to the login scene. Ignored while such an alert
 * is open.
 */
export async function leaveGame(phrase: string): Promise<void> {
  if (isLeaving) return;
  isLeaving = true;
  // The waiting indicator would cover the alert.
  waits.clear();
  try {
    await login.alert(phrase);
  } finally {
    isLeaving = false;
  }
  login.leave();
}

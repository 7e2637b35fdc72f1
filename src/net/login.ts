import { waits } from '../core/waits';

/** What the links need of the login and of its screens, which install it. */
export const login = {
  /** Logs in again without a word, and connects. Leaving the game must end it. */
  retry(): void {},
  /** Shows a phrase until it is closed, in whatever way. */
  alert: (_phrase: string): Promise<void> => Promise.resolve(),
  /** Returns to the login scene. */
  leave(): void {},
};

let isLeaving = false;

/** Tells the player why the game can't go on, then returns to the login scene. One such alert at a time. */
export async function leaveGame(phrase: string): Promise<void> {
  if (isLeaving) return;
  isLeaving = true;
  // Nothing may lie over the words.
  waits.clear();
  try {
    await login.alert(phrase);
  } finally {
    isLeaving = false;
  }
  login.leave();
}

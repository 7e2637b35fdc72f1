import type { TextValues } from '../core/phrases';
import { waits } from '../core/waits';

/** Why the player can't enter the game, as a phrase. `code` is the gate's, or `unreachable`. */
export class Failure extends Error {
  static readonly unreachable = -9999;

  constructor(
    readonly phrase: string,
    readonly values?: TextValues,
    readonly code = 0,
  ) {
    super(phrase);
  }

  get isUnreachable(): boolean {
    return this.code === Failure.unreachable;
  }
}

/** The functions of the login that connections need. Its screens set them. */
export const login = {
  /** Logs in again after a lost connection, then connects or calls `link.fail`. */
  retry(): void {},
  /** Ends the connection and all logins. */
  end(): void {},
  /** Shows a phrase, and resolves when it has been closed. */
  alert: (_phrase: string, _values?: TextValues): Promise<void> => Promise.resolve(),
  /** Returns to the login scene. */
  leave(): void {},
};

let isLeaving = false;

/**
 * Ends the game, shows why, then returns to the login scene. Ignored while such an alert is open. A login that
 * begins meanwhile continues.
 */
export async function leaveGame(phrase: string, values?: TextValues): Promise<void> {
  if (isLeaving) return;
  isLeaving = true;
  login.end();
  // The waiting indicator would cover the alert.
  waits.clear();
  try {
    await login.alert(phrase, values);
  } finally {
    isLeaving = false;
  }
  login.leave();
}

/** Shows a failure. Leaves the game if the gate can't be reached. */
export function showFailure({ phrase, values, isUnreachable }: Failure): void {
  if (isUnreachable) void leaveGame(phrase, values);
  else void login.alert(phrase, values);
}

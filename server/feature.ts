import type { Messages, Replies, RequestName, Sendable } from '../src/net/protocol/messages';
import type { Player, PlayerState } from './player';

type Reply<N> = N extends keyof Replies ? Sendable<Replies[N]> : undefined;

/** The server's half of a feature: the default export of a file in `features/`. */
export interface Feature {
  /** The feature's part of a new player's state. It may also give the player items. */
  fresh?: (player: Player) => Partial<PlayerState>;
  /** Runs when a player's day begins, at the latest when the player comes back. */
  newDay?: (player: Player) => void;
  /** Answers by the names of the requests. Call `refuse` before anything has changed. */
  handlers?: { [N in RequestName]?: (player: Player, request: Messages[N]) => Reply<N> };
}

export const feature = (parts: Feature): Feature => parts;

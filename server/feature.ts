import type { Attributes } from '../src/game/attributes';
import type { Messages, Replies, RequestName, Sendable } from '../src/net/protocol/messages';
import type { Person } from './people';
import type { Player, PlayerState } from './player';
import type { Random } from './random';
import type { Deeds, Moments, Shared, World } from './world';

type Reply<N> = N extends keyof Replies ? Sendable<Replies[N]> : undefined;

/**
 * The server side of a feature: the default export of a file in `features/`. The results of `shared`, `person` and
 * `newState` are saved, so they contain only plain data, maps and sets. These functions run again for whatever a
 * world of an older version lacks, and must have no side effects.
 */
export interface Feature {
  /** The feature's part of the state that all players share. */
  shared?: (world: World) => Partial<Shared>;
  /** The feature's data of each player and bot. */
  person?: (person: Person, world: World) => Partial<Person>;
  /** The feature's part of a player's state. */
  newState?: (player: Player) => Partial<PlayerState>;
  /** Runs once per player, when the state above exists: gifts, first heroes. */
  begin?: (player: Player) => void;
  /** Runs once a day per player: at midnight, or at the next login. */
  newDay?: (player: Player) => void;
  /** Simulates what a bot does here in one session. Bots have about five sessions a day. */
  playBot?: (person: Person, world: World, random: Random) => void;
  /** Attributes that the feature adds to a player or bot, such as those of heroes. */
  strength?: (who: Person, world: World) => readonly Attributes[];
  /** Handlers of planned moments. They must check whether the moment still applies. */
  moments?: { [M in keyof Moments]?: (data: Moments[M], world: World) => void };
  /** Runs every day at a time of the server's time zone, such as '20:00'. */
  daily?: Readonly<Record<`${number}:${number}`, (world: World) => void>>;
  /**
   * Listeners for deeds of players and bots, called after the request or moment has succeeded. `all` receives
   * every deed.
   */
  onDeeds?: { [D in keyof Deeds]?: (who: Person, amount: number, world: World) => void } & {
    all?: (who: Person, amount: number, world: World, deed: keyof Deeds) => void;
  };
  /** Request handlers. They must call `refuse` before any change: changes aren't rolled back. */
  handlers?: { [N in RequestName]?: (player: Player, request: Messages[N]) => Reply<N> };
}

export const feature = (parts: Feature): Feature => parts;

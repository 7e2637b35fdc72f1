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
  /** The feature's part of what belongs to nobody alone. */
  shared?: (world: World) => Partial<Shared>;
  /** Its part of everybody, players and others. */
  person?: (person: Person, world: World) => Partial<Person>;
  /** Its part of a player's state. */
  newState?: (player: Player) => Partial<PlayerState>;
  /** Runs once a player, when everything above is there: gifts, first heroes. */
  begin?: (player: Player) => void;
  /** Runs when a player's day begins, at the latest when the player comes back. */
  newDay?: (player: Player) => void;
  /** What the others do here when they play, some five times a day. */
  playBot?: (person: Person, world: World, random: Random) => void;
  /** What its heroes, children or others add to somebody's attributes. */
  strength?: (who: Person, world: World) => readonly Attributes[];
  /** What happens at planned times. It first asks whether it still applies. */
  moments?: { [M in keyof Moments]?: (data: Moments[M], world: World) => void };
  /** What happens every day at a time of the server's zone, such as '20:00'. */
  daily?: Readonly<Record<`${number}:${number}`, (world: World) => void>>;
  /** Deeds of players and others, heard once the request or moment has succeeded. `all` hears every one. */
  onDeeds?: { [D in keyof Deeds]?: (who: Person, amount: number, world: World) => void } & {
    all?: (who: Person, amount: number, world: World, deed: keyof Deeds) => void;
  };
  /** Answers by the names of the requests. Call `refuse` before anything has changed. */
  handlers?: { [N in RequestName]?: (player: Player, request: Messages[N]) => Reply<N> };
}

export const feature = (parts: Feature): Feature => parts;

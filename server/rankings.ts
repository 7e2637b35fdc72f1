import type { GlobalRankObj } from '../src/net/protocol/messages';
import type { Person } from './people';
import type { World } from './world';

/** An entry of a ranking: a player, bot, alliance or server. */
export interface Ranked {
  who: Pick<GlobalRankObj, 'id' | 'name' | 'lv'> & Partial<GlobalRankObj>;
  value: number;
  /** When the value was reached. Of equal values, the earlier one ranks higher. */
  since: number;
  /** Further values for the client, after `value` and `since`. */
  more?: readonly number[];
  /** Replaces `value`, `since` and `more` in the message. */
  data?: readonly number[];
}

export const byPlace = (a: Ranked, b: Ranked): number => b.value - a.value || a.since - b.since;

declare module './feature' {
  interface Feature {
    /** Rankings of a home server by type id. Their entries needn't be sorted. */
    rankings?: Readonly<Record<number, (world: World, serverId: number) => readonly Ranked[]>>;
  }
}

type OfPerson = (person: Person, world: World) => number;

/** Creates a ranking of all players and bots of a home server. */
export const peopleBy =
  (value: OfPerson, since: OfPerson = ({ createdAt }) => createdAt) =>
  (world: World, serverId: number): Ranked[] =>
    [...world.people.values()]
      .filter((person) => person.serverId === serverId)
      .map((person) => ({
        who: {
          id: person.rid,
          name: person.name,
          lv: person.lv,
          title_id: person.titleId,
          server_id: serverId,
        },
        value: value(person, world),
        since: since(person, world),
      }));

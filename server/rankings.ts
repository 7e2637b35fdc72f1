import type { GlobalRankObj } from '../src/net/protocol/messages';
import type { Person } from './people';
import type { World } from './world';

/** One who stands on a ranked list: a player, an alliance or a server. */
export interface Ranked {
  who: Pick<GlobalRankObj, 'id' | 'name' | 'lv'> & Partial<GlobalRankObj>;
  value: number;
  /** When the value was reached: of two with the same, the earlier one stands first. */
  since: number;
  /** What else the list tells, after the value and its time. */
  more?: readonly number[];
  /** What it tells in place of all these. */
  told?: readonly number[];
}

export const byPlace = (a: Ranked, b: Ranked): number => b.value - a.value || a.since - b.since;

declare module './feature' {
  interface Feature {
    /** Ranked lists of a home server by the number of their type, in any order. */
    rankings?: Readonly<Record<number, (world: World, serverId: number) => readonly Ranked[]>>;
  }
}

type OfPerson = (person: Person, world: World) => number;

/** A list of everybody on a home server: by what value, and since when he has it. */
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

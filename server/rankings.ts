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
}

declare module './feature' {
  interface Feature {
    /** Ranked lists by the number of their type, in any order. */
    rankings?: Readonly<Record<number, (world: World) => Iterable<Ranked>>>;
  }
}

/** Somebody of the world on a list. */
export const rankedPerson = (person: Person, value: number, since = person.createdAt): Ranked => ({
  who: { id: person.rid, name: person.name, lv: person.lv, title_id: person.titleId },
  value,
  since,
});

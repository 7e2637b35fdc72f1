/*
 * Stores each person's titles as a map from title id to expiry time in ms, next to the id of the
 * one worn. Apart from a bot's first title, grants go through grantTitle, while titlesOf decides
 * at read time which entries still count, so expired ones stay in the map. Nothing takes off a
 * worn title the moment it runs out: that waits for newDay or, for bots, playBot.
 */
import { day } from '../../../src/core/spans';
import { titles } from '../../../src/features/player/tables';
import { feature } from '../../feature';
import type { Person } from '../../people';
import { Random, seedOf } from '../../random';
import { codes, refuse } from '../../refusal';
import type { World } from '../../world';

declare module '../../people' {
  interface Person {
    /** Expiry times; 0 means never. */
    titles: Map<number, number>;
    /** The title that is worn; 0 means none. */
    titleId: number;
  }
}

declare module '../../world' {
  interface Deeds {
    titles: number;
  }
}

/** Grants a title, or extends one that the player already has. */
export function grantTitle(who: Person, id: number, world: World, times = 1): void {
  const days = (titles.get(id)?.limit_day ?? 0) * times;
  // Extends from the later of now and the current end, so remaining time isn't lost: with 2 days
  // left, a 7-day title ends in 9 days.
  const from = Math.max(world.now, who.titles.get(id) ?? 0);
  who.titles.set(id, days === 0 ? 0 : from + days * day);
  world.did(who, 'titles');
}

/** Excludes expired titles. */
export const titlesOf = (who: Person, world: World): number[] =>
  [...who.titles].filter(([, end]) => end === 0 || end > world.now).map(([id]) => id);

/** Removes the worn title if it has expired. */
function removeExpiredTitle(who: Person, world: World): void {
  if (who.titleId === 0 || titlesOf(who, world).includes(who.titleId)) return;
  who.titleId = 0;
  world.push(who.rid, 'S2C_WEAR_TITLE', { title_id: 0 });
}

/** Titles from boxes, which bots win occasionally. */
const boxTitles = () => titles.with('type', 4);
const winChance = 1 / 60;

export default feature({
  person({ rid }, { players, now }) {
    const random = new Random(seedOf('title', rid));
    // The seed depends only on the rid, so a bot's draws are repeatable. About 60% of bots start
    // without a title.
    if (players.has(rid) || random.next() > 0.4) return { titles: new Map(), titleId: 0 };
    const { title_id, limit_day } = random.pick(boxTitles());
    return { titles: new Map([[title_id, now + random.int(1, limit_day) * day]]), titleId: title_id };
  },
  newDay: ({ person, world }) => removeExpiredTitle(person, world),
  playBot(person, world, random) {
    removeExpiredTitle(person, world);
    if (random.next() > winChance) return;
    const { title_id } = random.pick(boxTitles());
    grantTitle(person, title_id, world);
    person.titleId = title_id;
  },
  profile: (who, world) => ({ title_list: titlesOf(who, world) }),
  commands: {
    title: {
      help: 'title ID             give a title to all players',
      run({ person, world }, id) {
        // Needed because grantTitle would store an unknown id as a title that never expires.
        if (!titles.get(id)) throw new Error(`Unknown title ${id}`);
        grantTitle(person, id, world);
      },
    },
  },
  handlers: {
    C2S_TITLE_INFO: ({ person }) => ({
      titles: [...person.titles].map(([title_id, expire_time]) => ({ title_id, expire_time })),
    }),

    C2S_WEAR_TITLE({ person, world }, { title_id }) {
      // Id 0 skips the ownership check, because it takes the title off.
      if (title_id !== 0 && !titlesOf(person, world).includes(title_id)) refuse(codes.wrongAmount);
      person.titleId = title_id;
      return { title_id };
    },
  },
});

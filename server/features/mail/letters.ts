import { descending, sortBy } from '../../../src/core/sort';
import { day, hour } from '../../../src/core/spans';
import { int, raw, table } from '../../../src/core/table';
import { positionAt } from '../../../src/features/campaign/rules';
import { chapters } from '../../../src/features/campaign/tables';
import { feature } from '../../feature';
import type { Person } from '../../people';
import type { Player } from '../../player';
import { Random, seedOf } from '../../random';
import type { World } from '../../world';
import letters from './letters.json';
import { type Letter, sendMail } from './mail';

type Occasion = (typeof letters)[number]['when'];

declare module '../../player' {
  interface PlayerState {
    post: {
      /** Day of the last letter, by occasion. */
      sent: Map<string, number>;
      /** Last day on which the player was seen. */
      day: number;
    };
    /** Number of letters sent, by occasion. */
    letterCounts: Map<string, number>;
  }
}

declare module '../../world' {
  interface Moments {
    /** Announces the hero of the second day, on the first. */
    tomorrow: { rid: number };
  }
}

/** Occasions for which only one letter is ever sent. */
const uniqueOccasions: readonly string[] = [
  'purchase',
  'share',
  'friend',
  'study',
  'prisoner',
  'banquet',
  'lost',
  'week',
];
const announcementDelay = hour / 4;
const minDaysAway = 3;
const week = 7;

const keysOf = (name: string, id: string, column: string) => table(name, { [id]: int, [column]: raw });
const names = {
  rank: keysOf('cfg_lv', 'lv', 'name'),
  hero: keysOf('cfg_hero', 'hero_id', 'name'),
  beauty: keysOf('cfg_beauty', 'beauty_id', 'name'),
  chapter: keysOf('cfg_chapter', 'id', 'name'),
  title: keysOf('cfg_title', 'title_id', 'name1'),
};
const nameOf = (kind: keyof typeof names, id: number): Letter['values'] => [
  { text: String(names[kind].get(id)?.[kind === 'title' ? 'name1' : 'name'] ?? ''), isKey: true },
];

/** The most recently married child, which may have no name. */
function newlywed({ person }: Player): Letter['values'] {
  const [child] = sortBy(
    person.adults,
    descending(({ marriage_time }) => marriage_time),
  );
  return [child?.name ? { text: child.name } : { text: 'letter_child', isKey: true }];
}

/** Book and skill experience goes to a random hero of the player. */
function lettersFor(player: Player, occasion: string): Letter[] {
  const random = new Random(seedOf('letter', player.rid, player.world.now));
  const heroes = [...player.state.heroes.keys()];
  return letters
    .filter(({ when }) => when === occasion)
    .map(({ title, text, items }) => ({
      title,
      text,
      items: items.map(({ id, num, ...more }) => ({
        id,
        num,
        ...('hero' in more && heroes.length > 0 && { hero: random.pick(heroes) }),
      })),
    }));
}

/** Sends the next letter for an occasion, at most once a day, or only once for some. */
export function sendLetter(player: Player, occasion: Occasion, values: Letter['values'] = []): void {
  const { post, letterCounts } = player.state;
  const { day } = player.world;
  const last = post.sent.get(occasion);
  if (last === day || (last !== undefined && uniqueOccasions.includes(occasion))) return;
  const found = lettersFor(player, occasion);
  const count = letterCounts.get(occasion) ?? 0;
  const letter = found[count % found.length];
  if (!letter) return;
  post.sent.set(occasion, day);
  letterCounts.set(occasion, count + 1);
  sendMail(player, { ...letter, values });
}

/** Returns a listener that sends a letter to the player. Bots get none. */
const after =
  (occasion: Occasion, about: (player: Player) => Letter['values'] = () => []) =>
  ({ rid }: Person, _amount: number, { players }: World): void => {
    const player = players.get(rid);
    if (player) sendLetter(player, occasion, about(player));
  };

const lastOf = (ids: Iterable<number>): number => [...ids].at(-1) ?? 0;

export default feature({
  newState: ({ world }) => ({ post: { sent: new Map(), day: world.day }, letterCounts: new Map() }),
  begin(player) {
    const { rid, world } = player;
    for (const letter of lettersFor(player, 'start')) sendMail(player, letter);
    world.plan(world.now + announcementDelay, 'tomorrow', { rid });
  },
  moments: {
    tomorrow({ rid }, { players }) {
      const player = players.get(rid);
      if (player) sendLetter(player, 'tomorrow');
    },
  },
  newDay(player) {
    const { state, world, person } = player;
    const wasAway = world.day - state.post.day >= minDaysAway;
    state.post.day = world.day;
    sendLetter(player, wasAway ? 'away' : 'midnight');
    if (world.now - person.createdAt >= week * day) sendLetter(player, 'week');
  },
  onDeeds: {
    rank: after('rank', ({ person }) => nameOf('rank', person.lv)),
    heroes: after('vizier', ({ state }) => nameOf('hero', lastOf(state.heroes.keys()))),
    beauties: after('beauty', ({ state }) => nameOf('beauty', lastOf(state.beauties.keys()))),
    births: after('birth'),
    marriages: after('marriage', newlywed),
    titles: after('title', ({ person }) => nameOf('title', lastOf(person.titles.keys()))),
    purchases: after('purchase'),
    cards: after('share'),
    whispers: after('friend'),
    studiesDone: after('study'),
    chapters(who, _, world) {
      const player = world.players.get(who.rid);
      if (!player) return;
      const chapter = positionAt(who.fightsWon - 1).chapterId;
      sendLetter(player, 'chapter', nameOf('chapter', chapter));
      if (chapters.get(chapter)?.prisoner_id) sendLetter(player, 'prisoner');
    },
  },
});

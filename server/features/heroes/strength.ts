import {
  type BeautyBonus,
  beautyPart,
  bookPart,
  bookPowers,
  fightingValue,
  haloPart,
} from '../../../src/features/heroes/rules';
import { heroTemplates } from '../../../src/features/heroes/tables';
import {
  type Attributes,
  type AttributeType,
  attributeNames,
  attributeTypes,
} from '../../../src/game/attributes';
import type { HeroLevel, Person } from '../../people';
import type { World } from '../../world';
import { type OwnedHero, recordOf } from './records';

/** Bonuses from other features, which replace these defaults. */
export const heroBonuses = {
  academyLevel: (_who: Person, _bookId: number, _world: World): number => 0,
  beauty: (_who: Person, _heroId: number, _kind: AttributeType, _world: World): BeautyBonus | undefined =>
    undefined,
};

/** Records of bots' heroes by their list, which is replaced daily. */
const recordCache = new WeakMap<readonly HeroLevel[], readonly OwnedHero[]>();

/** Returns the heroes of a player or bot. */
export function heroesOf(who: Person, world: World): readonly OwnedHero[] {
  const own = world.players.get(who.rid)?.state.heroes;
  if (own) return [...own.values()];
  const { heroes } = who;
  const records = recordCache.get(heroes) ?? heroes.map((hero) => recordOf(hero, heroes));
  recordCache.set(heroes, records);
  return records;
}

/** Returns a hero of a player or bot. */
export function anyHero(who: Person, id: number, world: World): OwnedHero | undefined {
  const own = world.players.get(who.rid)?.state.heroes;
  return own ? own.get(id) : heroesOf(who, world).find(({ hero_id }) => hero_id === id);
}

const booksOf = (hero: OwnedHero, academyLevel: (bookID: number) => number) => {
  const levels = new Map(hero.books.map(({ id, lv }) => [id, lv]));
  const books = heroTemplates.get(hero.hero_id)?.book_id ?? [];
  return bookPowers(books, (id) => (levels.get(id) ?? 1) + academyLevel(id));
};

export function attributesOf(who: Person, hero: OwnedHero, world: World): Attributes {
  const books = booksOf(hero, (id) => heroBonuses.academyLevel(who, id, world));
  const halos = heroTemplates.get(hero.hero_id)?.fetter_id ?? [];
  const attributes = { force: 0, intelligence: 0, politics: 0, charm: 0 };
  for (const kind of attributeTypes) {
    const name = attributeNames[kind];
    const basis = bookPart(books, hero.lv, kind) + (hero.extr_attr?.[name] ?? 0);
    attributes[name] = halos.reduce(
      (sum, id) => sum + haloPart(id, hero.fetter_info[id] ?? 0, kind, basis),
      basis + beautyPart(heroBonuses.beauty(who, hero.hero_id, kind, world), basis),
    );
  }
  return attributes;
}

export function fightingOf(who: Person, hero: OwnedHero, world: World): number {
  const forceBooks = booksOf(hero, () => 0).filter(({ kind }) => kind === 1);
  return fightingValue(forceBooks, hero.lv, attributesOf(who, hero, world).force);
}

/** Sum of stars times level of all books. */
export const aptitudeOf = (who: Person, hero: OwnedHero, world: World): number =>
  booksOf(hero, (id) => heroBonuses.academyLevel(who, id, world)).reduce(
    (sum, { star, level }) => sum + star * level,
    0,
  );

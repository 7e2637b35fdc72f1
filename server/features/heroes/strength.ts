import { type AttributeType, attributeNames } from '../../../src/core/attributes';
import {
  bookPart,
  bookPowers,
  type Favour,
  favourPart,
  fightingValue,
  haloPart,
} from '../../../src/features/heroes/rules';
import { heroTemplates } from '../../../src/features/heroes/tables';
import type { Player } from '../../player';
import type { OwnedHero } from './heroes';

/** What makes a player stronger beside heroes, books and halos. The features put their shares in place. */
export const bonuses = {
  academyLevel: (_player: Player, _bookId: number): number => 0,
  beauty: (_player: Player, _heroId: number, _kind: AttributeType): Favour | undefined => undefined,
  children: (_player: Player, _kind: AttributeType): number => 0,
  marriages: (_player: Player, _kind: AttributeType): number => 0,
};

const booksOf = (hero: OwnedHero, academy: (bookId: number) => number) =>
  bookPowers(
    heroTemplates.get(hero.hero_id)?.book_id ?? [],
    (id) => (hero.books.find((book) => book.id === id)?.lv ?? 1) + academy(id),
  );

/** An attribute of a player's hero. */
export function attributeOf(player: Player, hero: OwnedHero, kind: AttributeType): number {
  const books = booksOf(hero, (id) => bonuses.academyLevel(player, id));
  const basis = bookPart(books, hero.lv, kind) + (hero.extr_attr?.[attributeNames[kind]] ?? 0);
  const halos = heroTemplates.get(hero.hero_id)?.fetter_id ?? [];
  return (
    basis +
    favourPart(bonuses.beauty(player, hero.hero_id, kind), basis) +
    halos.reduce((sum, id) => sum + haloPart(id, hero.fetter_info[id] ?? 0, kind, basis), 0)
  );
}

/** What a hero is worth in a fight. */
export function fightingOf(player: Player, hero: OwnedHero): number {
  const forceBooks = booksOf(hero, () => 0).filter(({ kind }) => kind === 1);
  return fightingValue(forceBooks, hero.lv, attributeOf(player, hero, 1));
}

/** An attribute of the player: force, brains, politics or charm. */
export const strengthOf = (player: Player, kind: AttributeType): number =>
  [...player.state.heroes.values()].reduce(
    (sum, hero) => sum + attributeOf(player, hero, kind),
    bonuses.children(player, kind) + bonuses.marriages(player, kind),
  );

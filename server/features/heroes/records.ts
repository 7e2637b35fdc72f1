import { HaloKind, haloLevel, heroTemplates, peerages } from '../../../src/features/heroes/tables';
import type { UserHero } from '../../../src/net/protocol/messages';
import type { HeroLevel } from '../../people';

export type OwnedHero = Pick<
  UserHero,
  | 'hero_id'
  | 'lv'
  | 'peerage_lv'
  | 'exp'
  | 'book_exp'
  | 'skill_exp'
  | 'skill_lv'
  | 'extr_attr'
  | 'books'
  | 'fetter_info'
>;

export const newHero = (id: number, lv = 1): OwnedHero => ({
  hero_id: id,
  lv,
  peerage_lv: 1,
  exp: 0,
  book_exp: 2000,
  skill_exp: 200,
  skill_lv: [1, 1],
  extr_attr: null,
  books: (heroTemplates.get(id)?.book_id ?? []).map((book) => ({ id: book, lv: 1 })),
  fetter_info: {},
});

/** Returns the levels of a hero's group halos: the number of heroes present from each group. */
export function groupHalos(heroID: number, isThere: (heroID: number) => boolean): Record<number, number> {
  const halos = (heroTemplates.get(heroID)?.fetter_id ?? []).flatMap((id) => haloLevel(id) ?? []);
  return Object.fromEntries(
    halos
      .filter(({ upgrade_type }) => upgrade_type === HaloKind.Group)
      .map(({ fetter_id, hero_id: group }) => [fetter_id, group.filter(isThere).length]),
  );
}

/** Derives the complete record of a bot's hero from its level and rank. */
export function recordOf({ id, lv, peerage }: HeroLevel, court: readonly HeroLevel[]): OwnedHero {
  const hero = newHero(id, lv);
  const studied = Math.min(1 + Math.floor(lv / 4), peerages.get(peerage)?.book_lv_max ?? 1);
  const medicine = lv * lv;
  return {
    ...hero,
    peerage_lv: peerage,
    skill_lv: [1 + Math.floor(lv / 20), 1 + Math.floor(lv / 25)],
    extr_attr: { force: medicine, intelligence: medicine, politics: medicine, charm: medicine },
    books: hero.books.map((book) => ({ ...book, lv: studied })),
    fetter_info: groupHalos(id, (other) => court.some((each) => each.id === other)),
  };
}

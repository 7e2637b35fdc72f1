import type { AttributeType } from '../../game/attributes';
import { bookTemplates, haloLevel } from './tables';

/** A book as far as it strengthens its hero. */
export interface BookPower {
  readonly star: number;
  readonly kind: number;
  /** The hero's level of the book and that of the academy together. */
  readonly level: number;
}

export const bookPowers = (books: readonly number[], levelOf: (bookID: number) => number): BookPower[] =>
  books.flatMap((id) => {
    const book = bookTemplates.get(id);
    return book ? [{ star: book.star, kind: book.type, level: levelOf(id) }] : [];
  });

/** What the books of one kind add to their attribute: tenths, floored once for all of them. */
export function bookPart(books: readonly BookPower[], heroLv: number, kind: AttributeType): number {
  const perStar = heroLv * heroLv + heroLv + 98;
  const stars = books.reduce((sum, book) => sum + (book.kind === kind ? book.star * book.level : 0), 0);
  return Math.floor((stars * perStar) / 10);
}

/** A share of a whole in ten thousandths. */
export const shareOf = (whole: number, tenThousandths: number): number =>
  Math.floor((whole * tenThousandths) / 10_000);

/** What a halo adds to an attribute that is worth so much without halos and beauties. */
export const haloPart = (haloID: number, level: number, kind: AttributeType, basis: number): number =>
  shareOf(basis, haloLevel(haloID, level)?.addAttributeType[kind - 1]?.addPercent ?? 0);

/** How a beauty strengthens an attribute. */
export interface Favour {
  readonly number: number;
  /** In ten thousandths. */
  readonly percent: number;
}

export const favourPart = (favour: Favour | undefined, basis: number): number =>
  favour ? Math.floor(favour.number + (basis * favour.percent) / 10_000) : 0;

/** What a hero is worth in a fight. The academy doesn't count here. */
export const fightingValue = (forceBooks: readonly BookPower[], heroLv: number, force: number): number =>
  5000 * heroLv * forceBooks.reduce((sum, book) => sum + book.level * book.star, 0) + force;

/** Whether a miracle may raise a hero of this level: not close to a cap, nor high up. */
export const allowsMiracle = (heroLv: number, rule: { data1: number; data2: readonly number[] }): boolean =>
  heroLv < rule.data1 && !rule.data2.includes(heroLv);

/** The two skills of a hero, by their place in messages. */
export const SkillType = { Debate: 0, Know: 1 } as const;
export type SkillType = (typeof SkillType)[keyof typeof SkillType];

/** What a book can be raised with, as messages have it. */
export const StudyWay = { Experience: 0, FirstItem: 1, SecondItem: 2 } as const;
export type StudyWay = (typeof StudyWay)[keyof typeof StudyWay];

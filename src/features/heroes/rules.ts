import type { AttributeType } from '../../game/attributes';
import { bookTemplates, haloLevel } from './tables';

/** The part of a book that determines the hero's strength. */
export interface BookPower {
  readonly star: number;
  readonly kind: number;
  /** Sum of the hero's and the academy's level of the book. */
  readonly level: number;
}

export const bookPowers = (books: readonly number[], levelOf: (bookID: number) => number): BookPower[] =>
  books.flatMap((id) => {
    const book = bookTemplates.get(id);
    return book ? [{ star: book.star, kind: book.type, level: levelOf(id) }] : [];
  });

/** Returns what books of a kind add to their attribute, rounded down once for all of them. */
export function bookPart(books: readonly BookPower[], heroLv: number, kind: AttributeType): number {
  const perStar = heroLv * heroLv + heroLv + 98;
  const stars = books.reduce((sum, book) => sum + (book.kind === kind ? book.star * book.level : 0), 0);
  return Math.floor((stars * perStar) / 10);
}

/** Returns a share in ten thousandths, rounded down. */
export const shareOf = (whole: number, tenThousandths: number): number =>
  Math.floor((whole * tenThousandths) / 10_000);

/** Returns what a halo adds to an attribute. `basis` excludes halos and beauties. */
export const haloPart = (haloID: number, level: number, kind: AttributeType, basis: number): number =>
  shareOf(basis, haloLevel(haloID, level)?.addAttributeType[kind - 1]?.addPercent ?? 0);

/** Bonus of a beauty for an attribute. */
export interface BeautyBonus {
  readonly number: number;
  /** In ten thousandths. */
  readonly percent: number;
}

export const beautyPart = (bonus: BeautyBonus | undefined, basis: number): number =>
  bonus ? Math.floor(bonus.number + (basis * bonus.percent) / 10_000) : 0;

/** Returns a hero's value in fights. The books' levels exclude the academy. */
export const fightingValue = (forceBooks: readonly BookPower[], heroLv: number, force: number): number =>
  5000 * heroLv * forceBooks.reduce((sum, book) => sum + book.level * book.star, 0) + force;

/** Miracles are excluded shortly before a level cap and at high levels. */
export const allowsMiracle = (heroLv: number, rule: { data1: number; data2: readonly number[] }): boolean =>
  heroLv < rule.data1 && !rule.data2.includes(heroLv);

/** The two skills of a hero, by their index in messages. */
export const SkillType = { Debate: 0, Know: 1 } as const;
export type SkillType = (typeof SkillType)[keyof typeof SkillType];

/** Ways to raise a book, as sent in messages. */
export const StudyWay = { Experience: 0, FirstItem: 1, SecondItem: 2 } as const;
export type StudyWay = (typeof StudyWay)[keyof typeof StudyWay];

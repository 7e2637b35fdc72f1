/** The four attributes of a hero. */
export const AttributeType = { force: 1, brains: 2, politics: 3, charm: 4 } as const;
export type AttributeType = (typeof AttributeType)[keyof typeof AttributeType];
export const attributeTypes: readonly AttributeType[] = [1, 2, 3, 4];

/** A book as far as it strengthens its hero. */
export interface BookPower {
  star: number;
  kind: number;
  /** The hero's level of the book and that of the academy together. */
  level: number;
}

/** What a book gives, in tenths: the parts of all books are floored together. */
export const bookTenths = ({ star, level }: BookPower, heroLv: number): number =>
  star * level * (heroLv * heroLv + heroLv + 98);

/** What the books of one kind add to their attribute. */
export const bookPart = (books: readonly BookPower[], heroLv: number, kind: AttributeType): number =>
  Math.floor(
    books.filter((book) => book.kind === kind).reduce((sum, book) => sum + bookTenths(book, heroLv), 0) / 10,
  );

/** A share of a whole in hundredths of a percent. */
export const shareOf = (whole: number, tenThousandths: number): number =>
  Math.floor((whole * tenThousandths) / 10_000);

/** What a hero is worth in a fight. The academy doesn't count here. */
export const fightingValue = (forceBooks: readonly BookPower[], heroLv: number, force: number): number =>
  5000 * heroLv * forceBooks.reduce((sum, book) => sum + book.level * book.star, 0) + force;

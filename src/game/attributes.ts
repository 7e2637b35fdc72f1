import { attributeIcon, bookItemPath } from './paths';

/** Attributes of heroes, children and players. */
export const AttributeType = { force: 1, brains: 2, politics: 3, charm: 4 } as const;
export type AttributeType = (typeof AttributeType)[keyof typeof AttributeType];
export const attributeTypes: readonly AttributeType[] = [1, 2, 3, 4];

/** Names in messages and phrases. */
export const attributeNames = { 1: 'force', 2: 'intelligence', 3: 'politics', 4: 'charm' } as const;

/** A value for each attribute, under its name in messages. */
export type Attributes = Record<(typeof attributeNames)[AttributeType], number>;

const lookOf = (type: AttributeType) => ({
  phrase: `attribute_${attributeNames[type]}`,
  icon: attributeIcon(type),
  iconOnLacquer: attributeIcon(type, true),
  book: bookItemPath(type),
});

/** Phrase and icons of each attribute. */
export const attributeLooks: Record<AttributeType, ReturnType<typeof lookOf>> = {
  1: lookOf(1),
  2: lookOf(2),
  3: lookOf(3),
  4: lookOf(4),
};

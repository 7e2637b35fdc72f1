/*
 * Turns the attribute and the size of a matter into picture paths and phrase ids.
 */
import { type AttributeType, attributeNames } from '../../../game/attributes';

/**
 * Ordered by kind, which counts from 1: kind 1 takes the first entry and kind 5, the sum, the
 * last.
 */
const signs = ['biaoqian_w', 'biaoqian_z', 'biaoqian_zz', 'biaoqian', 'biaoqian_t'];

export const kindFlag = (kind: number): string => `image/vamdo/cabinet/cabinet.plist/${signs[kind - 1]}`;

/**
 * Kind 5 isn't an `AttributeType`, so it becomes `total`.
 */
const nameOf = (kind: number): string => attributeNames[kind as AttributeType] ?? 'total';

/** Phrase ids for the attribute of a matter: full, short, or as a sum. */
export const kindName = (kind: number): string => `attribute_${nameOf(kind)}`;
export const kindShortName = (kind: number): string => `attribute_short_${nameOf(kind)}`;
export const kindSumName = (kind: number): string => `attribute_all_${nameOf(kind)}`;

/** By `event_type`. */
export const sizes: Record<number, { name: string; frame: string }> = {
  1: { name: 'cabinet_9', frame: 'skin/frame-6' },
  2: { name: 'cabinet_8', frame: 'skin/frame-5' },
  3: { name: 'cabinet_7', frame: 'skin/frame-4' },
};

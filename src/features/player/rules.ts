/*
 * Turns the bare numbers in the server's reply to an item use into a result with named gains, box
 * contents or alliance wealth. The item's `use_type` decides how `readUse` cuts up the numbers,
 * and `gainsByKind` gives their attribute numbers a name. The helpers at the end recognise titles
 * by id and count how often materials suffice.
 */
import type { GainName } from '../../game/gains';
import { type ItemInfo, itemInfo } from '../../game/items';
import type { Gain } from './tables';

export const UseType = {
  Special: 0,
  Hero: 1,
  Beauty: 2,
  AllHeroes: 3,
  AllBeauties: 4,
  Alliance: 5,
  Box: 6,
  Rename: 7,
  Figure: 8,
  HeroCard: 10,
} as const;

interface TargetGain extends Gain {
  /** Id of a hero or a beauty. */
  readonly target: number;
}

export interface UseResult {
  readonly itemID: number;
  readonly count: number;
  readonly gains: readonly TargetGain[];
  /** Contents of a box, including titles. */
  readonly items: readonly ItemInfo[];
  /** Wealth for the alliance. */
  readonly wealth: number;
}

interface Used {
  readonly item_id: number;
  readonly use_type: number;
  readonly hero_random: number;
  readonly gains: readonly Gain[];
}

/** Attribute numbers in replies, by use type. */
const gainsByKind: Record<number, Readonly<Record<number, GainName>>> = {
  [UseType.Hero]: { 1: 'force', 2: 'brains', 3: 'politics', 4: 'charm' },
  [UseType.AllHeroes]: { 3: 'bookExp', 4: 'skillExp' },
  [UseType.AllBeauties]: { 1: 'intimacy', 2: 'beautyCharm' },
};

/**
 * An incomplete group at the end is dropped: 7 numbers in groups of 3 give 2 groups.
 */
const groupsOf = (numbers: readonly number[], size: number): number[][] =>
  Array.from({ length: Math.floor(numbers.length / size) }, (_, at) =>
    numbers.slice(at * size, (at + 1) * size),
  );

/** Parses the reply to a use. The meaning of its numbers depends on the item. */
export function readUse(item: Used, count: number, numbers: readonly number[]): UseResult {
  const { use_type, hero_random } = item;
  const [first = 0, ...rest] = numbers;
  // Gives a list so that `flatMap` can leave out unknown attribute numbers and amounts of 0.
  const named = (target: number, kind: number, amount: number): TargetGain[] => {
    const gain = gainsByKind[use_type]?.[kind];
    return gain && amount ? [{ target, gain, amount }] : [];
  };
  const result = { itemID: item.item_id, count, gains: [], items: [], wealth: 0 };
  switch (use_type) {
    case UseType.Hero:
    // With a drawn attribute, pairs follow the target: 900001, 1, 30, 2, 20 means 30 force and 20
    // brains. Otherwise the reply only names the target, and the gains come from the item table:
    // 50 force × 3 items = 150.
    case UseType.Beauty:
      return {
        ...result,
        gains: hero_random
          ? groupsOf(rest, 2).flatMap(([kind = 0, amount = 0]) => named(first, kind, amount))
          : item.gains.map(({ gain, amount }) => ({ target: first, gain, amount: amount * count })),
      };
    case UseType.AllHeroes:
    // Each target has three numbers of its own, so the first number isn't split off here.
    case UseType.AllBeauties:
      return {
        ...result,
        gains: groupsOf(numbers, 3).flatMap(([target = 0, kind = 0, amount = 0]) =>
          named(target, kind, amount),
        ),
      };
    case UseType.Alliance:
      return { ...result, wealth: first };
    case UseType.Box:
      return {
        ...result,
        items: groupsOf(numbers, 2).map(([id = 0, amount]) => itemInfo(id, amount)),
      };
    // Other uses still report item and count, with nothing gained.
    default:
      return result;
  }
}

/**
 * Names such as 'money' become NaN, which fails both comparisons.
 */
export const isTitle = (id: number | string): boolean => Number(id) >= 103_000 && Number(id) <= 103_999;

/** How many times the materials suffice. */
export const timesPossible = (
  materials: readonly ItemInfo[],
  held: (id: ItemInfo['id']) => number,
): number =>
  materials.length === 0
    ? 0
    : Math.max(0, Math.min(...materials.map(({ id, amount }) => Math.floor(held(id) / amount))));

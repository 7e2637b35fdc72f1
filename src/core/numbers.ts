import { briefly } from '../engine/text/briefly';
import { language } from './language';

interface Unit {
  sign: string;
  worth: number;
  /** The smallest values that use this unit, for resources and for items. */
  from: number;
  itemsFrom: number;
}

const chinese: readonly Unit[] = [
  { sign: '亿', worth: 1e8, from: 1e8, itemsFrom: 1e10 },
  { sign: '万', worth: 1e4, from: 1e4, itemsFrom: 1e6 },
];
const western: readonly Unit[] = [
  { sign: 'B', worth: 1e9, from: 1e9, itemsFrom: 1e9 },
  { sign: 'M', worth: 1e6, from: 1e6, itemsFrom: 1e6 },
  { sign: 'K', worth: 1e3, from: 1e4, itemsFrom: Number.POSITIVE_INFINITY },
];
/** Units of short numbers, largest first. */
export const units = (): readonly Unit[] => (language.folder === 'zh' ? chinese : western);

/** Rounds down to three decimals. */
const cut = (value: number, { worth }: Unit): number => Math.floor(value / (worth / 1000)) / 1000;

const withPoint = (value: number): string => (Number.isInteger(value) ? `${value}.0` : String(value));

/** Abbreviates a number: 12345 becomes 1.234万 in Chinese and 12.345K in other languages. */
export function formatResourceNum(value: number): string {
  const unit = units().find(({ from }) => value >= from);
  return unit ? withPoint(cut(value, unit)) + unit.sign : String(value);
}

/** The same with at most four digits, for narrow places: 9999万. */
export const formatBriefly = (value: number): string => briefly(formatResourceNum(value));

/** A reward's amount, abbreviated from 10,000. */
export const formatRewardResourceNum = (value: number): string =>
  formatResourceNum(value < 10_000 ? Math.floor(value) : value);

/** An item's amount, abbreviated from a million. */
export function formatItemNum(value: number): string {
  const unit = units().find(({ itemsFrom }) => value >= itemsFrom);
  return unit ? cut(value, unit).toFixed(3) + unit.sign : String(Math.floor(value));
}

const romans: [number, string][] = [
  [1000, 'M'],
  [900, 'CM'],
  [500, 'D'],
  [400, 'CD'],
  [100, 'C'],
  [90, 'XC'],
  [50, 'L'],
  [40, 'XL'],
  [10, 'X'],
  [9, 'IX'],
  [5, 'V'],
  [4, 'IV'],
  [1, 'I'],
];

export function intToRome(value: number): string {
  let rest = value;
  let text = '';
  for (const [worth, letters] of romans) {
    text += letters.repeat(Math.floor(rest / worth));
    rest %= worth;
  }
  return text;
}

/** A price that grows by a factor such as 1.4 each time. Calculated in integers and rounded down once. */
export function grownPrice(price: number, rate: number, times: number): number {
  const decimals = String(rate).split('.')[1]?.length ?? 0;
  const scale = 10n ** BigInt(decimals);
  const factor = BigInt(Math.round(rate * 10 ** decimals));
  return Number((BigInt(price) * factor ** BigInt(times)) / scale ** BigInt(times));
}

/** Total of several purchases with rising prices; `at(3)` is the price after three purchases. */
export function priceOfSeveral(bought: number, count: number, at: (bought: number) => number): number {
  let sum = 0;
  for (let next = bought; next < bought + count; next++) sum += at(next);
  return sum;
}

/** Parses a player's or room's id, limited to the largest number that can be sent. */
export const typedNumber = (text: string): number =>
  Math.max(0, Math.min(Number.parseInt(text, 10), 2 ** 31 - 1));

import { afterEach, expect, it } from 'vitest';
import { language } from './language';
import {
  formatBriefly,
  formatItemNum,
  formatResourceNum,
  formatRewardResourceNum,
  grownPrice,
  intToRome,
  priceOfSeveral,
} from './numbers';
import { descending, sortBy } from './sort';
import { getCharLength, getStringLenth, sanitizeLine } from './texts';

afterEach(() => language.choose('zh_CN'));

it.each([
  [12.5, '12.5', '12', '12'],
  [9999, '9999', '9999', '9999'],
  [10_000, '1.0万', '1.0万', '10000'],
  [12_345, '1.234万', '1.234万', '12345'],
  [1_000_000, '100.0万', '100.0万', '100.000万'],
  [99_999_999, '9999.999万', '9999.999万', '9999.999万'],
  [123_456_789, '1.234亿', '1.234亿', '12345.678万'],
  [10_000_000_000, '100.0亿', '100.0亿', '100.000亿'],
])('formats %d as the resource %s, the reward %s and the item %s', (value, resource, reward, item) => {
  expect([formatResourceNum(value), formatRewardResourceNum(value), formatItemNum(value)]).toEqual([
    resource,
    reward,
    item,
  ]);
});

it.each([
  [9999, '9999'],
  [500_000, '50.0万'],
  [1_234_567, '123.4万'],
  [99_999_999, '9999万'],
  [9_876_543_210, '98.76亿'],
])('abbreviates %s to %s', (value, text) => {
  expect(formatBriefly(value)).toBe(text);
});

it.each([
  [9999, '9999', '9999', '9999'],
  [12_345, '12.345K', '12.34K', '12345'],
  [1_284_999, '1.284M', '1.284M', '1.284M'],
  [999_999_999, '999.999M', '999.9M', '999.999M'],
  [2_500_000_000, '2.5B', '2.5B', '2.500B'],
])('formats %d in other languages than Chinese', (value, resource, brief, item) => {
  language.choose('ar_SD');
  expect([formatResourceNum(value), formatBriefly(value), formatItemNum(value)]).toEqual([
    resource,
    brief,
    item,
  ]);
});

it.each([
  [14, 'XIV'],
  [1994, 'MCMXCIV'],
  [4000, 'MMMM'],
  [0, ''],
])('formats %i as %j in Roman numerals', (value, text) => {
  expect(intToRome(value)).toBe(text);
});

it('calculates rising prices without rounding errors', () => {
  const prices = (price: number, rate: number) =>
    [0, 1, 2, 3, 4, 5].map((times) => grownPrice(price, rate, times));
  expect(prices(100, 1.4)).toEqual([100, 140, 196, 274, 384, 537]);
  expect(prices(200, 1.2)).toEqual([200, 240, 288, 345, 414, 497]);
  expect(priceOfSeveral(1, 3, (bought) => grownPrice(100, 1.4, bought))).toBe(140 + 196 + 274);
});

it.each([
  ['from an Arabic sentence', '\u2068نور\u200f\u2069', 'نور'],
  ['with a letter that takes no room', 'L\u200bi\ufeff', 'Li'],
  ['turned around', '\u202eiL', 'iL'],
  ['with a blank that looks like any other', 'Li\u00a0Bai', 'Li Bai'],
  ['with an accent of its own', 'Rene\u0301', 'René'],
])('sanitizes a name %s', (_, wish, name) => expect(sanitizeLine(wish)).toBe(name));

it('counts Chinese characters as several letters', () => {
  expect([getCharLength('李a'), getStringLenth('李a')]).toEqual([3, 4]);
});

it('sorts by several keys, and keeps the order of equal items', () => {
  const heroes = [
    { id: 1, level: 5, isNew: false },
    { id: 2, level: 9, isNew: false },
    { id: 3, level: 5, isNew: true },
    { id: 4, level: 5, isNew: false },
  ];
  const sorted = sortBy(
    heroes,
    descending((hero) => hero.level),
    (hero) => hero.isNew,
  );
  expect(sorted.map((hero) => hero.id)).toEqual([2, 1, 4, 3]);
});

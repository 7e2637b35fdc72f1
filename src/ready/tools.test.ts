/*
 * Checks number parsing by locale and the shortening of strings, including wide characters and an
 * emoji.
 */
import { afterEach, expect, it } from 'vitest';
import { language } from '../core/language';
import { analyseNumberFormat, getStringBreviary } from './tools';

afterEach(() => language.choose('zh_CN'));

it.each([
  ['zh_CN', '1.234万', 12_340],
  ['zh_CN', '2.3亿', 230_000_000],
  ['zh_CN', ' 1,234 ', 1234],
  ['zh_CN', '', 0],
  ['zh_CN', 'none', 0],
  ['ar_SD', '12.345K', 12_345],
  ['ar_SD', '1.284M', 1_284_000],
] as const)('parses for %s: %j is %d', (locale, text, value) => {
  language.choose(locale);
  expect(analyseNumberFormat(text)).toBe(value);
});

// In these cases the kept text fits eight columns if a Chinese character counts as two; the emoji
// would exceed them, so it is dropped whole.
it.each([
  ['abcdefghijkl', 'abcdefgh...'],
  ['天下太平乐', '天下太平...'],
  ['天下太平', '天下太平'],
  ['abcdefg😀hij', 'abcdefg...'],
])('shortens %s to %s', (text, cut) => expect(getStringBreviary(text)).toBe(cut));

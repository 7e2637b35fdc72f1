import { afterEach, expect, test } from 'vitest';
import { language } from './language';
import { hasPhrase, phrase, setPhrases } from './phrases';
import { setTables } from './table';

afterEach(() => language.choose('zh_CN'));

test.each([
  ['en_US', ['Wen!', 25], 'Wen!: 25 points'],
  ['en_US', ['شيخ', 25], '\u2068شيخ\u2069: 25 points'],
  ['ar_SD', ['شيخ', 25], 'شيخ: 25 نقطة'],
  ['ar_SD', ['[VIP] Wen', 25], '\u2068[VIP] Wen\u2069: 25 نقطة'],
  ['ar_SD', ['شيخ', '18.7K'], 'شيخ: 18.7K نقطة'],
  ['ar_SD', ['شيخ', 'Lv17'], 'شيخ: Lv17 نقطة'],
] as const)('%s: isolates a name in the other text direction', (locale, values, text) => {
  setPhrases({ score: { zh: '{0}：{1}分', en: '{0}: {1} points', ar: '{0}: {1} نقطة' } });
  language.choose(locale);
  expect(phrase('score', values)).toBe(text);
});

test.each(['constructor', '__proto__', 'toString'])('finds no phrase for %s', (text) => {
  setPhrases({ score: { zh: `{${text}}`, en: `{${text}}`, ar: `{${text}}` } });
  setTables({ cfg_characters1: { TITLES: [], RECORDS: [[1, 'cn', 'lan_a', 'a']] } });
  expect([hasPhrase(text), phrase(text), phrase('score', {})]).toEqual([false, text, `{${text}}`]);
});

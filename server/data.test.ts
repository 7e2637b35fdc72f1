/*
 * Checks that the texts which the game data refers to by key exist: those of the heroes in three
 * languages, and the phrases of the letters.
 */
import { expect, it } from 'vitest';
import { bundles } from './data';
import letters from './features/mail/letters.json';

it('has all texts of the heroes in each language', () => {
  const { cfg_characters1: texts, cfg_hero: heroes, cfg_hero_peerage: ranks } = bundles.tables();
  const known = new Set(texts!.RECORDS.map(([, language, key]) => `${language} ${key}`));
  const keys = [heroes, ranks].flatMap((table) =>
    table!.RECORDS.flat().filter((cell) => /^lan_/.test(`${cell}`)),
  );
  const missing = keys.flatMap((key) => ['cn', 'en', 'ar'].map((language) => `${language} ${key}`));
  // A fixed count of 529 cells shows that the pattern still finds the keys. With none found, the
  // next check would pass.
  expect(keys.length).toBe(58 * 9 + 7);
  expect(missing.filter((text) => !known.has(text))).toEqual([]);
});

it('has the phrases of all letters', () => {
  const phrases = bundles.phrases();
  const keys = letters
    .flatMap(({ title, text }) => [title, text])
    .filter((words) => typeof words === 'string');
  expect(keys.length).toBeGreaterThan(0);
  expect(keys.filter((key) => !phrases[key])).toEqual([]);
});

import { afterEach, expect, it } from 'vitest';
import { setTables } from './table';
import { checkWord, filterWord } from './words';

const enter = (anywhere: string[], phrases: string[]) => {
  const list = (words: string[]) => ({ TITLES: ['word'], RECORDS: words.map((word) => [word]) });
  setTables({ shieldcn: list(anywhere), shield: list(phrases) });
};
afterEach(() => setTables({}));

it.each([
  [['ab', 'abc', 'b', 'cd'], [], 'abcd abx xab zabcdz', '***d **x x** z***dz'],
  [['abc', 'b'], [], 'ab AB', 'a* AB'],
  [['a*', '(', '.'], [], 'a* aa (x. ', '** aa *x* '],
  [[], ['aa bb'], 'aa bb cc', '***** cc'],
  [[], ['aa bb'], 'xaa bb aa  bb aa bbx', 'xaa bb aa  bb aa bbx'],
  [[], ['aa', 'aa bb'], 'baa aa aa bb aa', 'baa ** ***** **'],
  [['b'], ['aa bb'], 'aa bb', 'aa **'],
  [[], [], 'aa', 'aa'],
])('with %j anywhere and %j as words, filters %j to %j', (anywhere, phrases, text, shown) => {
  enter(anywhere, phrases);
  expect([filterWord(text), checkWord(text), checkWord('')]).toEqual([shown, shown !== text, false]);
});

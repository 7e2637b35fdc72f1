import { int, raw, table } from '../../../src/core/table';
import type { Language } from '../../names';
import heard from './hear.json';
import talk from './talk.json';

export type Topic = keyof typeof talk;

/** Values for the placeholders of a line. */
export interface Named {
  name?: string;
  lv?: number;
  hero?: number;
  item?: number;
  /** An invitation code. */
  code?: string;
}

const texts = table('cfg_characters1', { id: int, lan: raw, key_name: raw, content: raw });
const ranks = table('cfg_lv', { lv: int, name: raw });
const heroes = table('cfg_hero', { hero_id: int, name: raw });
const items = table('cfg_item', { item_id: int, name: raw });

const textOf = (key: string | undefined, language: Language): string | undefined =>
  texts.with('key_name', key ?? '').find(({ lan }) => lan === language)?.content;

/** A name in the other writing direction would reorder the words around it. */
const hasSameDirection = (name: string, language: Language): boolean =>
  (languageOfText(name) === 'ar') === (language === 'ar');

/** Returns the placeholders' values in the language of the line, which may differ from the server's. */
function namesIn(
  language: Language,
  { name, lv, hero, item, code }: Named,
): Record<string, string | undefined> {
  return {
    name: name && hasSameDirection(name, language) ? name : undefined,
    code,
    lv: lv === undefined ? undefined : textOf(ranks.get(lv)?.name, language),
    hero: hero === undefined ? undefined : textOf(heroes.get(hero)?.name, language),
    item: item === undefined ? undefined : textOf(items.get(item)?.name, language),
  };
}

/** Returns all lines on a topic whose placeholders have values. */
export function linesAbout(topic: Topic, language: Language, named: Named): string[] {
  const names = namesIn(language, named);
  const holders = /\{(\w+)\}/g;
  return talk[topic][language]
    .filter((line) => [...line.matchAll(holders)].every(([, name = '']) => names[name] !== undefined))
    .map((line) => line.replace(holders, (_, name) => names[name]!));
}

export function languageOfText(text: string): Language | undefined {
  if (/\p{Script=Arabic}/u.test(text)) return 'ar';
  if (/\p{Script=Han}/u.test(text)) return 'cn';
  return /\p{Script=Latin}/u.test(text) ? 'en' : undefined;
}

/** Arabic adds letters before and after a word, so only words up to this length must be whole. */
const maxWholeLength = 3;

function containsWord(text: string, word: string): boolean {
  const mustBeWhole =
    /^[\p{Script=Latin} -]+$/u.test(word) || (/\p{L}/u.test(word) && word.length <= maxWholeLength);
  if (!mustBeWhole || /\p{Script=Han}/u.test(word)) return text.includes(word);
  return ` ${text.replace(/[^\p{L}]+/gu, ' ')} `.includes(` ${word.replace(/-/g, ' ')} `);
}

const topics = Object.entries(heard);
const questionAt = topics.findIndex(([topic]) => topic === 'question');

/** Returns the topics of an answer: first the polite one, then the one of the question. */
export function answerTopics(text: string, language: Language): Topic[] {
  const low = text.toLowerCase();
  const isHeard = ([, words]: (typeof topics)[number]) =>
    words[language].some((word) => containsWord(low, word));
  const polite = topics.slice(0, questionAt).find(isHeard);
  const isQuestion = polite?.[0] !== 'alliance' && isHeard(topics[questionAt]!);
  const asked = isQuestion && (topics.slice(questionAt + 1).find(isHeard) ?? topics[questionAt]);
  return [polite, asked].flatMap((topic) => (topic ? [`answer_${topic[0]}` as Topic] : []));
}

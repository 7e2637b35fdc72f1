import { plainText, type Run, readMarkup } from '../engine/text/markup';
import { type LanguageFolder, language } from './language';
import { dataText } from './table';

/** One phrase in the languages of the game, as far as they are here. */
export type Phrase = Partial<Record<LanguageFolder, string>>;
/** What the place holders of a phrase stand for, by position or by name. */
export type TextValues = readonly (string | number)[] | Readonly<Record<string, string | number>>;
/** What a label is to say. */
export type Text = readonly [phrase: string, values?: TextValues];

type Kind = (value: string) => string | undefined;

const table = new Map<string, Phrase>();
const kinds = new Map<string, Kind>();

export function setPhrases(phrases: Record<string, Phrase>): void {
  table.clear();
  addPhrases(phrases);
}

/** Takes phrases in one more language. */
export function addPhrases(phrases: Record<string, Phrase>): void {
  for (const [key, phrase] of Object.entries(phrases)) table.set(key, { ...table.get(key), ...phrase });
}

/** Teaches place holders a kind: `{0,,hero}` shows the name of the hero with that id. */
export function addTextKind(name: string, show: Kind): void {
  kinds.set(name, show);
}

export const hasPhrase = (key: string): boolean => table.has(key);

/** Servers also send keys of the tables' texts. */
const template = (key: string): string => table.get(key)?.[language.folder] || dataText(key);

const fromRight = /[\u0590-\u08ff]/;
/** Such as 12.3K, which is read together with a sign before it. */
const shortNumber = /^[\d.]+[A-Z]$/;

/** Keeps a name that is written in the other direction from drawing the words around it along. */
const isolated = (text: string): string =>
  (language.readsFromRight ? /[a-z\u3400-\u9fff]/i : fromRight).test(text) && !shortNumber.test(text)
    ? `\u2068${text}\u2069`
    : text;

/** The value of a place holder {name,style,kind}. */
function fill(holder: string, values: TextValues): string | Run | undefined {
  const [name = '', style = '', kind = ''] = holder.split(',');
  if (!Object.hasOwn(values, name)) return undefined;
  const value = (values as Record<string, string | number>)[name];
  const text = isolated(kinds.get(kind)?.(String(value)) ?? String(value));
  const color = new URLSearchParams(style.replace(/^.*\?/, '')).get('color');
  return color ? { text, color: color.startsWith('#') ? color : `#${color}` } : text;
}

/** A phrase as styled text: its own tags count, those in the values are plain letters. */
export const phraseRuns = (key: string, values: TextValues = []): Run[] =>
  readMarkup(template(key), (holder) => fill(holder, values));

/** A phrase as plain text. */
export const phrase = (key: string, values?: TextValues): string => plainText(phraseRuns(key, values));

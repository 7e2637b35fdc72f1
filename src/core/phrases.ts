import { plainText, type Run, readMarkup } from '../engine/text/markup';
import { type LanguageFolder, language } from './language';
import { dataText } from './table';

/** A phrase by language, as far as loaded. */
export type Phrase = Partial<Record<LanguageFolder, string>>;
/** Values for placeholders, by position or by name. */
export type TextValues = readonly (string | number)[] | Readonly<Record<string, string | number>>;
/** A phrase with its values. */
export type Text = readonly [phrase: string, values?: TextValues];

type Kind = (value: string) => string | undefined;

const table = new Map<string, Phrase>();
const kinds = new Map<string, Kind>();

export function setPhrases(phrases: Record<string, Phrase>): void {
  table.clear();
  addPhrases(phrases);
}

/** Adds the phrases of a language. */
export function addPhrases(phrases: Record<string, Phrase>): void {
  for (const [key, phrase] of Object.entries(phrases)) table.set(key, { ...table.get(key), ...phrase });
}

/** Registers a placeholder kind: `{0,,hero}` shows the name of the hero with that id. */
export function addTextKind(name: string, show: Kind): void {
  kinds.set(name, show);
}

export const hasPhrase = (key: string): boolean => table.has(key);

/** Servers also send keys of table texts. */
const template = (key: string): string => table.get(key)?.[language.folder] || dataText(key);

const fromRight = /[\u0590-\u08ff]/;
/** Such as 12.3K or Lv17, which keep their places next to a sign. */
const shortNumber = /^(?:Lv)?[\d.]+[A-Z]?$/;

/** Isolates a name in the other text direction, so that it doesn't reorder the words around it. */
const isolate = (text: string): string =>
  (language.isRtl ? /[a-z\u3400-\u9fff]/i : fromRight).test(text) && !shortNumber.test(text)
    ? `\u2068${text}\u2069`
    : text;

/** Resolves a placeholder {name,style,kind}. */
function fill(holder: string, values: TextValues): string | Run | undefined {
  const [name = '', style = '', kind = ''] = holder.split(',');
  if (!Object.hasOwn(values, name)) return undefined;
  const value = (values as Record<string, string | number>)[name];
  const text = isolate(kinds.get(kind)?.(String(value)) ?? String(value));
  const color = new URLSearchParams(style.replace(/^.*\?/, '')).get('color');
  return color ? { text, color: color.startsWith('#') ? color : `#${color}` } : text;
}

/** A phrase as styled text. Tags in values are shown as text. */
export const phraseRuns = (key: string, values: TextValues = []): Run[] =>
  readMarkup(template(key), (holder) => fill(holder, values));

/** A phrase as plain text. */
export const phrase = (key: string, values?: TextValues): string => plainText(phraseRuns(key, values));

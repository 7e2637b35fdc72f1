// Finds faults in tables and texts: missing columns, phrases and translations.
import { readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';

const data = resolve(import.meta.dirname, '../data');
const readJson = (path) => JSON.parse(readFileSync(path, 'utf8'));

/**
 * A table is one file, or a folder whose files each hold a part of the rows. Only the first part's
 * titles are kept, so all parts need the same columns in the same order.
 */
const tables = new Map(
  readdirSync(resolve(data, 'vamdocfg'), { withFileTypes: true }).map((entry) => {
    const path = resolve(data, 'vamdocfg', entry.name);
    const parts = entry.isDirectory() ? readdirSync(path).map((name) => resolve(path, name)) : [path];
    const [first, ...others] = parts.map(readJson);
    const RECORDS = [first, ...others].flatMap((part) => part.RECORDS);
    return [entry.name.replace(/\.json$/, ''), { TITLES: first.TITLES, RECORDS }];
  }),
);

/**
 * The raw text is kept because `JSON.parse` silently drops all but the last of several equal keys,
 * which would hide duplicates within a file.
 */
const phraseFiles = readdirSync(resolve(data, 'phrases')).map((name) => [
  name,
  readFileSync(resolve(data, 'phrases', name), 'utf8'),
]);
export const phrases = Object.assign({}, ...phraseFiles.map(([, text]) => JSON.parse(text)));

/** Finds phrases that are defined twice, in one file or in several. */
function duplicatePhrases() {
  const filesByKey = new Map();
  return phraseFiles.flatMap(([name, text]) =>
    [...text.matchAll(/"(\w+)": \{/g)].flatMap(([, key]) => {
      const other = filesByKey.get(key);
      // Remembers the latest file, so a key in files a, b and c is reported twice: for a and b,
      // then for b and c.
      filesByKey.set(key, name);
      return other ? [`duplicate phrase ${key} in ${other} and ${name}`] : [];
    }),
  );
}

const isOfTexts = (name) => /^cfg_characters\d+$/.test(name);

/** Finds phrases and table texts that lack a language. */
export function textFaults() {
  // The tables use `cn` for Chinese, whereas the phrases use `zh`.
  const languages = ['cn', 'en', 'ar'];
  const texts = new Map();
  for (const [name, { RECORDS }] of tables) {
    if (!isOfTexts(name)) continue;
    // Each row holds one language, so the rows of a key are merged, even across tables. Rows for
    // `cn` and `en` alone leave `ar` undefined, which is a fault; an empty text is not.
    for (const [, language, key, text] of RECORDS) texts.set(key, { ...texts.get(key), [language]: text });
  }
  const missingTexts = (all, text, name) =>
    all
      .filter((language) => text?.[language] === undefined)
      .map((language) => `${name} has no text in ${language}`);
  // Maps each text key found in a cell to a description of where it is used. If several tables use
  // it, the last one is named.
  const used = new Map();
  for (const [name, { RECORDS }] of tables) {
    if (isOfTexts(name)) continue;
    for (const cell of RECORDS.flat()) if (/^lan_\w+$/.test(cell)) used.set(cell, `${cell} of ${name}`);
  }
  // Used keys are reported with their table, even if they have no text at all. The last line
  // covers only unused texts, so none is reported twice.
  return [
    ...duplicatePhrases(),
    ...Object.entries(phrases).flatMap(([key, phrase]) => missingTexts(['zh', 'en', 'ar'], phrase, key)),
    ...[...used].flatMap(([key, name]) => missingTexts(languages, texts.get(key), name)),
    ...[...texts].flatMap(([key, text]) => (used.has(key) ? [] : missingTexts(languages, text, key))),
  ];
}

/** Returns a shape with the constants that it includes or consists of. */
function withNamedShapes(shape, text) {
  // Finds `base` in `...base, lv: int`, and also when the whole shape is just `base`.
  const named = [...shape.matchAll(/\.\.\.(\w+)|^\s*(\w+)$/g)].map(([, inner, alone]) => inner ?? alone);
  // Finds only constants of the same file that start a line with `const` and end with a brace at
  // the start of a line. Any other adds nothing, so its columns go unchecked, as do those of
  // constants spread within it.
  const bodies = named.map(
    (name) => text.match(new RegExp(`^const ${name} = \\{(.*?)\\n\\}`, 'ms'))?.[1] ?? '',
  );
  return [shape, ...bodies].join('\n');
}

/**
 * Finds columns that a table doesn't have, in code such as `table('cfg_hero', { hero_id: int, ids:
 * numbered('item') })`.
 */
export function columnFaults(file, commented) {
  // Without this, examples in comments, like the one above, would be taken for real calls.
  const text = commented.replace(/\/\*.*?\*\/|^\s*\/\/.*?$/gms, '');
  const faults = [];
  for (const [, name, inPlace, named] of text.matchAll(
    /\btable\(\s*'(\w+)',\s*(?:\{(.*?)\n?\}\)|(\w+)\))/gs,
  )) {
    const columns = tables.get(name)?.TITLES;
    if (!columns) {
      faults.push(`${file} reads ${name}, which isn't there`);
      continue;
    }
    const shape = withNamedShapes(inPlace ?? named, text);
    // For `hero_id: int, ids: numbered('item')` this gives `hero_id` and `item1`. The property
    // `ids` is no column, and the first pattern skips it because a parenthesis follows `numbered`.
    // Of numbered columns, only the first is checked.
    const usedColumns = [
      ...[...shape.matchAll(/\b(\w+): \w+(?=[\s,]|$)/g)].map(([, column]) => column),
      ...[...shape.matchAll(/\bnumbered\('(\w+)'\)/g)].map(([, column]) => `${column}1`),
      ...[...shape.matchAll(/\bpairs\('(\w+)', '(\w+)'\)/g)].flatMap(([, id, amount]) => [
        `${id}1`,
        `${amount}1`,
      ]),
    ];
    for (const column of usedColumns) {
      if (!columns.includes(column)) faults.push(`${file}: ${name} has no column ${column}`);
    }
  }
  return faults;
}

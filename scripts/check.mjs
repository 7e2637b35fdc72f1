/*
 * Collects faults as lines of text, prints them together at the end and sets the exit code. Faults
 * in the data come first; then each source file is read as plain text and searched with regular
 * expressions for phrases, table columns and imports. The targets of imports are turned into paths
 * from the root, so that `rank` can compare them with the importing file. Since nothing is parsed,
 * the patterns depend on the code's formatting, such as single quotes.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { relative, resolve } from 'node:path';
import { columnFaults, phrases, textFaults } from './dataFaults.mjs';

// A folder may only import values from the folders before it. Types may come from anywhere.
const order = ['engine', 'core', 'game', 'net', 'art', 'widgets', 'ui', 'parts'];
// The protocol imports nothing else, so it may be used anywhere.
const protocolFolder = 'src/net/protocol/';
/**
 * What the server may import from `src`: three whole folders, and files named `rules.ts` or
 * `tables.ts` in any folder.
 */
const pureForServer = /^src\/(core|game|net\/protocol)\/|\/(rules|tables)\.ts$/;
const root = resolve(import.meta.dirname, '..');

const files = ['src', 'server'].flatMap((folder) =>
  readdirSync(resolve(root, folder), { recursive: true })
    .map((file) => `${folder}/${file}`.replaceAll('\\', '/'))
    .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts')),
);

/**
 * A higher rank may import from a lower one: `src/core/table.ts` has 1, features have 8, and files
 * directly in `src` or in `ready` have 9. A folder that isn't in `order` gets -1, so a new one
 * must be added there.
 */
const rank = (file) => {
  const [, folder, rest] = file.split('/');
  if (!rest || folder === 'ready') return order.length + 1;
  return folder === 'features' ? order.length : order.indexOf(folder);
};
const featureOf = (file) => file.split('/')[2];

// Every phrase used in the code must exist. Names of nodes can look the same.
const phrasePatterns = [
  /'((?!Size_)[a-z]+_\d+(?:_title|_button|_btn)?)'/gi,
  /\b(?:say|phrase|toast|alert|button|input|check|caption|fail)\(\s*'(\w+)'/g,
  /\b(?:title|phrase|empty|confirm|toast): '(\w+)'/g,
  /\blabel\(\s*'\w+',\s*'(\w+)'/g,
];

const faults = textFaults();
for (const file of files) {
  const text = readFileSync(resolve(root, file), 'utf8');
  for (const [, key] of phrasePatterns.flatMap((pattern) => [...text.matchAll(pattern)])) {
    // A string that the same file also uses as a property, as in `btn_1: `, passes without a
    // phrase.
    const isPart = new RegExp(`\\b${key}: `).test(text);
    if (!isPart && !(key in phrases)) faults.push(`${file} says ${key}, which has no phrase`);
  }
  faults.push(...columnFaults(file, text));
  if (/'pixi\.js/.test(text) && !file.startsWith('src/engine/')) {
    faults.push(`${file} imports PixiJS: only src/engine may`);
  }
  // Both patterns yield two groups, so one loop can read them. The first group is undefined for
  // `import './a';` and the word `import` for dynamic imports.
  const imports = [
    ...text.matchAll(/^(?:import|export)\s([^'";]*?from\s)?'(\.[^']+)';/gm),
    ...text.matchAll(/\b(import)\('(\.[^']+)'\)/g),
  ];
  for (const [, names, path] of imports) {
    // Skips only statements that are types as a whole. `import { type A, b }` is checked, because
    // its names start with a brace.
    if (/^type\b/.test(names ?? '')) continue;
    const target = relative(root, resolve(root, file, '..', path)).replaceAll('\\', '/');
    const fromServer = file.startsWith('server/');
    if (fromServer && target.startsWith('src/') && !pureForServer.test(`${target}.ts`)) {
      faults.push(`${file} imports ${target}, which is only for the client`);
    }
    if (!fromServer && /^(server|test)\//.test(target))
      faults.push(`${file} imports ${target} into the client`);
    if (fromServer || !target.startsWith('src/')) continue;
    if (target.startsWith(protocolFolder)) continue;
    const [own, other] = [rank(file), rank(`${target}.ts`)];
    // All features share one rank, so comparing ranks wouldn't notice an import from one feature
    // into another.
    const isForeign = own === order.length && other === own && featureOf(file) !== featureOf(target);
    if (other > own || isForeign) {
      faults.push(`${file} imports ${target} against the order of the folders`);
    }
  }
}
for (const fault of faults) console.error(fault);
// Unlike `process.exit()`, this lets pending output be written first.
process.exitCode = faults.length > 0 ? 1 : 0;

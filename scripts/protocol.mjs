// Writes the types of the protocol's messages from their schemas. Runs before every start and check.
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import protobuf from 'protobufjs';

const schemas = new URL('../data/protobuf/', import.meta.url);
const folder = new URL('../src/net/protocol/', import.meta.url);
const target = new URL('messages.ts', folder);
const exceptions = JSON.parse(readFileSync(new URL('replies.json', folder), 'utf8'));

/**
 * All schemas go into one root, so types can refer to those of other files. `keepCase` keeps field
 * names as written; otherwise protobufjs would turn `start_time` into `startTime`.
 */
const root = new protobuf.Root();
for (const file of readdirSync(schemas).sort()) {
  protobuf.parse(readFileSync(new URL(file, schemas), 'utf8'), root, { keepCase: true });
}
// Must follow the parsing of all files: it sets the `resolvedType` of fields, which `typeOf`
// reads.
root.resolveAll();

/**
 * Takes the types directly inside each top-level namespace. Sorting keeps the output stable and
 * puts equal names side by side, which the search for duplicates below relies on.
 */
const types = root.nestedArray
  .flatMap((space) => space.nestedArray)
  .sort((a, b) => (a.name < b.name ? -1 : 1));
const twice = types.find((type, i) => type.name === types[i + 1]?.name);
if (twice) throw new Error(`${twice.name} is defined twice`);

/**
 * Messages keep their names, as keys of `Messages`. All other types become interfaces of their
 * own.
 */
const isMessage = (type) => /^[CS]2[CS]_/.test(type.name);
const messages = types.filter(isMessage);
const records = types.filter((type) => !isMessage(type));
const known = new Set(messages.map((type) => type.name));

/**
 * Turns `HERO_INFO` into `HeroInfo`. A word that contains small letters keeps its other capitals:
 * `heroInfo_LIST` becomes `HeroInfoList`.
 */
const typeName = (name) =>
  name
    .split('_')
    .map((word) => word[0].toUpperCase() + (/[a-z]/.test(word) ? word.slice(1) : word.slice(1).toLowerCase()))
    .join('');
const scalars = { bool: 'boolean', string: 'string' };

const nameOf = (type) => (isMessage(type) ? `Messages['${type.name}']` : typeName(type.name));

/**
 * Maps have string keys whatever the schema says, as keys of JavaScript objects are strings. Only
 * a single nested message can be null; a repeated one is an array. Scalars not listed above count
 * as numbers.
 */
function typeOf({ type, resolvedType, map, repeated }) {
  const one = resolvedType ? nameOf(resolvedType) : (scalars[type] ?? 'number');
  if (map) return `Record<string, ${one}>`;
  if (repeated) return `${one}[]`;
  return resolvedType ? `${one} | null` : one;
}

/**
 * `indent` is that of the closing brace; fields stand two spaces deeper.
 */
const body = (type, indent) =>
  `{\n${type.fieldsArray.map((field) => `${indent}  ${field.name}: ${typeOf(field)};\n`).join('')}${indent}}`;

/**
 * By default, `C2S_A_REQ` is answered by `S2C_A_RET`, and `C2S_A_GET` by `S2C_A_GET`. Entries in
 * `replies.json` take precedence. Requests whose reply isn't among the messages are left out.
 */
const replies = messages
  .filter((type) => type.name.startsWith('C2S_'))
  .map(({ name }) => [name, exceptions[name] ?? name.replace('C2S_', 'S2C_').replace(/_REQ$/, '_RET')])
  .filter(([, reply]) => known.has(reply));

/**
 * The escaped backticks and `\${string}` near the end belong to the written TypeScript and must
 * not be evaluated here.
 */
const text = `// Written by scripts/protocol.mjs from data/protobuf.

// Numbers beyond 2^53 - 1 are received as strings, and can be sent as strings.

${records.map((type) => `export interface ${typeName(type.name)} ${body(type, '')}\n`).join('\n')}
export interface Messages {
${messages
  .map((type) => `  ${type.name}: ${type.fieldsArray.length ? body(type, '  ') : 'Record<string, never>'};\n`)
  .join('')}}

/** The reply to each request. */
export interface Replies {
${replies.map(([request, reply]) => `  ${request}: '${reply}';\n`).join('')}}

export type MessageName = keyof Messages;
export type RequestName = Extract<MessageName, \`C2S_\${string}\`>;

type Part<T> = T extends (infer Item)[] ? Part<Item>[] : { [K in keyof T]?: Part<T[K]> };
/** Missing fields stay empty. */
export type Sendable<N extends MessageName> = Part<Messages[N]>;
`;

// An unchanged file isn't written again, so its modification time stays and nothing that watches
// it reacts.
if (!existsSync(target) || readFileSync(target, 'utf8') !== text) writeFileSync(target, text);

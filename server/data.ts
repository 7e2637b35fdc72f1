import { readdirSync, readFileSync } from 'node:fs';
import type { Phrase } from '../src/core/phrases';
import type { RawTable } from '../src/core/table';
import type { Shapes } from '../src/net/protocol/layout';
import { shapesOf } from '../src/net/protocol/schemas.ts';

const folder = new URL('../data/', import.meta.url);

const readFile = (path: string): string => readFileSync(new URL(path, folder), 'utf8');
const list = (path: string) =>
  readdirSync(new URL(path, folder), { withFileTypes: true }).sort((a, b) => (a.name < b.name ? -1 : 1));

function readJson<T>(path: string): T {
  try {
    return JSON.parse(readFile(path));
  } catch (cause) {
    throw new Error(`Cannot read data/${path}`, { cause });
  }
}

/** Reads a table from a file, or joins the rows of a folder's files, which have the same columns. */
function readTable(path: string, isFolder: boolean): RawTable {
  if (!isFolder) return readJson(path);
  const parts = list(`${path}/`).map(({ name }) => readJson<RawTable>(`${path}/${name}`));
  return { TITLES: parts[0]?.TITLES ?? [], RECORDS: parts.flatMap((part) => part.RECORDS) };
}

/** The data of the client and the server. Each call reads the files again. */
export const bundles = {
  tables: (): Record<string, RawTable> =>
    Object.fromEntries(
      list('vamdocfg/').map((entry) => [
        entry.name.replace(/\.json$/, ''),
        readTable(`vamdocfg/${entry.name}`, entry.isDirectory()),
      ]),
    ),
  phrases: (): Record<string, Phrase> =>
    Object.assign({}, ...list('phrases/').map(({ name }) => readJson(`phrases/${name}`))),
  messages: (): Shapes => shapesOf(list('protobuf/').map(({ name }) => readFile(`protobuf/${name}`))),
};

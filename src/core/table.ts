import { Scope } from '../engine/scope';
import { hub } from './hub';
import { language } from './language';

type Cell = string | number;
/** A table's file format: column names and rows. */
export interface RawTable {
  TITLES: string[];
  RECORDS: (Cell | null)[][];
}
type RawRow = Record<string, Cell | null | undefined>;
/** Parses one or several columns of a row. */
export type Column<T> = (cell: Cell | null | undefined, row: RawRow) => T;
type Shape = Record<string, Column<unknown>>;
type Row<S extends Shape> = { readonly [K in keyof S]: ReturnType<S[K]> };

export const int: Column<number> = (cell) => Number(cell) || 0;
export const raw: Column<string> = (cell) => String(cell ?? '');
/** A localized text of the game's data. */
export const text: Column<string> = (cell) => dataText(String(cell ?? ''));
export const flag: Column<boolean> = (cell) => Number(cell) === 1;

const listOf = (cell: Cell | null | undefined, separator: string): string[] =>
  cell === null || cell === undefined || cell === '' ? [] : String(cell).split(separator);

/** Comma-separated numbers, `1,2,3`. */
export const ints: Column<number[]> = (cell) => listOf(cell, ',').map(Number);
/** Numbered columns `id1`, `id2` ..., as many as the table has. */
export const numbered =
  (name: string): Column<number[]> =>
  (_, row) => {
    const found: number[] = [];
    for (let n = 1; row[`${name}${n}`] !== undefined; n++) found.push(int(row[`${name}${n}`], row));
    return found;
  };
/** Pairs of numbered columns such as `id1` and `number1`, without empty ones. */
export const pairs =
  (id: string, amount: string): Column<{ id: number; amount: number }[]> =>
  (_, row) =>
    numbered(id)(_, row)
      .map((each, at) => ({ id: each, amount: int(row[`${amount}${at + 1}`], row) }))
      .filter((pair) => pair.id !== 0);

let stored: Record<string, RawTable> = {};
const texts = new Map<string, Map<string, string>>();
let version = 0;

export function addTable(name: string, table: RawTable): void {
  stored[name] = table;
  version++;
  if (!/^cfg_characters\d+$/.test(name)) return;
  for (const [, code, key, content] of table.RECORDS) {
    const own = texts.get(String(code)) ?? new Map();
    texts.set(String(code), own.set(String(key), String(content)));
  }
}

export function setTables(tables: Record<string, RawTable>): void {
  stored = {};
  texts.clear();
  version++;
  for (const [name, each] of Object.entries(tables)) addTable(name, each);
}
hub.on('LocaleChange', () => version++, new Scope(), { rank: 'service', priority: 100 });

/** The text for a cell `key` or `key#argument$argument`. Unknown keys are returned unchanged. */
export function dataText(cell: string): string {
  const own = texts.get(language.code);
  const [key = '', values] = cell.split('#');
  const found = own?.get(key);
  if (!found) return cell;
  if (values === undefined) return found;
  const given = values.split('$');
  return found.replace(/<(\d+)>/g, (holder, at) => {
    const value = given[Number(at)];
    return value === undefined ? holder : own?.get(value) || value;
  });
}

interface Table<R> {
  /** In the order of the table. */
  readonly all: readonly R[];
  get(key: string | number): R | undefined;
  /** Finds rows by the value of a column. */
  with<C extends keyof R>(column: C, value: R[C]): readonly R[];
}

/**
 * A typed table of the game's data. The first column of the shape is the key. Rows are recreated when the
 * language changes: keep ids, not rows.
 */
export function table<S extends Shape>(name: string, shape: S): Table<Row<S>> {
  const columns = Object.entries(shape);
  const [keyColumn = ''] = Object.keys(shape);
  let read = -1;
  let all: Row<S>[] = [];
  let byKey = new Map<unknown, Row<S>>();
  let groups = new Map<string, Map<unknown, Row<S>[]>>();

  const refresh = () => {
    if (read === version) return;
    read = version;
    const { TITLES, RECORDS } = stored[name] ?? { TITLES: [], RECORDS: [] };
    all = RECORDS.map((record) => {
      const row: RawRow = Object.fromEntries(TITLES.map((title, at) => [title, record[at]]));
      return Object.fromEntries(
        columns.map(([column, convert]) => [column, convert(row[column], row)]),
      ) as Row<S>;
    });
    byKey = new Map();
    for (const row of all) if (!byKey.has(row[keyColumn])) byKey.set(row[keyColumn], row);
    groups = new Map();
  };

  return {
    get all() {
      refresh();
      return all;
    },
    get(key) {
      refresh();
      return byKey.get(key);
    },
    with(column, value) {
      refresh();
      let group = groups.get(String(column));
      if (!group) {
        group = new Map();
        for (const row of all) group.set(row[column], [...(group.get(row[column]) ?? []), row]);
        groups.set(String(column), group);
      }
      return group.get(value) ?? [];
    },
  };
}

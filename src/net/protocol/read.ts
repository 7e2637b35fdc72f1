import type { Reader } from 'protobufjs';
import type { Field, Layout, Values } from './layout';

/**
 * Reads a record into a plain object that has every field. It generates no code, as protobufjs would. Each
 * object is filled in one go, in the order of its fields: nothing else here takes as long.
 */
export function readRecord(reader: Reader, { fields, byNumber }: Layout, end: number): Values {
  const found: unknown[] = new Array(fields.length);
  while (reader.pos < end) {
    const tag = reader.tag();
    const field = byNumber[tag >>> 3];
    if (field) found[field.place] = readField(reader, field, tag & 7, found[field.place]);
    else reader.skipType(tag & 7, 0, tag >>> 3);
  }
  if (reader.pos !== end) throw new RangeError('a part runs past its end');
  const values: Values = {};
  for (let i = 0; i < fields.length; i++) {
    const value = found[i];
    values[fields[i]!.name] = value === undefined ? emptyOf(fields[i]!) : value;
  }
  return values;
}

function readField(reader: Reader, field: Field, wire: number, before: unknown): unknown {
  if (field.form === 'list') {
    const list = (before as unknown[] | undefined) ?? [];
    if (wire === field.wire) list.push(readValue(reader, field));
    else {
      expect(field, wire, 2);
      const end = reader.size() + reader.pos;
      while (reader.pos < end) list.push(readValue(reader, field));
      if (reader.pos !== end) throw new RangeError('a list runs past its end');
    }
    return list;
  }
  expect(field, wire, field.wire);
  const value = readValue(reader, field);
  if (field.form === 'one') return value;
  const map = (before as Values | undefined) ?? {};
  const entry = value as Values;
  map[entry.key as string] = entry.value;
  return map;
}

function expect({ path }: Field, wire: number, expected: number): void {
  if (wire !== expected) throw new TypeError(`${path} comes as wire type ${wire}`);
}

function readValue(reader: Reader, { type, record }: Field): unknown {
  switch (type) {
    case 'int32':
      return reader.int32();
    case 'uint32':
      return reader.uint32();
    case 'int64': {
      const long = reader.int64();
      const number = long.high * 2 ** 32 + (long.low >>> 0);
      return Number.isSafeInteger(number) ? number : long.toString();
    }
    case 'bool':
      return reader.bool();
    case 'double':
      return reader.double();
    case 'string':
      return reader.string();
    default:
      return readRecord(reader, record!, reader.size() + reader.pos);
  }
}

function emptyOf({ form, type }: Field): unknown {
  if (form === 'list') return [];
  if (form === 'map') return {};
  if (type === 'record') return null;
  return type === 'string' ? '' : type === 'bool' ? false : 0;
}

/*
 * Decodes the body of a protobuf message into plain objects, guided by a layout. readRecord takes
 * one tag after another and hands known fields to readField, which collects lists and maps or
 * reads a single value; nested records lead back to readRecord. All functions advance the same
 * reader, and each end or stop is an absolute position in its buffer. Malformed input throws, so
 * no partial record is returned.
 */
import type { Reader } from 'protobufjs/minimal';
import type { Field, Layout, Values } from './layout';

/**
 * Reads a record into a plain object with all its fields, without code generation as in protobufjs. Fields
 * usually arrive in order, so each is set only once: this is the hot path.
 */
export function readRecord(reader: Reader, { fields, byNumber }: Layout, end: number): Values {
  const values: Values = {};
  // Fields placed before next already have a value or a default; those from next on are still
  // unset.
  let next = 0;
  while (reader.pos < end) {
    const tag = reader.tag();
    const field = byNumber[tag >>> 3];
    if (!field) reader.skipType(tag & 7, 0, tag >>> 3);
    else if (field.place < next) values[field.name] = readField(reader, field, tag, end, values[field.name]);
    else {
      // Fills the gap that was jumped over: with next at 1 and a field at place 4, places 1 to 3
      // get defaults.
      setDefaults(values, fields, next, field.place);
      values[field.name] = readField(reader, field, tag, end, undefined);
      next = field.place + 1;
    }
  }
  // A value can start before the end and finish behind it, which the loop condition alone would
  // miss.
  if (reader.pos !== end) throw new RangeError('record runs past its end');
  setDefaults(values, fields, next, fields.length);
  return values;
}

function setDefaults(values: Values, fields: Field[], from: number, to: number): void {
  for (let i = from; i < to; i++) values[fields[i]!.name] = defaultOf(fields[i]!);
}

/**
 * Lists and maps are created anew for each record, so decoded messages never share them.
 */
function defaultOf({ form, type }: Field): unknown {
  if (form === 'list') return [];
  if (form === 'map') return {};
  if (type === 'record') return null;
  return type === 'string' ? '' : type === 'bool' ? false : 0;
}

function readField(reader: Reader, field: Field, tag: number, end: number, before: unknown): unknown {
  const wire = tag & 7;
  if (field.form === 'list') return readList(reader, field, tag, end, (before as unknown[]) ?? []);
  if (wire !== field.wire) throw new TypeError(`${field.path} has unexpected wire type ${wire}`);
  if (field.form === 'one') return readValue(reader, field);
  const map = (before as Values) ?? {};
  // Each entry is a record with key and value. A repeated key keeps its last value.
  do {
    const entry = readValue(reader, field) as Values;
    map[entry.key as string] = entry.value;
  } while (readSameTag(reader, tag, end));
  return map;
}

function readList(reader: Reader, field: Field, tag: number, end: number, list: unknown[]): unknown[] {
  // One value for each tag. Texts and records have wire type 2 themselves, so they are handled
  // here and never taken for a packed list.
  if ((tag & 7) === field.wire) {
    do list.push(readValue(reader, field));
    while (readSameTag(reader, tag, end));
    return list;
  }
  if ((tag & 7) !== 2) throw new TypeError(`${field.path} has unexpected wire type ${tag & 7}`);
  // size() must come first: it reads the length and moves pos to the first value, from which the
  // length counts.
  const stop = reader.size() + reader.pos;
  while (reader.pos < stop) list.push(readValue(reader, field));
  if (reader.pos !== stop) throw new RangeError('list runs past its end');
  return list;
}

function readSameTag(reader: Reader, tag: number, end: number): boolean {
  const { pos } = reader;
  if (pos < end && reader.tag() === tag) return true;
  // The tag belongs to another field, so it is put back for readRecord.
  reader.pos = pos;
  return false;
}

function readValue(reader: Reader, { type, record }: Field): unknown {
  switch (type) {
    case 'int32':
      return reader.int32();
    case 'uint32':
      return reader.uint32();
    case 'int64':
      return readLong(reader);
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

/**
 * Returns a number if it is exact, otherwise a decimal string. Past the end of the buffer a byte
 * is undefined, which never counts as a last byte, so both loops run out and the function throws.
 */
function readLong(reader: Reader): number | string {
  const { buf, pos } = reader;
  // Numbers of up to seven bytes are exact.
  for (let i = 0, value = 0, unit = 1; i < 7; i++, unit *= 128) {
    const byte = buf[pos + i]!;
    // Seven bits per byte, lowest first: 80 01 gives 0 + 1 * 128 = 128. Multiplication is used
    // because bit operations would cut the value to 32 bits.
    value += (byte & 127) * unit;
    if (byte < 128) {
      reader.pos = pos + i + 1;
      return value;
    }
  }
  // Longer and negative numbers.
  let value = 0n;
  for (let i = 0; i < 10; i++) {
    const byte = buf[pos + i]!;
    value |= BigInt(byte & 127) << BigInt(7 * i);
    if (byte < 128) {
      reader.pos = pos + i + 1;
      // Negative numbers arrive as 64-bit two's complement: 2 ** 64 - 5 becomes -5.
      const signed = BigInt.asIntN(64, value);
      return Number.isSafeInteger(Number(signed)) ? Number(signed) : signed.toString();
    }
  }
  throw new RangeError('unterminated number');
}

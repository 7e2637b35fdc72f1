/*
 * Encodes plain objects as protobuf, in the order of the layout's fields. writeRecord passes
 * present values to writeField, which writes tags and turns lists and maps into series of values;
 * writeValue checks each value and returns to writeRecord for nested records. An error leaves the
 * earlier fields in the writer, so its content must then be dropped.
 */
import type { Writer } from 'protobufjs/minimal';
import type { Field, Layout, Values, ValueType } from './layout';

/** Skips missing values. Throws if a value doesn't fit its field. */
export function writeRecord(writer: Writer, { fields }: Layout, values: Values): Writer {
  for (const field of fields) {
    const value = values[field.name];
    if (value !== undefined && value !== null) writeField(writer, field, value);
  }
  return writer;
}

function writeField(writer: Writer, field: Field, value: unknown): void {
  // Number 8 with wire type 0 gives 8 << 3 | 0 = 64.
  const tag = (field.number << 3) | field.wire;
  if (field.form === 'one') {
    writeValue(writer.uint32(tag), field, value);
    return;
  }
  const list = listOf(field, value);
  // Values with a length of their own repeat the tag. Numbers are packed behind one tag of wire
  // type 2: [1, 2] in field 8 becomes 42 02 01 02. An empty list writes nothing.
  if (field.wire === 2) {
    for (const each of list) writeValue(writer.uint32(tag), field, each);
  } else if (list.length > 0) {
    writer.uint32((field.number << 3) | 2).fork();
    for (const each of list) writeValue(writer, field, each);
    writer.ldelim();
  }
}

const isRecord = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Maps are written as a list of their entries. */
function listOf(field: Field, value: unknown): unknown[] {
  if (field.form === 'list' && Array.isArray(value)) return value;
  if (field.form !== 'map' || !isRecord(value)) throw mismatch(field, value, field.form);
  // Object keys are strings, so '-3' becomes -3 to pass the check for int32. A key beyond the safe
  // integers stays a string, since conversion would round it.
  return Object.entries(value).map(([key, each]) => ({
    key: Number.isSafeInteger(+key) ? +key : key,
    value: each,
  }));
}

const integer =
  (low: number, high: number) =>
  (value: unknown): boolean =>
    Number.isInteger(value) && Number(value) >= low && Number(value) <= high;

const fits: Record<ValueType, (value: unknown) => boolean> = {
  int32: integer(-(2 ** 31), 2 ** 31 - 1),
  uint32: integer(0, 2 ** 32 - 1),
  // The pattern runs first, because BigInt throws on text that is no number. Then the value must
  // survive the cut to 64 bits: '9223372036854775808' would turn negative and is refused.
  int64: (value) =>
    typeof value === 'string'
      ? /^-?\d{1,19}$/.test(value) && BigInt.asIntN(64, BigInt(value)) === BigInt(value)
      : Number.isSafeInteger(value),
  bool: (value) => typeof value === 'boolean',
  double: Number.isFinite,
  string: (value) => typeof value === 'string',
  record: isRecord,
};

function writeValue(writer: Writer, field: Field, value: unknown): void {
  if (!fits[field.type](value)) throw mismatch(field, value);
  // The names of the simple types are also the names of the writer's methods.
  if (field.type !== 'record') writer[field.type](value as never);
  else writeRecord(writer.fork(), field.record!, value as Values).ldelim();
}

// Keep texts out of errors: they can contain secrets.
const mismatch = ({ path, type }: Field, value: unknown, needed: string = type): TypeError =>
  new TypeError(`${path}: expected ${needed}, got ${typeof value === 'number' ? value : typeof value}`);

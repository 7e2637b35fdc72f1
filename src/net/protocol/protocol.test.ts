/*
 * Checks the message codec with fixed bytes, with round trips and with malformed input. The first
 * tests use the real message schemas, the later ones the small schema in sample, and there
 * protobufjs acts as a second encoder and decoder to compare with. The helpers write and read
 * remove and add the four key bytes, so those tests deal with message bodies alone.
 */
import protobuf from 'protobufjs';
import { expect, test } from 'vitest';
import { bundles } from '../../../server/data';
import { namesWithoutSchema } from '../../ready/messageNames';
import { Protocol } from './codec';
import { hashStr2num } from './keys';
import { replyOf } from './replies';
import { shapesOf } from './schemas';

const messages = bundles.messages();
const protocol = new Protocol(messages);

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');

test('hashes message names to unique keys', () => {
  expect(hashStr2num('')).toBe(1315423911);
  expect(hashStr2num('abc')).toBe(446371745);
  // Two names with the same key would collapse into one entry of the set of keys, and its size
  // would fall below the number of names. Names without a schema are included, so they can't share
  // a key with another message either.
  const names = new Set([...Object.keys(messages), ...namesWithoutSchema]);
  expect(new Set(Array.from(names, hashStr2num)).size).toBe(names.size);
});

test('starts a frame with the key, high byte first', () => {
  // After the key, 08 is the tag of field 1 with wire type 0 (1 << 3 | 0), and cc01 is the number
  // 204: 0x4c + 1 * 128 = 76 + 128.
  expect(hex(protocol.encode('S2C_ERROR', { code: 204 }))).toBe('4cd66d92' + '08cc01');
  // A message without values still has its key, hence four bytes.
  expect(protocol.encode('C2S_HEARTBEAT', {})).toHaveLength(4);
  // Two foreign bytes lie before this view in its buffer. Decoding has to count from the start of
  // the view, or it would take ffff for the start of the key.
  const padded = Buffer.from(`ffff${hex(protocol.encode('S2C_ERROR', { code: -1 }))}`, 'hex').subarray(2);
  expect(protocol.decode(padded)).toEqual({ name: 'S2C_ERROR', message: { code: -1 } });
  // A complete key that belongs to no message gives undefined, while a frame too short to hold a
  // key throws.
  expect(protocol.decode(Uint8Array.of(0, 0, 0, 1, 9))).toBeUndefined();
  expect(() => protocol.decode(Uint8Array.of(1, 2, 3))).toThrow('too short');
});

test('derives the name of a reply from its request, with few exceptions', () => {
  expect(replyOf('C2S_HERO_LVUP_REQ')).toBe('S2C_HERO_LVUP_RET');
  expect(replyOf('C2S_ROLE_INFO')).toBe('S2C_ROLE_INFO');
  expect(replyOf('C2S_GET_DAILY_RECHARGE')).toBe('S2C_DAILY_RECHARGE');
});

// Has every type of field. The name must be a known message, since frames contain its key.
const sample = `syntax = "proto3"; package other;
  message Inner { int32 id = 1; repeated string names = 2; Inner next = 3; }
  message S2C_ERROR {
    int32 i = 1; uint32 u = 2; int64 l = 3; bool b = 4; double d = 5; string s = 6; Inner r = 7;
    repeated int32 is = 8; repeated int64 ls = 9; repeated Inner rs = 10; repeated double ds = 11;
    map<int32, int64> m = 12; map<int64, Inner> lm = 300;
  }`;
const trial = new Protocol(shapesOf([sample]));
const reference = protobuf.parse(sample, { keepCase: true }).root.lookupType('S2C_ERROR');
/**
 * Accepts bytes or hex. The prefix is the key of S2C_ERROR, which decode needs to find the layout.
 */
const read = (body: Uint8Array | string) => {
  const bytes = typeof body === 'string' ? Buffer.from(body, 'hex') : body;
  return trial.decode(Buffer.concat([Buffer.from('4cd66d92', 'hex'), bytes]))?.message;
};
const write = (values: object) => trial.encode('S2C_ERROR', values).subarray(4);

/**
 * The result for a body without any fields. Expected values are spread over it, because absent
 * fields come back as defaults and not as missing properties.
 */
const empty = {
  ...{ i: 0, u: 0, l: 0, b: false, d: 0, s: '', r: null },
  ...{ is: [], ls: [], rs: [], ds: [], m: {}, lm: {} },
};

test.each([
  ['nothing', {}],
  ['the lowest numbers', { i: -(2 ** 31), l: '-9223372036854775808', d: -0.5, is: [-1, 0], ls: [-5] }],
  ['the highest numbers', { i: 2 ** 31 - 1, u: 2 ** 32 - 1, l: '9223372036854775807', d: 1e300 }],
  ['the edge of exact numbers', { ls: [2 ** 53 - 1, '9007199254740992', 1 - 2 ** 53, '-9007199254740992'] }],
  ['lengths of a number', { ls: [127, 128, 2 ** 28, 2 ** 35 - 1, 2 ** 49 - 1, 2 ** 49] }],
  ['texts', { b: true, s: 'منصب 官 👑' }],
  ['records', { r: { id: 1, names: ['', 'a'], next: { id: 2, names: [], next: null } } }],
  [
    'lists',
    {
      rs: [
        { id: 0, names: [], next: null },
        { id: 9, names: ['x'], next: null },
      ],
      ds: [0.1, 0],
    },
  ],
  [
    'maps',
    { m: { '-3': 4, 5: '9007199254740993' }, lm: { '9007199254740993': { id: 1, names: [], next: null } } },
  ],
])('encodes and decodes %s like protobufjs', (_, values) => {
  const body = write(values);
  // toStrictEqual also fails on properties that are set to undefined, which toEqual would
  // overlook.
  expect(read(body)).toStrictEqual({ ...empty, ...values });
  const plain = { longs: String, defaults: true };
  // Both sides are compared as protobufjs reads them, not byte by byte, so the same content may be
  // laid out differently. With longs as strings, 64-bit numbers stay exact in the comparison.
  const same = reference.toObject(reference.decode(body), plain);
  expect(same).toEqual(
    reference.toObject(reference.decode(reference.encode(reference.fromObject(values)).finish()), plain),
  );
  expect(read(reference.encode(reference.fromObject(values)).finish())).toEqual({ ...empty, ...values });
});

test('reads fields in any order, packed and unpacked lists, and skips unknown fields', () => {
  // 0x42 is field 8 with wire type 2: a packed list of two bytes, 1 and 2. 0x40 is the same field
  // with wire type 0, one number for each tag, and its ten-byte number is -1. Field 1 arrives in
  // between, so the list must continue instead of starting again.
  expect(read('42020102' + '0805' + '4003' + '40ffffffffffffffffff01')).toEqual({
    ...empty,
    i: 5,
    is: [1, 2, 3, -1],
  });
  // Field 100 in five wire types: a number, eight bytes, a text, four bytes, and a group that ends
  // with a406. The tag a006 is 0x20 + 6 * 128 = 800, which is 100 << 3.
  const unknown = 'a00601' + 'a1060000000000000000' + 'a206026162' + 'a506ffffffff' + 'a3060801a406';
  expect(read(`${unknown}0805${unknown}`)).toEqual({ ...empty, i: 5 });
});

// In the fourth case the record claims two bytes, 0880, but its number continues into the 01
// behind them. The bytes exist, so only a check against the end of the record notices it.
test.each([
  ['a number without an end', '18ff'],
  ['a text longer than the message', '320561'],
  ['a record longer than the message', '3a7f0801'],
  ['a number that runs out of its record', '3a020880' + '0105'],
  ['a list that ends within a number', '4a0180' + '01'],
  ['a text where a number belongs', '0a0161'],
  ['a number where a record belongs', '3801'],
  ['an unknown kind of field', '0f'],
  ['field number 0', '0001'],
  ['a group without an end', 'a30608'],
])('throws for %s', (_, body) => {
  expect(() => read(body)).toThrow("S2C_ERROR can't be read");
});

// 2 ** 53 is refused as a number because it is no longer a safe integer, although int64 accepts
// the same value as a string.
test.each([
  [{ i: 2 ** 31 }, 'S2C_ERROR.i: expected int32, got 2147483648'],
  [{ i: 1.5 }, 'S2C_ERROR.i: expected int32, got 1.5'],
  [{ i: '1' }, 'S2C_ERROR.i: expected int32, got string'],
  [{ u: -1 }, 'S2C_ERROR.u: expected uint32, got -1'],
  [{ l: 2 ** 53 }, 'S2C_ERROR.l: expected int64, got 9007199254740992'],
  [{ l: '9223372036854775808' }, 'S2C_ERROR.l: expected int64, got string'],
  [{ d: Number.NaN }, 'S2C_ERROR.d: expected double, got NaN'],
  [{ s: 5 }, 'S2C_ERROR.s: expected string, got 5'],
  [{ r: [] }, 'S2C_ERROR.r: expected record, got object'],
  [{ r: { names: 'a' } }, 'Inner.names: expected list, got string'],
  [{ is: [1, null] }, 'S2C_ERROR.is: expected int32, got object'],
  [{ m: { a: 1 } }, 'S2C_ERROR.m: expected int32, got string'],
  [{ m: [1] }, 'S2C_ERROR.m: expected map, got object'],
])('throws for %j instead of truncating it', (values, message) => {
  expect(() => write(values)).toThrow(message);
});

test('omits missing and null values', () => {
  expect(write({ i: undefined, s: null, is: [] })).toHaveLength(0);
  // The cast gets a name past the type check, so that the check at run time is reached.
  expect(() => protocol.encode('CHAT_SHARE_CONTENT' as 'S2C_ERROR', {})).toThrow('has no schema');
});

/*
 * Compares two decoders on the same bytes: a message with 200 heroes is encoded once, then decoded
 * repeatedly by the project's codec and by protobufjs. Both read the same schema files, and the
 * result is the best average time of each.
 */
import { readdirSync, readFileSync } from 'node:fs';
import protobuf from 'protobufjs';
import { Protocol } from '../../src/net/protocol/codec';
import { shapesOf } from '../../src/net/protocol/schemas';

const folder = new URL('../../data/protobuf/', import.meta.url);

/** In ms: the time to decode 200 heroes to plain objects, with our codec and with protobufjs. */
export function benchCodec(): { ours: number; protobufjs: number } {
  const schemas = readdirSync(folder).map((file) => readFileSync(new URL(file, folder), 'utf8'));
  const protocol = new Protocol(shapesOf(schemas));
  const root = new protobuf.Root();
  // Without `keepCase`, protobufjs would turn names such as `hero_id` into camel case.
  for (const schema of schemas) protobuf.parse(schema, root, { keepCase: true });
  const type = root.resolveAll().lookupType('msg.S2C_HEROS_RET');

  const frame = protocol.encode('S2C_HEROS_RET', {
    arr_hero: Array.from({ length: 200 }, (_, i) => hero(i)),
  });
  const ways = {
    ours: () => protocol.decode(frame),
    // The first 4 bytes of a frame precede the message itself. The options make protobufjs fill in
    // unset fields and return 64-bit values as plain numbers.
    protobufjs: () => type.toObject(type.decode(frame.subarray(4)), { defaults: true, longs: Number }),
  };
  const best = { ours: Number.POSITIVE_INFINITY, protobufjs: Number.POSITIVE_INFINITY };
  for (let round = 0; round < 12; round++) {
    for (const name of ['ours', 'protobufjs'] as const) {
      const start = performance.now();
      for (let i = 0; i < 200; i++) ways[name]();
      // Taking the fastest of 12 alternating rounds keeps warm-up and chance interruptions out of
      // the result.
      best[name] = Math.min(best[name], (performance.now() - start) / 200);
    }
  }
  return best;
}

/**
 * `exp` exceeds 32 bits, so decoding has to handle larger integers; nested objects, lists and a
 * map are covered too.
 */
const hero = (i: number) => ({
  rid: 1000001,
  hero_id: 900001 + i,
  lv: 100 + i,
  peerage_lv: 3,
  exp: 123456789012 + i,
  book_exp: 5000,
  skill_exp: 777,
  skill_lv: [3, 4],
  extr_attr: { force: 100, intelligence: 2000, politics: 30000, charm: 400000 },
  books: Array.from({ length: 6 }, (_, k) => ({ id: 100 + k, lv: 10 + k })),
  fetter_info: { 11: 2, 12: 3 },
});

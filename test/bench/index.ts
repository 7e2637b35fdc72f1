import '../setup';
import { hub } from '../../src/core/hub';
import { Scope } from '../../src/engine/scope';
import { benchCodec } from './codec';
import { benchMemory } from './memory';

/** `most` is the limit that the value shouldn't exceed. */
export type Result = [name: string, value: number, most: number];
/** Yields each result as soon as it is measured. */
export type Results = AsyncGenerator<Result, void>;

const rounds = 60;

function events(): Result {
  const scope = new Scope();
  let calls = 0;
  for (let at = 0; at < 100; at++) hub.on('NEW_DAY_COME', () => calls++, scope);
  const times = Array.from({ length: rounds }, () => {
    const start = performance.now();
    for (let at = 0; at < 10_000; at++) hub.send('NEW_DAY_COME');
    return performance.now() - start;
  });
  scope.end();
  const median = times.sort((a, b) => a - b)[rounds / 2]!;
  return ['frames of 16.7 ms: 10,000 events to 100 listeners', median / 16.7, 1];
}

/** Measures what needs no browser. */
export async function* measure(): Results {
  yield ['MB: leaked by 1,000 openings of a dialog', await benchMemory(), 2];
  const codec = benchCodec();
  yield ['ratio: decoding 200 heroes, to protobufjs with toObject', codec.ours / codec.protobufjs, 1];
  yield events();
}

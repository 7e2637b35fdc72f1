import '../setup';
import { hub } from '../../src/core/hub';
import { Scope } from '../../src/engine/scope';
import { benchCodec } from './codec';
import { benchMemory } from './memory';

/** What was measured, and the most that it should be. */
export type Result = [name: string, value: number, most: number];

const rounds = 60;

function events(): Result {
  const scope = new Scope();
  let heard = 0;
  for (let at = 0; at < 100; at++) hub.on('NEW_DAY_COME', () => heard++, scope);
  const times = Array.from({ length: rounds }, () => {
    const start = performance.now();
    for (let at = 0; at < 10_000; at++) hub.send('NEW_DAY_COME');
    return performance.now() - start;
  });
  scope.end();
  const spent = times.sort((a, b) => a - b)[rounds / 2]!;
  return ['10,000 events to 100 listeners, in frames of 16.7 ms', spent / 16.7, 1];
}

/** What needs no browser. */
export async function measure(): Promise<Result[]> {
  const leftBehind = await benchMemory();
  const codec = benchCodec();
  return [
    events(),
    ['reading 200 heroes, against protobufjs with toObject', codec.ours / codec.protobufjs, 1],
    ['megabytes that 1,000 openings of a dialog leave behind', leftBehind, 2],
  ];
}

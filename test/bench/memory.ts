import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { ports } from '../../src/core/ports';
import { TestWorld } from '../world';

/** Megabytes that a dialog with a list leaves behind, from its tenth opening to its thousandth. */
export async function benchMemory(): Promise<number> {
  setFlagsFromString('--expose-gc');
  const collect: () => void = runInNewContext('gc');
  const world = await TestWorld.enter();
  const open = async (times: number) => {
    for (let time = 0; time < times; time++) {
      ports.open('UI_RULE', { id: 0 });
      await world.step(0.25);
      ports.close('UI_RULE');
      await world.step(0.45);
    }
    collect();
    return process.memoryUsage().heapUsed / 2 ** 20;
  };
  const before = await open(10);
  const after = await open(990);
  world.end();
  return after - before;
}

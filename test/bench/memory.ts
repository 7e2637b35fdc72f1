import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { ports } from '../../src/core/ports';
import { TestWorld } from '../world';

/**
 * Returns the MB that 1000 openings of a dialog with a list leave behind, less what the same time leaves
 * behind without them.
 */
export async function benchMemory(): Promise<number> {
  setFlagsFromString('--expose-gc');
  const collect: () => void = runInNewContext('gc');
  const world = await TestWorld.enter();
  const used = () => {
    collect();
    return process.memoryUsage().heapUsed / 2 ** 20;
  };
  const open = async (times: number) => {
    for (let time = 0; time < times; time++) {
      ports.open('UI_RULE', { id: 0 });
      await world.step(0.25);
      ports.close('UI_RULE');
      await world.step(0.45);
    }
    return used();
  };
  const start = await open(10);
  await world.step(1000 * 0.7);
  const idle = used();
  const end = await open(1000);
  world.end();
  return end - idle - (idle - start);
}

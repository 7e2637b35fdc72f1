import { afterEach, beforeEach, expect, it } from 'vitest';
import { TestWorld } from '../../test/world';
import { ports } from '../core/ports';
import { Scope } from '../engine/scope';
import { sceneQueue } from './sceneQueue';
import { screens } from './screens';

let world: TestWorld;
let shown: string[];
const show = (name: string) => () => void shown.push(name);

beforeEach(async () => {
  shown = [];
  world = await TestWorld.enter();
  ports.open('UI_MAINSCENE');
  await world.step(0.5);
  screens.close('UI_Notice');
  await world.step(1);
});
afterEach(() => world.end());

it('shows one item at a time, by priority, and waits for its promise', async () => {
  ports.open('UI_HEROLIST');
  let letGo = () => {};
  const lesson = () => {
    shown.push('lesson');
    return new Promise<void>((resolve) => (letGo = resolve));
  };
  sceneQueue.add('pointer', show('pointer'), world.scope);
  sceneQueue.add('lesson', lesson, world.scope);
  sceneQueue.add('arrival', show('arrival'), world.scope);
  await world.step(1);
  expect(shown).toEqual([]);
  screens.close('UI_HEROLIST');
  await world.step(1);
  expect([shown, sceneQueue.isFree]).toEqual([['arrival', 'lesson'], false]);
  letGo();
  await world.step(0.1);
  expect([shown, sceneQueue.isFree]).toEqual([['arrival', 'lesson', 'pointer'], true]);
});

it("skips items that can't be shown yet, and drops those whose scope has ended", async () => {
  let isCity = false;
  const gone = new Scope();
  sceneQueue.add('arrival', show('gone'), gone);
  gone.end();
  sceneQueue.add('card', show('city'), world.scope, () => isCity);
  sceneQueue.add('pointer', show('pointer'), world.scope);
  await world.step(0.5);
  expect(shown).toEqual(['pointer']);
  isCity = true;
  sceneQueue.plan();
  await world.step(0.1);
  expect(shown).toEqual(['pointer', 'city']);
});

import { afterEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../test/world';
import { pictures } from '../engine/pictures';
import { stage } from '../engine/stage';
import { PlayerFigure } from './PlayerFigure';

let world: TestWorld;
afterEach(() => world.end());

it('stays hidden until head and clothes have loaded', async () => {
  world = await TestWorld.enter();
  let arrive = () => {};
  const onTheWay = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  vi.spyOn(pictures, 'get').mockReturnValue(undefined);
  vi.spyOn(pictures, 'loadAll').mockReturnValue(onTheWay);
  const figure = stage.root.add(new PlayerFigure('large'));
  const isSeen = () => figure.children.every((part) => part.isVisibleInTree);
  figure.show({ memberId: 1001, lv: 3 });
  expect(isSeen()).toBe(false);
  arrive();
  await world.step();
  expect(isSeen()).toBe(true);
});

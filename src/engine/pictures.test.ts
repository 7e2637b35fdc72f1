import '../../test/setup';
import { expect, test } from 'vitest';
import { Picture } from './picture';
import { pictures } from './pictures';
import { stage } from './stage';

test('gives back the pictures nobody shows, never one that is on the stage', async () => {
  pictures.paints = true;
  pictures.use(() => ({ width: 720, height: 1280, svg: '<rect width="720" height="1280"/>' }));
  const has = (path: string) => pictures.get(path) !== undefined;
  const visit = async (from: number, to: number) => {
    for (let scene = from; scene <= to; scene++) await pictures.load(`scene/${scene}`);
    pictures.prepareFrame();
    expect(pictures.bytes).toBeLessThanOrEqual(96 * 2 ** 20);
  };
  const shown = stage.root.add(new Picture('scene/1'));
  await pictures.idle();
  await visit(2, 30);
  expect([has('scene/1'), has('scene/2'), has('scene/30')]).toEqual([true, false, true]);
  shown.destroy();
  stage.step(0);
  await visit(31, 58);
  expect(has('scene/1')).toBe(false);
});

test('takes the side that nobody gave it from the picture, also when that comes later', async () => {
  const line = stage.root.add(new Picture('scene/late'));
  line.width = 130;
  expect([line.width, line.height]).toEqual([130, 0]);
  await pictures.idle();
  expect([line.width, line.height]).toEqual([130, 1280]);
});

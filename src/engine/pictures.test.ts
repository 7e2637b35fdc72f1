/*
 * Checks how pictures share texture pages, how large they are painted, when they are evicted and
 * what a `Picture` node shows meanwhile. The tests work on one shared `pictures` object and one
 * `stage`, so hooks clear the pictures before each test and restore the resolution and limits
 * after it. The source that a test sets isn't restored by these hooks.
 */
import '../../test/setup';
import { DOMAdapter } from 'pixi.js';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { PageSource } from './page';
import { Picture } from './picture';
import { pictures } from './pictures';
import { stage } from './stage';

beforeEach(() => {
  pictures.clear();
  pictures.paints = true;
});
/**
 * Read before any test runs, so that `afterEach` restores the initial limit.
 */
const { memoryLimit } = pictures.pages;
afterEach(() => {
  pictures.resolution = 1;
  pictures.maxSide = Number.POSITIVE_INFINITY;
  pictures.pages.memoryLimit = memoryLimit;
});

test('paints nothing else on the page of a picture as large as a shared page', async () => {
  pictures.setSource((path) => {
    const size = path === 'scene/square' ? 1024 : 76;
    return { width: size, height: size, svg: '' };
  });
  // The awaits run in order: the square already has its page when the small picture needs one.
  const [square, small] = [await pictures.load('scene/square'), await pictures.load('item/small')];
  expect(small?.texture.source).not.toBe(square?.texture.source);
});

test.each([780, 828, 1206])(
  'fits whole pictures on their pages on a screen %i pixels wide',
  async (pixels) => {
    // For 780 pixels this is 1.0833…: the scene becomes 780 × 1690, but an icon 82.33 pixels wide,
    // so rounding matters.
    pictures.resolution = pixels / 720;
    pictures.setSource((path) =>
      path.startsWith('scene') ? { width: 720, height: 1560, svg: '' } : { width: 76, height: 76, svg: '' },
    );
    const [scene, icon, other] = await Promise.all(
      ['scene/wide', 'item/wide', 'item/wider'].map(
        async (path) => (await pictures.load(path))!.texture.source,
      ),
    );
    const { pixelWidth, pixelHeight, pen } = scene as PageSource;
    // Passing `true` visits areas that are already uploaded too.
    (scene as PageSource).uploadAreas(true, ({ width, height }) => {
      expect([pixelWidth, pixelHeight]).toEqual([width, height]);
    });
    expect([pen.canvas.width, pen.canvas.height]).toEqual([pixelWidth, pixelHeight]);
    expect(icon).toBe(other);
  },
);

test('paints wide pictures no larger than the graphics card allows', async () => {
  pictures.resolution = 1.5;
  pictures.maxSide = 4096;
  pictures.setSource(() => ({ width: 3227, height: 380, svg: '' }));
  const { pixelWidth, pixelHeight } = (await pictures.load('scene/street'))!.texture.source;
  // At 1.5 the width would be 4840.5, so the scale drops to 4096 / 3227 ≈ 1.269; the height of
  // 482.3 is rounded up.
  expect([pixelWidth, pixelHeight]).toEqual([4096, 483]);
});

test('evicts unused texture pages, never one on the stage', async () => {
  pictures.setSource(() => ({ width: 720, height: 1280, svg: '<rect width="720" height="1280"/>' }));
  const has = (path: string) => pictures.get(path) !== undefined;
  const visit = async (from: number, to: number) => {
    for (let scene = from; scene <= to; scene++) await pictures.load(`scene/${scene}`);
    pictures.prepareFrame();
    expect(pictures.pages.bytes).toBeLessThanOrEqual(memoryLimit);
  };
  // While on the stage, the node holds its picture, which keeps the oldest scene through the first
  // round of loading.
  const shown = stage.root.add(new Picture('scene/1'));
  await pictures.idle();
  await visit(2, 30);
  expect([has('scene/1'), has('scene/2'), has('scene/30')]).toEqual([true, false, true]);
  shown.destroy();
  stage.step(0);
  await visit(31, 58);
  expect(has('scene/1')).toBe(false);
});

test('never shows another item while a picture loads', async () => {
  const icon = stage.root.add(new Picture('image/sword'));
  await pictures.idle();
  expect(icon.view.children).toHaveLength(1);
  icon.path = 'image/shield';
  // Checked before any await: for `image/` paths the setter removes the old sprite synchronously.
  expect(icon.view.children).toHaveLength(0);
  await pictures.idle();
  expect(icon.view.children).toHaveLength(1);
});

test('takes unset sides from the picture, also when it loads later', async () => {
  const line = stage.root.add(new Picture('scene/late'));
  // Set before loading ends, so only the height is still open.
  line.width = 130;
  expect([line.width, line.height]).toEqual([130, 0]);
  await pictures.idle();
  expect([line.width, line.height]).toEqual([130, 1280]);
});

test('evicts pictures earlier if the browser has less memory for canvases', async () => {
  const size = { width: 720, height: 1280 };
  pictures.setSource(() => ({ ...size, svg: '' }));
  const canvases: HTMLCanvasElement[] = [];
  const adapter = DOMAdapter.get();
  const { createCanvas } = adapter;
  vi.spyOn(adapter, 'createCanvas').mockImplementation((width, height) => {
    const canvas = createCanvas(width, height) as HTMLCanvasElement;
    // Counts current sizes, so a canvas shrunk to 1 × 1 by `free` makes room again. Three full
    // scenes only equal the limit: a fourth still gets a context, a fifth doesn't.
    const used = canvases.reduce((sum, each) => sum + each.width * each.height, 0);
    if (used > 3 * size.width * size.height) canvas.getContext = () => null;
    else canvases.push(canvas);
    return canvas as never;
  });
  for (let at = 0; at < 10; at++) {
    expect(await pictures.load(`scene/${at}`)).toBeDefined();
    pictures.prepareFrame();
  }
});

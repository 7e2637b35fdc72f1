/*
 * Checks labels through the shared stage: a label is added or changed, `stage.step` draws the
 * frame, and the pixels of the label's own canvas show whether it was painted. Tests that depend
 * on pictures wait for `pictures.idle()` before they step or compare. The stage, the pictures and
 * the reporter are shared by the tests, so changed settings have to be put back.
 */
import '../../test/setup';
import { Sprite } from 'pixi.js';
import { afterEach, expect, test, vi } from 'vitest';
import { CanvasScreen } from '../../test/canvasScreen';
import { watchFonts } from './fonts';
import { Label } from './label';
import { pictures } from './pictures';
import { setReporter } from './report';
import { stage } from './stage';

afterEach(() => {
  pictures.resolution = 1;
  stage.root.destroyChildren();
  stage.step(0);
  stage.setScreen(undefined);
});

/**
 * Undefined until the label has been painted, since the sprite is only created then.
 */
const canvasOf = (label: Label): HTMLCanvasElement | undefined =>
  label.view.children.find((child) => child instanceof Sprite)?.texture.source.resource;

/**
 * Black text counts too: its colour channels are 0, but its alpha is not.
 */
const hasInk = (label: Label): boolean => {
  const canvas = canvasOf(label);
  const pixels = canvas?.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height).data;
  return pixels?.some((value) => value > 0) ?? false;
};

test('renders text of any width at odd resolutions', async () => {
  const screen = new CanvasScreen();
  await screen.ready;
  stage.setScreen(screen);
  // About 1.083 pixels per unit, so that sizes in pixels are rarely whole before rounding.
  pictures.resolution = 780 / 720;
  const style = { size: 24, line: 32, face: 'text' as const, color: '#000000' };
  // Lengths run from 1 to 60; an empty text would have no canvas at all.
  const labels = Array.from({ length: 60 }, (_, length) => new Label(style, 'l'.repeat(length + 1)));
  for (const label of labels) stage.root.add(label);
  stage.step(1 / 60);
  expect(labels.filter((label) => !hasInk(label))).toEqual([]);
});

test('repaints texts of any height on the same canvas at odd resolutions', async () => {
  const screen = new CanvasScreen();
  await screen.ready;
  stage.setScreen(screen);
  pictures.resolution = 1206 / 720;
  const style = { size: 24, face: 'text' as const, color: '#000000' };
  // Heights, unlike widths, are not rounded up to a step, so a canvas even one pixel short would
  // be replaced.
  const labels = Array.from({ length: 60 }, (_, at) => new Label({ ...style, line: 24 + at }, 'l'));
  for (const label of labels) stage.root.add(label);
  stage.step(1 / 60);
  const before = labels.map(canvasOf);
  // A new colour repaints without measuring, so the same canvas size is requested again.
  for (const label of labels) label.color = '#ffffff';
  stage.step(1 / 60);
  expect(labels.filter((label, at) => canvasOf(label) !== before[at])).toEqual([]);
});

test('renders the other labels if one fails', async () => {
  const screen = new CanvasScreen();
  await screen.ready;
  stage.setScreen(screen);
  const style = { size: 24, line: 32, face: 'text' as const, color: '#000000' };
  const [broken, sound] = [new Label(style, 'a'), new Label(style, 'b')];
  // Shadows the method on this label alone; the draw callback calls `label.paint()` and so runs
  // into the error.
  broken.paint = () => {
    throw new Error('no canvas left');
  };
  const reported: unknown[] = [];
  const before = setReporter((error) => reported.push(error));
  stage.root.add(broken);
  stage.root.add(sound);
  stage.step(1 / 60);
  // Restored before the expectation, which would otherwise leave this reporter in place when it
  // fails.
  setReporter(before);
  expect([hasInk(sound), reported.length]).toEqual([true, 1]);
});

test('lays texts out again when a font loads late, also without a `loadingdone` event', async () => {
  const label = stage.root.add(new Label({ size: 24, line: 32, face: 'text', color: '#000000' }, '玉阙'));
  // The constructor has already measured the text, so the spy counts later calls only.
  const measure = vi.spyOn(label, 'measure');
  let load = () => {};
  const loaded = new Promise<void>((resolve) => {
    load = resolve;
  });
  // A plain set will do, because `watchFonts` only iterates over the faces and uses their `loaded`
  // promise. It reads `document` at once, so the stub can go right after the call.
  vi.stubGlobal('document', { ...document, fonts: new Set([{ loaded }]) });
  watchFonts();
  vi.unstubAllGlobals();
  stage.step(0);
  expect(measure).not.toHaveBeenCalled();
  load();
  // `watchFonts` attached its callback first, so the measuring is already scheduled when this
  // continues.
  await loaded;
  stage.step(0);
  expect(measure).toHaveBeenCalled();
});

test('loads evicted pictures again when a text is laid out again', async () => {
  pictures.setSource(() => ({ width: 60, height: 20, svg: '' }));
  const label = stage.root.add(new Label({ size: 20, line: 30, face: 'text', color: '#000000' }));
  label.runs = [{ text: '', image: 'item/wide' }];
  await pictures.idle();
  // The width once the icon has loaded, as loading it measures the label again.
  const { width } = label;
  pictures.clear();
  // The picture is missing now, so this requests it, and its arrival triggers another measurement
  // that restores the width.
  label.measure();
  await pictures.idle();
  expect([label.width, pictures.get('item/wide')?.width]).toEqual([width, 60]);
});

test('shows icons even if memory is short', async () => {
  const screen = new CanvasScreen();
  await screen.ready;
  stage.setScreen(screen);
  pictures.paints = true;
  const { memoryLimit } = pictures.pages;
  pictures.pages.memoryLimit = 0;
  pictures.setSource(() => ({ width: 20, height: 20, svg: '<rect width="20" height="20"/>' }));
  const label = stage.root.add(new Label({ size: 20, line: 30, face: 'text', color: '#000000' }));
  label.runs = [{ text: '', image: 'item/icon' }];
  await pictures.idle();
  stage.step(0);
  // Read now, since the next paint clears the canvas.
  const isShown = hasInk(label);
  // The icon has been evicted meanwhile.
  label.color = '#ffffff';
  // The change of colour loads the missing icon again, and the label is measured and queued for
  // painting once it arrives.
  await pictures.idle();
  stage.step(0);
  pictures.pages.memoryLimit = memoryLimit;
  expect([isShown, hasInk(label)]).toEqual([true, true]);
});

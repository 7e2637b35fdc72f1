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

const hasInk = (label: Label): boolean => {
  const sprite = label.view.children.find((child) => child instanceof Sprite);
  const canvas: HTMLCanvasElement | undefined = sprite?.texture.source.resource;
  const pixels = canvas?.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height).data;
  return pixels?.some((value) => value > 0) ?? false;
};

test('renders text of any width at odd resolutions', async () => {
  const screen = new CanvasScreen();
  await screen.ready;
  stage.setScreen(screen);
  pictures.resolution = 780 / 720;
  const style = { size: 24, line: 32, face: 'text' as const, color: '#000000' };
  const labels = Array.from({ length: 60 }, (_, length) => new Label(style, 'l'.repeat(length + 1)));
  for (const label of labels) stage.root.add(label);
  stage.step(1 / 60);
  expect(labels.filter((label) => !hasInk(label))).toEqual([]);
});

test('renders the other labels if one fails', async () => {
  const screen = new CanvasScreen();
  await screen.ready;
  stage.setScreen(screen);
  const style = { size: 24, line: 32, face: 'text' as const, color: '#000000' };
  const [broken, sound] = [new Label(style, 'a'), new Label(style, 'b')];
  broken.paint = () => {
    throw new Error('no canvas left');
  };
  const told: unknown[] = [];
  const before = setReporter((error) => told.push(error));
  stage.root.add(broken);
  stage.root.add(sound);
  stage.step(1 / 60);
  setReporter(before);
  expect([hasInk(sound), told.length]).toEqual([true, 1]);
});

test('a face that comes late makes the texts anew, also in a browser that has no event for it', async () => {
  const label = stage.root.add(new Label({ size: 24, line: 32, face: 'text', color: '#000000' }, '玉阙'));
  const measure = vi.spyOn(label, 'measure');
  let come = () => {};
  const loaded = new Promise<void>((resolve) => {
    come = resolve;
  });
  vi.stubGlobal('document', { ...document, fonts: new Set([{ loaded }]) });
  watchFonts();
  vi.unstubAllGlobals();
  stage.step(0);
  expect(measure).not.toHaveBeenCalled();
  come();
  await loaded;
  stage.step(0);
  expect(measure).toHaveBeenCalled();
});

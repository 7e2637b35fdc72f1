import { createCanvas, loadImage } from '@napi-rs/canvas';
import { expect, it } from 'vitest';
import '../../test/setup';
import { CanvasScreen } from '../../test/canvasScreen';
import { Cutout } from './cutout';
import { Picture } from './picture';
import { pictures } from './pictures';
import { stage } from './stage';

it('clips pictures to its shape, including those added later', async () => {
  pictures.paints = true;
  const drawing = { width: 200, height: 200, svg: '<rect width="200" height="200" fill="red"/>' };
  // The third one is a nine-slice picture.
  pictures.setSource((path) => (path === 'image/third' ? { ...drawing, slice: [4, 4, 4, 4] } : drawing));
  const screen = new CanvasScreen();
  await screen.ready;
  stage.setScreen(screen);
  const cutouts = ['image/first', 'image/second'].map((path, at) => {
    const face = stage.root.add(new Cutout({ radius: 30 })).setSize(80, 80);
    const picture = face.add(new Picture(path).setSize(200, 200));
    face.setPosition(100 + at * 200, 100);
    return { face, picture };
  });
  await pictures.idle();
  stage.step(0);
  cutouts[1]!.picture.path = 'image/third';
  await pictures.idle();
  stage.step(0);
  const pen = createCanvas(720, 1280).getContext('2d');
  pen.drawImage(await loadImage(screen.png()), 0, 0);
  const isRed = (x: number, y: number) => pen.getImageData(x, 1280 - y, 1, 1).data[0]! > 200;
  for (const { face } of cutouts) {
    const spots = [
      [0, 0],
      [36, 0],
      [36, 36],
      [44, 0],
      [0, -44],
    ].map(([x, y]) => isRed(face.x + x!, face.y + y!));
    expect(spots).toEqual([true, true, false, false, false]);
    face.destroy();
  }
  stage.setScreen(undefined);
  stage.step(0);
});

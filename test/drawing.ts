import { Container } from 'pixi.js';
import { openStage } from '../src/engine/browser';
import { Clip } from '../src/engine/clip';
import { EditBox } from '../src/engine/editBox';
import { setGrey } from '../src/engine/grey';
import { Label } from '../src/engine/label';
import { Picture } from '../src/engine/picture';
import { pictures } from '../src/engine/pictures';
import { stage } from '../src/engine/stage';

// Larger than half a page, so that each has its own.
const size = 600;
const colors: Record<string, string> = { 'scene/sky': '#69c', 'scene/earth': '#963' };
pictures.setSource((path) => ({
  width: size,
  height: size,
  svg: `<rect width="${size}" height="${size}" fill="${colors[path]}"/>`,
}));

const showCanvas = await openStage(document.querySelector('main')!);
showCanvas();
const sky = stage.root.add(new Picture('scene/sky'));
sky.setPosition(360, 900);
stage.root.add(new Picture('scene/earth')).setPosition(360, 900);
const clip = stage.root.add(new Clip('clip', 'circle')).setSize(400, 400).setPosition(360, 900);
clip.add(new Picture('scene/earth'));
const style = { size: 40, line: 50, color: '#222', face: 'text' } as const;
const text = clip.add(new Label(style, 'Sunrise'));
setGrey(clip, true);
// More texts than a graphics card has texture units.
for (let at = 0; at < 60; at++) {
  stage.root
    .add(new Label(style, String(at)))
    .setPosition(60 + (at % 10) * 66, 100 + Math.floor(at / 10) * 80);
}
const box = stage.root.add(new EditBox(style, new Label(style)));
box.setSize(400, 80).setPosition(360, 1200);

const inPage = {
  /** Draws a frame with a new texture. */
  async draw(): Promise<void> {
    await pictures.idle();
    text.repaint();
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
  },

  /** Makes one call of a method fail while a frame is drawn. */
  async failOnce(owner: 'Container' | 'WebGL2RenderingContext', name: string, at: number): Promise<void> {
    const { prototype } = { Container, WebGL2RenderingContext }[owner];
    const methods = prototype as unknown as Record<string, (...all: unknown[]) => unknown>;
    const method = methods[name]!;
    let calls = 0;
    methods[name] = function (...all) {
      if (++calls === at) throw new Error(`${name} failed`);
      return method.apply(this, all);
    };
    await inPage.draw();
    methods[name] = method;
  },

  /** Changes a picture that was hidden when a new renderer took over. */
  async changeHiddenPicture(): Promise<void> {
    sky.active = false;
    await inPage.failOnce('WebGL2RenderingContext', 'drawElements', 1);
    await inPage.draw();
    sky.path = 'scene/earth';
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
    sky.path = 'scene/sky';
    sky.active = true;
    await inPage.draw();
  },

  /** Shows the second picture in place of the first, which is evicted at once. */
  async replacePicture(): Promise<void> {
    const { memoryLimit } = pictures.pages;
    pictures.pages.memoryLimit = 0;
    sky.path = 'scene/earth';
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
    pictures.pages.memoryLimit = memoryLimit;
    sky.path = 'scene/sky';
    await inPage.draw();
  },

  /** Distance of the input element from the text box that it covers, in pixels. */
  fieldOffset(): number {
    const canvas = document.querySelector('canvas')!.getBoundingClientRect();
    const field = document.querySelector('input')!.getBoundingClientRect();
    const scale = canvas.width / stage.width;
    const { x, y, height } = box.worldBox;
    const top = canvas.top + (stage.height - y - height) * scale;
    return Math.hypot(field.left - canvas.left - x * scale, field.top - top);
  },
};

type Probe = typeof inPage;
declare global {
  /** What the tests do in the page. */
  var probe: Probe;
}
globalThis.probe = inPage;

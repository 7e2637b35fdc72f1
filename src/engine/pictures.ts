import { Rectangle, Texture } from 'pixi.js';
import type { Picture as Drawing, Words } from '../art/picture';
import { clamp } from './geometry';
import { report } from './report';
import { decode, decodeDrawing, type Part } from './sheet';
import { stage } from './stage';
import { loadFonts } from './text/faces';
import { layOut, paint } from './text/painter';
import { type Page, TexturePages } from './texturePages';

/** An image file that needs no painting. */
interface PictureFile {
  url: string;
}

export interface LoadedPicture {
  path: string;
  texture: Texture;
  width: number;
  height: number;
  slice?: Drawing['slice'];
  bleed: number;
}

type Found = Drawing | PictureFile | undefined;
type Source = (path: string) => Found | Promise<Found>;

interface Entry extends LoadedPicture {
  /** Undefined in tests that don't paint. */
  page: Page | undefined;
}

/** Larger pictures are painted at a lower resolution. */
const maxPicturePixels = 2 ** 21;
/** Limits of the time for painting in a frame, in ms. */
const minPaintBudget = 8;
const maxPaintBudget = 20;

/**
 * Loads pictures by path. Each is painted once, at the resolution of the screen, on a shared texture page, so
 * that a screen full of pictures needs only a few draw calls.
 */
class Pictures {
  /** Pixels per stage unit. */
  resolution = 1;
  /** The graphics card's limit for textures, in pixels. */
  maxSide = Number.POSITIVE_INFINITY;
  /** False in most tests: pictures then have a size, but no pixels. */
  paints = true;
  readonly pages = new TexturePages((path) => this.loaded.delete(path));
  private source: Source = () => undefined;
  private readonly loaded = new Map<string, Entry>();
  private readonly loading = new Map<string, Promise<LoadedPicture | undefined>>();
  /** Release the pictures that have loaded since the last frame. By then, those on the stage are held. */
  private newlyHeld: (() => void)[] = [];
  private queue: Promise<void> = Promise.resolve();
  private paintTime = 0;
  /** Adapts to the duration of the stage's own frames. */
  private paintBudget = minPaintBudget;

  setSource(source: Source): void {
    this.source = source;
  }

  get(path: string): LoadedPicture | undefined {
    return this.loaded.get(path);
  }

  load(path: string): Promise<LoadedPicture | undefined> {
    const ready = this.loaded.get(path);
    if (ready) return Promise.resolve(ready);
    let load = this.loading.get(path);
    if (!load) {
      load = this.fetchPicture(path)
        .catch((error: unknown) => {
          report(error, `picture ${path}`);
          return undefined;
        })
        .finally(() => this.loading.delete(path));
      this.loading.set(path, load);
    }
    return load;
  }

  /** Loads pictures in parallel and reports the progress. */
  async loadAll(paths: Iterable<string>, progress?: (done: number, all: number) => void): Promise<void> {
    const all = [...new Set(paths)];
    let done = 0;
    await Promise.all(all.map((path) => this.load(path).then(() => progress?.(++done, all.length))));
  }

  /** Resolves when nothing is being loaded. */
  async idle(): Promise<void> {
    while (this.loading.size > 0) await Promise.all(this.loading.values());
  }

  get isLoading(): boolean {
    return this.loading.size > 0;
  }

  /** Marks a picture as visible until the returned function is called. */
  hold(picture: LoadedPicture): () => void {
    const { page } = picture as Entry;
    return page ? this.pages.hold(page) : () => {};
  }

  clear(): void {
    this.pages.clear();
    this.loaded.clear();
  }

  /** Runs before each frame. */
  prepareFrame(): void {
    for (const release of this.newlyHeld.splice(0)) release();
    this.pages.prepareFrame();
  }

  private async fetchPicture(path: string): Promise<LoadedPicture | undefined> {
    const answer = this.source(path);
    const found = answer instanceof Promise ? await answer : answer;
    if (!found) return undefined;
    if (!this.paints && 'svg' in found) return this.keep(path, found, Texture.EMPTY);
    const { drawing, part } = await this.decode(found);
    // Text on a picture is painted only once, so its font must have loaded.
    if (drawing.words) await loadFonts(drawing.words.map(({ text }) => text).join(''));
    await this.yieldToStage();
    const started = performance.now();
    const { texture, page } = this.draw(path, drawing, part);
    this.paintTime += performance.now() - started;
    const picture = this.keep(path, drawing, texture, page);
    this.newlyHeld.push(this.hold(picture));
    return picture;
  }

  private keep(
    path: string,
    { width, height, slice, bleed = 0 }: Drawing,
    texture: Texture,
    page?: Page,
  ): LoadedPicture {
    const entry: Entry = { path, texture, width, height, slice, bleed, page };
    this.loaded.set(path, entry);
    return entry;
  }

  /** Paints one picture after the other, and lets the stage draw when the time budget is used up. */
  private yieldToStage(): Promise<void> {
    this.queue = this.queue.then(async () => {
      if (this.paintTime < this.paintBudget) return;
      const paused = performance.now();
      await new Promise((resolve) => setTimeout(resolve));
      this.paintBudget = clamp(performance.now() - paused, minPaintBudget, maxPaintBudget);
      this.paintTime = 0;
    });
    return this.queue;
  }

  private sizeOf({ width, height }: Drawing): { width: number; height: number; resolution: number } {
    const resolution = Math.min(
      this.resolution,
      Math.sqrt(maxPicturePixels / (width * height)),
      this.maxSide / Math.max(width, height),
    );
    return { width: Math.ceil(width * resolution), height: Math.ceil(height * resolution), resolution };
  }

  private async decode(found: Drawing | PictureFile): Promise<{ drawing: Drawing; part: Part }> {
    if ('svg' in found) {
      const { width, height } = this.sizeOf(found);
      return { drawing: found, part: await decodeDrawing(found, width, height) };
    }
    const image = await decode(found.url);
    return { drawing: { width: image.width, height: image.height, svg: '' }, part: { image, top: 0 } };
  }

  private draw(path: string, drawing: Drawing, { image, top }: Part): { texture: Texture; page: Page } {
    const { width, height, resolution } = this.sizeOf(drawing);
    // Skins and icons of the interface are needed everywhere.
    const isPinned = /^(skin|icon)\//.test(path);
    const { page, x, y } = this.pages.place(width, height, resolution, isPinned);
    const { pen } = page.source;
    pen.setTransform(1, 0, 0, 1, 0, 0);
    if (drawing.svg) pen.drawImage(image, 0, top, width, height, x, y, width, height);
    else pen.drawImage(image, x, y, width, height);
    for (const words of drawing.words ?? []) paintWords(pen, words, x, y, resolution);
    page.source.add({ x, y, width, height });
    page.paths.push(path);
    const frame = new Rectangle(x / resolution, y / resolution, drawing.width, drawing.height);
    return { texture: new Texture({ source: page.source, frame }), page };
  }
}

function paintWords(
  pen: CanvasRenderingContext2D,
  words: Words,
  left: number,
  top: number,
  resolution: number,
): void {
  const { text, size, color, outline, face = 'title', width } = words;
  const style = {
    size,
    line: size,
    color,
    face,
    bold: face === 'title',
    ...(outline && { outline: { color: outline, width: size / 5 } }),
  };
  const images = () => undefined;
  const layout = layOut([{ text }], style, width ? { width } : {}, images);
  const x = left / resolution + words.x - layout.width / 2;
  const y = top / resolution + words.y - layout.height / 2;
  paint(pen, {
    layout,
    style,
    align: 'center',
    x,
    y,
    width: layout.width,
    resolution,
    isMirrored: false,
    images,
  });
}

export const pictures = new Pictures();
stage.onDraw(() => pictures.prepareFrame());

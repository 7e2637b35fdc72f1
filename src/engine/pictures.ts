import { DOMAdapter, Rectangle, Texture } from 'pixi.js';
import type { Picture as Drawing, Words } from '../art/picture';
import { clamp } from './geometry';
import { PageSource } from './page';
import { report } from './report';
import { stage } from './stage';
import { loadFonts } from './text/faces';
import { layOut, paint } from './text/painter';

/** A picture file that is used as it is. */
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
type Image = HTMLImageElement;

interface Entry extends LoadedPicture {
  page: Page;
}

/** A canvas that holds many small pictures, in rows, or one large one. */
interface Page {
  source: PageSource;
  /** How many things on screen show a picture of this page. */
  uses: number;
  /** Skins and icons of the interface: they stay for the whole run. */
  stays: boolean;
  rows: { top: number; height: number; filled: number }[];
  bytes: number;
  paths: string[];
}

const pageSize = 1024;
const gap = 2;
/** Pages nobody shows are given back above this; phones allow more than twice as much for everything. */
const memoryLimit = 96 * 2 ** 20;
/** A picture of more pixels is painted less sharply. */
const largestPicture = 2 ** 21;
/** Painting may take this many milliseconds of a frame, and so many where frames are slow anyway. */
const paintingTime = 8;
const longestPainting = 20;

/**
 * Loads pictures by path. Each is drawn once, at the resolution of the screen, and kept on pages
 * that are shared, so that a screen full of pictures stays a handful of draw calls.
 */
class Pictures {
  /** Pixels for each unit of the stage. */
  resolution = 1;
  /** Without it, pictures have their sizes and no pixels: enough where nobody looks. */
  paints = true;
  private source: Source = () => undefined;
  private readonly loaded = new Map<string, Entry>();
  private readonly loading = new Map<string, Promise<LoadedPicture | undefined>>();
  private pages: Page[] = [];
  private turn: Promise<void> = Promise.resolve();
  private spent = 0;
  /** How long it may paint before the stage gets its turn: as long as the stage takes. */
  private share = paintingTime;

  /** Where pictures come from. */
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
      load = this.bring(path)
        .catch((error: unknown) => {
          report(error, `picture ${path}`);
          return undefined;
        })
        .finally(() => this.loading.delete(path));
      this.loading.set(path, load);
    }
    return load;
  }

  /** Loads many at once and tells after each how many are there. */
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

  /** Says that something shows this picture, until the returned function is called. */
  hold(picture: LoadedPicture): () => void {
    const { page } = picture as Entry;
    page.uses++;
    let held = true;
    return () => {
      if (!held) return;
      held = false;
      page.uses--;
      if (page.uses === 0) this.putLast(page);
    };
  }

  /** What was let go last is given back last. */
  private putLast(page: Page): void {
    const at = this.pages.indexOf(page);
    if (at >= 0) this.pages.push(...this.pages.splice(at, 1));
  }

  get bytes(): number {
    return this.pages.reduce((sum, page) => sum + page.bytes, 0);
  }

  clear(): void {
    for (const page of this.pages) page.source.destroy();
    this.pages = [];
    this.loaded.clear();
  }

  private async bring(path: string): Promise<LoadedPicture | undefined> {
    const answer = this.source(path);
    const found = answer instanceof Promise ? await answer : answer;
    if (!found) return undefined;
    if (!this.paints && 'svg' in found) return this.unpainted(path, found);
    const image = await decode('url' in found ? found.url : svgAddress(found, this.resolution));
    const drawing: Drawing = 'url' in found ? { width: image.width, height: image.height, svg: '' } : found;
    // Words on a picture are painted once, so their letters must be there.
    if (drawing.words) await loadFonts(drawing.words.map(({ text }) => text).join(''));
    await this.awaitTurn();
    const started = performance.now();
    const entry = this.draw(path, drawing, image);
    this.spent += performance.now() - started;
    this.loaded.set(path, entry);
    return entry;
  }

  private unpainted(path: string, { width, height, slice, bleed = 0 }: Drawing): LoadedPicture {
    const page = { uses: 0, paths: [] } as unknown as Page;
    const entry: Entry = {
      path,
      texture: Texture.EMPTY,
      width,
      height,
      bleed,
      page,
      ...(slice && { slice }),
    };
    this.loaded.set(path, entry);
    return entry;
  }

  /** One picture after the other; the stage gets its turn before they have taken too much of a frame. */
  private awaitTurn(): Promise<void> {
    this.turn = this.turn.then(async () => {
      if (this.spent < this.share) return;
      const paused = performance.now();
      await new Promise((resolve) => setTimeout(resolve));
      this.share = clamp(performance.now() - paused, paintingTime, longestPainting);
      this.spent = 0;
    });
    return this.turn;
  }

  private draw(path: string, drawing: Drawing, image: Image): Entry {
    const resolution = Math.min(
      this.resolution,
      Math.sqrt(largestPicture / (drawing.width * drawing.height)),
    );
    const width = Math.ceil(drawing.width * resolution);
    const height = Math.ceil(drawing.height * resolution);
    const { page, x, y } = this.place(width, height, resolution, /^(skin|icon)\//.test(path));
    const { pen } = page.source;
    pen.setTransform(1, 0, 0, 1, 0, 0);
    pen.drawImage(image, x, y, width, height);
    for (const words of drawing.words ?? []) write(pen, words, x, y, resolution);
    page.source.add({ x, y, width, height });
    page.paths.push(path);
    const frame = new Rectangle(x / resolution, y / resolution, drawing.width, drawing.height);
    const texture = new Texture({ source: page.source, frame });
    const { slice, bleed = 0 } = drawing;
    return {
      path,
      texture,
      width: drawing.width,
      height: drawing.height,
      bleed,
      page,
      ...(slice && { slice }),
    };
  }

  private place(
    width: number,
    height: number,
    resolution: number,
    stays: boolean,
  ): { page: Page; x: number; y: number } {
    if (width > pageSize / 2 || height > pageSize / 2)
      return { page: this.addPage(width, height, resolution, stays), x: 0, y: 0 };
    for (const page of this.pages) {
      if (page.stays !== stays || page.source.pixelWidth !== pageSize || page.source.pixelHeight !== pageSize)
        continue;
      const spot = findSpot(page, width, height);
      if (spot) return { page, ...spot };
    }
    const page = this.addPage(pageSize, pageSize, resolution, stays);
    return { page, ...(findSpot(page, width, height) ?? { x: 0, y: 0 }) };
  }

  private addPage(width: number, height: number, resolution: number, stays: boolean): Page {
    const canvas = DOMAdapter.get().createCanvas(width, height) as HTMLCanvasElement;
    const page: Page = {
      source: new PageSource(canvas, resolution),
      uses: 0,
      stays,
      rows: [],
      bytes: width * height * 4,
      paths: [],
    };
    this.pages.push(page);
    return page;
  }

  /** Before a frame, when whoever asked for a picture holds it. */
  prepareFrame(): void {
    this.giveBack();
    for (const page of this.pages) {
      if (page.source.isNew && page.uses > 0) page.source.update();
    }
  }

  private giveBack(): void {
    for (const page of [...this.pages]) {
      if (this.bytes <= memoryLimit) return;
      if (page.stays || page.uses > 0) continue;
      for (const path of page.paths) this.loaded.delete(path);
      this.pages.splice(this.pages.indexOf(page), 1);
      page.source.destroy();
      page.source.pen.canvas.width = 0;
    }
  }
}

function findSpot(page: Page, width: number, height: number): { x: number; y: number } | undefined {
  for (const row of page.rows) {
    if (height > row.height || height < row.height * 0.7 || row.filled + width > pageSize) continue;
    const x = row.filled;
    row.filled += width + gap;
    return { x, y: row.top };
  }
  const last = page.rows[page.rows.length - 1];
  const top = last ? last.top + last.height + gap : 0;
  if (top + height > pageSize) return undefined;
  page.rows.push({ top, height, filled: width + gap });
  return { x: 0, y: top };
}

function svgAddress({ width, height, svg }: Drawing, resolution: number): string {
  const size = `width="${Math.ceil(width * resolution)}" height="${Math.ceil(height * resolution)}"`;
  const box = `viewBox="0 0 ${width} ${height}" preserveAspectRatio="none"`;
  const text = `<svg xmlns="http://www.w3.org/2000/svg" ${size} ${box}>${svg}</svg>`;
  return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(text)}`;
}

export async function decode(address: string): Promise<Image> {
  const image = DOMAdapter.get().createImage() as Image;
  image.src = address;
  await image.decode();
  return image;
}

function write(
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
    startsRight: false,
    images,
  });
}

export const pictures = new Pictures();
stage.onDraw(() => pictures.prepareFrame());

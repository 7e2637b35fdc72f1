import { DOMAdapter, Rectangle, Texture } from 'pixi.js';
import type { Picture as Drawing, Words } from '../art/picture';
import { clamp } from './geometry';
import { PageSource, updateTexture } from './page';
import { report } from './report';
import { decode, decodeDrawing, type Part } from './sheet';
import { stage } from './stage';
import { loadFonts } from './text/faces';
import { layOut, paint } from './text/painter';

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
  page: Page;
}

/** A texture page: rows of small pictures, or one large picture. */
interface Page {
  source: PageSource;
  /** Number of visible pictures on this page. */
  uses: number;
  /** Never evicted: skins and icons of the interface. */
  isPinned: boolean;
  /** Undefined if the page belongs to one large picture. */
  rows: { top: number; height: number; filled: number }[] | undefined;
  bytes: number;
  paths: string[];
}

const pageSize = 1024;
const gap = 2;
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
  /** False in most tests: pictures then have a size, but no pixels. */
  paints = true;
  /** In bytes. Unused pages beyond it are evicted; most phones allow a whole web page more than twice as much. */
  memoryLimit = 96 * 2 ** 20;
  private source: Source = () => undefined;
  private readonly loaded = new Map<string, Entry>();
  private readonly loading = new Map<string, Promise<LoadedPicture | undefined>>();
  private pages: Page[] = [];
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
    page.uses++;
    let held = true;
    return () => {
      if (!held) return;
      held = false;
      page.uses--;
      if (page.uses === 0) this.markRecentlyUsed(page);
    };
  }

  /** The first pages in the list are evicted first. */
  private markRecentlyUsed(page: Page): void {
    const at = this.pages.indexOf(page);
    if (at >= 0) this.pages.push(...this.pages.splice(at, 1));
  }

  get bytes(): number {
    return this.pages.reduce((sum, page) => sum + page.bytes, 0);
  }

  clear(): void {
    for (const page of this.pages) page.source.free();
    this.pages = [];
    this.loaded.clear();
  }

  private async fetchPicture(path: string): Promise<LoadedPicture | undefined> {
    const answer = this.source(path);
    const found = answer instanceof Promise ? await answer : answer;
    if (!found) return undefined;
    if (!this.paints && 'svg' in found) return this.unpainted(path, found);
    const { drawing, part } = await this.decode(found);
    // Text on a picture is painted only once, so its font must have loaded.
    if (drawing.words) await loadFonts(drawing.words.map(({ text }) => text).join(''));
    await this.yieldToStage();
    const started = performance.now();
    const entry = this.draw(path, drawing, part);
    this.paintTime += performance.now() - started;
    this.loaded.set(path, entry);
    this.newlyHeld.push(this.hold(entry));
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
      slice,
    };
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
    const resolution = Math.min(this.resolution, Math.sqrt(maxPicturePixels / (width * height)));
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

  private draw(path: string, drawing: Drawing, { image, top }: Part): Entry {
    const { width, height, resolution } = this.sizeOf(drawing);
    const { page, x, y } = this.place(width, height, resolution, /^(skin|icon)\//.test(path));
    const { pen } = page.source;
    pen.setTransform(1, 0, 0, 1, 0, 0);
    if (drawing.svg) pen.drawImage(image, 0, top, width, height, x, y, width, height);
    else pen.drawImage(image, x, y, width, height);
    for (const words of drawing.words ?? []) paintWords(pen, words, x, y, resolution);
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
      slice,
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
      const spot = page.isPinned === stays && findSpot(page, width, height);
      if (spot) return { page, ...spot };
    }
    const page = this.addPage(pageSize, pageSize, resolution, stays);
    page.rows = [];
    return { page, ...(findSpot(page, width, height) ?? { x: 0, y: 0 }) };
  }

  private addPage(width: number, height: number, resolution: number, isPinned: boolean): Page {
    const page: Page = {
      source: new PageSource(this.createPen(width, height, true), resolution),
      uses: 0,
      isPinned,
      rows: undefined,
      bytes: width * height * 4,
      paths: [],
    };
    this.pages.push(page);
    return page;
  }

  /** Creates a canvas. If there is no memory for it, evicts pictures, and keeps fewer of them from then on. */
  createPen(width: number, height: number, isRead = false): CanvasRenderingContext2D {
    const pen = tryPen(width, height, isRead);
    if (pen) return pen;
    this.memoryLimit = this.bytes / 2;
    this.evict();
    const secondPen = tryPen(width, height, isRead);
    if (!secondPen) throw new Error(`No memory for a canvas of ${width} x ${height} pixels`);
    return secondPen;
  }

  /** Runs before each frame. */
  prepareFrame(): void {
    for (const release of this.newlyHeld.splice(0)) release();
    this.evict();
    for (const page of this.pages) {
      if (page.source.isDirty && page.uses > 0) updateTexture(page.source);
    }
  }

  private evict(): void {
    for (const page of [...this.pages]) {
      if (this.bytes <= this.memoryLimit) return;
      if (page.isPinned || page.uses > 0) continue;
      for (const path of page.paths) this.loaded.delete(path);
      this.pages.splice(this.pages.indexOf(page), 1);
      page.source.free();
    }
  }
}

/** Phones limit the memory of all canvases. Beyond it, there is no context, or one that paints nothing. */
function tryPen(width: number, height: number, isRead: boolean): CanvasRenderingContext2D | undefined {
  const canvas = DOMAdapter.get().createCanvas(width, height) as HTMLCanvasElement;
  // Other canvases aren't checked, since reading from them is slow.
  if (!isRead) return canvas.getContext('2d') ?? undefined;
  const pen = canvas.getContext('2d', { willReadFrequently: true });
  pen?.fillRect(0, 0, 1, 1);
  if (!pen?.getImageData(0, 0, 1, 1).data[3]) return undefined;
  pen.clearRect(0, 0, 1, 1);
  return pen;
}

function findSpot({ rows }: Page, width: number, height: number): { x: number; y: number } | undefined {
  if (!rows) return undefined;
  for (const row of rows) {
    if (height > row.height || height < row.height * 0.7 || row.filled + width > pageSize) continue;
    const x = row.filled;
    row.filled += width + gap;
    return { x, y: row.top };
  }
  const last = rows[rows.length - 1];
  const top = last ? last.top + last.height + gap : 0;
  if (top + height > pageSize) return undefined;
  rows.push({ top, height, filled: width + gap });
  return { x: 0, y: top };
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

import { DOMAdapter } from 'pixi.js';
import { PageSource, updateTexture } from './page';

/** A texture page: rows of small pictures, or one large picture. */
export interface Page {
  source: PageSource;
  /** Number of visible pictures on this page. */
  uses: number;
  isPinned: boolean;
  /** Undefined if the page belongs to one large picture. */
  rows: { top: number; height: number; filled: number }[] | undefined;
  bytes: number;
  /** Paths of the pictures on this page. */
  paths: string[];
}

const pageSize = 1024;
const gap = 2;

/** The texture pages in memory. Those without visible pictures are evicted when there are too many. */
export class TexturePages {
  /** In bytes. Unused pages beyond it are evicted; most phones allow a whole web page more than twice as much. */
  memoryLimit = 96 * 2 ** 20;
  /** The first ones are evicted first. */
  private pages: Page[] = [];

  /** @param forget called for each evicted picture. */
  constructor(private readonly forget: (path: string) => void) {}

  get bytes(): number {
    return this.pages.reduce((sum, page) => sum + page.bytes, 0);
  }

  /** Finds space for a picture, in pixels. Pinned pictures are never evicted. */
  place(
    width: number,
    height: number,
    resolution: number,
    isPinned: boolean,
  ): { page: Page; x: number; y: number } {
    if (width > pageSize / 2 || height > pageSize / 2)
      return { page: this.add(width, height, resolution, isPinned), x: 0, y: 0 };
    for (const page of this.pages) {
      const spot = page.isPinned === isPinned && findSpot(page, width, height);
      if (spot) return { page, ...spot };
    }
    const page = this.add(pageSize, pageSize, resolution, isPinned);
    page.rows = [];
    return { page, ...(findSpot(page, width, height) ?? { x: 0, y: 0 }) };
  }

  /** Marks a picture on a page as visible until the returned function is called. */
  hold(page: Page): () => void {
    page.uses++;
    let held = true;
    return () => {
      if (!held) return;
      held = false;
      page.uses--;
      if (page.uses === 0) this.markRecentlyUsed(page);
    };
  }

  private markRecentlyUsed(page: Page): void {
    const at = this.pages.indexOf(page);
    if (at >= 0) this.pages.push(...this.pages.splice(at, 1));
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
    this.evict();
    for (const page of this.pages) {
      if (page.source.isDirty && page.uses > 0) updateTexture(page.source);
    }
  }

  clear(): void {
    for (const page of this.pages) page.source.free();
    this.pages = [];
  }

  private add(width: number, height: number, resolution: number, isPinned: boolean): Page {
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

  private evict(): void {
    for (const page of [...this.pages]) {
      if (this.bytes <= this.memoryLimit) return;
      if (page.isPinned || page.uses > 0) continue;
      for (const path of page.paths) this.forget(path);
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

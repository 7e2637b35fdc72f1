import { DOMAdapter } from 'pixi.js';
import type { Picture as Drawing } from '../art/picture';

/** A drawing in a decoded image. */
export interface Part {
  image: HTMLImageElement;
  /** In pixels from the upper edge of the image. */
  top: number;
}

interface Request {
  drawing: Drawing;
  /** In pixels. */
  width: number;
  height: number;
  resolve: (part: Part) => void;
  reject: (error: unknown) => void;
}

/** Larger drawings get an image of their own. In pixels. */
const maxSide = 512;
/** More drawings would block the page for too long. */
const maxDrawings = 12;

export async function decode(address: string): Promise<HTMLImageElement> {
  const image = DOMAdapter.get().createImage() as HTMLImageElement;
  image.src = address;
  await image.decode();
  return image;
}

const svg = (attributes: string, content: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" ${attributes}>${content}</svg>`;

/** Ids are unique only within a drawing. */
const withPrefix = (content: string, prefix: number): string =>
  content.replace(/( id="|url\(#|href="#)/g, `$1s${prefix}-`);

let waiting: Request[] = [];

/** Draws the requests in a column. */
async function decodeSheet(requests: readonly Request[]): Promise<void> {
  let bottom = 0;
  const parts = requests.map(({ drawing, width, height }, at) => {
    const top = bottom;
    bottom += height + 1;
    const box = `y="${top}" width="${width}" height="${height}" viewBox="0 0 ${drawing.width} ${drawing.height}"`;
    return { top, markup: svg(`${box} preserveAspectRatio="none"`, withPrefix(drawing.svg, at)) };
  });
  const width = Math.max(...requests.map((request) => request.width));
  const sheet = svg(`width="${width}" height="${bottom}"`, parts.map(({ markup }) => markup).join(''));
  try {
    const image = await decode(`data:image/svg+xml;charset=utf-8,${encodeURIComponent(sheet)}`);
    for (const [at, { resolve }] of requests.entries()) resolve({ image, top: parts[at]!.top });
  } catch (error) {
    // A faulty drawing must not take the others with it.
    if (requests.length > 1) for (const request of requests) void decodeSheet([request]);
    else requests[0]?.reject(error);
  }
}

function decodeAll(): void {
  const requests = waiting;
  waiting = [];
  for (let at = 0; at < requests.length; at += maxDrawings)
    void decodeSheet(requests.slice(at, at + maxDrawings));
}

/**
 * Decodes a drawing at a size in pixels. Small drawings that are requested in the same moment share an image, since
 * browsers take long to set up each SVG document.
 */
export function decodeDrawing(drawing: Drawing, width: number, height: number): Promise<Part> {
  return new Promise((resolve, reject) => {
    const request = { drawing, width, height, resolve, reject };
    if (Math.max(width, height) > maxSide) void decodeSheet([request]);
    else if (waiting.push(request) === 1) queueMicrotask(decodeAll);
  });
}

/*
 * Checks whether a text stands out from the picture behind it. isReadable draws the part of the
 * picture under the text's box, with draw loading each picture once, and compares the brightness
 * of each pixel with that of the text colour. Pictures without SVG and stretched sliced ones are
 * not measured and pass.
 */
import { createCanvas, Image } from '@napi-rs/canvas';
import { pictureOf } from '../../src/art';
import type { Box } from '../../src/engine/geometry';

/** Text without an outline on a picture. */
export interface Written {
  text: string;
  color: string;
  box: Box;
  picture: string;
  /** Bounds of the whole picture. */
  ground: Box;
}

/** The minimum contrast ratio. */
const minContrast = 3;
/** The share of the background that may have less contrast. */
const maxLowContrast = 0.03;

/**
 * Holds promises, so that simultaneous checks share one load. The key is the path alone: the first
 * size and content for a path are kept, and so is a failed load.
 */
const images = new Map<string, Promise<Image>>();

function draw(path: string, width: number, height: number, svg: string): Promise<Image> {
  const load = async () => {
    const image = new Image();
    const size = `width="${width}" height="${height}"`;
    image.src = Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" ${size}>${svg}</svg>`);
    await image.decode();
    return image;
  };
  const image = images.get(path) ?? load();
  images.set(path, image);
  return image;
}

function brightness(red: number, green: number, blue: number): number {
  // Undoes the sRGB curve before weighting the channels, which gives 0 for black and 1 for white.
  const [r = 0, g = 0, b = 0] = [red, green, blue].map((value) => {
    const part = value / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
}

/** Checks the contrast between a text and the picture below it. */
export async function isReadable({ color, box, picture, ground }: Written): Promise<boolean> {
  const drawing = pictureOf(picture);
  if (!('svg' in drawing)) return true;
  const { width, height, slice, svg } = drawing;
  const isStretched = slice && (Math.abs(width - ground.width) > 1 || Math.abs(height - ground.height) > 1);
  if (isStretched) return true;
  const [across, down] = [width / ground.width, height / ground.height];
  const pen = createCanvas(Math.ceil(box.width), Math.ceil(box.height)).getContext('2d');
  // World y points up while the picture's points down, so the distance is taken from the top edge.
  const fromTop = ground.y + ground.height - box.y - box.height;
  const part = [(box.x - ground.x) * across, fromTop * down, box.width * across, box.height * down] as const;
  pen.drawImage(await draw(picture, width, height, svg), ...part, 0, 0, box.width, box.height);
  const { data } = pen.getImageData(0, 0, Math.ceil(box.width), Math.ceil(box.height));
  const letters = brightness(
    ...([1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16)) as [number, number, number]),
  );
  let [all, lowContrast] = [0, 0];
  for (let at = 0; at < data.length; at += 4) {
    // Pixels that are largely transparent do not count as background.
    if (data[at + 3]! < 200) continue;
    const under = brightness(data[at]!, data[at + 1]!, data[at + 2]!);
    all++;
    // White on black gives 1.05 / 0.05 = 21, equal colours give 1.
    if ((Math.max(under, letters) + 0.05) / (Math.min(under, letters) + 0.05) < minContrast) lowContrast++;
  }
  // If no pixel counted, this compares 0 with 0 and the text passes.
  return lowContrast <= all * maxLowContrast;
}

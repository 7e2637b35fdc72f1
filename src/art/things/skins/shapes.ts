import { group, path, rect, round } from '../../kit';
import type { Picture } from '../../picture';

export const lacquer = { top: '#6B1E1A', bottom: '#3F0F0E', line: '#4E1513', black: '#2A0B0A' };
export const paper = { top: '#FBF3E0', bottom: '#EFDFBD' };
export const hairline = '#D9A441';

type Slice = [number, number, number, number];

interface Skin {
  size: [number, number];
  svg: string;
  /** Measured from the edge of the box, without the bleed. */
  slice?: Slice;
  bleed?: number;
}

/**
 * Creates a skin. The origin of `svg` is the corner of the box; shadows and rings may extend beyond it by
 * `bleed`.
 */
export function skin({ size: [width, height], svg, slice, bleed = 0 }: Skin): Picture {
  const [left, top, right, bottom] = slice ?? [0, 0, 0, 0];
  return {
    width: width + 2 * bleed,
    height: height + 2 * bleed,
    svg: bleed ? group(`translate(${bleed} ${bleed})`, svg) : svg,
    ...(slice && { slice: [left + bleed, top + bleed, right + bleed, bottom + bleed] }),
    ...(bleed && { bleed }),
  };
}

export const box = (x: number, y: number, w: number, h: number, radius: number, fill: string, more = '') =>
  rect(x, y, w, h, fill, `rx="${round(radius)}" ${more}`);

/** A line inside the edge of a box. */
export const border = (
  x: number,
  y: number,
  w: number,
  h: number,
  radius: number,
  width: number,
  color: string,
  more = '',
) =>
  box(
    x + width / 2,
    y + width / 2,
    w - width,
    h - width,
    radius - width / 2,
    'none',
    `stroke="${color}" stroke-width="${width}" ${more}`,
  );

/**
 * A vertical gradient between two heights, constant beyond them, so that a stretched middle stays uniform.
 */
export function fall(
  from: string,
  to: string,
  top: number,
  bottom: number,
  [before, after] = [1, 1],
): { defs: string; fill: string } {
  const name = `fall${from}${to}_${top}_${bottom}_${before}_${after}`.replace(/\W/g, '_');
  return {
    defs: `<defs><linearGradient id="${name}" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="${top}" y2="${bottom}"><stop stop-color="${from}" stop-opacity="${before}"/><stop offset="1" stop-color="${to}" stop-opacity="${after}"/></linearGradient></defs>`,
    fill: `url(#${name})`,
  };
}

/** Fills a shape with a shadow that starts at `y` and fades out at `end`. */
export function shade(
  y: number,
  end: number,
  color: string,
  opacity: number,
  shape: (fill: string) => string,
) {
  const { defs, fill } = fall(color, color, y, end, [opacity, 0]);
  return defs + shape(fill);
}

/**
 * A soft shadow made of thin layers, which extends by `reach`. `strength` is its opacity at the edge of the
 * box.
 */
export function shadow(
  x: number,
  y: number,
  w: number,
  h: number,
  radius: number,
  reach: number,
  strength: number,
) {
  const layers = Math.ceil(reach / 2) + 2;
  let svg = '';
  for (let i = 1; i <= layers; i++) {
    const out = (reach * i) / layers;
    const opacity = (strength * (2 * (layers - i) + 1)) / layers ** 2;
    svg += box(
      x - out,
      y - out,
      w + 2 * out,
      h + 2 * out,
      radius + out,
      '#1E0A06',
      `opacity="${opacity.toFixed(4)}"`,
    );
  }
  return svg;
}

/** Mixes two colors. `part` is the share of the second. */
export function mix(color: string, other: string, part: number): string {
  const channel = (hex: string, i: number) => Number.parseInt(hex.slice(i, i + 2), 16);
  return `#${[1, 3, 5]
    .map((i) => Math.round(channel(color, i) * (1 - part) + channel(other, i) * part))
    .map((value) => value.toString(16).padStart(2, '0'))
    .join('')}`;
}

export const diamond = (x: number, y: number, r: number, fill: string, more = '') =>
  path(`M${x} ${y - r}l${r} ${r}-${r} ${r}-${r}-${r}z`, fill, more);

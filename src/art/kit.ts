import { clamp } from '../engine/geometry';

/** SVG markup helpers for all drawings. */

export const ink = '#2A1D18';
export const cream = '#FFF3D6';
export const gold = { base: '#E3B65A', light: '#F9E3A4', dark: '#8E5F1F' };

export interface Quality {
  bright: string;
  deep: string;
  ground: string;
  border: string;
}

const qualities: Quality[] = [
  { bright: '#CDB07A', deep: '#6B4A30', ground: '#F0DDB4', border: '#9C7A4C' },
  { bright: '#5FAE84', deep: '#2F6E50', ground: '#BFDCC6', border: '#5B9577' },
  { bright: '#5B9CC9', deep: '#2B5F8A', ground: '#BFD8E4', border: '#4B83A8' },
  { bright: '#A673BE', deep: '#643C7C', ground: '#DCC8E2', border: '#82579A' },
  { bright: '#EDA13C', deep: '#A35A12', ground: '#F4D9A2', border: '#C27A22' },
  { bright: '#E2553F', deep: '#8C1F1A', ground: '#F2BFA6', border: '#B83A2C' },
  { bright: '#D0588A', deep: '#7E1B4C', ground: '#F0BFD0', border: '#A8356A' },
];
/** The highest quality. */
export const finest = qualities.length;

/** Returns the colors of a quality, from 1 (plain) to 7 (peony), clamped to that range. */
export const quality = (level: number): Quality => qualities[clamp(Math.trunc(level) || 1, 1, finest) - 1]!;

/** Returns the number in a name such as "900002" or "hero_12.png", or a hash of a name without one. */
export function numberOf(name: string): number {
  const found = /\d+/.exec(name);
  if (found) return Number(found[0]);
  let sum = 7;
  for (const char of name) sum = (Math.imul(sum, 31) + char.codePointAt(0)!) >>> 0;
  return sum;
}

/** Hashes an id and returns the hash's decimal digits by place, so that neighboring ids look different. */
export function digits(id: number): (place: number) => number {
  let s = Math.imul(id ^ 23505, 0x9e3779b1) >>> 0;
  s ^= s >>> 15;
  s = Math.imul(s, 0x85ebca6b) >>> 0;
  s = (s ^ (s >>> 13)) >>> 0;
  return (place) => Math.floor(s / 10 ** place) % 10;
}

export const pick = <T>(choices: readonly T[], n: number): T =>
  choices[((n % choices.length) + choices.length) % choices.length]!;

/** Rounds to one decimal to keep the markup short. */
export const round = (n: number): number => Math.round(n * 10) / 10;

// `more` holds further attributes as markup, e.g. 'opacity=".5"'.
export const path = (d: string, fill: string, more = ''): string =>
  `<path d="${d}" fill="${fill}"${more && ` ${more}`}/>`;

export const line = (d: string, color: string, width: number, more = ''): string =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${more && ` ${more}`}/>`;

export const circle = (x: number, y: number, r: number, fill: string, more = ''): string =>
  `<circle cx="${round(x)}" cy="${round(y)}" r="${round(r)}" fill="${fill}"${more && ` ${more}`}/>`;

export const ellipse = (x: number, y: number, rx: number, ry: number, fill: string, more = ''): string =>
  `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}" fill="${fill}"${more && ` ${more}`}/>`;

export const rect = (x: number, y: number, w: number, h: number, fill: string, more = ''): string =>
  `<rect x="${round(x)}" y="${round(y)}" width="${round(w)}" height="${round(h)}" fill="${fill}"${more && ` ${more}`}/>`;

export const group = (transform: string, inside: string): string =>
  `<g transform="${transform}">${inside}</g>`;

export const fade = (opacity: number, inside: string): string => `<g opacity="${opacity}">${inside}</g>`;

/** Mirrors a drawing about the vertical line at `x`. */
export const mirror = (inside: string, x = 100): string => group(`translate(${2 * x} 0) scale(-1 1)`, inside);

/** Returns an id that depends only on the markup. */
function nameOf(svg: string): string {
  let sum = svg.length;
  for (let i = 0; i < svg.length; i++) sum = (Math.imul(sum, 31) + svg.charCodeAt(i)) | 0;
  return `b${(sum >>> 0).toString(36)}`;
}

/** Draws a shape and its mirror image. Writes large markup only once. */
export function both(inside: string, x = 100): string {
  if (inside.length < 120) return inside + mirror(inside, x);
  const name = nameOf(inside);
  return `<g id="${name}">${inside}</g><use href="#${name}" transform="translate(${2 * x} 0) scale(-1 1)"/>`;
}

/** Recolors a drawing in one color. Its ids get a suffix, since the original may be in the same picture. */
export const silhouette = (svg: string, color: string): string =>
  svg
    .replace(/ opacity="[^"]*"/g, '')
    .replace(/(fill|stroke)="(?!none)[^"]*"/g, `$1="${color}"`)
    .replace(/((?: id="| href="#|url\(#)[^")]+)/g, '$1-');

interface Stop {
  color: string;
  opacity?: number;
}

/**
 * Creates a gradient: add `defs` to the markup and use `fill` as a color.
 *
 * The id consists of the colors, so equal gradients may be repeated, and different ones never clash.
 */
export function gradient(
  from: string | Stop,
  to: string | Stop,
  way: 'down' | 'across' | 'out' = 'down',
): { defs: string; fill: string } {
  const ends = [from, to].map((end) => (typeof end === 'string' ? { color: end } : end));
  const name = `${way}${ends.map((end) => `${end.color}${end.opacity ?? ''}`).join('')}`.replace(/\W/g, '_');
  const stops = ends
    .map((end, i) => `<stop offset="${i}" stop-color="${end.color}" stop-opacity="${end.opacity ?? 1}"/>`)
    .join('');
  const element = way === 'out' ? 'radialGradient' : 'linearGradient';
  const direction = way === 'down' ? 'x1="0" y1="0" x2="0" y2="1"' : '';
  return {
    defs: `<defs><${element} id="${name}" ${direction}>${stops}</${element}></defs>`,
    fill: `url(#${name})`,
  };
}

/** Path of five dots, which form a flower when stroked with width `r`. */
export const petals = (x: number, y: number, r: number): string =>
  [0, 1, 2, 3, 4]
    .map((i) => {
      const turn = (i * 72 * Math.PI) / 180 - Math.PI / 2;
      return `M${round(x + Math.cos(turn) * r * 0.62)} ${round(y + Math.sin(turn) * r * 0.62)}h.1`;
    })
    .join('');

export const flower = (x: number, y: number, r: number, color: string, heart: string): string =>
  line(petals(x, y, r), color, r) + circle(x, y, r * 0.3, heart);

/** Wraps a drawing in an SVG document. */
export const svgOf = (picture: { width: number; height: number; svg: string }): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${picture.width}" height="${picture.height}" viewBox="0 0 ${picture.width} ${picture.height}">${picture.svg}</svg>`;

import { circle, cream, gold, group, line, path, pick, quality, rect } from '../kit';
import type { Picture, Words } from '../picture';
import { signs } from './icons';
import { draw, type ObjectKind, type Tint } from './objects';

/** In this order: Might, Wit, Rule, Grace. */
export const attributes = [
  { sign: 'sword', tint: ['#C4392E', '#86211A'] },
  { sign: 'scroll', tint: ['#2F6C9A', '#1D4668'] },
  { sign: 'seal', tint: ['#C08427', '#7C5010'] },
  { sign: 'lotus', tint: ['#3B8E71', '#1F5A45'] },
] as const satisfies { sign: string; tint: Tint }[];

export const object = (kind: ObjectKind, tint?: Tint): Picture => ({
  width: 96,
  height: 96,
  svg: draw(kind, tint),
});

export const sign = (name: string, color: string): string => signs[name]?.(color) ?? '';

/** A sign on a round plate. */
export function medallion(name: string, [main, deep]: Tint): Picture {
  return {
    width: 96,
    height: 96,
    svg:
      circle(48, 50, 42, '#3A1A14') +
      circle(48, 48, 42, gold.base) +
      circle(48, 48, 37, deep) +
      path('M11 48A37 37 0 0 1 85 48A43 43 0 0 0 11 48Z', main) +
      circle(48, 48, 32, main) +
      group('translate(22.8 22.8) scale(1.05)', sign(name, cream)),
  };
}

/** An object on a pale plate. */
export const onPlate = (thing: string): Picture => ({
  width: 96,
  height: 96,
  svg:
    circle(48, 50, 42, '#3A1A14') +
    circle(48, 48, 42, gold.base) +
    circle(48, 48, 37, '#FBF3E0') +
    group('translate(17.8 17) scale(.63)', thing),
});

interface Plaque {
  word: string;
  level: number;
  width?: number;
}

/** A word on a ribbon in the color of a quality. */
export function plaque({ word, level, width = 132 }: Plaque): Picture {
  const { bright, deep } = quality(level);
  const shape = (by: number) =>
    `M${2 + by} ${4 + by}H${width - 2 - by}L${width - 11 - by} 24L${width - 2 - by} ${44 - by}H${2 + by}L${11 + by} 24Z`;
  const words: Words = { text: word, x: width / 2, y: 24, size: 24, color: cream, width: width - 36 };
  return {
    width,
    height: 48,
    svg:
      path(shape(0), deep, `stroke="#2A0B0A" stroke-width="4" stroke-linejoin="round"`) +
      path(shape(0), deep, `stroke="${bright}" stroke-width="2" stroke-linejoin="round"`) +
      line(`M16 9H${width - 16}M16 39H${width - 16}`, gold.light, 1.4, 'opacity=".55"'),
    ...(word && { words: [words] }),
  };
}

/** A row of pearls, centered on `x`. */
export const pearls = (count: number, x: number, y: number, color: string): string =>
  Array.from({ length: count }, (_, i) => circle(x + (i - (count - 1) / 2) * 13, y, 4.5, color)).join('');

const medals = [
  ['#F0C050', '#A86F16'],
  ['#D5DAD6', '#7F8A8A'],
  ['#D99A66', '#8A4F28'],
] as const;

/** The medal of place 1, 2 or 3. */
export function medal(place: number): Picture {
  const [main, deep] = pick(medals, place - 1);
  const petals = Array.from({ length: 8 }, (_, i) => {
    const turn = (i * Math.PI) / 4;
    return circle(50 + 32 * Math.cos(turn), 46 + 32 * Math.sin(turn), 12, deep);
  });
  return {
    width: 100,
    height: 110,
    svg:
      path('M26 58L16 107L36 98L50 109L64 98L84 107L74 58Z', '#B5392E') +
      path('M50 109L64 98L84 107L74 58H50Z', '#7A211D') +
      petals.join('') +
      circle(50, 46, 34, main, `stroke="${deep}" stroke-width="3"`) +
      circle(50, 46, 25, 'none', `stroke="${deep}" stroke-width="2"`) +
      line('M22 38Q27 22 42 18', '#FFFFFF', 3, 'opacity=".45"'),
    words: [{ text: String(place), x: 50, y: 46, size: 36, color: '#4A2A10' }],
  };
}

export const tag = (name: string, [main, deep]: Tint): Picture => ({
  width: 44,
  height: 52,
  svg:
    path('M3 3H41V48L22 40L3 48Z', deep, 'stroke="#F0CE7C" stroke-width="2" stroke-linejoin="round"') +
    rect(5, 5, 34, 15, main) +
    group('translate(6 4) scale(.67)', sign(name, cream)),
});

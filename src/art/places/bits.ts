import { circle, ellipse, gold, group, line, path, pick, rect } from '../kit';
import type { Picture } from '../picture';
import { lantern } from './masonry';
import { cloud, crane, dice, glow } from './nature';

/** A flat boat with a round mat roof. The water line is at y 0. */
export const boat =
  path('M-60 -16H60Q54 6 32 6H-34Q-54 6 -60 -16Z', '#6E4230') +
  path('M-60 -16H60L57 -9H-57Z', '#A8704A') +
  path('M-30 -16Q-30 -48 0 -48Q30 -48 30 -16Z', '#C9A468') +
  line('M-20 -17Q-20 -42 -12 -46M0 -17V-47M20 -17Q20 -42 12 -46', '#94713F', 2) +
  line('M44 -16L66 -62', '#6B4A33', 3) +
  lantern(-44, -34, 0.9, true);

/** A flying paper lantern. */
export const skyLantern =
  glow(0, 0, 44, 50, '#FFC061', 0.7) +
  path('M-13 16Q-19 -10 -11 -20Q0 -26 11 -20Q19 -10 13 16Q0 21 -13 16Z', '#F28C44') +
  path('M-9 14Q-12 -8 -6 -18Q0 -21 4 -19Q-2 -6 -1 16Z', '#FFD58A') +
  line('M-13 16Q0 21 13 16', '#B5472A', 2.4);

/** A candle in a paper lotus. */
export const waterLantern =
  glow(0, -6, 40, 30, '#FFC061', 0.75) +
  path('M-18 2Q-16 -12 -8 -10Q0 -22 8 -10Q16 -12 18 2Q0 10 -18 2Z', '#EE8E8A') +
  path('M-9 4Q-8 -12 0 -16Q8 -12 9 4Q0 8 -9 4Z', '#FBD3C4') +
  circle(0, -8, 3.4, '#FFF0B8');

const bindings = ['#35587C', '#A9352C', '#3E826D', '#C99336', '#7C5480'];

/** A pile of books, centered on `x`, with its base at `foot`. Each book is 23 thick. */
export function books(x: number, foot: number, count: number, seed: number, width = 130): string {
  const roll = dice(seed);
  return Array.from({ length: count }, (_, i) => {
    const w = Math.round(width * (0.84 + roll() * 0.16));
    const left = Math.round(x - w / 2 + roll() * 14 - 7);
    const top = foot - (i + 1) * 23;
    return (
      rect(left + 6, top + 4, w - 12, 17, '#F3E4C2') +
      line(`M${left + 12} ${top + 10}h${w - 24}M${left + 12} ${top + 15}h${w - 24}`, '#CDB07A', 1.6) +
      path(
        `M${left + w} ${top}H${left + 10}q-10 0 -10 11t10 11H${left + w}v-5H${left + 12}q-5 -6 0 -12H${left + w}Z`,
        pick(bindings, i * 2 + seed),
      ) +
      rect(left + w - 30, top, 8, 5, gold.light)
    );
  }).join('');
}

/** A firework, 300 wide. */
export function firework(light: string, deep: string): string {
  const streaks = (from: number, to: number, count: number, shift = 0) =>
    Array.from({ length: count }, (_, i) => {
      const turn = ((i + shift) * 2 * Math.PI) / count;
      const [x, y] = [Math.cos(turn), Math.sin(turn)];
      return `M${Math.round(x * from)} ${Math.round(y * from)}L${Math.round(x * to)} ${Math.round(y * to)}`;
    }).join('');
  return (
    glow(0, 0, 160, 160, light, 0.55) +
    line(streaks(40, 138, 18), deep, 5) +
    line(streaks(92, 142, 18) + streaks(24, 84, 12, 0.5), light, 4.5) +
    line(streaks(149, 150, 18) + streaks(94, 95, 12, 0.5), '#FFFDF0', 9) +
    circle(0, 0, 10, '#FFFDF0')
  );
}

export const candle =
  glow(0, -62, 150, 130, '#FFC566', 0.85) +
  ellipse(0, 4, 34, 8, gold.dark) +
  ellipse(0, 0, 30, 7, gold.base) +
  rect(-9, -44, 18, 44, '#F6E3C4') +
  rect(2, -44, 7, 44, '#D9BE94') +
  path('M0 -78Q13 -58 0 -46Q-13 -58 0 -78Z', '#FFE9A8') +
  path('M0 -66Q7 -56 0 -48Q-7 -56 0 -66Z', '#F28C44');

/** A wedding candle. */
export const redCandle =
  glow(0, -150, 130, 150, '#FFC566', 0.85) +
  rect(-15, -126, 30, 126, '#D2452F', 'rx="4"') +
  rect(4, -126, 11, 126, '#7A211D', 'opacity=".5" rx="4"') +
  line('M-14 -26Q0 -40 14 -52M-14 -66Q0 -80 14 -92', gold.light, 4) +
  path('M0 -176Q16 -150 0 -130Q-16 -150 0 -176Z', '#FFDF8A') +
  path('M0 -160Q7 -146 0 -134Q-7 -146 0 -160Z', '#F28C44');

const petal = (light: string, dark: string) =>
  path('M0 -12Q13 -8 9 6Q5 14 0 9Q-5 14 -9 6Q-13 -8 0 -12Z', light) +
  path('M0 -12Q13 -8 9 6Q5 14 0 9Z', dark, 'opacity=".5"');

interface Bit {
  width: number;
  height: number;
  /** Position of the drawing's own origin in the picture. */
  origin: readonly [x: number, y: number];
  svg: string;
}

const bits: Record<string, Bit> = {
  cloud: { width: 140, height: 48, origin: [66, 44], svg: cloud(0, 0) },
  crane: { width: 68, height: 46, origin: [36, 28], svg: crane(0, 0) },
  lantern: { width: 36, height: 68, origin: [18, 32], svg: lantern(0, 0, 2) },
  petal: { width: 28, height: 28, origin: [14, 13], svg: petal('#F9CFC0', '#EE9A92') },
};

export const bitNames = Object.keys(bits);

export function bit(name: string): Picture {
  const { width, height, origin, svg } = bits[name] ?? bits.cloud!;
  return { width, height, svg: group(`translate(${origin.join(' ')})`, svg) };
}

/** A stone lantern. */
export const lampPost =
  glow(0, -74, 54, 54, '#FFC566', 0.7) +
  path('M-13 0H13L9 -10H-9Z', '#BFAF8A') +
  rect(-5, -54, 10, 46, '#D9CBA9') +
  rect(-14, -60, 28, 7, '#EFE5CB', 'rx="2"') +
  rect(-10, -84, 20, 24, '#FFD88C') +
  line('M-10 -84V-60M10 -84V-60M0 -84V-60M-10 -72H10', '#7A231D', 2.4) +
  path('M-20 -84Q-8 -88 0 -100Q8 -88 20 -84Z', '#57535A') +
  circle(0, -101, 3, gold.base);

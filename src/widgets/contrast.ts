import { clamp } from '../engine/geometry';
import { tones } from './roles';

const minContrast = 4.5;
/** The darkest color of the paper. */
const paper = '#EEDDB9';
const lacquer = '#4E1513';

const channelsOf = (color: string): number[] =>
  [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));

function luminance(channels: readonly number[]): number {
  const [red = 0, green = 0, blue = 0] = channels.map((value) => {
    const part = value / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function contrast(a: number, b: number): number {
  return (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05);
}

const isDark = (color: string): boolean => luminance(channelsOf(color)) < 0.3;

/** Darkens or lightens a color until it is readable where texts have the color `around`. */
export function ensureContrast(color: string, around: string): string {
  const isOnPaper = isDark(around);
  if (color === 'green') return isOnPaper ? tones.good : tones.goodOnLacquer;
  if (color === 'red') return isOnPaper ? tones.bad : tones.badOnLacquer;
  if (!/^#[0-9a-f]{6}$/i.test(color)) return color;
  const ground = luminance(channelsOf(isOnPaper ? paper : lacquer));
  const step = isOnPaper ? -4 : 4;
  let channels = channelsOf(color);
  while (contrast(luminance(channels), ground) < minContrast) {
    channels = channels.map((value) => clamp(value + step, 0, 255));
  }
  return `#${channels.map((value) => value.toString(16).padStart(2, '0')).join('')}`;
}

import { both, fade, line, path, round, silhouette } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { at, crane, glow } from '../nature';

const width = 720;
const height = 160;
const middle = width / 2;
const gold = '#D9A441';
/** Fills the waves, so that each row hides the one behind it. */
const lacquer = '#3F0F0E';

/** A gold line inlaid in the lacquer. */
const inlay = (d: string, weight = 2.6): string =>
  line(d, '#3A0E0C', weight * 3.2, 'opacity=".45"') + line(d, gold, weight, 'opacity=".75"');

const scrolls =
  'M0 0C34 2 42 -36 14 -38C-6 -39 -10 -14 8 -13M52 0C86 2 94 -48 60 -50C36 -51 32 -20 54 -19M104 0C136 2 140 -30 116 -31C100 -31 98 -12 112 -11';

/** The decoration above the stage on tall screens: a sun, clouds and two cranes. */
function lid(): Picture {
  const ground = height - 3;
  const half = (r: number) => `M${middle - r} ${ground}A${r} ${r} 0 0 1 ${middle + r} ${ground}`;
  return {
    width,
    height,
    svg:
      glow(middle, ground, 330, 148, '#C4503A', 0.5) +
      path(half(84), '#842A22') +
      inlay(half(84)) +
      inlay(half(70), 1.4) +
      fade(0.8, both(at(226, 70, 1.25, silhouette(crane(0, 0), gold)), middle)) +
      both(at(26, ground, 1, inlay(scrolls)) + at(172, ground, 0.7, inlay(scrolls, 3.4)), middle) +
      inlay(`M0 ${ground}H${width}`),
  };
}

/** The decoration below the stage on tall screens: a river that fades out downwards. */
function river(): Picture {
  const bow = (x: number, y: number, r: number) =>
    `M${round(x - r)} ${y}A${r} ${r} 0 0 1 ${round(x + r)} ${y}`;
  const waves = [0, 1, 2, 3].map((row) => {
    const y = 54 + row * 26;
    const places = Array.from({ length: 12 }, (_, i) => (i - (row % 2) / 2) * 72);
    return (
      path(places.map((x) => `${bow(x, y, 36)}V${height}H${x - 36}Z`).join(''), lacquer) +
      line(
        places.flatMap((x) => [35, 24, 13].map((r) => bow(x, y, r))).join(''),
        gold,
        2,
        `opacity="${0.6 - row * 0.15}"`,
      )
    );
  });
  return { width, height, svg: waves.join('') + inlay(`M0 10H${width}`) };
}

export const families: Family[] = [familyOf('lid', 'scene/', { lid, river })];

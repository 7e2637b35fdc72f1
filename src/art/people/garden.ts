import { circle, digits, flower, gradient, line, mirror, path, pick, rect } from '../kit';
import type { Picture } from '../picture';
import { gowns } from './person';

const blossoms = [
  [92, 40],
  [98, 92],
  [112, 14],
  [50, 66],
  [72, 34],
  [20, 58],
] as const;

const branch =
  line('M-10 60Q50 66 90 40M40 60Q64 84 96 90M66 54Q84 22 110 14', '#6B4A30', 5) +
  blossoms.map(([x, y], i) => flower(x, y, i % 2 ? 9 : 12, '#F9CFC0', '#B5332E')).join('');

/** A moon over hills, the ground behind a beauty. */
export function garden(id: number): Picture {
  const [base, shade] = pick(gowns, id * 3 + 6);
  const sky = gradient('#FBF1DC', base);
  return {
    width: 320,
    height: 400,
    svg:
      sky.defs +
      rect(0, 0, 320, 400, sky.fill) +
      circle(160, 160, 122, '#FFF8E6', 'opacity=".6"') +
      path('M0 330Q60 250 120 312Q180 236 240 306Q280 270 320 300V400H0Z', shade, 'opacity=".35"') +
      (digits(id)(1) % 2 ? branch : mirror(branch, 160)),
  };
}

import { circle, ellipse, gold, group, ink, line, path, rect } from '../../kit';
import { soldier } from '../../people/soldiers';
import { type Family, familyOf, type Picture } from '../../picture';
import { at, glow, wash } from '../nature';

const width = 660;
const height = 560;

/** Tally marks. */
const strokes = (count: number) =>
  Array.from({ length: count }, (_, i) => `M${-16 + i} ${(i - (count - 1) / 2) * 11}h${32 - i * 2}`).join('');

const stool =
  line('M-26 -56L-34 0M26 -56L34 0M-30 -24H30', '#5A3422', 9) + rect(-40, -66, 80, 14, '#A8704A', 'rx="5"');

/** `scene/file`: the height chart for prisoners. */
const wall = (): Picture => {
  const marks = Array.from({ length: 25 }, (_, i) => {
    const y = 60 + i * 22;
    return `M92 ${y}h${i % 4 ? 16 : 34}M568 ${y}h${i % 4 ? -16 : -34}`;
  });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#FBF3E0', '#C9A878') +
      [0, 2, 4].map((i) => rect(0, 60 + i * 88, width, 88, '#FFF8E6', 'opacity=".32"')).join('') +
      line([0, 1, 2, 3, 4, 5, 6].map((i) => `M0 ${60 + i * 88}H${width}`).join(''), '#A8814E', 3) +
      glow(width / 2, 250, 300, 330, '#FFFBEA', 0.9) +
      line(marks.join(''), '#8A5F36', 3.4) +
      line('M92 40V620M568 40V620', '#8A5F36', 4) +
      [5, 4, 3, 2, 1].map((count, i) => at(54, 104 + i * 88, 1, line(strokes(count), '#8A2A24', 5))).join(''),
  };
};

/** `scene/file/clerk`: the clerk on a stool, who measures them. */
const clerk = (): Picture => ({
  width,
  height,
  svg: at(
    258,
    0,
    1,
    ellipse(242, 548, 66, 10, '#4A2A18', 'opacity=".35"') +
      at(240, 546, 1.15, stool) +
      path('M210 392L219 381L100 60L88 64Z', '#E3B65A', `stroke="${ink}" stroke-width="2.6"`) +
      rect(10, 48, 126, 17, gold.base, `rx="4" stroke="${ink}" stroke-width="2.6"`) +
      line(
        'M196 352l9 -3M183 317l9 -3M170 282l9 -3M157 247l9 -3M144 212l9 -3M131 177l9 -3M118 142l9 -3',
        '#8E5F1F',
        3,
      ) +
      group('translate(240 478) scale(-2.1 2.1) translate(-88 -106)', soldier(10, 'victory', 2).svg) +
      circle(214, 388, 12, '#F0C8A0', `stroke="${ink}" stroke-width="2"`),
  ),
});

export const families: Family[] = [familyOf('measure', 'scene/', { file: wall, 'file/clerk': clerk })];

import { circle, ellipse, fade, gold, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { terrace } from '../masonry';
import { at, cloud, glow, mist, mountains, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;

/** A long cloth on the wall. */
const cloth = (x: number, y: number, scale: number) =>
  at(
    x,
    y,
    scale,
    line('M-40 0H40', '#2E1A1A', 8) +
      path('M-32 2H32V190L0 162L-32 190Z', '#8C1F1A') +
      path('M10 2H32V190L10 171Z', '#5F1413') +
      line('M-24 4V172L0 152L24 172V4', gold.base, 3) +
      circle(0, 70, 20, gold.base) +
      path('M0 56L14 70L0 84L-14 70Z', '#8C1F1A'),
  );

const wall = (x: number, w: number, h: number) =>
  wash(`M${x} 980V${980 - h}H${x + w}V980Z`, '#8C665C', '#5F3E3C') +
  line(
    Array.from({ length: Math.floor(h / 30) }, (_, i) => `M${x} ${980 - i * 30}H${x + w}`).join(''),
    '#4A2C2E',
    2,
    'opacity=".4"',
  ) +
  rect(x - 3, 980 - h, w + 6, 9, '#E3C39A') +
  line(
    `M${x + 6} ${974 - h}H${x + w}`,
    '#E3C39A',
    12,
    'stroke-dasharray="14 14" style="stroke-linecap:butt"',
  );

const fire = (x: number, y: number, scale: number) =>
  at(
    x,
    y,
    scale,
    glow(0, -112, 170, 150, '#FFB050', 0.75) +
      line('M-26 0L0 -62L26 0M0 -62V-8', '#2E1A1A', 8) +
      path('M-36 -92H36Q32 -58 0 -56Q-32 -58 -36 -92Z', '#3F2A26') +
      path(
        'M-28 -90Q-44 -128 -16 -150Q-18 -130 -6 -126Q-10 -166 14 -186Q10 -152 26 -138Q44 -118 28 -90Z',
        '#F07A3A',
      ) +
      path(
        'M-14 -90Q-24 -112 -6 -126Q-4 -114 4 -112Q2 -132 12 -144Q12 -122 20 -112Q24 -100 14 -90Z',
        '#FFD88C',
      ) +
      line('M-40 -92H40', '#6B4A33', 7),
  );

/** The inner court of a stronghold in the evening. The enemy is shown at the top of the stairs. */
const court = (): Picture => ({
  width,
  height,
  svg:
    wash(`M0 0H${width}V980H0Z`, '#6E2F38', '#F6B878') +
    glow(430, 600, 520, 480, '#FFD9A0', 0.7) +
    circle(430, 590, 262, '#FFE9C0', 'opacity=".35"') +
    circle(430, 590, 224, '#F2744A') +
    wash('M206 590a224 224 0 1 0 448 0a224 224 0 1 0 -448 0Z', '#FFB56A', '#E4573F') +
    fade(0.8, cloud(150, 470, 1.3, '#FFE0B4', 0.8) + cloud(640, 640, 1.1, '#FFE0B4', 0.8)) +
    mountains(width, 960, 300, '#7A4650', 9, 0.85) +
    mist(300, 900, 420, 60, 0.7, '#FFDDB0') +
    wall(-10, 740, 150) +
    wall(-20, 170, 306) +
    wall(570, 170, 306) +
    cloth(58, 700, 1) +
    cloth(662, 700, 1) +
    wash(`M0 974H${width}V${height}H0Z`, '#C98A62', '#6E4238') +
    line(
      'M0 1060H720M0 1150H720M0 1260H720M0 1400H720M250 980L40 1560M360 980V1560M470 980L680 1560M120 980L-260 1560M600 980L980 1560',
      '#5A322C',
      3,
      'opacity=".35"',
    ) +
    glow(430, 1030, 380, 90, '#FFE0B0', 0.6) +
    at(430, 1120, 1, terrace(500, 100, 230)) +
    fade(0.32, path('M180 1020H680L690 1120H170Z', '#5A1F28') + ellipse(436, 1002, 150, 15, '#2A0F14')) +
    fire(106, 1090, 0.9) +
    fire(664, 1170, 1.15) +
    glow(width / 2, height, 640, 330, '#2A0F14', 0.8),
});

export const families: Family[] = [familyOf('lair', 'scene/', { lair: court })];

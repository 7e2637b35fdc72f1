import { both, circle, ellipse, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { lampPost } from '../bits';
import { at, branch, cloud, copy, crane, define, dice, glow, mist, mountains, rays, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
const sunAt = 530;
/** Height at which the winner stands. */
const top = 1010;

/** A person who bows to the ground, from behind. */
const bowing = (robe: string, shade: string, hat: 'wings' | 'knot' | 'tall'): string =>
  ellipse(0, 62, 92, 12, '#2A0F0A', 'opacity=".3"') +
  (hat === 'wings'
    ? path(
        'M-64 -52Q-30 -62 0 -58Q30 -62 64 -52Q66 -45 60 -44Q30 -50 0 -46Q-30 -50 -60 -44Q-66 -45 -64 -52Z',
        '#211519',
      ) + path('M-24 -36Q-24 -74 0 -76Q24 -74 24 -36Z', '#2E1D22')
    : hat === 'tall'
      ? path('M-20 -36L-15 -84Q0 -92 15 -84L20 -36Z', '#211519') + line('M-18 -54H18', gold.base, 4)
      : path('M-26 -34Q-26 -62 0 -62Q26 -62 26 -34Z', '#2A1D1F') + circle(0, -66, 11, '#2A1D1F')) +
  path('M-84 62Q-92 -10 -46 -36Q0 -54 46 -36Q92 -10 84 62Q0 78 -84 62Z', robe) +
  path('M30 -42Q92 -24 84 62Q60 68 34 69Q62 16 30 -42Z', shade) +
  line('M-72 6Q-64 -22 -36 -34', '#FFD79A', 5, 'opacity=".75"') +
  line('M0 -40Q-6 10 0 70', shade, 4, 'opacity=".6"') +
  both(
    path('M-40 74Q-44 46 -28 44Q-12 46 -14 74Q-27 80 -40 74Z', '#F4E8CF') +
      line('M-36 70Q-27 74 -18 70', '#C7B593', 3),
    0,
  );

const robes: [string, string, 'wings' | 'knot' | 'tall'][] = [
  ['#35587C', '#233D59', 'wings'],
  ['#74476F', '#50304E', 'knot'],
  ['#3E826D', '#285B4C', 'tall'],
  ['#A9352C', '#7A211D', 'wings'],
  ['#6F7746', '#4F5632', 'knot'],
];

/** A marble pedestal with three steps. */
const pedestal = (y: number): string => {
  const tier = (top: number, half: number, high: number) => {
    const stone = gradient('#FBF4E2', '#C9B285');
    return (
      stone.defs +
      path(
        `M${middle - half} ${top}V${top + high}Q${middle} ${top + high + half * 0.3} ${middle + half} ${top + high}V${top}Z`,
        stone.fill,
      ) +
      ellipse(middle, top, half, half * 0.2, '#FFFAEC') +
      line(
        `M${middle - half} ${top + high * 0.62}Q${middle} ${top + high * 0.62 + half * 0.28} ${middle + half} ${top + high * 0.62}`,
        gold.base,
        5,
      )
    );
  };
  return (
    tier(y + 62, 290, 40) +
    tier(y + 30, 232, 34) +
    tier(y, 176, 32) +
    ellipse(middle, y, 150, 26, '#C9382A') +
    ellipse(middle, y, 140, 22, 'none', `stroke="${gold.light}" stroke-width="3"`)
  );
};

const burner = (x: number, y: number): string =>
  glow(x, y - 80, 90, 70, '#FFB25A', 0.6) +
  at(
    x,
    y,
    1,
    line('M-24 -24L-32 0M24 -24L32 0M0 -20V4', '#6E4A1E', 9) +
      path('M-44 -66H44Q46 -18 18 -14H-18Q-46 -18 -44 -66Z', '#B98532') +
      path('M14 -66H44Q46 -18 18 -14H6Q30 -30 14 -66Z', '#7E5520') +
      rect(-50, -74, 100, 11, gold.base, 'rx="5"') +
      line('M-14 -74V-116M0 -74V-126M14 -74V-112', '#8C3A26', 4) +
      circle(-14, -118, 4, '#FFE08A') +
      circle(0, -128, 4, '#FFE08A') +
      circle(14, -114, 4, '#FFE08A') +
      line('M0 -136Q-22 -176 2 -214T-4 -300', '#FFF8E6', 9, 'opacity=".35"'),
  );

/** The pedestal at sunrise, with a bowing crowd. */
function worship(): Picture {
  const roll = dice(9);
  const ray = gradient({ color: '#FFF3C8', opacity: 0.75 }, { color: '#FFF3C8', opacity: 0 }, 'out');
  const rows = [
    { y: top + 170, size: 0.62, from: 262, step: 92 },
    { y: top + 256, size: 0.86, from: 216, step: 132 },
    { y: top + 376, size: 1.2, from: 206, step: 190 },
    { y: top + 530, size: 1.6, from: 180, step: 250 },
  ];
  const crowd = rows.flatMap(({ y, size, from, step }, row) =>
    [-1, 1].flatMap((side) =>
      Array.from({ length: 3 }, (_, i) =>
        copy(
          `bow${(row * 2 + i + (side > 0 ? 2 : 0)) % robes.length}`,
          middle + side * (from + i * step),
          y + roll() * 10,
          size,
        ),
      ).reverse(),
    ),
  );
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V1100H0Z`, '#C4492F', '#FBD08A') +
      ray.defs +
      path(rays(middle, sunAt, 1150, 20), ray.fill) +
      glow(middle, sunAt, 470, 470, '#FFF0BE', 0.95) +
      circle(middle, sunAt, 262, '#FFE3A0', 'opacity=".6"') +
      circle(middle, sunAt, 228, '#FFF4D2') +
      mountains(width, 1060, 260, '#B5705A', 14, 0.6) +
      mist(120, 930, 300, 60, 0.7, '#FFE9C0') +
      mist(600, 950, 300, 50, 0.7, '#FFE9C0') +
      cloud(96, 300, 1.5, '#FFE3B4', 0.9) +
      cloud(640, 250, 1.3, '#FFE3B4', 0.9) +
      cloud(44, 640, 1.7, '#FFF0CF', 0.95) +
      cloud(676, 690, 1.8, '#FFF0CF', 0.95) +
      define('crane', crane(0, 0)) +
      copy('crane', 128, 420, 1.5) +
      copy('crane', 606, 380, 1.2) +
      copy('crane', 640, 450, 0.8) +
      wash(`M0 1030Q${middle} 1000 ${width} 1030V${height}H0Z`, '#E9BE84', '#7E4230') +
      wash(
        `M${middle - 120} 1050H${middle + 120}L${middle + 250} ${height}H${middle - 250}Z`,
        '#D0402F',
        '#7A1D1A',
      ) +
      both(line(`M${middle - 110} 1050L${middle - 230} ${height}`, gold.base, 5), middle) +
      define('lamp', lampPost) +
      both(copy('lamp', 40, top + 70, 1.5), middle) +
      pedestal(top) +
      both(burner(104, top + 128), middle) +
      robes.map(([robe, shade, hat], i) => define(`bow${i}`, bowing(robe, shade, hat))).join('') +
      crowd.join('') +
      glow(middle, height + 40, 560, 200, '#2A0B0A', 0.6) +
      define('branch', branch(0, 0)) +
      copy('branch', -20, 156, 1.5),
  };
}

export const families: Family[] = [familyOf('worship', 'scene/', { worship })];

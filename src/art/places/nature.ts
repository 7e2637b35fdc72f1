import { circle, ellipse, fade, gradient, group, ink, line, path, pick, round } from '../kit';

/** Returns a seeded random number generator, from 0 to 1. */
export function dice(seed: number): () => number {
  let state = (Math.imul(seed + 1, 0x9e3779b1) >>> 0) | 1;
  return () => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    return (state >>> 0) / 2 ** 32;
  };
}

export const at = (x: number, y: number, scale: number, inside: string): string =>
  group(`translate(${Math.round(x)} ${Math.round(y)}) scale(${Math.round(scale * 100) / 100})`, inside);

/** A shape with a vertical gradient. */
export function wash(d: string, top: string, bottom: string): string {
  const colour = gradient(top, bottom);
  return colour.defs + path(d, colour.fill);
}

/** An ellipse that fades out towards its edge, for light and mist. */
export function glow(x: number, y: number, rx: number, ry: number, color: string, opacity: number): string {
  const light = gradient({ color, opacity }, { color, opacity: 0 }, 'out');
  return light.defs + ellipse(x, y, rx, ry, light.fill);
}

export const sun = (x: number, y: number, r: number, color: string): string =>
  glow(x, y, r * 3.4, r * 3.4, color, 0.5) +
  circle(x, y, r * 1.3, color, 'opacity=".18"') +
  circle(x, y, r, color);

/** Path of rays around a point, which cover `share` of the circle. */
export const rays = (x: number, y: number, far: number, count: number, share = 0.5): string =>
  Array.from({ length: count }, (_, i) => {
    const end = (turn: number) =>
      `${Math.round(x + Math.cos(turn) * far)} ${Math.round(y + Math.sin(turn) * far)}`;
    const step = (2 * Math.PI) / count;
    return `M${x} ${y}L${end((i - share / 2) * step)}L${end((i + share / 2) * step)}Z`;
  }).join('');

/** Path of random dots, to be stroked: stars, or specks of gold. */
export function specks(
  seed: number,
  count: number,
  width: number,
  height: number,
  left = 0,
  top = 0,
): string {
  const roll = dice(seed);
  return Array.from(
    { length: count },
    () => `M${Math.round(left + roll() * width)} ${Math.round(top + roll() * height)}h.1`,
  ).join('');
}

/** Path of random petals, to be stroked. */
export function drift(seed: number, count: number, width: number, height: number, left = 0, top = 0): string {
  const roll = dice(seed);
  return Array.from(
    { length: count },
    () =>
      `M${Math.round(left + roll() * width)} ${Math.round(top + roll() * height)}l${Math.round(4 + roll() * 6)} ${Math.round(roll() * 8 - 4)}`,
  ).join('');
}

/** Mountains that fade out towards their base. */
export function mountains(
  width: number,
  foot: number,
  height: number,
  color: string,
  seed: number,
  opacity = 0.85,
): string {
  const roll = dice(seed);
  const high = (share: number) => Math.round(foot - height * share);
  let x = -60;
  let outline = `M-60 ${foot}V${high(0.3)}`;
  let folds = '';
  while (x < width + 40) {
    const span = height * (0.55 + roll() * 0.5);
    const peak = 0.75 + roll() * 0.9;
    const valley = 0.25 + roll() * 0.25;
    const middle = Math.round(x + span * (0.4 + roll() * 0.15));
    x = Math.round(x + span);
    outline += `Q${middle} ${high(peak)} ${x} ${high(valley)}`;
    const top = high((peak + valley) / 2 - 0.06);
    folds += `M${middle} ${top}q${Math.round(span * 0.05)} ${Math.round(height * 0.14)} ${Math.round(span * 0.2)} ${Math.round(height * 0.3)}`;
  }
  const ink = gradient({ color, opacity }, { color, opacity: 0 });
  return (
    ink.defs + path(`${outline}V${foot}Z`, ink.fill) + line(folds, color, 3, `opacity="${opacity * 0.35}"`)
  );
}

export const mist = (
  x: number,
  y: number,
  width: number,
  height: number,
  opacity = 0.8,
  color = '#FFF8E6',
): string =>
  glow(x, y, width, height, color, opacity) +
  glow(x + width * 0.5, y + height * 0.5, width * 0.8, height * 0.7, color, opacity);

/** The silhouette of a distant pagoda. */
export const farPagoda = (x: number, y: number, scale: number, color: string): string =>
  at(
    x,
    y,
    scale,
    path(
      'M-10 0V-13H-20Q-12 -16 -9 -23V-33H-17Q-10 -36 -7 -42V-51H-14Q-3 -56 0 -70Q3 -56 14 -51H7V-42Q10 -36 17 -33H9V-23Q12 -16 20 -13H10V0Z',
      color,
    ),
  );

export const cloud = (x: number, y: number, scale = 1, color = '#FFF8E6', opacity = 0.9): string =>
  fade(
    opacity,
    at(
      x,
      y,
      scale,
      path(
        'M-60 0Q-62 -14 -46 -14Q-44 -30 -24 -28Q-12 -44 8 -32Q24 -40 34 -24Q54 -26 56 -12Q72 -12 72 0Z',
        color,
      ) +
        line(
          'M-46 -3Q-30 -4 -30 -14Q-31 -21 -38 -19M-4 -3Q18 -4 18 -17Q17 -25 8 -23M30 -3Q46 -3 47 -12',
          '#E0BE84',
          2,
        ),
    ),
  );

export const crane = (x: number, y: number, scale = 1): string =>
  at(
    x,
    y,
    scale,
    path(
      'M0 0Q-12 -16 -30 -14Q-18 -6 -6 4Q-20 6 -26 12Q-10 12 2 6Q10 2 22 -2Q10 -2 4 0Q10 -18 26 -24Q6 -20 0 0Z',
      '#FFFDF6',
    ) +
      line('M-30 -14Q-24 -12 -20 -9M26 -24Q20 -21 16 -16', ink, 3) +
      circle(23, -2.4, 2.2, '#C4392E'),
  );

type Spot = readonly [x: number, y: number, r: number];

const dots = (spots: readonly Spot[], color: string): string =>
  spots.map(([x, y, r]) => circle(x, y, r, color)).join('');

/** A plant or rock with its base at y 0. */
export interface Tree {
  name: string;
  svg: string;
}

export const plant = (tree: Tree, x: number, y: number, scale = 1): string => at(x, y, scale, tree.svg);

export type Planted = readonly [tree: Tree, x: number, y: number, scale?: number];

/** Defines a drawing that `copy` can repeat. */
export const define = (name: string, svg: string): string => `<defs><g id="${name}">${svg}</g></defs>`;

export const copy = (name: string, x: number, y: number, scale = 1): string =>
  `<use href="#${name}" transform="translate(${round(x)} ${round(y)}) scale(${round(scale * 10) / 10})"/>`;

/** Trees with shadows. Each kind is defined only once. */
export function grove(trees: readonly Planted[]): string {
  const kinds = new Set(trees.map(([tree]) => tree));
  const shadows = trees.map(([, x, y, scale = 1]) => ellipse(x + 6, y + 1, 24 * scale, 5 * scale, '#3E4A2E'));
  return (
    [...kinds].map(({ name, svg }) => define(name, svg)).join('') +
    fade(0.22, shadows.join('')) +
    trees.map(([{ name }, x, y, scale]) => copy(name, x, y, scale)).join('')
  );
}

const bark = '#5A4030';

const needles = (x: number, y: number, rx: number, ry: number) =>
  ellipse(x, y, rx, ry, '#46664F') + ellipse(x - rx * 0.15, y - ry * 0.35, rx * 0.72, ry * 0.45, '#7C9A78');

export const pine: Tree = {
  name: 'pine',
  svg:
    line('M0 0C-4 -20 8 -34 0 -56C-4 -68 2 -76 6 -84', bark, 6) +
    line('M2 -40L24 -52M0 -56L-22 -64', bark, 3.5) +
    needles(28, -56, 22, 8) +
    needles(-24, -68, 22, 8) +
    needles(8, -88, 26, 10) +
    needles(2, -74, 14, 6),
};

const crowned = (name: string, leaf: string, light: string): Tree => ({
  name,
  svg:
    line('M0 0C-3 -16 5 -26 0 -42M1 -24L18 -44M0 -32L-16 -48', bark, 5) +
    dots(
      [
        [-18, -54, 17],
        [18, -52, 18],
        [0, -68, 21],
        [2, -48, 14],
      ],
      leaf,
    ) +
    dots(
      [
        [-20, -60, 9],
        [-2, -76, 12],
        [16, -60, 9],
        [6, -52, 5],
      ],
      light,
    ),
});

export const blossom = crowned('blossom', '#F0A79B', '#F9CFC0');
export const plum = crowned('plum', '#F3E6DC', '#FFFAF2');
export const maple = crowned('maple', '#D0603A', '#EB9450');
export const broadleaf = crowned('broadleaf', '#6F9468', '#9DBB85');

const twigs = Array.from({ length: 9 }, (_, i) => {
  const side = -34 + i * 8.5;
  return `M${Math.round(side / 2)} -78Q${Math.round(side * 1.1)} -70 ${Math.round(side * 1.2)} ${-22 - (i % 3) * 9}`;
}).join('');

export const willow: Tree = {
  name: 'willow',
  svg: line('M0 0C-4 -26 6 -44 0 -76', bark, 6) + line(twigs, '#7E9A5C', 5) + line(twigs, '#B4C486', 1.6),
};

export const bamboo: Tree = {
  name: 'bamboo',
  svg:
    line('M-14 0Q-16 -50 -22 -92M0 0Q0 -60 4 -112M14 0Q18 -40 26 -80', '#6E8F5A', 4.5) +
    line('M-15 -30h1M-18 -60h1M0 -36h1M2 -72h1M17 -34h1M21 -58h1', '#DDE3AE', 5) +
    line(
      'M-20 -84q-14 -2 -20 10M-21 -88q4 -10 -8 -16M-18 -64q10 -4 16 4M3 -104q-14 -4 -20 8M4 -108q12 -8 22 2M2 -84q12 -2 16 10M25 -76q12 -4 18 8M26 -80q0 -12 10 -14M20 -56q10 0 12 10',
      '#5C8450',
      5,
    ),
};

export const rock: Tree = {
  name: 'rock',
  svg:
    path('M-26 0Q-28 -18 -14 -22Q-8 -38 6 -30Q22 -28 26 0Z', '#8E8A80') +
    path('M-20 -2Q-20 -16 -10 -19Q-5 -32 5 -27Q-2 -14 -6 -2Z', '#B8B2A2'),
};

/** A blossoming branch that comes from the left. */
export function branch(x: number, y: number, scale = 1, petals = '#F0A79B', light = '#F9CFC0'): string {
  const flowers: Spot[] = [
    [20, 8, 9],
    [58, 10, 11],
    [94, 1, 9],
    [114, 6, 8],
    [122, 33, 11],
    [152, 48, 8],
    [158, 64, 10],
    [188, 79, 9],
    [184, 55, 10],
    [196, 38, 8],
    [216, 41, 10],
    [240, 70, 9],
    [86, 22, 6],
    [136, 42, 6],
    [212, 64, 6],
  ];
  const points = (by: number) => flowers.map(([fx, fy]) => `M${fx + by} ${fy + by}h0`).join('');
  return at(
    x,
    y,
    scale,
    line(
      'M-20 10Q60 6 120 34T240 70M70 14Q96 -4 112 4M130 38Q150 64 190 78M166 50Q196 34 214 42',
      '#5A3A30',
      7,
    ) +
      dots(flowers, petals) +
      line(points(-3), light, 9) +
      line(points(2), '#B5332E', 3.6),
  );
}

/** Trees along both sides, larger towards the front. */
export function avenue(
  trees: readonly Tree[],
  width: number,
  top: number,
  bottom: number,
  seed: number,
): string {
  const roll = dice(seed);
  return grove(
    Array.from({ length: 9 }, (_, i): Planted => {
      const near = (i + roll() * 0.6) / 9;
      const edge = 8 + roll() * (110 - near * 40);
      const tree = pick(trees, Math.floor(roll() * trees.length));
      return [tree, i % 2 ? width - edge : edge, top + (bottom - top) * near ** 1.6, 0.6 + near * 0.95];
    }),
  );
}

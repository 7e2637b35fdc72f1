import { circle, ellipse, fade, gold, gradient, group, line, path, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, type ObjectKind, tint } from '../../things/objects';
import { building } from '../buildings';
import { company } from '../crowd';
import { type Mood, moods } from '../moods';
import { at, cloud, glow, mist, mountains, sun, wash } from '../nature';
import { ours } from './clash';

const width = 720;
const foot = 440;
const road = foot - 4;
const [x0, r0] = [360, 300];

/** A semicircular window for the upper edge of a sheet. */
const arch = (name: string, inside: string): string => {
  const ring = gradient('#F9E3A4', '#B87A26');
  const half = (r: number) => `M${x0 - r} ${foot}a${r} ${r} 0 0 1 ${2 * r} 0Z`;
  return (
    path(half(r0 + 16), '#2A0B0A') +
    ring.defs +
    path(half(r0 + 11), ring.fill) +
    path(half(r0 + 1), '#6B1E1A') +
    `<defs><clipPath id="${name}"><path d="${half(r0 - 3)}"/></clipPath></defs><g clip-path="url(#${name})">${inside}</g>`
  );
};

const land = (mood: Mood, seed: number): string =>
  wash(`M50 120H670V${foot}H50Z`, ...mood.sky) +
  sun(x0, 250, 50, mood.light) +
  cloud(190, 260, 0.9, mood.mist) +
  cloud(540, 236, 0.8, mood.mist) +
  mountains(width, 372, 130, mood.far, seed, 0.7) +
  mountains(width, 384, 74, mood.near, seed + 1, 0.8) +
  mist(280, 360, 330, 24, 0.8, mood.mist) +
  wash(`M50 366Q220 340 380 356T670 350V${foot}H50Z`, ...mood.ground);

const dust = (x: number, y: number, r: number) => glow(x, y, r, r * 0.6, '#FFF6DC', 0.8);

const camps = (
  [
    [170, 356, 0.5],
    [300, 350, 0.42],
    [452, 350, 0.42],
    [560, 358, 0.5],
  ] as const
)
  .map(([x, y, scale]) => building('camp', x, y, scale))
  .join('');

/** The army leaves for all remaining battles. */
const out = (): Picture => ({
  width,
  height: 460,
  svg:
    ours(96, foot, 1.5) +
    arch('out', land(moods.morning, 4) + camps) +
    ours(590, foot - 30, 1.35) +
    [40, 150, 262, 372, 486].map((x, i) => dust(x, foot - 16, 40 + (i % 2) * 12)).join('') +
    company([
      [10, 'march', 0, 54, road, 1.62],
      [8, 'march', 2, 152, road, 1.62],
      [10, 'march', 1, 250, road, 1.62],
      [8, 'march', 2, 348, road, 1.62],
      [10, 'march', 0, 446, road, 1.62],
      [9, 'march', 2, 606, road, 1.9],
    ]),
});

const wheel = (x: number): string =>
  at(
    x,
    foot - 44,
    1,
    circle(0, 0, 42, '#3A241A') +
      circle(0, 0, 33, '#A8704A') +
      circle(0, 0, 27, '#5A3426') +
      line('M-28 0H28M0 -28V28M-20 -20L20 20M-20 20L20 -20', '#A8704A', 7) +
      circle(0, 0, 9, gold.base),
  );

const load = (kind: ObjectKind, x: number, y: number, scale: number, color: number, turn = 0): string =>
  at(x, y, 1, group(`rotate(${turn}) scale(${scale}) translate(-48 -88)`, draw(kind, tint(color))));

/** The cart with the spoils. */
const cart = (): string =>
  glow(x0 + 20, 250, 210, 170, '#FFE9A8', 0.9) +
  load('silk', 276, 300, 1.2, 3, -12) +
  load('openChest', 362, 292, 1.9, 0) +
  load('grain', 462, 306, 1.35, 4, 8) +
  load('ingot', 300, 326, 1.1, 4, -6) +
  load('ingot', 420, 328, 1.1, 4, 4) +
  load('coin', 360, 328, 0.9, 4) +
  wash('M214 312H516L496 392H234Z', '#B5743F', '#6E4230') +
  line('M222 338H508M228 364H502', '#5A3426', 4) +
  line('M210 312H520', gold.base, 9) +
  line('M234 378L150 366', '#5A3426', 11) +
  wheel(290) +
  wheel(442);

const sparkles = (spots: readonly (readonly [number, number, number])[]): string =>
  spots
    .map(([x, y, r]) =>
      path(
        `M${x} ${round(y - r)}Q${x} ${y} ${x + r} ${y}Q${x} ${y} ${x} ${y + r}Q${x} ${y} ${x - r} ${y}Q${x} ${y} ${x} ${round(y - r)}Z`,
        '#FFFBE6',
      ),
    )
    .join('');

/** The army returns with the cart. */
const home = (): Picture => ({
  width,
  height: 460,
  svg:
    arch('home', land(moods.dusk, 7)) +
    fade(0.3, ellipse(366, foot - 4, 200, 10, '#2A1D18')) +
    cart() +
    dust(560, foot - 16, 46) +
    dust(660, foot - 14, 40) +
    company([
      [9, 'march', 1, 108, road, 1.9, true],
      [8, 'victory', 1, 560, road, 1.62, true],
      [10, 'victory', 2, 654, road, 1.62, true],
    ]) +
    sparkles([
      [318, 196, 16],
      [420, 178, 22],
      [470, 232, 12],
      [262, 246, 13],
    ]),
});

export const families: Family[] = [familyOf('march', 'scene/march/', { out, home })];

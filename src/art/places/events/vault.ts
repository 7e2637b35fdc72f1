import { both, circle, fade, gold, gradient, line, path, pick, rect, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { lantern } from '../masonry';
import { at, dice, glow, wash } from '../nature';
import { tall } from '../outdoor';
import { coil, dragonHead, paw } from './dragon';
import { fortune } from './orchard';

const { width, height } = tall;
const middle = width / 2;
/** Upper edge of the counter. */
const edge = 436;

/** The dragon behind the counter. */
const coils = both(coil('M-70 110Q-180 -30 -268 20Q-330 70 -250 190', 74), 0);
const dragon = coils + dragonHead('open');

/** A heap of gold, with its base at y 0. */
const heap = (() => {
  const roll = dice(17);
  const coins = Array.from({ length: 70 }, () => {
    const x = (roll() * 2 - 1) * 330;
    const top = -130 * (1 - (x / 345) ** 2);
    return circle(
      round(x),
      round(top + roll() * -top),
      10 + roll() * 4,
      pick(['#F6CF6A', '#E9B84C', '#FBE39A'], Math.floor(roll() * 3)),
      'stroke="#A8701C" stroke-width="2"',
    );
  }).join('');
  const ingots = [
    [-250, -66, 0.9],
    [-150, -128, 1],
    [90, -134, 1],
    [190, -96, 0.9],
    [-60, -96, 1.2],
    [-2, -150, 1],
    [22, -76, 1.15],
    [-180, -62, 1.05],
    [130, -66, 1.1],
    [250, -52, 0.8],
  ]
    .map(([x, y, size]) => at(x! - 10, y!, size!, draw('ingot')))
    .join('');
  return (
    wash('M-360 0Q-250 -110 -80 -136Q0 -152 80 -136Q250 -110 360 0Z', '#F0C050', '#A8701C') +
    coins +
    ingots +
    at(-108, -152, 0.8, draw('pearl', tint(1))) +
    at(214, -130, 0.7, draw('jade', tint(2))) +
    at(-300, -54, 0.7, draw('jade', tint(0)))
  );
})();

/** The treasury at night. */
function vault(): Picture {
  const drawers = Array.from({ length: 40 }, (_, i) => {
    const [x, y] = [(i % 8) * 92 - 8, 100 + Math.floor(i / 8) * 66];
    return (
      rect(x, y, 86, 60, i % 3 ? '#5A2A20' : '#64301F', 'rx="4"') +
      rect(x, y, 86, 4, '#8C4A34', 'rx="2"') +
      circle(x + 43, y + 32, 6, gold.base)
    );
  }).join('');
  const ray = gradient({ color: '#FFDF8A', opacity: 0.55 }, { color: '#FFDF8A', opacity: 0 }, 'out');
  const rays = Array.from({ length: 13 }, (_, i) => {
    const turn = Math.PI + (i * Math.PI) / 12;
    const end = (by: number) =>
      `${round(middle + Math.cos(turn + by) * 520)} ${round(330 + Math.sin(turn + by) * 520)}`;
    return `M${middle} 330L${end(-0.06)}L${end(0.06)}Z`;
  }).join('');
  const wood = gradient('#6B1E1A', '#2A0B0A');
  return {
    width,
    height,
    svg:
      rect(0, 0, width, edge, '#3A1712') +
      drawers +
      glow(middle, 300, 470, 300, '#FFC85A', 0.75) +
      ray.defs +
      path(rays, ray.fill) +
      both(lantern(60, 168, 3, true), middle) +
      at(middle, 262, 0.96, dragon) +
      at(middle, edge + 36, 1.06, heap) +
      at(middle - 124, 350, 0.8, paw) +
      at(middle + 124, 350, 0.8, paw) +
      fade(
        0.95,
        [
          [130, 330, 16],
          [590, 320, 18],
          [470, 300, 10],
          [236, 300, 10],
          [360, 318, 12],
        ]
          .map(([x, y, r]) =>
            path(
              `M${x} ${y! - r!}Q${x} ${y} ${x! + r!} ${y}Q${x} ${y} ${x} ${y! + r!}Q${x} ${y} ${x! - r!} ${y}Q${x} ${y} ${x} ${y! - r!}Z`,
              '#FFFDF0',
            ),
          )
          .join(''),
      ) +
      wood.defs +
      rect(0, edge, width, height - edge, wood.fill),
  };
}

const ingots = (spots: readonly (readonly [number, number, number])[]): string =>
  spots.map(([x, y, size]) => at(x - 48 * size, y - 76 * size, size, draw('ingot'))).join('');
const row = (y: number, size: number, ...xs: number[]) => ingots(xs.map((x) => [x, y, size] as const));

const cloth = wash('M14 118Q100 100 186 118L196 134H4Z', '#C4473A', '#7A211D');

const pouch =
  wash('M54 60Q22 96 34 124Q60 138 100 136Q140 138 166 124Q178 96 146 60Z', '#B5568A', '#5C2448') +
  path('M54 60Q46 44 60 38Q100 50 140 38Q154 44 146 60Q100 74 54 60Z', '#8C3A66') +
  line('M52 62Q100 78 148 62', gold.base, 6) +
  line('M76 92q24 22 48 0', gold.light, 5);

const bowl =
  wash('M24 76H176Q172 128 130 134H70Q28 128 24 76Z', '#FFFDF6', '#A9C4CE') +
  line('M34 92Q60 108 84 96T134 98T168 92', '#35587C', 5) +
  line('M24 77H176', '#35587C', 5);

/** Pictures of the packs for sale, from the smallest to the largest. */
const packs: (() => string)[] = [
  () => cloth + row(122, 1, 100),
  () => cloth + row(118, 0.84, 56, 144) + row(92, 0.84, 100) + row(128, 0.84, 100),
  () => row(66, 0.74, 72, 128) + row(48, 0.8, 100) + pouch,
  () => row(80, 0.74, 50, 150) + row(58, 0.74, 76, 124) + row(84, 0.8, 100) + row(38, 0.74, 100) + bowl,
  () => at(100, 134, 0.5, fortune),
  () => row(132, 0.5, 22, 178) + at(100, 134, 0.58, fortune) + row(138, 0.5, 40, 160),
  () =>
    row(126, 0.62, 22, 178) +
    row(104, 0.5, 18, 182) +
    at(100, 134, 0.6, fortune) +
    row(140, 0.6, 42, 158, 100),
  () =>
    at(100, 44, 0.4, dragonHead('open')) +
    row(124, 0.66, 20, 180) +
    at(100, 136, 0.46, fortune) +
    row(140, 0.6, 38, 162),
];

const packPicture = (number: number): Picture => ({
  width: 200,
  height: 140,
  svg: glow(100, 80, 100, 66, '#FFDF8A', 0.4 + number * 0.07) + pick(packs, number - 1)(),
});

export const families: Family[] = [
  familyOf('vault', 'scene/', { vault }),
  {
    name: 'packs of ingots',
    paths: /^image\/vamdo\/recharge\/recharge\.plist\/zs_([1-8])$/,
    draw: ([, number]) => packPicture(Number(number)),
    samples: packs.map((_, i) => `image/vamdo/recharge/recharge.plist/zs_${i + 1}`),
  },
];

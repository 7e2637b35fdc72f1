import { both, circle, ellipse, flower, gold, group, line, path, rect } from '../../kit';
import { childBust } from '../../people/children';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { skin } from '../../things/skins/shapes';
import { guest } from '../crowd';
import { hall, roof, terrace, tiles } from '../masonry';
import { at, cloud, crane, farPagoda, glow, mountains, wash } from '../nature';
import { banner, bond } from './hall';

const width = 704;
const height = 1200;
const middle = width / 2;
const smile = { mood: 'smile' } as const;

const bamboo = (d: string, w: number): string =>
  line(d, '#4A2E14', w + 5) +
  line(d, '#D9A85C', w) +
  line(d, '#F3D394', w * 0.3, 'transform="translate(-3 -2)"') +
  line(d, '#8A5E28', w, 'stroke-dasharray="3 74" style="stroke-linecap:butt"');

const rope = (x: number, y: number): string =>
  line(`M${x - 13} ${y - 9}L${x + 13} ${y + 9}M${x - 13} ${y + 9}L${x + 13} ${y - 9}`, '#F3E4C2', 6);

const worker = (x: number, y: number, scale: number, svg: string): string =>
  at(x - 100 * scale, y - 250 * scale, scale, svg);

/** `scene/clan/site`: the building site of an alliance. */
function site(): Picture {
  const sky = 250;
  return {
    width,
    height,
    svg:
      '<defs><clipPath id="site"><path d="M10 32Q10 10 32 10H672Q694 10 694 32V1168Q694 1190 672 1190H32Q10 1190 10 1168Z"/></clipPath></defs><g clip-path="url(#site)">' +
      wash(`M0 0H${width}V${sky + 20}H0Z`, '#7FC0C4', '#FFF0C4') +
      glow(middle, 180, 330, 170, '#FFFBE0', 0.95) +
      cloud(96, 108, 0.9, '#FFFDF2', 0.95) +
      cloud(634, 132, 0.8, '#FFFDF2', 0.95) +
      mountains(width, sky + 10, 110, '#6FA79C', 4, 0.8) +
      farPagoda(604, 214, 1, '#5F9488') +
      crane(236, 106, 0.9) +
      // The unfinished hall, and its roof on a rope
      wash(`M120 ${sky - 62}H584V${sky + 40}H120Z`, '#C4543A', '#7A2A22') +
      line(`M120 ${sky - 40}H584M120 ${sky - 16}H584`, '#F3B48A', 2.4, 'opacity=".45"') +
      line('M150 196V270M230 196V270M474 196V270M554 196V270', '#F0C27A', 18) +
      at(middle, 78, 0.9, roof(0, 66, 128, 66, tiles.jade)) +
      line(
        `M${middle} 78V-20M${middle} 24L${middle - 84} 112M${middle} 24L${middle + 84} 112`,
        '#6B4A2C',
        5,
      ) +
      worker(
        176,
        sky + 10,
        0.56,
        guest(man(24, { ...smile, role: 'general', hat: 'band', beard: 'full', age: 'mature' }), 0.54),
      ) +
      worker(266, sky + 6, 0.5, childBust(3, 'boy').svg) +
      worker(
        352,
        sky + 10,
        0.56,
        guest(
          woman(3, {
            ...smile,
            age: 'old',
            style: 'plain',
            role: 'commoner',
            cloth: ['#2F7A60', '#1F5443', '#F6DC94'],
          }),
          0.54,
        ),
      ) +
      worker(
        444,
        sky + 8,
        0.54,
        guest(man(85, { ...smile, role: 'commoner', hat: 'straw', age: 'mature', cloth: robes[1]! }), 0.54),
      ) +
      worker(532, sky + 8, 0.54, guest(woman(14, { ...smile, cloth: gowns[3]! }), 0.54)) +
      wash(`M0 ${sky}H${width}V${height}H0Z`, '#B5563C', '#5F2418') +
      Array.from({ length: 26 }, (_, i) =>
        line(
          `M0 ${sky + 36 * i}H${width}` +
            Array.from({ length: 8 }, (_, j) => `M${(i % 2 ? 20 : 66) + j * 92} ${sky + 36 * i}v36`).join(''),
          '#3F140E',
          2.4,
          'opacity=".35"',
        ),
      ).join('') +
      '</g>' +
      both(bamboo(`M18 ${height}V60`, 17), middle) +
      bamboo(`M-4 ${sky + 4}H${width + 4}`, 15) +
      both(rope(18, sky + 4), middle) +
      both(at(18, 62, 0.5, banner(0, 0, 1)), middle),
  };
}

/** The plank between two storeys. */
const plank = (): Picture =>
  skin({
    size: [120, 20],
    slice: [30, 9, 30, 9],
    svg:
      rect(0, 2, 120, 18, '#3A1A10', 'rx="4"') +
      rect(1, 2, 118, 14, '#B87848', 'rx="3"') +
      rect(1, 2, 118, 4, '#E6B47C', 'rx="2"') +
      circle(12, 10, 2.6, '#4A2416') +
      circle(108, 10, 2.6, '#4A2416'),
  });

const brick = (x: number, y: number, w = 44, color = '#D9744A'): string =>
  rect(x, y, w, 20, color, 'rx="3" stroke="#7A2E1C" stroke-width="2.4"') +
  rect(x + 4, y + 3, w - 12, 4, '#F3B08A', 'rx="2"');

const wallOf = (rows: number, columns: number): string =>
  Array.from({ length: rows }, (_, row) =>
    Array.from({ length: columns - (row % 2) }, (_, i) =>
      brick(
        75 - columns * 18 + i * 36 + (row % 2) * 18,
        -21 - row * 21,
        35,
        (row + i) % 3 ? '#D9744A' : '#C4603C',
      ),
    ).join(''),
  ).join('');

const trowel =
  path('M0 0L44 -16L50 18Z', '#C9D2D4') +
  path('M0 0L50 18L47 2Z', '#8E9A9E') +
  line('M47 0L74 -12', '#7A3E22', 10);

/** Pictures of the building contributions, from the smallest to the largest. */
const deeds = [
  path('M20 -8Q8 -30 26 -38Q75 -48 124 -38Q142 -30 130 -8Q75 6 20 -8Z', '#8C1F1A') +
    path('M26 -38Q75 -48 124 -38Q120 -28 75 -27Q30 -28 26 -38Z', '#D8553F') +
    both(circle(22, -10, 6, gold.base), 75) +
    glow(75, -66, 70, 50, '#FFD890', 0.9) +
    at(37, -78, 1.7, brick(0, 0, 45)) +
    line('M75 -98V-116M46 -90L34 -104M104 -90L116 -104', gold.base, 5),
  wallOf(5, 4) + at(74, -118, 0.84, trowel),
  at(
    75,
    0,
    0.5,
    terrace(190, 18, 50) +
      hall(
        18,
        [
          [140, 56, 3, 48],
          [104, 40, 3, 42],
          [70, 34, 3, 42],
        ],
        tiles.jade,
      ),
  ) +
    bamboo('M18 0V-116M132 0V-116', 5) +
    bamboo('M10 -60H140', 5),
  wash('M22 0V-62L36 -76H128L114 -62V0Z', '#E9DFC8', '#A89A7C') +
    path('M114 0V-62L128 -76V-14Z', '#7E7258') +
    path('M22 -62L36 -76H128L114 -62Z', '#FFF9EA') +
    bond(68, -30, 12, '#7A231D') +
    line('M30 -10H106', '#8E8268', 3) +
    at(64, -140, 0.78, draw('gourd', tint(0))) +
    line('M88 -76q-8 -12 2 -20', '#5B9CC9', 5),
  glow(75, -66, 80, 74, '#FFD27A', 0.95) +
    at(75, 0, 0.52, terrace(210, 20, 80) + hall(20, [[176, 76, 3, 62]], tiles.gold)) +
    line('M18 -36Q48 -24 75 -36Q102 -24 132 -36', '#DE3B2C', 8) +
    flower(75, -36, 14, '#DE3B2C', gold.light) +
    [
      [24, -112, '#DE5A41'],
      [126, -116, '#3E8A6E'],
      [75, -128, '#E3A33C'],
    ]
      .map(([x, y, color]) =>
        line(
          Array.from({ length: 8 }, (_, i) => {
            const [c, s] = [Math.cos((i * Math.PI) / 4), Math.sin((i * Math.PI) / 4)];
            return `M${Math.round(Number(x) + c * 7)} ${Math.round(Number(y) + s * 7)}L${Math.round(Number(x) + c * 16)} ${Math.round(Number(y) + s * 16)}`;
          }).join(''),
          color as string,
          4,
        ),
      )
      .join(''),
];

const deed = (number: number): Picture => ({
  width: 150,
  height: 150,
  svg: ellipse(75, 144, 66, 7, '#6B4A30', 'opacity=".25"') + group('translate(0 146)', deeds[number - 1]!),
});

export const families: Family[] = [
  familyOf('building site', 'scene/clan/', {
    site,
    plank,
    ...Object.fromEntries(deeds.map((_, i) => [`deed${i + 1}`, () => deed(i + 1)])),
  }),
];

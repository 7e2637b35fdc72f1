import {
  circle,
  digits,
  ellipse,
  fade,
  flower,
  gold,
  gradient,
  group,
  line,
  path,
  pick,
  rect,
} from '../../kit';
import type { Family, Picture } from '../../picture';
import { draw, type ObjectKind, tint } from '../../things/objects';
import { cat } from '../animals';
import { floorboards, lantern } from '../masonry';
import { type Mood, moods } from '../moods';
import { at, branch, cloud, farPagoda, glow, mist, mountains, plant, sun, wash } from '../nature';
import { tall } from '../outdoor';

const wood = '#7A4630';
const dark = '#54301F';

const steam = (x: number, y: number) =>
  line(
    `M${x} ${y}q-16 -26 2 -50t-2 -52M${x + 26} ${y - 8}q-14 -20 2 -40t-2 -42`,
    '#FFF8E6',
    8,
    'opacity=".5"',
  );

const stool = (width: number, height: number) =>
  line(
    `M${-width / 2 + 14} ${-height}L${-width / 2} 0M${width / 2 - 14} ${-height}L${width / 2} 0`,
    dark,
    13,
  ) + rect(-width / 2 - 6, -height - 8, width + 12, 20, wood, 'rx="6"');

const blooms = (spots: readonly (readonly [x: number, y: number, r: number])[], colors: readonly string[]) =>
  spots.map(([x, y, r], i) => flower(x, y, r, pick(colors, i), '#F9E3A4')).join('');

const peony = (x: number, y: number, r: number, light: string, deep: string) => {
  const petals = (count: number, out: number, turn: number) =>
    Array.from({ length: count }, (_, i) => {
      const way = ((i + turn) * 2 * Math.PI) / count;
      return `M${Math.round(x + Math.cos(way) * out * r)} ${Math.round(y + Math.sin(way) * out * r)}h.1`;
    }).join('');
  return (
    line(petals(8, 0.72, 0), deep, r * 0.74) +
    line(petals(8, 0.66, 0.1), light, r * 0.62) +
    line(petals(6, 0.4, 0.5), deep, r * 0.56) +
    line(petals(6, 0.36, 0.6), light, r * 0.46) +
    circle(x, y, r * 0.3, deep) +
    line(petals(5, 0.12, 0), '#F9E3A4', r * 0.14)
  );
};

/** Objects of a trade, at most 200 wide, with their base at y 0. */
export const tools = {
  stove:
    path('M-70 0L-58 -150H58L70 0Z', '#A8644A') +
    path('M20 -150H58L70 0H34Z', '#7E4634') +
    path('M-30 -20V-70Q0 -104 30 -70V-20Z', '#3A1D18') +
    path('M-20 -20Q-24 -58 0 -80Q24 -58 20 -20Z', '#F2803C') +
    path('M-9 -20Q-12 -42 0 -56Q12 -42 9 -20Z', '#FFDF8A') +
    path('M-62 -166Q-66 -240 0 -244Q66 -240 62 -166Q40 -150 0 -150T-62 -166Z', '#5E6E74') +
    path('M30 -236Q66 -226 62 -166Q46 -152 20 -151Q44 -190 30 -236Z', '#43525A') +
    line('M58 -196Q92 -200 98 -236M-50 -226Q0 -320 50 -226', '#43525A', 11) +
    circle(0, -250, 9, gold.base) +
    steam(92, -250),
  drawers:
    rect(-100, -350, 200, 350, wood, 'rx="6"') +
    rect(-112, -366, 224, 22, dark, 'rx="6"') +
    [0, 1, 2, 3, 4]
      .flatMap((row) => [0, 1, 2].map((column) => [column * 62 - 90, row * 62 - 332] as const))
      .map(([x, y]) => rect(x, y, 56, 54, '#A86E48', 'rx="4"') + circle(x + 28, y + 32, 5, gold.base))
      .join('') +
    group('translate(-104 -458)', draw('gourd', tint(4))) +
    group('translate(4 -452) scale(.95)', draw('pill', tint(2))),
  abacus:
    stool(180, 130) +
    rect(-96, -330, 192, 192, dark, 'rx="10"') +
    rect(-80, -314, 160, 160, '#F3E2BC') +
    line('M-60 -314V-154M-20 -314V-154M20 -314V-154M60 -314V-154', wood, 5) +
    rect(-80, -266, 160, 9, dark) +
    [-60, -20, 20, 60]
      .flatMap((x, i) =>
        [-296, ...[0, 1, 2].map((n) => -238 + n * 24 + (i % 2) * 12)].map((y) => [x, y] as const),
      )
      .map(([x, y]) => ellipse(x, y, 17, 10, '#C4473A'))
      .join(''),
  needle:
    line('M-70 0L-46 -250M70 0L46 -250', dark, 12) +
    circle(0, -290, 104, wood) +
    circle(0, -290, 92, '#FFF6E4') +
    path('M0 -290Q-70 -372 -72 -306Q-72 -270 0 -290Q72 -270 72 -306Q70 -372 0 -290Z', '#E58C80') +
    path('M0 -288Q-50 -262 -44 -236Q-22 -222 0 -288Q22 -222 44 -236Q50 -262 0 -288Z', '#5FA08C') +
    line('M0 -316V-256M0 -316Q-10 -342 -20 -346M0 -316Q10 -342 20 -346', '#7A231D', 5) +
    line('M44 -236Q90 -200 70 -150T40 -60', '#C4392E', 3) +
    at(64, 8, 1.15, cat.sits),
  lute:
    stool(150, 70) +
    path('M0 -330Q-16 -250 -64 -190Q-84 -84 0 -76Q84 -84 64 -190Q16 -250 0 -330Z', '#B5763F') +
    path('M0 -330Q16 -250 64 -190Q84 -84 0 -76Q50 -130 20 -220Z', '#8C5529') +
    rect(-11, -430, 22, 130, dark, 'rx="6"') +
    path('M-11 -430Q-16 -470 16 -474Q30 -462 11 -430Z', dark) +
    line('M-30 -414H30M-30 -392H30', gold.base, 7) +
    rect(-30, -120, 60, 12, dark, 'rx="4"') +
    line('M-6 -440V-116M0 -440V-116M6 -440V-116', '#FFF0CC', 1.6) +
    line('M26 -380Q60 -360 50 -300M50 -300v50', '#C4392E', 5),
  swords:
    line('M-80 0V-330M80 0V-330', dark, 15) +
    rect(-100, -12, 200, 16, dark, 'rx="6"') +
    rect(-94, -306, 188, 15, wood, 'rx="6"') +
    rect(-94, -120, 188, 15, wood, 'rx="6"') +
    [-44, 0, 44]
      .map((x, i) =>
        at(
          x,
          -60,
          1,
          path('M-9 -230L0 -330L9 -230V-40H-9Z', pick(['#A93A2E', '#2F6C6A', '#35507C'], i)) +
            rect(-20, -48, 40, 10, gold.base, 'rx="4"') +
            rect(-6, -40, 12, 44, '#3A2420', 'rx="4"') +
            line('M0 8v36', '#D9453A', 5),
        ),
      )
      .join(''),
  books:
    rect(-100, -400, 200, 400, dark, 'rx="6"') +
    [-388, -262, -136]
      .map(
        (y, row) =>
          rect(-90, y, 180, 112, '#3F2217') +
          [0, 1, 2, 3, 4, 5, 6]
            .map((i) =>
              rect(
                -86 + i * 25,
                y + 112 - 70 - ((i * 5 + row * 3) % 4) * 10,
                22,
                70 + ((i * 5 + row * 3) % 4) * 10,
                pick(['#B5473A', '#3E7C8A', '#D9A441', '#5A8A6A', '#7A5590', '#E9DDC2'], i + row * 2),
                'rx="3"',
              ),
            )
            .join(''),
      )
      .join('') +
    group('translate(-40 -488)', draw('scroll', tint(0))),
  loom:
    line('M-90 0V-360M90 0V-360', dark, 15) +
    rect(-104, -372, 208, 24, wood, 'rx="10"') +
    path('M-76 -350H76V-64Q40 -40 0 -56T-76 -50Z', '#D8766F') +
    path('M-76 -350H-40V-53Q-60 -52 -76 -50Z', '#F6DC94') +
    path('M34 -350H76V-64Q56 -52 34 -50Z', '#5FA08C') +
    blooms(
      [
        [-2, -290, 20],
        [-4, -210, 20],
        [-2, -130, 20],
      ],
      ['#FFF3E4', '#F6DC94'],
    ) +
    rect(-104, -190, 208, 14, dark, 'rx="6"'),
  scent:
    stool(170, 150) +
    path('M-52 -230Q-60 -164 0 -160Q60 -164 52 -230Z', '#4F7E74') +
    path('M16 -230H52Q60 -166 6 -160Q34 -190 16 -230Z', '#35584F') +
    path('M-46 -236Q-30 -290 0 -292Q30 -290 46 -236Z', gold.base) +
    line('M-20 -250v-14M0 -252v-18M20 -250v-14', gold.dark, 6) +
    circle(0, -298, 9, gold.light) +
    line('M0 -310Q-40 -350 4 -392T-10 -476', '#FFF8E6', 9, 'opacity=".55"') +
    group('translate(-128 -108) scale(.9)', draw('gourd', tint(3))) +
    group('translate(46 -108) scale(.9)', draw('gourd', tint(1))),
  easel:
    line('M-60 0L-10 -420M60 0L10 -420M0 -60L0 -400', dark, 12) +
    rect(-96, -370, 192, 250, '#F9F0DA', 'rx="4"') +
    mountains(170, 290, 120, '#5C7C80', 7, 0.9).replace('<path', '<path transform="translate(-85 -480)"') +
    line('M-60 -190Q-20 -250 0 -190T60 -196', '#5C7C80', 14) +
    line('M-74 -150H74', '#9DB8B4', 8) +
    circle(52, -324, 18, '#E4573F') +
    rect(-108, -124, 216, 16, wood, 'rx="5"'),
  river:
    line('M-60 0L-20 -420', '#A8744A', 13) +
    path('M-26 -400L-8 -402L10 -520Q-6 -540 -22 -520Z', '#C08A58') +
    line('M-20 -380Q80 -330 90 -130', '#C9B68A', 4) +
    line(
      'M-10 -350L84 -230M-20 -300L88 -170M-30 -250L70 -110M20 -372L-40 -220M60 -330L-20 -160M84 -270L30 -120',
      '#C9B68A',
      3,
    ) +
    path('M-40 0Q-50 -80 40 -84Q130 -80 118 0Z', '#B98E52') +
    line('M-40 -30H120M-36 -58H112', '#8A6434', 5) +
    group('translate(0 -150)', draw('pearl', tint(0))),
  drum:
    line('M-90 0L-50 -150M90 0L50 -150M-76 -50H76', dark, 14) +
    circle(0, -240, 118, '#8E2A22') +
    circle(0, -240, 102, '#F6E3BC') +
    circle(0, -240, 102, 'none', `stroke="${gold.base}" stroke-width="7" stroke-dasharray="2 17"`) +
    path('M0 -300Q50 -300 50 -250T0 -240T-50 -230T0 -180Q-60 -176 -62 -240T0 -300Z', '#C4392E') +
    line('M-120 -350L-30 -300M120 -360L40 -290', '#A8744A', 10),
  peonies:
    [-58, 56]
      .map(
        (x, i) =>
          line(
            `M${x} -110Q${x - 10} -180 ${x - 34} -230M${x} -110Q${x + 4} -200 ${x + 8} -290M${x} -110Q${x + 20} -170 ${x + 40} -200`,
            '#4F7A54',
            8,
          ) +
          ellipse(x - 30, -170, 30, 13, '#6E9A68', `transform="rotate(28 ${x - 30} -170)"`) +
          ellipse(x + 30, -150, 30, 13, '#5C8A5C', `transform="rotate(-28 ${x + 30} -150)"`) +
          path(`M${x - 46} -116H${x + 46}L${x + 34} 0H${x - 34}Z`, i ? '#3F6C8C' : '#E9E0CC') +
          line(`M${x - 44} -92H${x + 44}`, gold.base, 6),
      )
      .join('') +
    peony(-92, -232, 36, '#E9788A', '#C4505E') +
    peony(24, -226, 34, '#E9788A', '#C4505E') +
    peony(98, -204, 36, '#F08468', '#C4473A') +
    peony(-44, -302, 46, '#F9C9C2', '#E58C8C') +
    peony(66, -308, 46, '#F4A3A0', '#D0606C'),
  cakes:
    stool(180, 110) +
    [-190, -262, -334]
      .map(
        (y, i) =>
          rect(-84 + i * 4, y, 168 - i * 8, 70, '#D9A866', 'rx="8"') +
          rect(-84 + i * 4, y, 168 - i * 8, 14, '#F0CB8C', 'rx="7"') +
          line(`M${-84 + i * 4} ${y + 42}H${84 - i * 4}`, '#A87840', 6),
      )
      .join('') +
    [-46, 0, 46]
      .map((x) => path(`M${x - 28} -334Q${x - 26} -378 ${x} -380Q${x + 26} -378 ${x + 28} -334Z`, '#FFF4E2'))
      .join('') +
    [-46, 0, 46].map((x) => circle(x, -366, 6, '#D8503F')).join('') +
    steam(-34, -390) +
    steam(30, -396),
  stars:
    path('M-60 0H60L30 -40H-30Z', gold.dark) +
    line('M0 -40V-130', gold.dark, 16) +
    circle(0, -250, 112, 'none', `stroke="${gold.base}" stroke-width="11"`) +
    ellipse(
      0,
      -250,
      112,
      38,
      'none',
      `stroke="${gold.base}" stroke-width="9" transform="rotate(-24 0 -250)"`,
    ) +
    ellipse(
      0,
      -250,
      44,
      112,
      'none',
      `stroke="${gold.dark}" stroke-width="9" transform="rotate(18 0 -250)"`,
    ) +
    circle(0, -250, 30, '#3F6390') +
    path('M-12 -274Q18 -262 4 -240T14 -224Q-14 -218 -24 -238Z', '#8FB4CC') +
    blooms(
      [
        [-86, -330, 10],
        [92, -200, 10],
      ],
      ['#FFF3D6'],
    ),
  parasols: [
    [-36, -330, '#D8503F', -16],
    [46, -210, '#3E826D', 14],
  ]
    .map(([x, y, color, turn]) =>
      group(
        `translate(${x} ${y}) rotate(${turn})`,
        line('M0 -10V190', '#A8744A', 8) +
          path(
            'M-104 0Q-70 -84 0 -92Q70 -84 104 0Q78 -18 52 0Q26 -18 0 0Q-26 -18 -52 0Q-78 -18 -104 0Z',
            String(color),
          ) +
          line('M0 -92L-52 0M0 -92L0 0M0 -92L52 0', '#FFF3D6', 3, 'opacity=".6"') +
          blooms(
            [
              [-34, -42, 13],
              [36, -36, 13],
            ],
            ['#FFF3D6'],
          ),
      ),
    )
    .join(''),
  mirror:
    stool(170, 130) +
    path('M-50 -138L0 -210L50 -138Z', gold.dark) +
    circle(0, -280, 100, gold.dark) +
    circle(0, -282, 98, gold.base) +
    circle(0, -282, 80, '#CFE0DC') +
    path('M-58 -252Q-50 -340 20 -354Q-30 -310 -30 -236Z', '#FFFFFF', 'opacity=".75"') +
    blooms(
      [
        [-70, -356, 16],
        [74, -352, 16],
      ],
      ['#F6B5B0'],
    ),
};

type Tool = keyof typeof tools;

/** The large object of a beauty's trade, and the small ones on her cupboard. */
type Trade = readonly [tool: Tool, ...things: ObjectKind[]];

const trades: Trade[] = [
  ['stove', 'tea', 'letter'],
  ['drawers', 'pill', 'sword'],
  ['abacus', 'book', 'coin'],
  ['needle', 'silk', 'fan'],
  ['lute', 'fan', 'hairpin'],
  ['swords', 'shield', 'chest'],
  ['books', 'book', 'scroll'],
  ['loom', 'silk', 'silk'],
  ['scent', 'flower', 'pearl'],
  ['easel', 'scroll', 'seal'],
  ['river', 'lantern', 'grain'],
  ['mirror', 'seal', 'letter'],
  ['drum', 'token', 'tea'],
  ['peonies', 'flower', 'gourd'],
  ['cakes', 'pill', 'tea'],
  ['river', 'pearl', 'pearl'],
  ['parasols', 'lantern', 'fan'],
  ['books', 'scroll', 'letter'],
  ['parasols', 'fan', 'pill'],
  ['swords', 'sword', 'pill'],
  ['lute', 'jade', 'tea'],
  ['books', 'book', 'pill'],
  ['stars', 'scroll', 'pearl'],
  ['swords', 'helmet', 'letter'],
  ['lute', 'lantern', 'gourd'],
  ['swords', 'flower', 'letter'],
  ['drum', 'helmet', 'grain'],
  ['abacus', 'ingot', 'chest'],
  ['mirror', 'key', 'flower'],
  ['parasols', 'silk', 'tea'],
  ['scent', 'jade', 'seal'],
  ['lute', 'book', 'grain'],
  ['stars', 'lantern', 'gourd'],
  ['mirror', 'hairpin', 'jade'],
  ['stove', 'fan', 'book'],
  ['drawers', 'gourd', 'flower'],
  ['loom', 'silk', 'flower'],
];

interface Look {
  wall: readonly [string, string];
  cloth: string;
  view: Mood;
}

const looks: Look[] = [
  { wall: ['#F8E2C0', '#E3B88C'], cloth: '#B5443A', view: moods.dusk },
  { wall: ['#DFE8CF', '#A9C2A0'], cloth: '#3E826D', view: moods.morning },
  { wall: ['#F8DACB', '#E0A896'], cloth: '#A9404C', view: moods.day },
  { wall: ['#D9E4E2', '#9FBCC0'], cloth: '#3F6C8C', view: moods.autumn },
  { wall: ['#EADBE6', '#BE9CBC'], cloth: '#74476F', view: moods.morning },
];

const lookOf = (id: number) => pick(looks, digits(id)(1) + id);

const floor = 1130;
const moon = { x: 360, y: 490, r: 236 };

function garden(view: Mood, id: number): string {
  const { x, y, r } = moon;
  return (
    `<defs><clipPath id="moon"><circle cx="${x}" cy="${y}" r="${r}"/></clipPath></defs><g clip-path="url(#moon)">` +
    wash(`M${x - r} ${y - r}h${2 * r}v${2 * r}h${-2 * r}z`, ...view.sky) +
    sun(x - 120, y - 90, 42, view.light) +
    at(
      x - 250,
      y - 420,
      1,
      mountains(500, 560, 190, view.far, id, 0.7) + mountains(500, 640, 150, view.near, id + 3, 0.85),
    ) +
    farPagoda(x + 150, y + 110, 1, view.near) +
    cloud(x + 130, y - 60, 0.8, view.mist, 0.8) +
    mist(x, y + 150, 260, 40, 0.8, view.mist) +
    group(`translate(${x + r + 20} ${y - 176}) scale(-.95 .95)`, branch(0, 0)) +
    plant(pick(view.trees, id), x - 170, y + 226, 1.9) +
    plant(pick(view.trees, id + 1), x + 176, y + 232, 1.7) +
    '</g>'
  );
}

/** `scene/chamber/910014`: a beauty's room, as wide as the screen. She is shown in front of the window. */
function chamber(id: number): Picture {
  const { width, height } = tall;
  const { x, y, r } = moon;
  const [tool, ...things] = pick(trades, id - 1);
  const { wall, cloth, view } = lookOf(id);
  const silk = gradient(cloth, '#3A1620');
  const boards = gradient('#A06C48', '#4A2A1C');
  const frame = (radius: number, color: string, thick: number) =>
    circle(x, y, radius, 'none', `stroke="${color}" stroke-width="${thick}"`);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, ...wall) +
      fade(0.35, line('M40 0V1000M84 0V1000M0 240H130M0 420H130M0 600H130M0 780H130', wood, 5)) +
      fade(0.35, line('M680 0V1000M636 0V1000M590 240H720M590 420H720M590 600H720M590 780H720', wood, 5)) +
      glow(x, y, 400, 420, '#FFF4D2', 0.8) +
      garden(view, id) +
      frame(r + 10, dark, 26) +
      frame(r + 12, wood, 14) +
      frame(r - 2, gold.base, 3) +
      frame(r + 24, gold.base, 2.4) +
      path(`M${x - 150} ${y + 190}H${x + 170}L${x + 330} ${height}H${x - 80}Z`, '#FFF0C4', 'opacity=".16"') +
      rect(0, floor - 150, width, 150, wood) +
      line(`M0 ${floor - 148}H${width}`, gold.base, 4) +
      line(Array.from({ length: 9 }, (_, i) => `M${i * 90} ${floor - 130}V${floor - 16}`).join(''), dark, 5) +
      boards.defs +
      rect(0, floor, width, height - floor, boards.fill) +
      line(floorboards(x, floor, height, 120, 280, 3), dark, 3, 'opacity=".5"') +
      ellipse(x, floor + 150, 330, 96, cloth) +
      ellipse(x, floor + 150, 306, 84, 'none', `stroke="${gold.base}" stroke-width="4"`) +
      rect(0, floor - 220, 176, 230, dark, 'rx="8"') +
      rect(-10, floor - 234, 196, 22, wood, 'rx="8"') +
      rect(14, floor - 196, 70, 90, wood, 'rx="5"') +
      rect(92, floor - 196, 70, 90, wood, 'rx="5"') +
      circle(74, floor - 150, 6, gold.base) +
      circle(102, floor - 150, 6, gold.base) +
      things.map((thing, i) => at(-2 + i * 84, floor - 322, 1.06, draw(thing, tint(id + i * 2)))).join('') +
      ellipse(604, floor + 26, 120, 16, '#2A120C', 'opacity=".35"') +
      at(604, floor + 24, 1, tools[tool]) +
      silk.defs +
      path('M0 0H190Q176 190 96 330Q40 430 44 620L56 900H0Z', silk.fill) +
      line('M140 0Q130 190 62 320Q14 420 18 600M90 0Q84 170 30 280', '#1C0808', 6, 'opacity=".25"') +
      line('M168 0Q156 190 80 324', '#FFFFFF', 4, 'opacity=".18"') +
      line('M30 470Q54 486 70 462', gold.base, 9) +
      line('M58 476v50M48 478v40', gold.base, 5) +
      lantern(640, 330, 3.2, true) +
      line('M640 0V286', gold.base, 4),
  };
}

/**
 * `beauty/wife/910014`: the same room on a card, with space for text between window and tools. Having a
 * slice, it is mirrored in RTL layouts, like the text.
 */
function alcove(id: number): Picture {
  const [width, height] = [680, 208];
  const [tool] = pick(trades, id - 1);
  const { wall, cloth, view } = lookOf(id);
  const light = gradient(wall[0], '#FFF9EA', 'across');
  const { x, y, r } = moon;
  const size = 0.42;
  return {
    width,
    height,
    slice: [4, 4, 4, 4],
    svg:
      `<defs><clipPath id="card"><rect x="3" y="3" width="${width - 6}" height="${height - 6}" rx="15"/></clipPath></defs>` +
      rect(0, 0, width, height, '#3A1A14', 'rx="18"') +
      rect(2, 2, width - 4, height - 4, gold.base, 'rx="16"') +
      '<g clip-path="url(#card)">' +
      light.defs +
      rect(0, 0, width, height, light.fill) +
      glow(590, 96, 150, 130, wall[1], 0.8) +
      group(
        `translate(${118 - x * size} ${102 - y * size}) scale(${size})`,
        garden(view, id) +
          circle(x, y, r + 8, 'none', `stroke="${wood}" stroke-width="20"`) +
          circle(x, y, r - 2, 'none', `stroke="${gold.base}" stroke-width="4"`),
      ) +
      rect(0, 184, width, 24, wood) +
      rect(0, 184, width, 3, gold.base) +
      ellipse(590, 192, 92, 8, cloth) +
      at(590, 196, 0.44, tools[tool]) +
      '</g>',
  };
}

export const families: Family[] = [
  {
    name: 'chamber',
    paths: /^scene\/chamber\/91(\d+)$/,
    draw: ([, number]) => chamber(Number(number)),
    samples: [1, 4, 7, 15].map((n) => `scene/chamber/${910000 + n}`),
  },
  {
    name: 'grounds behind beauties',
    paths: /^image\/(?:vamdo\/)?beauty\/wife\/91(\d+)$/,
    draw: ([, number]) => alcove(Number(number)),
    samples: [1, 2, 3, 4, 5, 6].map((n) => `image/vamdo/beauty/wife/${910000 + n}`),
  },
];

import { both, circle, ellipse, fade, gold, gradient, group, line, path, rect, round } from '../../kit';
import { fullLength } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import { guest } from '../crowd';
import {
  at,
  blossom,
  broadleaf,
  cloud,
  copy,
  define,
  dice,
  glow,
  grove,
  maple,
  mist,
  mountains,
  type Planted,
  sun,
  wash,
} from '../nature';
import { hole, pit, rim, site } from './holes';

const width = 720;
const middle = width / 2;

/** Light beams that rise from `x`, `y`. */
const beams = (x: number, y: number, far: number, color = '#FFF0B0', opacity = 0.8): string => {
  const ray = gradient({ color, opacity: 0 }, { color, opacity });
  const wedges = Array.from({ length: 9 }, (_, i) => {
    const turn = -Math.PI / 2 + (i - 4) * 0.3;
    const end = (by: number) =>
      `${round(x + Math.cos(turn + by) * far)} ${round(y + Math.sin(turn + by) * far)}`;
    return `M${x} ${y}L${end(-0.07)}L${end(0.07)}Z`;
  }).join('');
  return ray.defs + path(wedges, ray.fill);
};

const spark = (x: number, y: number, r: number) =>
  path(
    `M${x} ${y - r}Q${x} ${y} ${x + r} ${y}Q${x} ${y} ${x} ${y + r}Q${x} ${y} ${x - r} ${y}Q${x} ${y} ${x} ${y - r}Z`,
    '#FFFDF0',
  );

/** The find: a box full of treasure, with its base at y 0. */
export const fortune =
  path('M-132 -118L-114 -214Q-110 -236 -88 -236H88Q110 -236 114 -214L132 -118Z', '#6B1E1A') +
  path(
    'M-132 -118L-114 -214Q-110 -236 -88 -236H88Q110 -236 114 -214L132 -118',
    'none',
    `stroke="${gold.base}" stroke-width="9"`,
  ) +
  path('M-112 -120L-97 -206Q-95 -216 -84 -216H84Q95 -216 97 -206L112 -120Z', '#3A120F') +
  glow(0, -136, 124, 84, '#FFD768', 1) +
  wash(
    'M-120 -112Q-104 -158 -62 -160Q-34 -190 4 -184Q48 -192 70 -160Q106 -154 120 -112Z',
    '#FFE79A',
    '#D9972F',
  ) +
  at(-104, -196, 0.86, draw('ingot')) +
  at(8, -206, 0.9, draw('ingot')) +
  at(-46, -236, 0.86, draw('pearl', tint(1))) +
  at(-60, -186, 0.94, draw('ingot')) +
  at(36, -178, 0.8, draw('jade', tint(2))) +
  [-96, -70, -18, 14, 44, 88, 104]
    .map((x, i) => circle(x, -122 - (i % 3) * 9, 11, '#F6CF6A', 'stroke="#B87A22" stroke-width="2.4"'))
    .join('') +
  wash('M-136 -118H136L126 0H-126Z', '#C4473A', '#7A211D') +
  path('M60 -118H136L126 0H56Z', '#4A1310', 'opacity=".28"') +
  rect(-142, -124, 284, 18, gold.base, 'rx="5"') +
  line('M-136 -119H60', '#FFF3C4', 4) +
  both(rect(-92, -108, 18, 108, gold.base) + line('M-89 -104V0', '#FFF3C4', 3), 0) +
  path('M-26 -124H26V-84Q0 -56 -26 -84Z', gold.base, `stroke="${gold.dark}" stroke-width="3"`) +
  circle(0, -96, 7, '#5A3A14') +
  line('M0 -94V-82', '#5A3A14', 6);

/** Empty holes with heaps of earth, and number tags on the trees. */
const marks =
  define(
    'vain',
    ellipse(0, 0, 40, 11, '#5A3A22') +
      ellipse(2, 4, 32, 7, '#3A2316') +
      path('M34 8Q44 -22 62 -20Q84 -18 92 8Z', '#A87C4C') +
      path('M66 -19Q84 -18 92 8H74Q76 -8 66 -19Z', '#7A5636'),
  ) +
  define(
    'tag',
    rect(-13, -44, 26, 20, '#FBF3E0', 'rx="3" stroke="#8C6242" stroke-width="2.4"') +
      line('M-6 -38L6 -30M6 -38L-6 -30', '#C4392E', 3.2),
  );

/** Rows of trees, each with a hole in front. */
function rows(top: number, count: number, seed: number): string {
  const roll = dice(seed);
  const trees: Planted[] = [];
  let tried = '';
  for (let row = 0; row < count; row++) {
    const near = row / count;
    const y = top + row * (22 + row * 9);
    const size = 0.42 + near * 0.62;
    const step = 62 + near * 74;
    for (let x = (row % 2) * (step / 2) - 10; x < width + 30; x += step) {
      trees.push([roll() < 0.3 ? maple : roll() < 0.55 ? blossom : broadleaf, round(x), y, size]);
      tried +=
        copy('vain', x + 24 * size, y + 12 * size, size * 0.56) + copy('tag', x, y + 16 * size, size * 0.8);
    }
  }
  return marks + grove(trees) + tried;
}

const sky = (height: number, horizon: number): string =>
  wash(`M0 0H${width}V${horizon + 40}H0Z`, '#EDA766', '#FDF0C6') +
  glow(middle, horizon - 40, 460, 260, '#FFF4CC', 0.9) +
  wash(
    `M0 ${horizon}Q180 ${horizon - 34} 380 ${horizon - 12}T${width} ${horizon - 6}V${height}H0Z`,
    '#D3D08C',
    '#6F8E4C',
  );

/** The oldest tree, with its roots around the hole. */
const trunk =
  wash(
    'M-96 10Q-150 40 -214 44Q-130 -4 -96 -60Q-66 -130 -74 -210Q-84 -290 -180 -330L-168 -352Q-90 -330 -54 -280Q-40 -350 -78 -420L-52 -430Q-10 -360 -2 -300Q30 -350 64 -420L92 -408Q52 -330 50 -276Q92 -322 172 -336L180 -314Q92 -280 78 -206Q66 -120 100 -56Q140 2 214 44Q150 42 96 10Z',
    '#9A6A48',
    '#5A3826',
  ) +
  path(
    'M20 -270Q60 -180 40 -90Q36 -30 96 10Q150 42 214 44Q140 2 100 -56Q66 -120 78 -206Q84 -250 120 -280Q60 -262 20 -270Z',
    '#3E2418',
    'opacity=".4"',
  ) +
  line(
    'M-60 -30Q-34 -110 -44 -200M-20 -10Q-4 -110 -14 -230M30 -250Q14 -200 24 -150M-104 -10Q-130 20 -160 30',
    '#4A2C1E',
    4,
    'opacity=".5"',
  ) +
  line('M-88 -52Q-56 -130 -64 -214', '#D9A070', 6, 'opacity=".6"');

/** The blossoms of the oldest tree. */
const crown = (() => {
  const roll = dice(23);
  const puffs: [number, number, number][] = [
    [-250, -356, 74],
    [244, -352, 78],
    [-150, -330, 76],
    [150, -326, 80],
    [0, -346, 90],
    [-204, -430, 92],
    [206, -432, 94],
    [-84, -448, 104],
    [92, -456, 108],
    [4, -520, 92],
  ];
  const blossoms = puffs.flatMap(([x, y, r]) =>
    Array.from(
      { length: 9 },
      () => `M${round(x - r * 0.9 + roll() * r * 1.6)} ${round(y - r * 0.8 + roll() * r * 1.3)}h.1`,
    ),
  );
  return (
    define(
      'puff',
      circle(0, 0, 100, '#CF7868') +
        circle(-10, -10, 88, '#E99A86') +
        [0, 1, 2, 3, 4, 5, 6]
          .map((i) => Math.PI * 0.86 + i * 0.44)
          .map((turn) => circle(Math.cos(turn) * 84, Math.sin(turn) * 84, 27, '#E99A86'))
          .join('') +
        circle(-20, -24, 60, '#F6BBA4') +
        [0, 1, 2, 3, 4]
          .map((i) => Math.PI * 0.9 + i * 0.5)
          .map((turn) => circle(Math.cos(turn) * 52 - 20, Math.sin(turn) * 52 - 24, 17, '#F6BBA4'))
          .join(''),
    ) +
    puffs.map(([x, y, r]) => copy('puff', x, y, r / 100)).join('') +
    line(blossoms.join(''), '#FFE3D2', 12) +
    line(blossoms.filter((_, i) => i % 3 === 0).join(''), '#C4392E', 4)
  );
})();

/** The dig site under the oldest tree. */
function digSite(): Picture {
  const { height } = site;
  const roll = dice(9);
  const petals = Array.from(
    { length: 40 },
    () => `M${round(roll() * width)} ${round(580 + roll() * 470)}h.1`,
  ).join('');
  return {
    width,
    height,
    svg:
      sky(height, 560) +
      sun(120, 300, 54, '#FFF3D0') +
      mountains(width, 590, 170, '#C08A6A', 14, 0.6) +
      cloud(90, 430, 0.8, '#FFF6E0', 0.8) +
      cloud(640, 340, 0.9, '#FFF6E0', 0.8) +
      rows(596, 4, 5) +
      mist(middle, 720, 420, 40, 0.5, '#FFF0C0') +
      at(pit.x, pit.y - 36, 1, trunk) +
      at(pit.x, pit.y - 56, 1, crown) +
      glow(pit.x, pit.y - 120, 300, 230, '#FFE08A', 0.8) +
      beams(pit.x, pit.y - 90, 470, '#FFF0B0', 0.5) +
      hole('#B98A56', '#8A5E38') +
      at(
        642,
        968,
        1,
        `<g transform="rotate(16)">${line('M0 0V-150', '#7A4E30', 11) + line('M-20 -152H20', '#7A4E30', 11) + wash('M-26 -6H26V34Q20 66 0 76Q-20 66 -26 34Z', '#DDE3E0', '#8A9698')}</g>`,
      ) +
      path('M576 1012Q600 956 650 958Q706 962 730 1012V1060H560Z', '#A87848') +
      line(petals, '#FFE0D0', 8, 'opacity=".8"') +
      [
        [250, 700, 16],
        [560, 690, 20],
        [470, 640, 12],
        [330, 620, 10],
        [590, 790, 12],
      ]
        .map(([x, y, r]) => spark(x!, y!, r!))
        .join(''),
  };
}

const turnip =
  line('M0 -58Q-8 -104 -40 -118M0 -58Q0 -112 4 -134M0 -58Q10 -100 44 -112', '#4F7F45', 9) +
  path(
    'M-40 -118Q-74 -134 -66 -96Q-50 -86 -30 -106ZM4 -134Q-18 -168 6 -178Q32 -166 14 -132ZM44 -112Q78 -132 74 -92Q54 -80 34 -100Z',
    '#76A85E',
  ) +
  wash('M-58 -14Q-60 -66 0 -64Q60 -66 58 -14Q52 36 8 50L0 76L-8 50Q-52 36 -58 -14Z', '#B668A0', '#FFF8EC') +
  line('M-40 -30Q-34 -50 -14 -54', '#FFFFFF', 7, 'opacity=".6"') +
  line('M-20 22h18M10 30h14', '#D9C8B0', 3.4);

function gardener(): Picture {
  const figure = fullLength(
    man(41, {
      role: 'scholar',
      hat: 'straw',
      age: 'old',
      beard: 'full',
      mood: 'calm',
      turn: 1,
      hands: 'joined',
      cloth: robes[8]!,
    }),
  );
  const hold = (x: number) =>
    ellipse(x, 446, 20, 27, '#E3B48C') +
    line(`M${x - 6} 430h12M${x - 7} 444h14M${x - 6} 458h12`, '#BC875F', 3);
  return { ...figure, svg: figure.svg + at(280, 420, 1.2, turnip) + both(hold(216), 280) };
}

/** The four nephews behind the wall, with their spades. */
const nephews = (
  [
    [96, 0.62, 3, 1, 'topknot'],
    [206, 0.56, 6, 1, 'square'],
    [520, 0.56, 9, -1, 'hood'],
    [628, 0.62, 12, -1, 'scarf'],
  ] as const
)
  .map(([x, scale, id, turn, hat]) => {
    const face = guest(
      man(id, { role: 'scholar', age: 'young', mood: 'smile', beard: 'none', turn, hat }),
      0.6,
    );
    const spade = x - turn * 58;
    return (
      line(`M${spade} 330V196`, '#7A4E30', 7) +
      wash(`M${spade - 17} 206V178Q${spade} 150 ${spade + 17} 178V206Z`, '#DDE3E0', '#8A9698') +
      at(x - 100 * scale, 214, scale, face)
    );
  })
  .join('');

const magpie =
  path('M-46 14Q-26 -22 6 -20Q30 -22 34 -2Q28 18 2 18Q-18 22 -46 14Z', '#241D26') +
  path('M-6 4Q14 -4 30 2Q24 18 2 18Q-8 16 -6 4Z', '#FFF8EA') +
  path('M-46 14L-92 30L-84 14L-30 2Z', '#3E5A7A') +
  path('M33 -8L54 -4L33 2Z', '#E0A33E') +
  circle(22, -8, 3.4, '#FFF8EA') +
  circle(60, 0, 12, '#F6CF6A', `stroke="${gold.dark}" stroke-width="3"`) +
  line('M-4 18V30M8 18V30', '#E0A33E', 3.4);

const mole =
  path('M-44 0Q-50 -74 0 -76Q50 -74 44 0Z', '#5A4A4E') +
  path('M10 -74Q50 -66 44 0H20Q32 -50 10 -74Z', '#3A2E34') +
  ellipse(0, -34, 17, 12, '#E9B8A4') +
  circle(0, -40, 6, '#C4605A') +
  line('M-20 -52q5 -5 10 0M10 -52q5 -5 10 0', '#FFF3D6', 4) +
  both(
    path('M-50 -4Q-56 -26 -38 -26Q-24 -24 -26 -4Z', '#E9B8A4') + line('M-44 -6V-16M-36 -6V-18', '#C4605A', 3),
    0,
  );

/** The old minister in the orchard, who searches for his treasure. */
function ministerPicture(): Picture {
  const height = 1176;
  const minister = fullLength(
    man(7, {
      role: 'official',
      hat: 'gauze',
      age: 'old',
      beard: 'long',
      mood: 'calm',
      turn: 1,
      hands: 'joined',
      cloth: robes[0]!,
    }),
  );
  const tiling = Array.from({ length: 31 }, (_, i) => `M${i * 24} 330v24`).join('');
  return {
    width,
    height,
    svg:
      sky(height, 230) +
      mountains(width, 250, 130, '#C08A6A', 3, 0.5) +
      rows(232, 4, 8) +
      glow(middle, 226, 420, 300, '#FFF0BE', 0.9) +
      circle(middle, 206, 196, '#FFF8DC', 'opacity=".55"') +
      circle(middle, 206, 170, '#FFFBEA', 'opacity=".8"') +
      nephews +
      wash(`M0 350H${width}V470H0Z`, '#FBF1DA', '#DCC79C') +
      wash(`M0 328H${width}V356H0Z`, '#625D64', '#343137') +
      line(tiling, '#8A8288', 5) +
      line(`M0 327H${width}`, '#A09AA2', 6) +
      wash(`M0 452Q${middle} 430 ${width} 452V${height}H0Z`, '#BFC47C', '#5F7F42') +
      copy('vain', 60, 490, 1) +
      copy('vain', 560, 488, 1) +
      at(middle - 280 * 0.74, 40, 0.74, minister.svg) +
      at(middle + 8, 38, 0.8, magpie) +
      wash(`M0 800Q${middle} 760 ${width} 800V${height}H0Z`, '#D9B47C', '#9A6E44') +
      fade(0.5, line(`M0 822Q${middle} 782 ${width} 822`, '#F3DDAE', 5)) +
      line(
        Array.from(
          { length: 22 },
          (_, i) => `M${20 + ((i * 167) % 690)} ${860 + ((i * 73) % 290)}h${6 + (i % 3) * 6}`,
        ).join(''),
        '#7E5634',
        6,
        'opacity=".5"',
      ) +
      copy('vain', 610, 1072, 1.5) +
      copy('vain', 560, 1000, 0.9) +
      copy('vain', 36, 996, 1) +
      ellipse(84, 1096, 70, 20, '#3A2316') +
      at(84, 1100, 1, mole) +
      path('M6 1096Q84 1124 162 1096Q176 1130 84 1134Q-8 1130 6 1096Z', '#B98A56'),
  };
}

/** The treasure map. */
function map(): Picture {
  const [w, h] = [684, 330];
  const sheet = `M10 26Q60 8 130 20T300 14T470 22T${w - 14} 16Q${w - 2} 70 ${w - 12} 130T${w - 10} 250Q${w - 4} 290 ${w - 16} ${h - 22}Q560 ${h - 4} 460 ${h - 18}T260 ${h - 12}T90 ${h - 10}Q40 ${h - 8} 12 ${h - 22}Q2 260 12 190T8 90Z`;
  const small = (x: number, y: number) =>
    line(`M${x} ${y}v-12`, '#B98A5A', 4) +
    circle(x, y - 22, 13, 'none', 'stroke="#B98A5A" stroke-width="3.4"');
  return {
    width: w,
    height: h,
    svg:
      group('translate(0 8)', path(sheet, '#3A1C10', 'opacity=".3"')) +
      wash(sheet, '#FDF5E0', '#EBD3A0') +
      path(sheet, 'none', 'stroke="#A87A48" stroke-width="4"') +
      fade(
        0.5,
        [
          [40, 74],
          [76, 58],
          [44, 300],
          [84, 306],
          [646, 76],
          [606, 56],
          [640, 226],
        ]
          .map(([x, y]) => small(x!, y!))
          .join('') +
          line('M100 296Q200 318 300 300T520 302Q590 300 620 276', '#B98A5A', 4, 'stroke-dasharray="2 13"'),
      ) +
      line('M628 254L652 278M652 254L628 278', '#C4392E', 8),
  };
}

/** Leaves room for a name below the drawing, which belongs to the tap area. */
const plinth = (inside: string): Picture => ({
  width: 210,
  height: 224,
  svg:
    ellipse(105, 168, 98, 18, '#5A3A22', 'opacity=".45"') +
    wash('M14 150Q105 128 196 150V164Q105 192 14 164Z', '#F6E9CB', '#B99A6A') +
    ellipse(105, 150, 91, 15, '#FBF3E0') +
    glow(105, 90, 104, 80, '#FFE9A8', 0.9) +
    inside,
});

const cart =
  line('M40 150V40M170 150V40', '#7A4E30', 7) +
  path('M24 46Q105 -4 186 46L196 66H14Z', '#3E826D') +
  path('M66 27Q84 18 96 16L92 66H52ZM146 27Q126 18 114 16L118 66H158Z', '#F6E9CB') +
  line('M14 66q12 14 26 0q12 14 26 0q12 14 26 0q13 14 26 0q12 14 26 0q12 14 26 0q12 14 26 0', '#2C6450', 5) +
  at(40, 74, 0.56, draw('book', tint(5))) +
  at(80, 70, 0.56, draw('pearl', tint(1))) +
  at(120, 74, 0.56, draw('jade', tint(2))) +
  wash('M26 122H184L176 152H34Z', '#B9794A', '#6B3A28') +
  line('M28 124H182', '#F0C78E', 4);

const scales =
  line('M105 148V34', gold.dark, 9) +
  line('M36 52Q105 26 174 52', gold.base, 8) +
  circle(105, 32, 10, gold.base) +
  line('M36 52L14 104M36 52L62 104M174 52L148 96M174 52L196 96', gold.dark, 2.6) +
  at(6, 56, 0.62, draw('coin')) +
  at(142, 46, 0.64, draw('chest', tint(0))) +
  wash(
    'M6 102H70Q64 122 38 122Q12 122 6 102ZM140 94H204Q198 114 172 114Q146 114 140 94Z',
    '#F6D98A',
    '#A8701C',
  ) +
  wash('M70 146Q105 122 140 146Z', '#F6D98A', '#A8701C');

const cup =
  both(line('M76 46Q40 40 46 72Q52 98 84 96', gold.base, 9), 105) +
  wash('M64 30H146Q146 108 112 114V130H136V148H74V130H98V114Q64 108 64 30Z', '#FBE5A4', '#B57C24') +
  path('M120 30H146Q146 108 112 114V130H136V148H112V118Q128 100 120 30Z', '#8E5F1F', 'opacity=".4"') +
  line('M60 30H150', '#FFF6D4', 8) +
  path('M105 48L112 64L129 66L116 78L120 95L105 86L90 95L94 78L81 66L98 64Z', '#C4392E') +
  line('M76 42Q76 78 88 96', '#FFFFFF', 5, 'opacity=".7"');

export const families: Family[] = [
  familyOf('orchard', 'image/vamdo/activity/map_bg/', { zfl_bj: digSite, zfl_jrhd: ministerPicture }),
  familyOf('orchard dig', 'scene/dig/garden/', {
    keeper: gardener,
    find: () => ({ width: 300, height: 250, svg: at(150, 248, 1, fortune) }),
    rim: () =>
      rim('#C2935C', '#855A36', line('M115 54h1M195 68h1M305 60h1M395 58h1M455 38h1', '#6B4428', 11)),
  }),
  familyOf('dig', 'scene/dig/', {
    map,
    goods: () => plinth(cart),
    exchange: () => plinth(scales),
    prizes: () => plinth(cup),
  }),
];

import { both, circle, cream, gold, gradient, group, line, path, rect } from '../../kit';
import { type Man, man, robes, woman } from '../../people/person';
import { soldier } from '../../people/soldiers';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, type ObjectKind, tints } from '../../things/objects';
import { building } from '../buildings';
import { waistUp } from '../crowd';
import { flag, lantern } from '../masonry';
import { distance, field, type Mood, moods, veil } from '../moods';
import { at, blossom, farPagoda, glow, mountains, pine, plant, sun, wash } from '../nature';

const width = 720;
const height = 1280;
const middle = width / 2;
/** Edge of the long table. */
const table = 376;

const thing = (kind: ObjectKind, x: number, y: number, scale: number, tint = 0) =>
  at(x, y, 1, group(`scale(${scale}) translate(-48 -86)`, draw(kind, tints[tint])));

/** A gold folding screen. */
const screen =
  '<defs><clipPath id="leaves"><path d="M120 120H600V360H120Z"/></clipPath></defs><g clip-path="url(#leaves)">' +
  wash('M120 120H600V360H120Z', '#F6DC94', '#D9A441') +
  sun(470, 176, 26, '#C4473A') +
  at(110, 0, 1, mountains(500, 350, 190, '#7A5A2A', 9, 0.55)) +
  farPagoda(250, 286, 0.9, '#7A5A2A') +
  '</g>' +
  line('M120 120V360M216 120V360M312 120V360M408 120V360M504 120V360M600 120V360M120 120H600', '#6B1E1A', 9) +
  line('M124 126H596', gold.light, 2);

/** `scene/council`: the council chamber with its long table. */
function council(): Picture {
  const cloth = gradient('#7A231D', '#3F0F0E');
  const clouds = Array.from({ length: 24 }, (_, i) => {
    const x = 60 + (i % 4) * 200 + (Math.floor(i / 4) % 2) * 100;
    const y = table + 90 + Math.floor(i / 4) * 150;
    return `M${x - 34} ${y}q-2 -18 16 -18q6 -20 26 -10q20 -6 22 12q16 2 14 16z`;
  });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${table}H0Z`, '#5E2A44', '#8A3F48') +
      both(
        rect(76, 100, 34, 280, '#B5392E') +
          rect(82, 100, 7, 280, '#FFFFFF', 'opacity=".2"') +
          lantern(40, 170, 2.4, true),
        middle,
      ) +
      screen +
      glow(middle, 250, 360, 190, '#FFE2A0', 0.45) +
      cloth.defs +
      rect(0, table, width, height - table, cloth.fill) +
      line(clouds.join(''), '#F6DC94', 2.4, 'opacity=".13"') +
      line(`M0 ${table}H${width}`, gold.base, 5) +
      line(`M0 ${table + 10}H${width}`, gold.dark, 2),
  };
}

const minister = (id: number, x: number, age: Man['age'], mood: Man['mood'], turn: number, robe: number) =>
  waistUp(man(id, { role: 'official', hat: 'gauze', age, mood, turn, cloth: robes[robe]! }), x, 4, 0.54);

/** `scene/council/ministers`: the ministers at the table. */
const ministers = (): Picture => ({
  width: 440,
  height: 122,
  svg:
    '<defs><clipPath id="seats"><path d="M0 0H440V122H0Z"/></clipPath></defs><g clip-path="url(#seats)">' +
    minister(35, 60, 'young', 'smile', 1, 3) +
    minister(22, 176, 'mature', 'smile', -1, 1) +
    minister(47, 280, 'old', 'stern', -1, 4) +
    minister(58, 382, 'young', 'smile', -1, 2) +
    '</g>',
});

const memorials = (x: number, y: number, count: number) =>
  Array.from({ length: count }, (_, i) => {
    const left = x + ((i * 7) % 5) * 3 - 6;
    const color = ['#C4473A', '#35587C', '#E0A33E', '#3E826D'][i % 4]!;
    const top = y - 15 - i * 15;
    return (
      rect(left, top, 92, 14, '#FBF3E0', 'rx="2"') +
      line(`M${left + 20} ${top + 5}h68M${left + 20} ${top + 10}h68`, '#DCC79C', 1.6) +
      rect(left, top, 18, 14, color, 'rx="2"')
    );
  }).join('');

/** `scene/council/sovereign`: the sovereign behind a pile of petitions. */
const sovereign = (): Picture => ({
  width: 320,
  height: 290,
  svg:
    circle(150, 130, 116, gold.base, 'opacity=".95"') +
    circle(150, 130, 104, '#A9352C') +
    circle(150, 130, 92, 'none', `stroke="${gold.light}" stroke-width="3" stroke-dasharray="4 12"`) +
    waistUp(man(3005, { role: 'sovereign', age: 'mature', mood: 'smile', turn: 1 }), 150, 14, 0.98) +
    memorials(0, 290, 7) +
    memorials(206, 290, 2),
});

const card = 480;
const tall = 380;

const land = (mood: Mood, seed: number) =>
  distance(mood, card, 210, seed) + field(mood, card, 210, tall) + veil(mood, 210, card, tall - 210);

const ranks = (x: number, y: number, scale: number, count: number) =>
  Array.from({ length: count }, (_, i) =>
    at(
      x + i * 46 * scale,
      y,
      1,
      group(`scale(${scale}) translate(-60 -100)`, soldier(i % 2 ? 8 : 10, 'stand', i % 4).svg),
    ),
  ).join('');

/** A balance. */
const scales =
  line('M0 0V-150M-80 -136H80', gold.dark, 9) +
  line('M0 0V-150M-80 -138H80', gold.base, 5) +
  circle(0, -154, 10, gold.base) +
  both(
    line('M-80 -136L-106 -70M-80 -136L-54 -70', gold.dark, 3) +
      path('M-112 -70H-48Q-52 -46 -80 -46Q-108 -46 -112 -70Z', gold.base),
    0,
  ) +
  path('M-34 0H34L24 -14H-24Z', gold.dark) +
  circle(-80, -78, 14, '#F0CE8C') +
  path('M60 -72Q80 -104 104 -100Q98 -78 72 -72Z', cream);

const matters: Record<number, () => string> = {
  // Might
  1: () =>
    land(moods.dusk, 3) +
    building('arena', 350, 250, 1.3) +
    ranks(266, 366, 1.7, 3) +
    flag(262, 300, '#C4392E', 1.7) +
    waistUp(
      man(41, { role: 'general', age: 'mature', hat: 'helmet', mood: 'smile', turn: 1 }),
      150,
      24,
      1.23,
    ),
  // Wit
  2: () =>
    land(moods.night, 8) +
    line('M270 60L330 96L392 70L430 120L396 160M330 96L320 150', '#F6EBC8', 2.4, 'opacity=".7"') +
    [
      [270, 60],
      [330, 96],
      [392, 70],
      [430, 120],
      [396, 160],
      [320, 150],
    ]
      .map(([x = 0, y = 0]) => glow(x, y, 16, 16, '#FFF4D0', 0.9) + circle(x, y, 4.5, '#FFF9E6'))
      .join('') +
    rect(240, 344, 240, 40, '#5A3422') +
    thing('book', 316, 352, 1.3, 1) +
    thing('scroll', 408, 352, 1.5) +
    waistUp(
      man(62, { role: 'scholar', age: 'old', hat: 'square', mood: 'smile', turn: 1, cloth: robes[1]! }),
      150,
      30,
      1.23,
    ),
  // Rule
  3: () =>
    land(moods.day, 5) +
    building('yamen', 372, 236, 1.05) +
    rect(230, 350, 250, 40, '#6B3A28') +
    at(356, 354, 1.05, scales) +
    waistUp(
      man(14, { role: 'official', age: 'mature', hat: 'gauze', mood: 'calm', turn: 1, cloth: robes[4]! }),
      146,
      26,
      1.23,
    ),
  // Grace
  4: () =>
    land(moods.morning, 12) +
    building('find', 366, 262, 1.15) +
    plant(blossom, 450, 300, 1.8) +
    rect(236, 350, 250, 40, '#7A2A22') +
    thing('tea', 310, 358, 1.25, 2) +
    thing('flower', 404, 358, 1.4) +
    waistUp(woman(910007, { style: 'phoenix', mood: 'smile', turn: 1 }), 150, 24, 1.23),
  // All four
  5: () =>
    land(moods.morning, 17) +
    building('home', 300, 262, 1.5) +
    plant(pine, 452, 300, 1.7) +
    waistUp(man(52, { role: 'official', hat: 'gauze', mood: 'smile', turn: -1 }), 336, 84, 1.05) +
    waistUp(woman(308, { style: 'side', mood: 'smile', turn: 1 }), 148, 66, 1.1),
};

/** `image/vamdo/cabinet/event/1`: a matter, by the attribute that it requires. */
const matter = (kind: number): Picture => ({
  width: card,
  height: tall,
  svg: (matters[kind] ?? matters[5]!)(),
});

export const families: Family[] = [
  familyOf('council', 'scene/', {
    council,
    'council/ministers': ministers,
    'council/sovereign': sovereign,
  }),
  {
    name: 'matter of the cabinet',
    paths: /^image\/vamdo\/cabinet\/event\/(\d+)$/,
    draw: ([, kind]) => matter(Number(kind)),
    samples: Object.keys(matters).map((kind) => `image/vamdo/cabinet/event/${kind}`),
  },
];

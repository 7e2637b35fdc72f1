import { circle, ellipse, gold, gradient, group, line, path, rect } from '../../kit';
import { fullLength } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw } from '../../things/objects';
import { building } from '../buildings';
import { dice, farPagoda, glow, grove, mist, mountains, pine, rock, sun, wash, willow } from '../nature';
import { tall } from '../outdoor';
import { bond } from './hall';

const { width, height } = tall;
const horizon = 424;

/** `scene/clan/crossroads`: a crossroads on a rainy evening. */
function crossroads(): Picture {
  const roll = dice(11);
  const rain = Array.from(
    { length: 120 },
    () => `M${Math.round(roll() * 760)} ${Math.round(110 + roll() * 1200)}l-9 34`,
  );
  const road = gradient('#E8C694', '#7A6A72');
  const puddle = (x: number, y: number, r: number) =>
    ellipse(x, y, r, r * 0.22, '#8FB0C0') +
    ellipse(x - r * 0.1, y - 2, r * 0.7, r * 0.13, '#FFD9A0', 'opacity=".7"');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${horizon + 10}H0Z`, '#2E4A5E', '#F0B48A') +
      sun(580, 352, 38, '#FFE9B8') +
      mountains(width, horizon, 190, '#4A6A74', 4, 0.8) +
      farPagoda(196, 384, 0.9, '#3A5A64') +
      mist(160, 400, 420, 34, 0.6, '#FFE0B8') +
      wash(
        `M0 ${horizon}Q200 ${horizon - 34} 420 ${horizon - 12}T${width} ${horizon}V${height}H0Z`,
        '#8FA878',
        '#2E4A44',
      ) +
      road.defs +
      path(
        `M332 ${horizon - 16}Q270 520 352 630Q420 720 250 860Q80 1020 60 ${height}H700Q690 960 560 850Q440 740 452 660Q400 560 372 ${horizon - 16}Z`,
        road.fill,
      ) +
      glow(350, 390, 290, 170, '#FFD27A', 0.9) +
      building('clan', 350, horizon + 8, 1.34) +
      glow(84, 440, 130, 70, '#FFD27A', 0.8) +
      building('bar', 84, 462, 0.62) +
      glow(640, 470, 130, 70, '#FFD27A', 0.8) +
      building('relative', 636, 490, 0.84) +
      grove([
        [pine, 172, 470, 0.7],
        [pine, 520, 470, 0.7],
        [willow, 690, 680, 1.5],
        [willow, 20, 720, 1.6],
        [rock, 590, 700, 0.8],
      ]) +
      puddle(420, 900, 60) +
      puddle(250, 1010, 80) +
      puddle(520, 1120, 90) +
      line(rain.join(''), '#DDEBF0', 2.4, 'opacity=".45"'),
  };
}

/** An old man under an umbrella. */
const host = (): Picture => {
  const figure = fullLength(
    man(88, {
      role: 'commoner',
      age: 'old',
      mood: 'smile',
      hands: 'joined',
      hat: 'wrap',
      beard: 'long',
      cloth: robes[7]!,
    }),
  );
  return {
    width: 330,
    height: 650,
    svg:
      ellipse(150, 634, 96, 13, '#16232E', 'opacity=".4"') +
      line('M214 360V64', '#7A3E22', 8) +
      group('translate(-14 84) scale(.62)', figure.svg) +
      // Umbrella
      path(
        'M16 128Q40 18 206 8Q312 40 326 150Q286 128 262 142Q226 118 196 136Q156 112 122 132Q74 108 16 128Z',
        '#C4392E',
      ) +
      path('M206 8Q312 40 326 150Q286 128 262 142Q258 60 206 8Z', '#8C1F1A') +
      line('M206 8Q130 50 122 132M206 8Q196 70 196 136M206 8Q258 60 262 142', gold.base, 2.6) +
      line('M206 8V-4', gold.base, 7) +
      group('translate(158 332) scale(.6)', tray),
  };
};

const tray =
  ellipse(0, 8, 120, 18, '#3A1210') +
  ellipse(0, 0, 120, 18, '#D9A441') +
  path('M40 -38Q70 -40 72 -72L86 -72Q88 -22 40 -12Z', '#2F6A56') +
  line('M-38 -58Q-80 -62 -74 -30Q-70 -14 -38 -14', '#2F6A56', 10) +
  ellipse(0, -36, 50, 36, '#3E8A6E') +
  ellipse(0, -68, 27, 8, '#8CC7AE') +
  circle(0, -80, 8, '#8CC7AE');

const pictures: Record<string, string> = {
  create:
    line('M16 84V8', '#7A3E22', 7) +
    path('M18 10H80L64 32L80 54H18Z', '#3E8A6E') +
    bond(40, 32, 9, gold.light),
  random:
    group(
      'rotate(-12 48 48)',
      rect(18, 24, 50, 50, '#FFFDF6', 'rx="10"') +
        [
          [31, 37],
          [55, 37],
          [43, 49],
          [31, 61],
          [55, 61],
        ]
          .map(([x = 0, y = 0]) => circle(x, y, 5, '#C4392E'))
          .join(''),
    ) + group('rotate(16 70 30)', rect(56, 10, 34, 34, '#F6DC94', 'rx="7"') + circle(73, 27, 6, '#C4392E')),
  search:
    circle(40, 40, 25, '#DDEBF0', 'opacity=".6"') +
    circle(40, 40, 26, 'none', `stroke="${gold.base}" stroke-width="9"`) +
    line('M60 60L82 82', '#7A3E22', 12) +
    line('M26 38Q28 26 40 25', '#FFFFFF', 5),
  ranking: draw('laurel', ['#F3CB6C', '#B5792C']),
};

/** The boards of the signpost. `board` points to the right, the others to the left. */
const board = (name: string): Picture => {
  const wood = name === 'boardRed' ? gradient('#C8452F', '#7A1D18') : gradient('#8A5030', '#52291A');
  const outline =
    name === 'board'
      ? 'M16 8H360L404 58L360 108H16Q8 108 8 100V16Q8 8 16 8Z'
      : 'M52 8H396Q404 8 404 16V100Q404 108 396 108H52L8 58Z';
  return {
    width: 412,
    height: 124,
    svg:
      path(outline, '#2A1410', 'transform="translate(0 9)" opacity=".55"') +
      wood.defs +
      path(outline, wood.fill, 'stroke="#2A1410" stroke-width="6" stroke-linejoin="round"') +
      line('M60 34H330M70 84H250M290 72H350', '#2A1410', 3, 'opacity=".3"') +
      path(
        outline,
        'none',
        `stroke="${gold.base}" stroke-width="2.5" stroke-linejoin="round" transform="translate(9.5 3.4) scale(.954 .942)"`,
      ),
  };
};

/** `scene/clan/way/create` and so on: signs for the ways into an alliance. */
const sign = (name: string): Picture => ({ width: 96, height: 96, svg: pictures[name]! });

const post = (): Picture => ({
  width: 60,
  height: 640,
  svg:
    rect(16, 10, 28, 630, '#7A4A2C') +
    rect(16, 10, 9, 630, '#B87848') +
    rect(8, 0, 44, 18, '#4A2416', 'rx="5"'),
});

export const families: Family[] = [
  familyOf('ways into an alliance', 'scene/clan/', {
    crossroads,
    host,
    post,
    ...Object.fromEntries(['board', 'boardBack', 'boardRed'].map((name) => [name, () => board(name)])),
    ...Object.fromEntries(Object.keys(pictures).map((name) => [`way/${name}`, () => sign(name)])),
  }),
];

import { both, circle, ellipse, gold, line, path, rect, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw, tint } from '../../things/objects';
import {
  at,
  bamboo,
  broadleaf,
  cloud,
  copy,
  define,
  dice,
  glow,
  grove,
  mist,
  mountains,
  pine,
  sun,
  wash,
} from '../nature';
import { coil, dragonHead, paw } from './dragon';
import { hole, pit, rim, site } from './holes';

const { width } = site;
const middle = width / 2;

/** A map. */
const sheet = define(
  'sheet',
  path(
    'M-34 -20Q-10 -28 8 -22T36 -24L40 18Q12 26 -6 20T-38 22Z',
    '#FDF5E0',
    'stroke="#A87A48" stroke-width="3"',
  ) +
    line('M-24 -4Q-8 8 4 -4T20 6', '#B98A5A', 3, 'stroke-dasharray="1 7"') +
    line('M20 2L30 12M30 2L20 12', '#C4392E', 4),
);

const vine = (x: number, y: number, long: number, lean: number): string => {
  const end = [x + lean, y + long] as const;
  const leaves = [0.2, 0.4, 0.6, 0.8, 1].map((share, i) =>
    ellipse(
      round(x + lean * share + (i % 2 ? 9 : -9)),
      round(y + long * share),
      10,
      6,
      i % 2 ? '#8DB86C' : '#6F9C55',
    ),
  );
  return line(`M${x} ${y}Q${x - lean} ${y + long / 2} ${end[0]} ${end[1]}`, '#4F7A42', 5) + leaves.join('');
};

const snores = [
  [0, 0, 1],
  [40, -44, 1.4],
  [96, -100, 1.9],
]
  .map(([x, y, size]) => at(x!, y!, size!, line('M-10 -12H10L-10 12H10', '#FFFDF0', 6)))
  .join('');

const sky = (height: number, horizon: number): string =>
  wash(`M0 0H${width}V${horizon + 60}H0Z`, '#9CCBC0', '#FBF2CC') +
  sun(96, 150, 46, '#FFF6D8') +
  mountains(width, horizon + 20, 180, '#6E9C92', 21, 0.6) +
  cloud(600, 120, 0.9, '#FFFBEA', 0.9) +
  wash(
    `M0 ${horizon}Q180 ${horizon - 30} 380 ${horizon - 8}T${width} ${horizon - 10}V${height}H0Z`,
    '#B9CE84',
    '#5F8A4C',
  );

/** The dragon's back, overgrown with grass and trees. */
const back = (d: string, size: number, trees: readonly (readonly [number, number, number])[]): string =>
  line(d, '#1E463A', size + 8) +
  line(d, '#58A583', size) +
  at(0, size * 0.34, 1, line(d, '#F6E3A8', size * 0.26)) +
  at(0, -size * 0.08, 1, line(d, '#2C6450', size * 0.56, 'stroke-dasharray="1 34" opacity=".45"')) +
  at(0, -size * 0.42, 1, line(d, '#9CC46E', size * 0.2)) +
  grove(trees.map(([x, y, scale], i) => [i % 2 ? pine : broadleaf, x, y, scale] as const));

/** The dig site on the dragon's hill. */
function lair(): Picture {
  const { height } = site;
  const roll = dice(4);
  const tufts = Array.from({ length: 46 }, () => {
    const [x, y] = [round(roll() * width), round(680 + roll() * 370)];
    return `M${x} ${y}l-5 -13M${x} ${y}v-16M${x} ${y}l5 -13`;
  }).join('');
  return {
    width,
    height,
    svg:
      sky(height, 560) +
      back('M-60 700Q60 420 250 470T560 560Q660 590 800 420', 132, [
        [60, 500, 1.1],
        [150, 424, 1.3],
        [250, 412, 1.2],
        [356, 446, 1.4],
        [470, 488, 1.2],
        [640, 488, 1.3],
      ]) +
      wash(`M0 664Q200 610 400 650T${width} 640V${height}H0Z`, '#A9C678', '#56803F') +
      mist(middle, 664, 420, 36, 0.5, '#FFFBE0') +
      line(tufts, '#4F7A3C', 4, 'opacity=".5"') +
      glow(pit.x, pit.y - 120, 300, 240, '#FFF0A8', 0.85) +
      hole('#A6AB98', '#5E6A5C', '#22362E', '#BFF0C4') +
      vine(184, 846, 74, -26) +
      vine(640, 846, 84, 24) +
      vine(606, 836, 50, 18) +
      sheet +
      copy('sheet', 640, 780, 0.9) +
      copy('sheet', 214, 766, 0.7) +
      copy('sheet', 664, 1010, 1.2),
  };
}

/** The dragon, asleep on the hill. */
function sleeper(): Picture {
  const height = 1176;
  return {
    width,
    height,
    svg:
      sky(height, 300) +
      back('M-40 430Q40 200 170 250Q240 290 250 420', 120, [
        [30, 262, 1.2],
        [104, 206, 1.4],
        [180, 214, 1.1],
      ]) +
      back('M760 420Q700 190 560 240Q470 280 470 420', 120, [
        [560, 204, 1.2],
        [640, 204, 1.5],
        [704, 276, 1.2],
      ]) +
      wash(`M0 396Q${middle} 350 ${width} 396V${height}H0Z`, '#A9C678', '#5F8A48') +
      glow(middle, 250, 300, 220, '#FFFBD8', 0.7) +
      at(middle, 250, 1.5, dragonHead('closed')) +
      at(206, 372, 1, paw) +
      at(514, 372, 1, paw) +
      at(520, 130, 1, snores) +
      wash(`M0 800Q${middle} 756 ${width} 800V${height}H0Z`, '#CFE09C', '#7CA058') +
      grove([
        [bamboo, 40, 820, 1.3],
        [bamboo, 690, 830, 1.4],
      ]) +
      sheet +
      copy('sheet', 88, 1070, 1.5) +
      copy('sheet', 630, 1050, 1.3) +
      copy('sheet', 40, 980, 0.9) +
      copy('sheet', 650, 1140, 1.1),
  };
}

const cup =
  wash('M-34 -30H34Q32 24 8 30H-8Q-32 24 -34 -30Z', '#FBE5A4', '#B57C24') +
  ellipse(0, -30, 34, 9, '#8C2A20') +
  line('M0 30V44M-20 46H20', gold.dark, 8);

/** The dragon, half awake, with a cup. */
const host = (): Picture => ({
  width: 560,
  height: 900,
  svg:
    coil('M250 1000Q80 760 230 600Q330 470 282 300', 150) +
    at(280, 250, 1.42, dragonHead('sleepy')) +
    at(418, 520, 1.5, cup) +
    coil('M560 760Q520 620 440 596', 70) +
    at(410, 580, 1.25, paw),
});

/** The find: a jar full of treasure. */
const hoard = (): Picture => ({
  width: 300,
  height: 250,
  svg:
    glow(150, 74, 140, 80, '#FFE79A', 0.9) +
    at(56, 6, 0.9, draw('scroll', tint(0))) +
    at(152, 4, 0.9, draw('scroll', tint(2))) +
    wash('M56 92Q80 40 118 50Q150 18 184 48Q226 42 246 92Z', '#FFE79A', '#D9972F') +
    at(66, 18, 0.74, draw('ingot')) +
    at(148, 18, 0.8, draw('ingot')) +
    at(112, 4, 0.74, draw('pearl', tint(1))) +
    both(path('M62 108Q12 96 20 142Q26 164 54 160', 'none', `stroke="${'#2E6A5C'}" stroke-width="13"`), 150) +
    wash('M44 92H256V112H246Q262 190 210 226V250H90V226Q38 190 54 112H44Z', '#5FA58F', '#234F45') +
    path('M190 112H246Q262 190 210 226V250H178Q214 190 190 112Z', '#173A32', 'opacity=".35"') +
    rect(42, 88, 216, 22, '#8CCBB2', 'rx="8"') +
    circle(150, 168, 34, 'none', `stroke="${gold.base}" stroke-width="6"`) +
    line('M134 168q8 -18 18 -2t16 -4M140 184q10 8 22 0', gold.base, 6) +
    line('M78 132Q74 170 92 196', '#CDEBDD', 7, 'opacity=".6"'),
});

export const families: Family[] = [
  familyOf('dragon hill', 'image/vamdo/activity/map_bg/', { zyz_bj: lair, zyz_jrhd: sleeper }),
  familyOf('dragon dig', 'scene/dig/dragon/', {
    keeper: host,
    find: hoard,
    rim: () =>
      rim(
        '#B4B9A4',
        '#5A6658',
        line('M110 52Q150 70 190 62M330 62Q380 70 424 48', '#4A5548', 5) + vine(466, 22, 40, 14),
      ),
  }),
];

import { cream, ellipse, gold, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { boat, lampPost, waterLantern } from '../bits';
import { lantern } from '../masonry';
import {
  at,
  blossom,
  cloud,
  copy,
  define,
  farPagoda,
  glow,
  grove,
  mist,
  mountains,
  pine,
  sun,
  type Tree,
  wash,
  willow,
} from '../nature';
import { bridge, hedge, layers, type Plan, panorama } from '../panorama';

/** Colors of dusk. */
const hour = { sky: ['#8F4780', '#FFCB8E'], far: '#8E6E8C', near: '#654A66', mist: '#FFDDB0' } as const;

const sky = (width: number) =>
  wash(`M0 0H${width}V760H0Z`, ...hour.sky) +
  glow(452, 600, 470, 250, '#FFE2A6', 0.95) +
  sun(452, 490, 58, '#F2694A') +
  cloud(120, 450, 0.9, '#FFCFA6', 0.55) +
  cloud(640, 476, 0.7, '#FFCFA6', 0.6);

const far = (width: number) =>
  mountains(width, 690, 230, hour.far, 3, 0.6) +
  farPagoda(width * 0.32, 566, 1, hour.near) +
  mountains(width, 700, 130, hour.near, 12, 0.7) +
  mist(width * 0.3, 640, 400, 34, 0.7, hour.mist);

const gable = (name: string, light: string, dark: string): Tree => ({
  name,
  svg:
    rect(-44, -34, 88, 60, dark) +
    path('M-30 -22h12v15h-12zM-6 -22h12v15h-12zM18 -22h12v15h-12z', '#FFCF7E') +
    path('M-30 -62H30Q38 -42 66 -44Q62 -32 48 -30H-48Q-62 -32 -66 -44Q-38 -42 -30 -62Z', light) +
    line('M-31 -63H31', dark, 4),
});

const gables = [gable('slate', '#5E5670', '#463C56'), gable('clay', '#7C5560', '#5A3A48')];

/** Roofs with lit windows. */
const near = (width: number) =>
  grove(
    Array.from({ length: Math.ceil(width / 74) }, (_, i) => [
      gables[(i * 5 + (i >> 2)) % 2]!,
      i * 74 + ((i * 31) % 26),
      652 - ((i * 37) % 46),
      0.9 + ((i * 7) % 4) / 10,
    ]),
  ) + mist(width * 0.3, 664, 500, 30, 0.6, hour.mist);

const quay = (y: number, width: number) =>
  rect(0, y, width, 34, '#75596A') +
  line(`M0 ${y + 17}H${width}`, '#574052', 2) +
  line(`M0 ${y + 17}H${width}`, '#574052', 34, 'stroke-dasharray="2 58" style="stroke-linecap:butt"') +
  rect(0, y - 7, width, 10, '#EBD3AC');

const lights = (xs: readonly number[], y: number, reach: number) =>
  xs.map((x) => glow(x, y, reach, reach * 0.3, '#FFD083', 0.85)).join('');

const pages = [0, 720, 1440, 2160];
const upper = pages.flatMap((x) => [x + 140, x + 510]);
const lower = pages.flatMap((x) => [x + 186, x + 548]);

const stall =
  line('M-34 0V-62M34 0V-62', '#5A3A2C', 4) +
  rect(-36, -26, 72, 26, '#8C5A3C') +
  line('M-24 -30h12M-4 -30h12M14 -30h12', '#F6E3C0', 8) +
  path('M-34 -78H34L46 -56H-46Z', '#B5392E') +
  path('M-12 -78H12L15 -56H-15Z', '#F6E3C0') +
  lantern(-40, -42, 0.9, true);

const ground = (width: number) =>
  wash(`M0 630H${width}V790H0Z`, '#C0917F', '#8E6470') +
  lights(upper, 690, 190) +
  grove(
    pages.flatMap((x) => [
      [willow, x + 326, 682, 0.95] as const,
      [blossom, x + 690, 684, 0.95] as const,
      [pine, x + 20, 678, 0.7] as const,
    ]),
  ) +
  quay(766, width) +
  wash(`M0 800H${width}V950H0Z`, '#8C6687', '#413C62') +
  lights(upper, 826, 130) +
  line(
    Array.from({ length: 45 }, (_, i) => `M${i * 66} ${818 + ((i * 29) % 90)}q16 -6 34 0`).join(''),
    '#FFD9A4',
    3,
    'opacity=".7"',
  ) +
  define('barge', boat) +
  [60, 580, 1262, 1700, 2420].map((x) => copy('barge', x, 850, 0.9)).join('') +
  define('lotus', waterLantern) +
  [170, 226, 480, 660, 860, 930, 1130, 1340, 1400, 1560, 1890, 2060, 2290, 2620, 2760]
    .map((x, i) => copy('lotus', x, 832 + ((i * 23) % 40), 0.6))
    .join('') +
  pages.map((x) => bridge(x + 366, 856, 1.35)).join('') +
  quay(934, width) +
  wash(`M0 966H${width}V1560H0Z`, '#C4927C', '#5A3E4E') +
  line(
    Array.from({ length: 9 }, (_, i) => `M0 ${1146 + i * (22 + i * 4)}H${width}`).join(''),
    '#5E3F4C',
    2,
    'opacity=".4"',
  ) +
  line(
    Array.from({ length: 68 }, (_, i) => `M${i * 43} ${i % 2 ? 1146 : 1172}v26M${i * 43 + 20} 1206v34`).join(
      '',
    ),
    '#5E3F4C',
    2,
    'opacity=".3"',
  ) +
  lower.map((x) => glow(x, 1010, 236, 200, '#FFC878', 0.75)).join('') +
  lights(lower, 1166, 250) +
  lights(lower, 1190, 170) +
  grove(pages.flatMap((x) => [[willow, x + 366, 1100, 1.3] as const, [blossom, x + 4, 1104, 1.2] as const])) +
  define('post', lampPost) +
  pages.map((x) => copy('post', x + 370, 1156, 1.15)).join('') +
  define('stall', stall) +
  [6, 726, 1446, 2166].map((x) => copy('stall', x, 1160, 1)).join('');

/** Blossoming branches in the foreground. */
const front = (width: number) => hedge(width, 1262, '#6A4A5A', '#2A1C2C', '#F58F7E');

/** Buildings by house number, from 1. */
export const houses = [
  'bar',
  'school',
  'shop',
  'find',
  'marry',
  'exile',
  'yamen',
  'imperialAcademy',
  'trade',
  'clan',
  'child',
  'relative',
];

/**
 * The street of the twelve houses. The places are house numbers. It is long enough to center each house on
 * the screen.
 */
const streetPlan: Plan = {
  name: 'street',
  width: 2900,
  places: {
    8: [500, 690, 1],
    12: [870, 690, 1],
    4: [1220, 690, 1.06],
    5: [1590, 690, 1.04],
    9: [1940, 690, 0.98],
    10: [2310, 690, 0.92],
    2: [546, 1128, 1.4],
    7: [908, 1128, 1.28],
    1: [1266, 1128, 1.44],
    3: [1628, 1128, 1.34],
    11: [1986, 1128, 1.26],
    6: [2348, 1128, 1.3],
  },
  layers: {
    sky: { top: 0, bottom: 760, speed: 0, draw: sky },
    far: { top: 400, bottom: 700, speed: 0.4, draw: far },
    near: { top: 490, bottom: 700, speed: 0.7, draw: near },
    ground: { top: 580, bottom: 1560, speed: 1, draw: ground },
    front: { top: 1180, bottom: 1560, speed: 1.15, draw: front },
  },
};

export const streetScene = panorama(streetPlan);

/** A lantern for every ten points of luck: `huolizhi_1` is lit, `huolizhi_2` isn't. */
const luckPoint = (lit: boolean): Picture => ({
  width: 44,
  height: 64,
  svg:
    (lit ? glow(22, 30, 22, 28, '#FFD27A', 1) : '') +
    line('M22 0V12M22 46V60', lit ? gold.base : '#8E6A4A', 3) +
    ellipse(22, 29, 15, 16, lit ? '#E8492F' : '#5C3A3C') +
    (lit ? ellipse(20, 30, 7, 12, '#FFB765') : '') +
    line('M14 17Q9 29 14 41M30 17Q35 29 30 41', lit ? '#B52E20' : '#3E2528', 2) +
    rect(14, 11, 16, 5, lit ? gold.base : '#8E6A4A', 'rx="2"') +
    rect(14, 42, 16, 5, lit ? gold.base : '#8E6A4A', 'rx="2"'),
});

/** `scene/boots`: the sign of the energy for visits. */
const boots = (): Picture => {
  const boot = (x: number, y: number) =>
    at(
      x,
      y,
      1,
      path('M-12 -26H6V-6Q22 -6 24 8H-12Z', '#4F86A8') +
        path('M-2 -26H6V-6Q22 -6 24 8H6Z', '#35627F') +
        rect(-13, -29, 20, 7, gold.base, 'rx="2"') +
        path('M-13 7H25Q26 15 20 15H-13Z', cream),
    );
  return { width: 64, height: 56, svg: boot(20, 32) + boot(36, 38) };
};

/** `scene/rope`: the rope for the lanterns of luck. */
const rope = (): Picture => ({
  width: 560,
  height: 24,
  svg: line('M0 4Q280 26 560 4', '#4A2E30', 4) + line('M0 3Q280 25 560 3', gold.base, 1.4),
});

export const families: Family[] = [
  layers(streetPlan),
  familyOf('visits', 'scene/', { boots, rope }),
  familyOf('luck', 'image/vamdo/find/find.plist/', {
    huolizhi_1: () => luckPoint(true),
    huolizhi_2: () => luckPoint(false),
  }),
];

import { fade, gradient, line, path, rect } from '../kit';
import { moods } from './moods';
import {
  blossom,
  broadleaf,
  cloud,
  farPagoda,
  glow,
  grove,
  mist,
  mountains,
  type Planted,
  pine,
  sun,
  type Tree,
  wash,
  willow,
} from './nature';
import { bridge, hedge, lotus, type Plan, panorama, ripples } from './panorama';

const mood = moods.day;

const sky = (width: number) =>
  wash(`M0 0H${width}V760H0Z`, '#9CCCCB', '#FBEFD2') +
  glow(200, 640, 460, 320, '#FFF4D6', 0.9) +
  sun(170, 410, 46, '#FFF6DA') +
  cloud(520, 330, 1, '#FFFDF2', 0.8) +
  cloud(640, 440, 0.6, '#FFFDF2', 0.6);

const far = (width: number) =>
  mountains(width, 690, 280, '#9DBFB8', 3, 0.6) +
  mountains(width, 700, 190, mood.far, 12, 0.8) +
  farPagoda(700, 560, 0.6, '#6A9A90') +
  mist(width * 0.3, 630, 400, 40, 0.8);

/** The roofs of the city and the wall around them. */
const near = (width: number) => {
  const stone = gradient('#C6BA9C', '#A2957A');
  let towers = '';
  for (let x = 120; x < width; x += 290)
    towers +=
      rect(x - 34, 560, 68, 90, '#B3A688') +
      path(`M${x - 44} 562q12 -4 18 -26h52q6 22 18 26z`, '#5E6B70') +
      rect(x - 24, 562, 48, 12, '#8F5A46') +
      path(`M${x} 536v-26l18 5l-18 6z`, '#C4392E');
  return (
    stone.defs +
    rect(0, 590, width, 90, stone.fill) +
    line(`M0 587H${width}`, '#B9AC8E', 8, 'stroke-dasharray="10 9" style="stroke-linecap:butt"') +
    line(`M0 612H${width}M0 634H${width}`, '#8F8268', 1.4, 'opacity=".5"') +
    towers +
    mist(width * 0.25, 640, 380, 34, 0.7) +
    mist(width * 0.8, 646, 380, 34, 0.7)
  );
};

const cottage = (name: string, roof: string, shade: string): Tree => ({
  name,
  svg:
    rect(-26, -24, 52, 24, '#EADCBD') +
    path('M8 -24H26V0H8Z', '#CDB993') +
    path('M-18 -17h10v9h-10zM14 -17h8v9h-8z', '#A8683C') +
    rect(-5, -16, 10, 16, '#6B3A28') +
    path('M-18 -46H18Q22 -28 36 -24H-36Q-22 -28 -18 -46Z', roof) +
    path('M6 -46H18Q22 -28 36 -24H12Z', shade) +
    line('M-18 -46H18', shade, 4),
});

const houses = [
  cottage('slate', '#68737A', '#4A545C'),
  cottage('clay', '#8A6A58', '#684C3E'),
  cottage('moss', '#64807A', '#48625C'),
];

const row = (y: number, scale: number, xs: readonly number[]): Planted[] =>
  xs.map((x, i) => [houses[(i * 5 + x) % 3]!, x, y + ((i * 7) % 3) * 5, scale]);

const street = (d: string, width: number) => line(d, '#C9B68C', width + 6) + line(d, '#EFE2C2', width);

const ground = (width: number) =>
  wash(`M0 650Q400 628 800 640T${width} 646V1560H0Z`, '#E4DCB4', '#A9B27C') +
  grove(
    row(690, 0.85, [40, 110, 330, 372, 620, 676, 1090, 1130, 1176, 1400, 1570]).concat([
      [broadleaf, 70, 706, 0.8],
      [pine, 350, 712, 0.9],
      [broadleaf, 650, 712, 0.85],
      [pine, 1150, 712, 0.95],
      [broadleaf, 1394, 716, 0.9],
    ]),
  ) +
  street('M0 766Q420 744 893 762T1600 764', 26) +
  street('M0 972Q420 950 893 966T1600 966', 30) +
  grove([
    ...row(846, 1, [20, 250, 290, 540, 790, 1010, 1290, 1336, 1580]),
    [blossom, 264, 876, 0.9],
    [willow, 1262, 880, 0.85],
    [broadleaf, 1000, 880, 0.8],
  ]) +
  street('M893 706Q900 1000 893 1560', 62) +
  line(
    [740, 800, 840, 880, 920, 1000, 1110, 1150, 1196, 1244, 1296, 1350, 1410, 1470]
      .map((y) => `M864 ${y}h60`)
      .join(''),
    '#D3C296',
    1.8,
  ) +
  wash(
    'M0 1010C160 986 300 1000 420 1020S740 1044 893 1036S1180 1024 1290 1010S1500 990 1600 1004V1130C1500 1150 1380 1140 1290 1100S1100 1078 893 1084S560 1090 430 1110S140 1170 0 1146Z',
    '#9CC9C2',
    '#5B9698',
  ) +
  line(
    'M0 1010C160 986 300 1000 420 1020S740 1044 893 1036S1180 1024 1290 1010S1500 990 1600 1004',
    '#F4EBD2',
    6,
  ) +
  line(
    'M0 1146C140 1170 300 1130 430 1110S700 1084 893 1084S1200 1060 1290 1100S1500 1150 1600 1130',
    '#E5D8B4',
    6,
  ) +
  ripples([
    [60, 1040],
    [330, 1050],
    [60, 1120],
    [520, 1062],
    [660, 1070],
    [760, 1056],
    [1020, 1060],
    [1130, 1052],
    [1270, 1050],
    [1530, 1044],
    [1460, 1116],
  ]) +
  lotus([
    [30, 1080],
    [370, 1086],
    [590, 1050],
    [1190, 1066],
    [1560, 1090],
  ]) +
  bridge(893, 1082, 1.08) +
  street('M0 1222Q400 1200 893 1212T1600 1216', 28) +
  grove([
    [willow, 366, 1150, 0.9],
    [blossom, 600, 1148, 0.9],
    [willow, 810, 1150, 0.7],
    [blossom, 984, 1146, 0.75],
    [pine, 1240, 1164, 1],
    ...row(1296, 1.25, [60, 150, 330, 410, 640, 730, 1060, 1150, 1330, 1420, 1540]),
    [broadleaf, 250, 1330, 1.2],
    [blossom, 540, 1340, 1.3],
    [pine, 820, 1336, 1.2],
    [willow, 970, 1340, 1.2],
    [broadleaf, 1240, 1340, 1.3],
    ...row(1440, 1.6, [40, 190, 440, 620, 1120, 1290, 1500]),
    [pine, 320, 1480, 1.6],
    [blossom, 770, 1490, 1.6],
    [broadleaf, 1020, 1490, 1.6],
    [pine, 1400, 1490, 1.6],
  ]) +
  fade(0.9, mist(400, 1540, 700, 70, 0.6) + mist(1200, 1540, 700, 70, 0.6));

const front = (width: number) => hedge(width, 1330, '#7FA06A', '#4A7052', '#F6D9A0');

export const cityPlan: Plan = {
  name: 'city',
  width: 1600,
  places: {
    imperialAcademy: [212, 712, 0.78],
    cabinet: [506, 716, 0.8],
    palace: [893, 712, 0.88],
    clan: [1276, 714, 0.8],
    adventure: [1492, 716, 0.74],
    prison: [134, 912, 0.82],
    school: [410, 916, 0.84],
    yamen: [668, 914, 0.8],
    ranking: [893, 924, 0.8],
    home: [1142, 914, 0.82],
    exile: [1368, 914, 0.8],
    find: [196, 1120, 1],
    bar: [480, 1122, 0.82],
    shop: [704, 1126, 0.78],
    arena: [1108, 1122, 0.88],
    trade: [1400, 1122, 0.86],
    crusade: [1524, 914, 0.6],
  },
  layers: {
    sky: { top: 0, bottom: 760, speed: 0, draw: sky },
    far: { top: 340, bottom: 690, speed: 0.5, draw: far },
    near: { top: 500, bottom: 690, speed: 0.7, draw: near },
    ground: { top: 600, bottom: 1560, speed: 1, draw: ground },
    front: { top: 1330, bottom: 1560, speed: 1.15, draw: front },
  },
};

export const cityScene = panorama(cityPlan);

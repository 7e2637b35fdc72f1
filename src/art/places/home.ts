import { fade, line, path } from '../kit';
import { moods } from './moods';
import {
  bamboo,
  blossom,
  broadleaf,
  cloud,
  copy,
  define,
  farPagoda,
  glow,
  grove,
  mist,
  mountains,
  pine,
  rock,
  sun,
  wash,
  willow,
} from './nature';
import { bridge, hedge, lotus, type Plan, panorama, ripples, river, tufts } from './panorama';

const mood = moods.morning;

const sky = (width: number) =>
  wash(`M0 0H${width}V760H0Z`, ...mood.sky) +
  glow(420, 640, 520, 300, '#FFF3D4', 0.9) +
  sun(600, 508, 50, mood.light) +
  cloud(120, 300, 0.7, '#FFF8E6', 0.6) +
  cloud(640, 340, 0.6, '#FFF8E6', 0.5);

const far = (width: number) =>
  mountains(width, 690, 380, '#9FB0AC', 5, 0.5) +
  mist(width * 0.6, 540, 420, 50, 0.55) +
  mountains(width, 700, 290, mood.far, 16, 0.8) +
  cloud(330, 520, 0.9) +
  cloud(820, 500, 0.8) +
  farPagoda(248, 560, 0.6, '#6E8C90') +
  mist(width * 0.3, 620, 340, 40, 0.7) +
  mist(width * 0.75, 600, 300, 36, 0.6);

const near = (width: number) =>
  mountains(width, 720, 240, mood.near, 12, 0.85) +
  farPagoda(width * 0.27, 600, 0.9, '#3F605E') +
  mist(width * 0.25, 640, 380, 44, 0.8) +
  mist(width * 0.8, 650, 360, 40, 0.8);

const paving = (d: string) => line(d, '#D2C198', 30) + line(d, '#F1E7CE', 25);

const ground = (width: number) =>
  wash(`M0 640Q260 592 600 610T1100 616T${width} 632V1560H0Z`, '#E6DFBA', '#9DAD78') +
  fade(
    0.36,
    path(
      'M0 790Q240 730 520 784T1000 760T1440 770V850Q1100 810 760 850T0 880ZM0 1090Q300 1040 700 1090T1440 1060V1240Q1100 1190 700 1240T0 1260Z',
      mood.band,
    ),
  ) +
  grove([
    [pine, 560, 664, 1.05],
    [pine, 1140, 668, 1.1],
    [blossom, 590, 700, 0.8],
    [blossom, 1094, 700, 0.8],
    [broadleaf, 420, 670, 0.8],
    [broadleaf, 470, 680, 0.9],
    [pine, 330, 668, 0.9],
    [willow, 130, 690, 0.9],
    [pine, 1260, 668, 0.9],
    [broadleaf, 1340, 684, 1],
    [bamboo, 1400, 700, 0.9],
  ]) +
  paving(
    'M800 900Q700 950 300 908M880 900Q1000 950 1310 908M790 1160Q700 1190 620 1160T260 1180M890 1160Q1000 1190 1070 1160T1340 1190',
  ) +
  path('M630 668H1050L1084 742H596Z', '#EDE2C5') +
  path('M596 742H1084V752H596Z', '#C4B288') +
  line('M622 686H1058M612 704H1068M604 722H1076M712 668L690 742M968 668L990 742', '#CDBD96', 1.6) +
  path('M796 742H884L930 1560H750Z', '#F1E7CE') +
  line('M796 742L750 1560M884 742L930 1560', '#C9B890', 4) +
  line(
    [772, 804, 838, 874, 912, 950, 1100, 1144, 1190, 1238, 1288, 1340, 1394, 1450, 1508]
      .map((y) => `M${Math.round(796 - (y - 742) * 0.056)} ${y}H${Math.round(884 + (y - 742) * 0.056)}`)
      .join(''),
    '#D6C7A1',
    1.8,
  ) +
  river(
    'M0 990C180 940 330 1016 560 990S780 970 900 990S1200 960 1440 1000',
    'V1050C1240 1010 1100 1050 900 1036S640 1024 480 1044S180 1010 0 1060',
  ) +
  ripples([
    [40, 1006],
    [180, 996],
    [350, 1020],
    [470, 1014],
    [620, 1004],
    [980, 1006],
    [1080, 1018],
    [1190, 1000],
    [1330, 1010],
  ]) +
  lotus([
    [120, 1020],
    [250, 1010],
    [560, 1022],
    [700, 1010],
    [1010, 1024],
    [1260, 1012],
    [1390, 1026],
  ]) +
  bridge(840, 1028, 1.06) +
  grove([
    [blossom, 470, 890, 1],
    [willow, 772, 884, 0.6],
    [blossom, 934, 886, 0.62],
    [pine, 1200, 898, 0.9],
    [willow, 70, 940, 1.05],
    [blossom, 180, 1190, 1.05],
    [willow, 480, 1130, 1],
    [blossom, 950, 1148, 0.74],
    [pine, 1196, 1150, 1.05],
    [bamboo, 1390, 1170, 1.1],
    [broadleaf, 60, 1290, 1.4],
    [pine, 480, 1370, 1.5],
    [blossom, 1230, 1370, 1.4],
    [broadleaf, 1390, 1400, 1.6],
    [rock, 736, 1152, 0.6],
    [rock, 1240, 1166, 0.7],
    [rock, 330, 1290, 0.9],
    [rock, 1100, 1330, 0.8],
  ]) +
  tufts([
    [390, 940],
    [680, 930],
    [1130, 950],
    [560, 1270],
    [700, 1330],
    [1020, 1260],
    [220, 1400],
    [1320, 1280],
  ]) +
  define('garden', garden(0, 0)) +
  [copy('garden', 278, 884), copy('garden', 690, 884), copy('garden', 686, 1138)].join('') +
  mist(600, 1420, 620, 60, 0.5);

/** A walled garden, visible until the building in its place is unlocked. */
const garden = (x: number, y: number): string =>
  path(`M${x - 118} ${y}L${x - 92} ${y - 66}H${x + 92}L${x + 118} ${y}Z`, '#C9CF9C') +
  path(
    `M${x - 60} ${y - 14}Q${x - 66} ${y - 42} ${x - 10} ${y - 42}T${x + 66} ${y - 24}Q${x + 60} ${y - 6} ${x} ${y - 8}T${x - 60} ${y - 14}Z`,
    '#8FBDB4',
  ) +
  line(`M${x - 118} ${y}L${x - 92} ${y - 66}H${x + 92}L${x + 118} ${y}`, '#F1E7CE', 9) +
  line(`M${x - 118} ${y - 4}L${x - 92} ${y - 70}H${x + 92}L${x + 118} ${y - 4}`, '#3F6F68', 4) +
  grove([
    [blossom, x - 78, y - 34, 0.62],
    [bamboo, x + 84, y - 30, 0.6],
    [rock, x + 26, y - 6, 0.55],
    [pine, x + 40, y - 52, 0.5],
  ]) +
  lotus([[x - 8, y - 26]]);

const front = (width: number) => hedge(width, 1330, '#6F9468', '#3F6350', '#F3B3A6');

export const homePlan: Plan = {
  name: 'home',
  width: 1136,
  places: {
    throne: [840, 686, 0.84],
    marry: [278, 884, 0.95],
    beauty: [690, 884, 0.9],
    task: [1008, 884, 0.92],
    child: [686, 1128, 0.9],
    manage: [1008, 1128, 0.86],
  },
  layers: {
    sky: { top: 0, bottom: 760, speed: 0, draw: sky },
    far: { top: 270, bottom: 690, speed: 0.5, draw: far },
    near: { top: 450, bottom: 710, speed: 0.7, draw: near },
    ground: { top: 550, bottom: 1560, speed: 1, draw: ground },
    front: { top: 1330, bottom: 1560, speed: 1.15, draw: front },
  },
};

export const homeScene = panorama(homePlan);

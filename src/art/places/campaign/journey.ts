import { circle, digits, gold, line, path, pick } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { building } from '../buildings';
import { field, type Mood, moodOf, veil } from '../moods';
import {
  at,
  cloud,
  copy,
  define,
  dice,
  glow,
  grove,
  mist,
  mountains,
  type Planted,
  rock,
  sun,
  type Tree,
  wash,
} from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const horizon = 480;

type Stops = readonly (readonly [x: number, y: number])[];

/** Positions of the five checkpoints and the stronghold, from front to back. */
const roads: readonly Stops[] = [
  [
    [168, 1134],
    [548, 1064],
    [178, 934],
    [548, 846],
    [150, 748],
    [372, 664],
  ],
  [
    [556, 1136],
    [176, 1072],
    [540, 950],
    [164, 880],
    [560, 786],
    [338, 664],
  ],
  [
    [372, 1140],
    [586, 1012],
    [352, 916],
    [126, 1000],
    [142, 770],
    [372, 664],
  ],
  [
    [132, 1120],
    [350, 1040],
    [592, 1096],
    [570, 878],
    [236, 830],
    [352, 664],
  ],
];

/** Returns the positions of the stops on a chapter map. */
export const chapterStops = (number: number): Stops => pick(roads, number);

const roadThrough = (stops: Stops): string =>
  stops.reduce((way, [x, y], i) => {
    const [px, py] = stops[i - 1] ?? [330, 1560];
    return `${way}C${px} ${py - 64} ${x} ${y + 74} ${x} ${y}`;
  }, 'M330 1560');

const villages = ['hut', 'court', 'market'];
const strongholds = ['fort', 'gate', 'prison'];

/** Terraced fields. */
const terraces = (mood: Mood): Tree => ({
  name: 'terraces',
  svg:
    path('M-120 0Q-110 -34 -30 -40T120 -14Q126 16 30 24T-120 0Z', mood.band, 'opacity=".55"') +
    path('M-92 -4Q-80 -30 -20 -33T92 -14Q96 8 24 13T-92 -4Z', mood.ground[1]) +
    path('M-62 -8Q-52 -26 -12 -27T62 -14Q66 0 18 4T-62 -8Z', mood.ground[0]) +
    line('M-92 -4Q-80 -30 -20 -33T92 -14M-62 -8Q-52 -26 -12 -27T62 -14', '#FFF8E0', 2.6, 'opacity=".6"'),
});

const fields = [
  [590, 720, 1],
  [330, 790, 0.9],
  [80, 850, 0.9],
  [380, 980, 1.1],
  [650, 960, 0.9],
  [330, 1210, 1.3],
] as const;

const smoke =
  glow(0, -20, 16, 16, '#FFF8E6', 0.8) +
  glow(10, -52, 24, 20, '#FFF8E6', 0.7) +
  glow(-2, -92, 34, 26, '#FFF8E6', 0.6) +
  glow(16, -140, 44, 32, '#FFF8E6', 0.45);

/** Bare ground, on which a figure stays visible. */
const clearing = (x: number, y: number, mood: Mood) =>
  glow(x, y, 130, 46, '#FFF3D2', 0.8) +
  path(`M${x - 74} ${y}a74 22 0 1 0 148 0a74 22 0 1 0 -148 0Z`, mood.ground[0]);

const isFree = (stops: Stops, x: number, y: number) =>
  (Math.abs(x - 548) > 150 || y > 690) &&
  stops.every(([sx, sy], i) => {
    const [nx, ny] = stops[i + 1] ?? [sx, sy];
    const isAtStop = Math.abs(x - sx) < 150 && y > sy - 30 && y < sy + 150;
    const isOnRoad = [0.2, 0.4, 0.6, 0.8].some(
      (q) => Math.abs(x - sx - (nx - sx) * q) < 76 && Math.abs(y - sy - (ny - sy) * q - 20) < 56,
    );
    return !isAtStop && !isOnRoad && Math.hypot(x - sx, y - sy) > 120;
  });

/** A landscape with a road through the villages to the enemy's stronghold. */
function chapterMap(number: number): Picture {
  const mood = moodOf(number + 1);
  const digit = digits(number);
  const stops = chapterStops(number);
  const road = roadThrough(stops);
  const roll = dice(number);
  const hold = pick(strongholds, digit(3));
  const kinds: Tree[] = [...mood.trees, ...mood.trees, rock];
  const things: Planted[] = [];
  for (let i = 0; i < 400 && things.length < 34; i++) {
    const [x, y] = [roll() * width, horizon + 90 + roll() * 700];
    const isApart = things.every(
      ([, ox, oy]) => Math.hypot(x - ox, (y - oy) * 1.6) > 74 + (y - horizon) / 12,
    );
    if (isApart && isFree(stops, x, y))
      things.push([pick(kinds, Math.floor(roll() * 7)), x, y, 0.5 + (y - horizon) / 1300]);
  }
  things.sort((a, b) => a[2] - b[2]);
  const houses = [pick(villages, digit(1)), 'camp'];
  const places = stops.slice(0, 5).map(([x, y], i) => ({ x, y, name: pick(houses, i) }));
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${horizon + 60}H0Z`, ...mood.sky) +
      sun(150, 372, 42, mood.light) +
      mountains(width, horizon + 10, 210, mood.far, number + 5, 0.6) +
      cloud(250, 420, 0.9, mood.mist, 0.7) +
      mountains(width, horizon + 40, 130, mood.near, number + 6, 0.9) +
      mist(200, horizon, 360, 34, 0.8, mood.mist) +
      field(mood, width, horizon + 20, height) +
      define('terraces', terraces(mood).svg) +
      fields.map(([x, y, scale]) => copy('terraces', x, y, scale)).join('') +
      line(road, '#8C6F44', 40, 'opacity=".4"') +
      line(road, '#F6E9C8', 31) +
      line(road, '#C9AE78', 3, 'stroke-dasharray="4 20"') +
      glow(420, 650, 300, 90, '#FFF3D2', 0.7) +
      building(hold, 548, 628, 1.3) +
      at(672, 596, 1, smoke) +
      places.map(({ x, y }) => clearing(x, y + 4, mood)).join('') +
      grove(things) +
      houses.map((name) => define(name, building(name, 0, 0))).join('') +
      places.map(({ x, y, name }) => copy(name, x, y - 2, 0.8)).join('') +
      veil(mood, horizon, width, height - horizon) +
      mist(40, 690, 150, 26, 0.7, mood.mist) +
      mist(690, 1010, 170, 26, 0.5, mood.mist) +
      glow(width / 2, height, 620, 260, mood.band, 0.6),
  };
}

const pennant = (color: string, shade: string) =>
  line('M12 196V14', '#4E3423', 6) +
  circle(12, 10, 6, gold.base) +
  path('M15 22Q60 10 96 30Q82 48 98 72Q58 62 15 82Z', color) +
  path('M62 17Q82 20 96 30Q82 48 98 72Q80 66 62 68Q74 42 62 17Z', shade) +
  line('M15 22Q60 10 96 30M15 82Q58 62 98 72', gold.light, 3);

/** `flag` marks the next stop, `slip` the completed ones; `quick` is the button for quick battles. */
const signs = {
  flag: () => ({ width: 104, height: 200, svg: pennant('#DE5A41', '#A92D23') }),
  quick: () => ({
    width: 92,
    height: 92,
    svg:
      circle(46, 46, 45, '#2A0B0A') +
      circle(46, 46, 42, gold.light) +
      wash('M7 46a39 39 0 1 0 78 0a39 39 0 1 0 -78 0Z', '#DE5A41', '#A92D23') +
      path('M23 28L43 46L23 64V54L31 46L23 38ZM42 28L66 46L42 64V54L52 46L42 38Z', '#FFF3D6'),
  }),
  slip: () => ({
    width: 132,
    height: 52,
    svg:
      path('M5 7L128 3L127 47L4 50Z', '#2A1D18', 'opacity=".25"') +
      path('M3 4L129 2L128 45L2 47Z', '#FBF3E0') +
      path('M9 9L123 7L122 40L8 42Z', 'none', 'stroke="#B8301F" stroke-width="3"'),
  }),
};

export const families: Family[] = [
  {
    name: 'chapter map',
    paths: /^image\/vamdo\/chapter\/chaptermap(\d+)$/,
    draw: ([, number]) => chapterMap(Number(number)),
    samples: [1, 2, 3, 4, 5, 6, 7, 8].map((n) => `image/vamdo/chapter/chaptermap${n}`),
  },
  familyOf('marks of the road', 'scene/mark/', signs),
];

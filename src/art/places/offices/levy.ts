import { circle, gold, group, line, path, pick, rect } from '../../kit';
import { man, type Person, robes, woman } from '../../people/person';
import { soldier } from '../../people/soldiers';
import type { Family, Picture } from '../../picture';
import { draw, type ObjectKind } from '../../things/objects';
import { building } from '../buildings';
import { waistUp } from '../crowd';
import { distance, field, type Mood, moods } from '../moods';
import { at, copy, define, dice, glow, wash } from '../nature';

const width = 720;
const height = 330;
const middle = width / 2;
/** Height of the counter. A strip of paper covers everything below it. */
const counter = 232;

const behind = (person: Person, x: number, top = 24, scale = 0.6) => waistUp(person, x, top, scale * 1.25);

/** A pile of objects. `rows` are their counts, from the bottom up. */
const heap = (kind: ObjectKind, rows: readonly number[], step: number, rise: number, scale: number) => {
  const roll = dice(rows.length);
  const places = rows.flatMap((count, row) =>
    Array.from({ length: count }, (_, i) => [
      middle + (i - (count - 1) / 2) * step + roll() * 6,
      counter + 4 - row * rise + roll() * 4,
    ]),
  );
  return (
    define(kind, group(`scale(${scale}) translate(-48 -86)`, draw(kind))) +
    places.map(([x = 0, y = 0]) => copy(kind, x, y)).join('')
  );
};

const sparkles = (spots: readonly (readonly [number, number, number])[]) =>
  spots
    .map(([x, y, r]) => at(x, y, r, path('M0 -14Q2 -2 14 0Q2 2 0 14Q-2 2 -14 0Q-2 -2 0 -14Z', '#FFFBE6')))
    .join('');

const board = (light: string, dark: string) =>
  wash(`M0 ${counter - 6}H${width}V${height}H0Z`, light, dark) +
  line(`M0 ${counter - 6}H${width}`, gold.light, 3);

const land = (mood: Mood, horizon: number, seed: number) =>
  distance(mood, width, horizon, seed) + field(mood, width, horizon, height);

const ears = define(
  'ears',
  line(
    'M0 0Q-4 -40 -20 -66M0 0Q0 -44 0 -76M0 0Q4 -40 20 -66M0 0Q-2 -30 -34 -48M0 0Q2 -30 34 -48',
    '#C8923A',
    4,
  ) +
    line('M-20 -66l-5 -14M0 -76v-16M20 -66l5 -14M-34 -48l-10 -10M34 -48l10 -10', '#F0C860', 9) +
    line('M-9 -14H9', '#B5392E', 6),
);

const troop = define('soldier', group('scale(1.05) translate(-60 -100)', soldier(10, 'stand', 0).svg));
const ranks = (x: number) => [0, 46, 92, 138].map((by) => copy('soldier', x + by, counter)).join('');

const awning =
  line('M-84 0V-120M84 0V-120', '#5A3A26', 8) +
  rect(-84, -42, 168, 42, '#8C5A3C') +
  [-60, -30, 0, 30, 60]
    .map((x, i) => circle(x, -46, 14, pick(['#D8763E', '#8FA85A', '#C9473A', '#E8BE5A'], i)))
    .join('') +
  path('M-74 -156H74L104 -112H-104Z', '#B5392E') +
  path('M-44 -156H-15L-20 -112H-62ZM15 -156H44L62 -112H20Z', '#F6E9CB') +
  line('M-104 -110q13 15 26 0t26 0t26 0t26 0t26 0t26 0t26 0t26 0', '#F6E9CB', 7);

const places: Record<string, () => string> = {
  maoyi_pic: () =>
    land(moods.morning, 150, 7) +
    wash('M0 168Q200 156 360 170T720 166V240H0Z', '#A6CFC6', '#5F9A98') +
    building('trade', 82, 214, 0.94) +
    define('awning', awning) +
    copy('awning', 640, 250) +
    copy('awning', 500, 244, 0.9) +
    behind(
      man(5, {
        role: 'scholar',
        age: 'mature',
        hat: 'square',
        mood: 'smile',
        turn: 1,
        cloth: robes[3]!,
        hands: 'joined',
      }),
      254,
    ) +
    behind(
      woman(308, { role: 'commoner', style: 'side', mood: 'smile', turn: -1, hands: 'joined' }),
      480,
      30,
      0.58,
    ) +
    board('#8A5236', '#4A281B') +
    glow(middle, 196, 190, 120, '#FFE9A0', 0.85) +
    heap('coin', [7, 6, 5, 3, 2], 37, 21, 0.58) +
    sparkles([
      [290, 170, 1],
      [424, 148, 1.2],
      [368, 106, 0.9],
      [458, 206, 0.7],
    ]),
  zhengliang_pic: () =>
    land(moods.autumn, 132, 12) +
    wash('M0 150Q180 128 380 142T720 134V240H0Z', '#F0CF74', '#C8963E') +
    line(
      'M0 176Q240 150 720 160M0 206Q300 180 720 190M120 142L40 240M300 138L270 240M470 140L520 240M620 136L720 220',
      '#FBEBB4',
      4,
      'opacity=".7"',
    ) +
    building('exile', 96, 196, 0.8) +
    ears +
    copy('ears', 40, 250, 1.1) +
    copy('ears', 118, 256, 1) +
    copy('ears', 604, 254, 1) +
    copy('ears', 680, 250, 1.15) +
    behind(
      man(312, { role: 'commoner', age: 'old', hat: 'straw', mood: 'smile', turn: 1, hands: 'joined' }),
      252,
      14,
    ) +
    behind(
      woman(311, { role: 'commoner', style: 'maid', mood: 'smile', turn: -1, hands: 'joined' }),
      482,
      34,
      0.58,
    ) +
    board('#8A5236', '#4A281B') +
    glow(middle, 190, 190, 120, '#FFF0B0', 0.8) +
    copy('ears', 300, 150, 0.7) +
    copy('ears', 422, 152, 0.7) +
    heap('grain', [4, 3, 1], 62, 42, 0.82) +
    sparkles([
      [292, 160, 0.9],
      [436, 140, 1.1],
    ]),
  zhenbin_pic: () =>
    land(moods.dusk, 140, 21) +
    building('arena', 112, 196, 0.92) +
    troop +
    ranks(24) +
    ranks(560) +
    behind(
      man(41, { role: 'general', age: 'young', hat: 'helmet', mood: 'smile', turn: 1, hands: 'joined' }),
      256,
      20,
    ) +
    behind(
      man(307, {
        role: 'commoner',
        age: 'young',
        hat: 'wrap',
        mood: 'smile',
        turn: -1,
        cloth: robes[2]!,
        hands: 'joined',
      }),
      474,
      30,
      0.58,
    ) +
    board('#7A4A36', '#43241A') +
    glow(middle, 196, 190, 120, '#FFE0A0', 0.75) +
    heap('helmet', [4, 3, 1], 58, 38, 0.7) +
    sparkles([[420, 152, 1]]),
};

/** `image/vamdo/manage/maoyi_pic`: the people and proceeds of trade, farming or recruiting. */
const levy = (name: string): Picture => ({ width, height, svg: places[name]!() });

export const families: Family[] = [
  {
    name: 'levy',
    paths: new RegExp(`^image/vamdo/manage/(${Object.keys(places).join('|')})$`),
    draw: ([, name = '']) => levy(name),
    samples: Object.keys(places).map((name) => `image/vamdo/manage/${name}`),
  },
];

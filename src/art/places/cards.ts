import { digits, fade, line, numberOf, path, pick, rect } from '../kit';
import type { Picture } from '../picture';
import { boat } from './bits';
import { building, buildingNames, heightOf } from './buildings';
import { distance, field, type Mood, moods, veil } from './moods';
import { at, glow, grove, mist, type Planted, pine, wash } from './nature';
import { tall } from './outdoor';

/** A small landscape with a building or two: the far end carries the picture, the near end stays calm for text. */
interface Card {
  mood: Mood;
  stands: readonly (readonly [name: string, x: number, y: number, scale?: number])[];
  trees?: readonly Planted[];
  front?: string;
}

function card(width: number, height: number, { mood, stands, trees = [], front = '' }: Card): Picture {
  const horizon = Math.round(height * 0.56);
  return {
    width,
    height,
    svg:
      distance(mood, width, horizon, width + stands.length) +
      field(mood, width, horizon, height) +
      grove(trees) +
      stands.map((stand) => building(...stand)).join('') +
      front +
      veil(mood, horizon, width, height - horizon) +
      mist(width * 0.12, height * 0.9, width * 0.4, height * 0.22, 0.7, mood.mist),
  };
}

const moodFor = (name: string): Mood =>
  pick(
    [moods.morning, moods.day, moods.autumn, moods.morning, moods.dusk, moods.day],
    digits(numberOf(name))(0),
  );

/** A wide card for a row of a list. */
const rowCard = (name: string, width = 660, height = 200): Picture =>
  card(width, height, {
    mood: moodFor(name),
    stands: [[name, width * 0.77, height * 0.94, Math.min(0.86, (height * 0.88) / heightOf(name))]],
    trees: [
      [pine, width * 0.55, height * 0.8, 0.6],
      [pick(moodFor(name).trees, 1), width * 0.97, height * 0.9, 0.8],
    ],
  });

/** A picture that introduces a place. */
export const placeCard = (name: string): Picture =>
  card(600, 420, {
    mood: moodFor(name),
    stands: [[name, 300, 370, 1.25]],
    trees: [
      [pick(moodFor(name).trees, 1), 60, 330, 1.1],
      [pick(moodFor(name).trees, 2), 546, 330, 1.1],
      [pine, 120, 290, 0.7],
      [pine, 490, 290, 0.7],
    ],
  });

const fields = (x: number, y: number) =>
  at(
    x,
    y,
    1,
    wash('M-330 0Q-200 -34 20 -40H330V80H-330Z', '#C9CE7E', '#8FA650') +
      line(
        'M-330 22Q-120 -14 330 -16M-330 52Q-90 10 330 12M-200 -20L-290 80M-60 -34L-120 80M90 -40L60 80M230 -40L250 80',
        '#F3E7B4',
        5,
      ) +
      line(
        Array.from(
          { length: 26 },
          (_, i) => `M${-280 + ((i * 97) % 560)} ${4 + ((i * 31) % 60)}v-11m-5 11l-3 -8m13 8l3 -8`,
        ).join(''),
        '#5F7F3C',
        2.6,
      ),
  );

const sheaf = path('M-14 0Q-6 -18 -20 -44H20Q6 -18 14 0Z', '#E0B450') + line('M-9 -20H9', '#B5392E', 4);

/** The three pictures of the business screen: trade, farming and recruiting. */
const business: Record<string, Card> = {
  maoyi_pic: {
    mood: moods.morning,
    stands: [
      ['trade', 560, 226, 0.9],
      ['shop', 300, 240, 0.8],
    ],
    front: wash('M0 244Q340 226 680 240V270H0Z', '#A6CFC6', '#6FA39E') + at(170, 256, 0.6, boat),
  },
  zhengliang_pic: {
    mood: moods.day,
    stands: [['exile', 560, 190, 0.86]],
    front: fields(340, 196) + at(470, 238, 1, sheaf) + at(510, 246, 1.1, sheaf) + at(640, 240, 0.9, sheaf),
  },
  zhenbin_pic: {
    mood: moods.dusk,
    stands: [
      ['arena', 560, 222, 0.85],
      ['crusade', 330, 240, 0.7],
    ],
  },
};

export const businessNames = Object.keys(business);
export const businessCard = (name: string): Picture => card(680, 270, business[name] ?? business.maoyi_pic!);

const preview: Record<string, string> = {
  hongyan: 'beauty',
  laofan: 'prison',
  zisi: 'child',
  lianyin: 'marry',
  xunfan: 'find',
  juedou: 'yamen',
  yanhui: 'bar',
  lianmen: 'clan',
  juntuan: 'imperialAcademy',
  neige: 'cabinet',
};

export const previewNames = Object.keys(preview);
export const previewCard = (name: string): Picture => rowCard(preview[name] ?? 'palace', 640, 200);

/** Places that the unlock pictures show, by the number in their names. */
const guide: Record<number, string> = {
  1: 'prison',
  2: 'beauty',
  3: 'child',
  4: 'marry',
  5: 'find',
  7: 'yamen',
  8: 'bar',
  9: 'clan',
  11: 'imperialAcademy',
  15: 'cabinet',
  17: 'school',
  18: 'palace',
  19: 'arena',
};

export const guideNumbers = Object.keys(guide).map(Number);
export const guideCard = (number: number): Picture => placeCard(guide[number] ?? 'palace');

/** Cabinet events by the attribute they ask for: might, wit, rule, grace, all. */
export const cabinetCard = (kind: number): Picture =>
  placeCard(pick(['arena', 'school', 'yamen', 'beauty', 'throne'], kind - 1));

export const anyCard = (name: string): Picture =>
  rowCard(pick(buildingNames, digits(numberOf(name))(1) + digits(numberOf(name))(2) * 2));

/** A place in the city that is visited: the twelve houses. */
export function house(number: number): Picture {
  const width = 640;
  const height = 820;
  const mood = pick([moods.morning, moods.day, moods.dusk, moods.autumn], number);
  const name = pick(
    [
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
    ],
    number - 1,
  );
  const horizon = 420;
  return {
    width,
    height,
    svg:
      distance(mood, width, horizon, number + 50) +
      field(mood, width, horizon, height) +
      path('M270 600H370L500 820H140Z', '#EFE2C2') +
      line('M262 616H378M246 642H394M226 674H414M200 716H440M168 768H472', '#CDBD96', 2) +
      grove([
        [pick(mood.trees, 1), 70, 520, 1.1],
        [pick(mood.trees, 2), 580, 520, 1.1],
        [pine, 140, 470, 0.8],
        [pine, 520, 470, 0.8],
      ]) +
      building(name, 320, 604, 1.5) +
      grove([
        [pick(mood.trees, 2), 44, 720, 1.7],
        [pick(mood.trees, 1), 604, 730, 1.7],
      ]) +
      veil(mood, horizon, width, height - horizon) +
      fade(0.8, mist(100, 800, 300, 50, 0.7, mood.mist) + mist(520, 800, 300, 50, 0.7, mood.mist)),
  };
}

const dug = (x: number, y: number, scale: number) =>
  at(
    x,
    y,
    scale,
    path('M-96 0Q-80 -34 0 -36Q80 -34 96 0Q80 30 0 32Q-80 30 -96 0Z', '#B08A58') +
      path('M-74 -2Q-60 -24 0 -26Q60 -24 74 -2Q58 18 0 20Q-58 18 -74 -2Z', '#54351F') +
      rect(-30, -32, 60, 30, '#8A4A2A', 'rx="3"') +
      path('M-30 -32Q-30 -52 -14 -52H14Q30 -52 30 -32Z', '#B5652E') +
      line('M-30 -32H30M-16 -50V-4M16 -50V-4', '#E3B65A', 5) +
      glow(0, -40, 74, 46, '#FFE08A', 0.8) +
      line('M84 -6L112 -74', '#6B4A33', 6) +
      path('M74 8L92 12L96 -10L80 -14Z', '#AEB4B0'),
  );

/** The ground where treasure is dug up. */
export function diggings(name: string): Picture {
  const { width, height } = tall;
  const mood = pick([moods.autumn, moods.day, moods.dusk], digits(numberOf(name.replace(/_.*/, '')))(0));
  const horizon = 600;
  return {
    width,
    height,
    svg:
      distance(mood, width, horizon, 61) +
      field(mood, width, horizon, height) +
      building('crusade', 170, 720, 0.85) +
      building('adventure', 520, 730, 0.95) +
      dug(360, 960, 1.5) +
      dug(120, 1120, 0.9) +
      dug(600, 1140, 1) +
      grove([
        [pick(mood.trees, 0), 60, 860, 1.2],
        [pick(mood.trees, 1), 660, 880, 1.3],
        [pick(mood.trees, 2), 80, 1340, 1.8],
        [pick(mood.trees, 0), 650, 1360, 1.8],
      ]) +
      veil(mood, horizon, width, height - horizon) +
      mist(160, 760, 240, 30, 0.6, mood.mist),
  };
}

import { digits, numberOf, pick } from '../kit';
import type { Picture } from '../picture';
import { building, buildingNames, heightOf } from './buildings';
import { distance, field, type Mood, moods, veil } from './moods';
import { grove, mist, type Planted, pine } from './nature';

/** A small landscape with buildings at the end. The start is left free for text. */
interface Card {
  mood: Mood;
  stands: readonly (readonly [name: string, x: number, y: number, scale?: number])[];
  trees?: readonly Planted[];
}

function card(width: number, height: number, { mood, stands, trees = [] }: Card): Picture {
  const horizon = Math.round(height * 0.56);
  return {
    width,
    height,
    svg:
      distance(mood, width, horizon, width + stands.length) +
      field(mood, width, horizon, height) +
      grove(trees) +
      stands.map((stand) => building(...stand)).join('') +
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
/** Having a slice, it is mirrored in RTL layouts, like the text on it. */
export const previewCard = (name: string): Picture => ({
  ...rowCard(preview[name] ?? 'palace', 640, 200),
  slice: [2, 2, 2, 2],
});

export const anyCard = (name: string): Picture => ({
  ...rowCard(pick(buildingNames, digits(numberOf(name))(1) + digits(numberOf(name))(2) * 2)),
  slice: [2, 2, 2, 2],
});

import { digits, line, numberOf, path, pick, rect } from '../kit';
import type { Picture } from '../picture';
import { building, buildingNames, heightOf } from './buildings';
import { distance, field, type Mood, moods, veil } from './moods';
import { at, glow, grove, mist, type Planted, pine } from './nature';

/** A small landscape with a building or two: the far end carries the picture, the near end stays calm for text. */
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
/** The house changes sides with the text beside it. */
export const previewCard = (name: string): Picture => ({
  ...rowCard(preview[name] ?? 'palace', 640, 200),
  slice: [2, 2, 2, 2],
});

export const anyCard = (name: string): Picture => ({
  ...rowCard(pick(buildingNames, digits(numberOf(name))(1) + digits(numberOf(name))(2) * 2)),
  slice: [2, 2, 2, 2],
});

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
  const width = 720;
  const height = 1560;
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

import { circle, fade, gradient, path, pick, rect } from '../kit';
import {
  bamboo,
  blossom,
  broadleaf,
  cloud,
  dice,
  glow,
  maple,
  mist,
  mountains,
  pine,
  plum,
  sun,
  type Tree,
  wash,
  willow,
} from './nature';

export interface Mood {
  sky: readonly [string, string];
  light: string;
  far: string;
  near: string;
  ground: readonly [string, string];
  band: string;
  mist: string;
  trees: readonly Tree[];
  /** Tint for everything on the ground. */
  veil?: string;
}

export const moods = {
  morning: {
    sky: ['#F0CF98', '#FBEFD2'],
    light: '#E4573F',
    far: '#7E9AA0',
    near: '#4F7370',
    ground: ['#E4DDB8', '#A9B684'],
    band: '#8FA671',
    mist: '#FFF6E0',
    trees: [pine, blossom, willow],
  },
  day: {
    sky: ['#A9D2CE', '#F4EFD8'],
    light: '#FFF8E0',
    far: '#86AFA8',
    near: '#4D8074',
    ground: ['#DDE0B4', '#93AE78'],
    band: '#7C9C66',
    mist: '#FFFDF0',
    trees: [pine, willow, broadleaf, bamboo],
  },
  dusk: {
    sky: ['#DE8B62', '#FBE2B4'],
    light: '#E4573F',
    far: '#9A8A96',
    near: '#6A5A66',
    ground: ['#DFC79A', '#A58E62'],
    band: '#8C7A50',
    mist: '#FFE9C4',
    trees: [pine, maple, blossom],
    veil: '#8A4A3C',
  },
  night: {
    sky: ['#1B2942', '#5F7C92'],
    light: '#F6EBC8',
    far: '#3A5168',
    near: '#243648',
    ground: ['#5B7268', '#33493F'],
    band: '#2B3E36',
    mist: '#B4CBD2',
    trees: [pine, willow, bamboo],
    veil: '#16243C',
  },
  snow: {
    sky: ['#C3D2DA', '#F6F2E8'],
    light: '#F0B49A',
    far: '#A3B4BC',
    near: '#6F8790',
    ground: ['#F6F3E9', '#CFD6D2'],
    band: '#B9C6C6',
    mist: '#FFFFFF',
    trees: [pine, plum, bamboo],
  },
  autumn: {
    sky: ['#EBCB8E', '#FBECCB'],
    light: '#E4573F',
    far: '#B08A68',
    near: '#8A5A44',
    ground: ['#E6CE96', '#B98E4E'],
    band: '#A6783C',
    mist: '#FFF1D0',
    trees: [maple, pine, maple],
  },
} satisfies Record<string, Mood>;

type MoodName = keyof typeof moods;
export const moodNames = Object.keys(moods).filter((name): name is MoodName => name in moods);
export const moodOf = (name: string | number): Mood =>
  typeof name === 'number'
    ? moods[pick(moodNames, name)]
    : (Object.entries(moods).find(([key]) => key === name)?.[1] ?? moods.morning);

const stars = (width: number, height: number): string => {
  const roll = dice(11);
  let out = '';
  for (let i = 0; i < 46; i++)
    out += circle(roll() * width, roll() ** 1.4 * height, 0.8 + roll() * 1.5, '#FFF4D0');
  return fade(0.75, out);
};

/** Sky, sun or moon, two chains of hills and clouds, down to the horizon. */
export function distance(mood: Mood, width: number, horizon: number, seed: number): string {
  const roll = dice(seed);
  const x = width * (0.2 + roll() * 0.6);
  const y = horizon * (0.34 + roll() * 0.14);
  return (
    wash(`M0 0H${width}V${horizon + 60}H0Z`, ...mood.sky) +
    (mood === moods.night ? stars(width, horizon * 0.8) : '') +
    glow(width / 2, horizon, width * 0.8, horizon * 0.5, mood.mist, 0.55) +
    sun(x, y, Math.min(58, horizon * 0.15), mood.light) +
    cloud(width * 0.2, horizon * 0.56, 0.9, mood.mist, 0.5) +
    mountains(width, horizon + 10, horizon * 0.46, mood.far, seed + 1, 0.6) +
    cloud(width * (0.45 + roll() * 0.4), horizon * 0.7, 0.8, mood.mist, 0.7) +
    mountains(width, horizon + 30, horizon * 0.26, mood.near, seed + 2, 0.9) +
    mist(width * 0.3, horizon - 6, width * 0.5, 34, 0.8, mood.mist)
  );
}

/** The ground below the horizon. */
export function field(mood: Mood, width: number, horizon: number, height: number): string {
  const wave = (y: number, lift: number, depth: number) =>
    `M0 ${y}Q${width * 0.25} ${y - lift} ${width * 0.55} ${y + lift * 0.3}T${width} ${y - lift * 0.4}V${y + depth}Q${width * 0.6} ${y + depth - lift} 0 ${y + depth + lift}Z`;
  return (
    wash(
      `M0 ${horizon + 8}Q${width * 0.25} ${horizon - 30} ${width / 2} ${horizon - 12}T${width} ${horizon}V${height}H0Z`,
      ...mood.ground,
    ) +
    fade(
      0.34,
      path(
        [wave(horizon + 110, 40, 60), wave(horizon + 330, 44, 110), wave(horizon + 640, 50, 220)].join(''),
        mood.band,
      ),
    )
  );
}

export function veil(mood: Mood, y: number, width: number, height: number): string {
  if (!mood.veil) return '';
  const shade = gradient({ color: mood.veil, opacity: 0.1 }, { color: mood.veil, opacity: 0.5 });
  return shade.defs + rect(0, y, width, height, shade.fill);
}

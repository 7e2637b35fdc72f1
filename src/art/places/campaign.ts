import { digits, fade, line, mirror, path, pick, rect } from '../kit';
import type { Picture } from '../picture';
import { building } from './buildings';
import { flag } from './masonry';
import { distance, field, type Mood, moodOf, moods, veil } from './moods';
import { at, dice, glow, grove, mist, type Planted, pine, rock, type Tree, wash } from './nature';
import { tall } from './outdoor';

const { width, height } = tall;

/** Where the road of every chapter map stops: five checkpoints and the stronghold, from the front to the back. */
export const chapterStops: readonly (readonly [x: number, y: number])[] = [
  [200, 1160],
  [520, 1076],
  [230, 960],
  [500, 850],
  [230, 752],
  [420, 640],
];

const roadHead = [400, 1560] as const;

const road =
  'M420 1560C360 1420 140 1300 200 1160C260 1060 470 1150 520 1076C560 990 250 1050 230 960C220 870 470 930 500 850C520 770 240 830 230 752C225 690 400 720 420 640';

const peak = (mood: Mood): Tree => ({
  name: 'peak',
  svg:
    wash('M-92 0Q-58 -44 -36 -92Q-16 -136 8 -96Q22 -70 38 -84Q60 -80 94 0Z', mood.near, mood.ground[0]) +
    path('M-8 -118Q10 -116 8 -96Q22 -70 38 -84Q60 -80 94 0H20Q24 -60 -8 -118Z', '#1E2B2A', 'opacity=".14"') +
    line('M-16 -112Q-34 -70 -56 -38M-8 -100Q-12 -70 -26 -44', '#FFFFFF', 3, 'opacity=".3"'),
});

const hamlet: Tree = {
  name: 'hamlet',
  svg:
    rect(-34, -18, 30, 18, '#EADCBD') +
    rect(6, -22, 34, 22, '#EADCBD') +
    path('M-30 -34H-8L2 -17H-40ZM12 -40H34L46 -21H0Z', '#6B5A54') +
    path('M-22 -12h6v12h-6zM20 -14h7v14h-7z', '#7A3A28'),
};

const camp: Tree = {
  name: 'camp',
  svg:
    path('M-40 0L-16 -34L8 0ZM-4 0L22 -40L48 0Z', '#E6CE9C') +
    path('M-16 -34L8 0H-6ZM22 -40L48 0H32Z', '#B9955E') +
    line('M22 -40V-58', '#5A3A26', 2.6) +
    path('M23 -58L40 -53L23 -47Z', '#C4392E'),
};

/** Whether something of this height can stand here without hiding the road behind it. */
const free = (x: number, y: number, tall: number) =>
  [roadHead, ...chapterStops].every(([sx, sy], i) => {
    const [nx, ny] = chapterStops[i] ?? [sx, sy];
    return [0, 0.2, 0.4, 0.6, 0.8].every((q) => {
      const above = y - sy - (ny - sy) * q;
      return Math.abs(x - sx - (nx - sx) * q) > 84 || above < -34 || above > tall + 24;
    });
  });

/** A land with a road that winds up to a stronghold. */
export function chapterMap(number: number): Picture {
  const digit = digits(number);
  const mood = moodOf(number);
  const roll = dice(number);
  const horizon = 500;
  const kinds: Tree[] = [
    peak(mood),
    peak(mood),
    pick(mood.trees, 0),
    pick(mood.trees, 1),
    pick(mood.trees, 2),
    hamlet,
    camp,
    rock,
  ];
  const things: Planted[] = [];
  for (let i = 0; i < 260 && things.length < 34; i++) {
    const y = horizon + 70 + roll() * 900;
    const x = roll() * width;
    const apart = things.every(([, ox, oy]) => Math.hypot(x - ox, (y - oy) * 1.8) > 84);
    const kind = pick(kinds, Math.floor(roll() * kinds.length));
    const scale = 0.55 + (y - horizon) / 1300;
    const size = kind === rock || kind === hamlet || kind === camp ? 40 : 110;
    if (apart && free(x, y, size * scale)) things.push([kind, x, y, scale]);
  }
  things.sort((a, b) => a[2] - b[2]);
  const stream = digit(2) % 2 ? 'M0 1010Q160 1060 330 1040T720 1010' : 'M0 900Q200 870 380 900T720 920';
  const hold = pick(['gate', 'fort', 'prison', 'palace'], digit(1));
  return {
    width,
    height,
    svg:
      distance(mood, width, horizon, number) +
      field(mood, width, horizon, height) +
      line(stream, '#F4EBD2', 46, 'opacity=".7"') +
      line(stream, '#8FBDB8', 36) +
      line(stream, '#DDF0E6', 3, 'stroke-dasharray="34 60" opacity=".8"') +
      line(road, '#8C6F44', 40, 'opacity=".45"') +
      line(road, '#F1E3BF', 32) +
      line(road, '#C9AE78', 3, 'stroke-dasharray="4 22"') +
      mist(420, 648, 170, 26, 0.8, mood.mist) +
      building(hold, 420, 640, 0.86) +
      grove(things) +
      veil(mood, horizon, width, height - horizon) +
      mist(80, 800, 190, 26, 0.6, mood.mist) +
      mist(650, 1000, 190, 28, 0.5, mood.mist) +
      glow(width / 2, height, 620, 200, mood.band, 0.6),
  };
}

interface Ground {
  mood: Mood;
  stronghold: string;
  /** What crosses or marks the field. */
  marks: string;
}

const grounds: Ground[] = [
  {
    mood: moods.morning,
    stronghold: '',
    marks: path(
      'M330 640Q300 760 372 880T350 1150L360 1560H470L430 1150Q440 1000 400 880T372 640Z',
      '#EADDB4',
      'opacity=".7"',
    ),
  },
  {
    mood: moods.day,
    stronghold: '',
    marks:
      wash('M0 1010Q180 960 360 1000T720 980V1070Q540 1050 360 1084T0 1100Z', '#9CC9C2', '#6BA29E') +
      line('M0 1010Q180 960 360 1000T720 980M0 1100Q180 1110 360 1084T720 1070', '#F4EBD2', 5) +
      line('M60 1040h44M190 1020h36M480 1036h50M610 1020h40M300 1056h40', '#DDF0E6', 3),
  },
  {
    mood: moods.dusk,
    stronghold: 'gate',
    marks: path('M330 650L250 1560H490L398 650Z', '#EADDB4', 'opacity=".5"'),
  },
  {
    mood: moods.autumn,
    stronghold: 'camp',
    marks: path('M330 640Q420 800 330 960T400 1560H520Q420 1200 420 980T376 640Z', '#F3E3B8', 'opacity=".6"'),
  },
  {
    mood: moods.snow,
    stronghold: 'fort',
    marks: path('M0 1040Q200 1000 400 1050T720 1020V1060Q420 1100 0 1090Z', '#BCD3DA', 'opacity=".8"'),
  },
  {
    mood: moods.night,
    stronghold: 'gate',
    marks: glow(80, 760, 130, 50, '#FF9A4A', 0.7) + glow(650, 780, 130, 50, '#FF9A4A', 0.7),
  },
];

const stakes =
  line('M-46 0L-30 -44M-22 4L-4 -40M2 2L22 -42M28 4L46 -36', '#6B4A33', 7) +
  line('M-50 -14L50 -10', '#8C6242', 5);

/** An open field between two camps: ours on the left, theirs on the right. */
export function battlefield(number: number): Picture {
  const { mood, stronghold, marks } = pick(grounds, number - 1);
  const horizon = 650;
  return {
    width,
    height,
    svg:
      distance(mood, width, horizon, number + 30) +
      fade(0.9, stronghold && building(stronghold, 360, horizon + 12, 0.62)) +
      field(mood, width, horizon, height) +
      marks +
      grove([
        [pine, 40, horizon + 20, 0.95],
        [pine, 690, horizon + 22, 1],
        [pick(mood.trees, 1), 96, horizon + 10, 0.7],
        [pick(mood.trees, 2), 626, horizon + 10, 0.7],
        [rock, 250, horizon + 16, 0.5],
        [rock, 560, horizon + 22, 0.45],
      ]) +
      at(64, 738, 0.9, stakes) +
      at(656, 738, 0.9, mirror(stakes, 0)) +
      flag(92, 706, '#2F7A60', 1.2) +
      at(628, 706, 1, mirror(flag(0, 0, '#B5332E', 1.2), 0)) +
      veil(mood, horizon, width, height - horizon) +
      mist(120, horizon + 6, 180, 20, 0.7, mood.mist) +
      mist(580, horizon + 10, 180, 20, 0.7, mood.mist),
  };
}

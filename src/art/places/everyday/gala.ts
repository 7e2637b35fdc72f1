import { both, fade, group, line, pick } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { firework, skyLantern } from '../bits';
import { building } from '../buildings';
import { onlooker } from '../crowd';
import { at, cloud, glow, mountains, pine, plant, specks, wash } from '../nature';
import { tall } from '../outdoor';
import { crest } from './bounty';

const { width, height } = tall;
const middle = width / 2;

const robes = ['#35587C', '#8F2620', '#3E826D', '#74476F', '#A9762C'];
const hats = ['wings', 'knot', 'knots', 'straw'] as const;

/** The city at night, with crowded streets. */
function night(): Picture {
  const people = [
    [40, 1290, 0.62, 0],
    [150, 1276, 0.56, 3],
    [250, 1286, 0.6, 4],
    [470, 1284, 0.6, 1],
    [570, 1274, 0.56, 2],
    [680, 1290, 0.62, 0],
    [-4, 1384, 0.92, 2],
    [168, 1392, 0.96, 1],
    [556, 1392, 0.96, 4],
    [724, 1384, 0.92, 3],
    [362, 1400, 1, 0],
  ] as const;
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V1120H0Z`, '#171B45', '#B4565A') +
      line(specks(5, 70, width, 760), '#FFF3D0', 3, 'opacity=".7"') +
      glow(middle, 470, 520, 520, '#E98A6A', 0.35) +
      mountains(width, 1120, 260, '#3A2C54', 7, 0.8) +
      fade(0.4, cloud(90, 470, 1, '#E9A58E') + cloud(610, 420, 1.1, '#E9A58E')) +
      both(
        at(64, 330, 0.8, skyLantern) + at(150, 520, 0.5, skyLantern) + at(28, 640, 0.6, skyLantern),
        middle,
      ) +
      wash(`M0 1118H${width}V${height}H0Z`, '#8A5246', '#2A1420') +
      both(building('school', 88, 1146, 0.92) + plant(pine, 206, 1160, 1.2), middle) +
      glow(middle, 1130, 420, 120, '#FFC566', 0.6) +
      building('throne', middle, 1164, 1.16) +
      glow(middle, 1196, 420, 60, '#FFD08A', 0.75) +
      people
        .map(([x, y, scale, kind]) =>
          onlooker(x, y - 66 * scale, scale * 0.84, pick(robes, kind), pick(hats, kind)),
        )
        .join(''),
  };
}

const sparks: [string, string][] = [
  ['#FFE08A', '#F28C44'],
  ['#FFB3A0', '#E2553F'],
  ['#B9F0D2', '#4FA88A'],
];

/** A firework. `kind` selects its colors. */
const burst = (kind: number) => (): Picture => ({
  width: 320,
  height: 320,
  svg: at(160, 160, 1, firework(...pick(sparks, kind))),
});

/** The enlarged crest of a VIP level. */
function greatCrest(level: number): Picture {
  const { width, height, svg, words = [] } = crest(level);
  const by = 1.75;
  return {
    width: width * by,
    height: height * by,
    svg: group(`scale(${by})`, svg),
    words: words.map((word) => ({
      ...word,
      x: word.x * by,
      y: word.y * by,
      size: word.size * by,
      width: (word.width ?? 0) * by,
    })),
  };
}

export const families: Family[] = [
  familyOf('gala', 'scene/gala/', {
    night,
    burst0: burst(0),
    burst1: burst(1),
    burst2: burst(2),
  }),
  {
    name: 'great crest',
    paths: /^scene\/gala\/vip(\d+)$/,
    draw: ([, level]) => greatCrest(Number(level)),
    samples: ['scene/gala/vip5'],
  },
];

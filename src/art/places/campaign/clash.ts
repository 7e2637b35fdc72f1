import { circle, fade, gold, line, path, pick, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { building } from '../buildings';
import { rampart } from '../masonry';
import { field, type Mood, moods, veil } from '../moods';
import { at, cloud, glow, grove, mist, mountains, pine, rock, sun, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const horizon = 560;

/** A banner on a long pole. */
const standard = (x: number, y: number, scale: number, color: string, shade: string) =>
  at(
    x,
    y,
    scale,
    line('M0 0V-190', '#4E3423', 5) +
      circle(0, -194, 5, gold.base) +
      path('M2 -184Q30 -192 58 -180Q50 -150 60 -124Q52 -96 62 -70Q30 -84 2 -72Z', color) +
      path('M36 -188Q48 -186 58 -180Q50 -150 60 -124Q52 -96 62 -70Q48 -78 34 -79Q40 -130 36 -188Z', shade) +
      line('M2 -184Q30 -192 58 -180M2 -72Q30 -84 62 -70', gold.light, 3) +
      circle(25, -130, 15, gold.light, 'opacity=".92"') +
      path('M25 -140L33 -130L25 -120L17 -130Z', color),
  );

export const ours = (x: number, y: number, scale: number) => standard(x, y, scale, '#2F7A60', '#1F5443');
export const theirs = (x: number, y: number, scale: number) => standard(x, y, scale, '#C4392E', '#8C1F1A');

const drum = (x: number, y: number, scale: number) =>
  at(
    x,
    y,
    scale,
    line('M-40 0L-18 -40M40 0L18 -40M-44 -6H44', '#4E3423', 7) +
      path('M-46 -84Q-52 -54 -40 -24H40Q52 -54 46 -84Z', '#B5392E') +
      path('M18 -84Q24 -54 14 -24H40Q52 -54 46 -84Z', '#7A211D') +
      `<ellipse cx="0" cy="-86" rx="46" ry="15" fill="#F6E7C4"/>` +
      line('M-46 -78Q0 -58 46 -78M-41 -28Q0 -14 41 -28', gold.base, 4, 'stroke-dasharray=".1 9"') +
      line('M-22 -92L10 -112M26 -88L44 -116', '#6B4A33', 5) +
      circle(11, -113, 5, '#F6E7C4') +
      circle(45, -117, 5, '#F6E7C4'),
  );

/** A wooden watchtower. */
const tower = (x: number, y: number, scale: number) =>
  at(
    x,
    y,
    scale,
    line('M-30 0L-18 -96M30 0L18 -96M-26 -30L24 -66M26 -30L-24 -66', '#6B4A33', 7) +
      rect(-30, -108, 60, 14, '#8C6242') +
      rect(-25, -130, 50, 22, '#5A3A26') +
      line('M-25 -130H25M-12 -130V-108M0 -130V-108M12 -130V-108', '#A67C50', 4) +
      path('M-38 -146Q-12 -156 0 -182Q12 -156 38 -146Z', '#6B5A54') +
      path('M0 -182Q12 -156 38 -146H10Z', '#453B3A') +
      line('M-22 -130V-148M22 -130V-148', '#5A3A26', 5),
  );

/** The road to the gate and the worn ground around it. */
const bareGround = (mood: Mood) =>
  path(
    'M-20 1330Q150 1290 330 1120T640 760Q668 700 560 640L512 588H552L612 632Q760 700 730 800Q640 1010 470 1180T120 1560H-20Z',
    mood.ground[0],
    'opacity=".65"',
  ) +
  glow(360, 900, 430, 270, '#FFF3D2', 0.8) +
  line(
    'M60 1010q40 16 76 8M150 1130q50 10 84 -8M560 1040q40 -2 66 -22M610 850q30 8 60 -2M120 800q36 8 60 0M420 1190q40 0 70 -20M300 720q26 6 50 0',
    mood.band,
    4,
    'opacity=".5"',
  );

interface Ground {
  mood: Mood;
  stronghold: string;
}

const grounds: Ground[] = [
  { mood: moods.morning, stronghold: 'gate' },
  { mood: moods.day, stronghold: 'fort' },
  { mood: moods.dusk, stronghold: 'gate' },
  { mood: moods.autumn, stronghold: 'gate' },
  { mood: moods.snow, stronghold: 'fort' },
  { mood: moods.night, stronghold: 'gate' },
];

/**
 * A battlefield seen from a hill. The player's army comes from the lower left, the enemy's from the gate on
 * the right. Trees and rocks are only in the two corners without fighting.
 */
export function battlefield(number: number): Picture {
  const { mood, stronghold } = pick(grounds, number - 1);
  const [tree, other] = [pick(mood.trees, 1), pick(mood.trees, 2)];
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${horizon + 40}H0Z`, ...mood.sky) +
      sun(150, 412, 44, mood.light) +
      cloud(300, 400, 0.8, mood.mist, 0.6) +
      mountains(width, horizon + 10, 170, mood.far, number + 31, 0.6) +
      cloud(60, 500, 0.9, mood.mist, 0.8) +
      mountains(width, horizon + 30, 110, mood.near, number + 32, 0.9) +
      mist(180, horizon - 4, 330, 30, 0.8, mood.mist) +
      at(532, horizon + 20, 1, rampart(420, 44, 0)) +
      building(stronghold, 532, horizon + 30, 0.9) +
      field(mood, width, horizon + 26, height) +
      bareGround(mood) +
      grove([
        [tree, 40, horizon + 60, 1],
        [pine, 108, horizon + 46, 0.9],
        [other, 196, horizon + 44, 0.7],
        [rock, 250, horizon + 64, 0.5],
        [other, 696, horizon + 60, 0.8],
      ]) +
      tower(262, horizon + 44, 0.62) +
      theirs(420, horizon + 100, 0.6) +
      theirs(692, horizon + 226, 0.8) +
      theirs(618, horizon + 132, 0.66) +
      veil(mood, horizon, width, height - horizon) +
      fade(0.7, mist(60, 1000, 150, 26, 0.5, mood.mist)) +
      glow(width / 2, height, 620, 260, mood.band, 0.7),
  };
}

const puff = (x: number, y: number, r: number) => glow(x, y, r, r * 0.72, '#FFF6DC', 0.85);

/** Dust and sparks of the battle, and the hill in the foreground. */
const battleParts = {
  dust: () => ({
    width: 160,
    height: 90,
    svg: puff(50, 56, 44) + puff(104, 60, 48) + puff(78, 36, 34) + puff(128, 40, 26),
  }),
  hill: () => ({
    width: 720,
    height: 340,
    svg:
      ours(574, 316, 1.1) +
      ours(524, 330, 1.24) +
      drum(640, 316, 1.2) +
      path('M0 340V312Q80 280 190 306T420 320T600 302T720 294V340Z', '#7A5A34') +
      path('M0 340V324Q120 302 260 322T520 328T720 312V340Z', '#5A3F28') +
      line(
        'M150 306l-8 -22M160 304l2 -26M172 305l12 -20M520 312l-8 -18M530 312l4 -22M542 312l12 -14',
        '#7A5A34',
        5,
      ),
  }),
  clash: () => ({
    width: 72,
    height: 72,
    svg:
      glow(36, 36, 34, 34, '#FFE08A', 0.9) +
      path('M36 2L41 28L62 14L46 35L70 40L45 43L54 66L36 47L20 64L27 43L2 38L27 32L14 12L33 28Z', '#FFF8DC'),
  }),
};

export const families: Family[] = [
  {
    name: 'battlefield',
    paths: /^image\/vamdo\/chapter\/checkpointmap\/checkpoint(\d+)$/,
    draw: ([, number]) => battlefield(Number(number)),
    samples: [1, 2, 3, 4, 5, 6].map((n) => `image/vamdo/chapter/checkpointmap/checkpoint${n}`),
  },
  familyOf('on the battlefield', 'scene/spark/', battleParts),
];

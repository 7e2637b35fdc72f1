/*
 * Describes short sounds as data: lists of notes with start, pitch and loudness, keyed by sound
 * path. The notes of the effect tables are built once, when the module loads, while hums and
 * jingles are computed from an index when their recipe is asked for. The exported table maps each
 * path to a function that returns a recipe, so nothing here produces samples. The play helper
 * below only builds notes; the play of render.ts turns a recipe into sound.
 */
import type { Note, Recipe } from './render';
import { phrase } from './score';
import type { VoiceName } from './voices';

/**
 * Gain only weighs a note against the others of its effect, because rendering scales the finished
 * mix.
 */
const one = (voice: VoiceName, hz: number, seconds: number, at = 0, gain = 1): Note => ({
  voice,
  at,
  hz,
  gain,
  seconds,
});

/**
 * Here key is the frequency of the note 1 and beat the seconds per beat. A ring other than 0
 * replaces the written length of the notes, so they overlap, and the length signs in the score
 * only set when the next note starts.
 */
const play = (
  score: string,
  voice: VoiceName,
  key: number,
  beat: number,
  at = 0,
  gain = 1,
  ring = 1.6,
): Note[] => phrase(score, { voice, key, beat, at, gain, ring }).notes;

/**
 * Delays the second and third note of each group of three by 0.3 and 0.6 of a gap, so that they
 * don't fall on an even grid, and lowers the gain steadily. With a gap of 0.09 the first four
 * start at 0, 0.117, 0.234 and 0.27; the last of eight has a gain of 1 - 7 / 12.8, about 0.45.
 */
const scatter = (voice: VoiceName, hz: number[], gap: number, seconds: number): Note[] =>
  hz.map((pitch, i) => one(voice, pitch, seconds, i * gap + (i % 3) * gap * 0.3, 1 - i / (hz.length * 1.6)));

/**
 * A note must start before seconds is over: rendering cuts it to the time that is left, and a
 * negative length throws when its buffer is created. If reverb or peak is omitted, the default of
 * the renderer applies, 0 or 0.8.
 */
type Effect = readonly [seconds: number, notes: readonly Note[], reverb?: number, peak?: number];

const d = 293.7;
/**
 * A fourth above d. Both are frequencies in Hz for the note 1.
 */
const g = 392;

/**
 * Extra notes are timed by hand against the phrase and have to move with its beat. In up_bgm,
 * eight half beats of 0.17 seconds put the long 5' at 1.36, where the gong and the drum start too.
 * Its ring of 2.4 would last until 3.76, so rendering cuts it at 3.4.
 */
const effects: Record<string, Effect> = {
  button1: [0.09, [one('click', 780, 0.09)], 0, 0.45],
  button2: [0.08, [one('click', 1080, 0.08)], 0, 0.4],
  boat: [
    1.8,
    [one('water', 420, 1.7, 0, 1), one('wood', 190, 0.2, 0.5, 0.3), one('wood', 170, 0.2, 1.1, 0.25)],
    0.2,
    0.5,
  ],
  bookLvUp: [1.5, [one('swish', 1600, 0.22, 0, 0.8), ...play("1_3_5_1'", 'zither', g, 0.22, 0.12)], 0.25],
  boxDown: [0.5, [one('thud', 120, 0.3), one('wood', 330, 0.2, 0.02, 0.6)], 0.15],
  boxUp: [0.5, [one('wood', 420, 0.15, 0, 0.7), one('swish', 700, 0.35, 0.04, 0.6)], 0.15, 0.6],
  drop: [0.7, play("3'=1'=5=", 'lute', g, 0.32, 0, 1, 0.5), 0.15, 0.6],
  fight: [
    1.1,
    [one('drum', 70, 0.8), one('slash', 2600, 0.3, 0.12, 0.8), one('coin', 1900, 0.5, 0.14, 0.35)],
    0.2,
  ],
  fight_fail: [
    3,
    [...play('3- 2- 6,--', 'zither', d / 2, 0.36, 0, 1, 2.2), one('gong', 98, 2.4, 0.7, 0.5)],
    0.4,
    0.7,
  ],
  fight_success: [
    2.8,
    [
      one('drum', 66, 0.8),
      one('drum', 66, 0.8, 0.28),
      ...play("5_6_1'_2'_ 3'-", 'lute', d, 0.3, 0.1),
      one('gong', 196, 2, 0.8, 0.5),
    ],
    0.35,
  ],
  findBeauty: [
    2.6,
    [...play("1=2=3=5=6=1'=2'=3'=5'--", 'zither', g, 0.4, 0, 0.8, 2), one('chime', 1568, 1.6, 0.85, 0.2)],
    0.4,
  ],
  findBox: [1.3, [one('wood', 300, 0.2), ...play("5_1'", 'chime', g * 2, 0.2, 0.16, 0.6)], 0.25, 0.6],
  findHouse: [
    1.2,
    [one('wood', 260, 0.2), one('wood', 250, 0.2, 0.22, 0.9), ...play('5', 'zither', d, 0.3, 0.42, 0.7)],
    0.25,
    0.6,
  ],
  findNpc: [1.1, play('3_5', 'lute', g, 0.26, 0, 1, 0.8), 0.2, 0.6],
  flyup: [0.6, [one('swish', 500, 0.55)], 0.1, 0.45],
  get: [0.9, play("5=1'", 'lute', g, 0.28, 0, 1, 0.8), 0.2, 0.6],
  get1: [0.8, [one('coin', 1650, 0.5), ...play("3'=5'", 'chime', g, 0.3, 0.05, 0.6, 0.7)], 0.15, 0.5],
  goldDrop: [1.3, scatter('coin', [1900, 2200, 1750, 2400, 2050, 1850, 2300, 1950], 0.09, 0.4), 0.15, 0.55],
  joinFeast: [
    2.2,
    [
      one('drum', 78, 0.7, 0, 0.7),
      one('drum', 78, 0.7, 0.24, 0.5),
      ...play("5_6_1'--", 'flute', g, 0.34, 0.1, 0.5, 0.5),
    ],
    0.3,
    0.65,
  ],
  kesou: [0.8, [one('fall', 620, 0.16), one('fall', 540, 0.24, 0.28, 0.9)], 0.1, 0.4],
  miracle: [
    2.8,
    [...play("1'_3'_5'_1''--", 'chime', g, 0.36, 0, 0.7, 2.2), one('swish', 900, 1.2, 0, 0.5)],
    0.5,
    0.65,
  ],
  peng: [0.4, [one('thud', 105, 0.35)], 0.1, 0.7],
  attack_slap: [0.3, [one('slash', 1900, 0.14), one('thud', 210, 0.15, 0, 0.5)], 0.05, 0.6],
  attack_cirt1: [
    1,
    [one('slash', 3000, 0.3), one('drum', 58, 0.7, 0.06), one('gong', 330, 0.8, 0.08, 0.4)],
    0.2,
  ],
  raidHit: [0.6, [one('drum', 84, 0.5), one('slash', 1500, 0.2, 0, 0.6)], 0.1],
  raidHit2: [0.7, [one('drum', 64, 0.6), one('slash', 2400, 0.24, 0.03, 0.8)], 0.15],
  rain: [3, [0, 0.4, 0.8, 1.2, 1.6].map((at, i) => one('water', 2300 - i * 130, 1.4, at, 0.8)), 0.1, 0.35],
  seal: [0.6, [one('thud', 90, 0.4), one('fall', 1200, 0.12, 0.01, 0.3)], 0.15, 0.75],
  start: [2.4, [one('gong', 147, 2.3), one('drum', 60, 0.9, 0, 0.9)], 0.3],
  threeSecond: [
    3,
    [
      one('wood', 520, 0.2),
      one('wood', 520, 0.2, 1),
      one('wood', 520, 0.2, 2),
      one('chime', 784, 0.5, 2.4, 0.5),
    ],
    0.15,
    0.6,
  ],
  up_bgm: [
    3.4,
    [
      ...play("1_2_3_5_ 6_1'_2'_3'_ 5'---", 'zither', d, 0.34, 0, 0.9, 2.4),
      one('gong', 196, 2, 1.36, 0.45),
      one('drum', 66, 0.8, 1.36, 0.6),
    ],
    0.4,
  ],
  up_fail: [1.2, play('3_2_6,-', 'lute', d, 0.3, 0, 1, 0.9), 0.2, 0.6],
  up_success: [
    1.7,
    [...play("5=6=1'=3'--", 'zither', g, 0.36, 0, 1, 1.4), one('chime', 1568, 1, 0.3, 0.25)],
    0.35,
    0.7,
  ],
  skill_up: [
    1.4,
    [one('swish', 800, 0.4, 0, 0.5), ...play("3=5=1'-", 'chime', g, 0.36, 0.1, 0.7, 1)],
    0.3,
    0.6,
  ],
  weiwu: [
    2.6,
    [0, 0.2, 0.4, 0.6, 0.8, 1, 1.2, 1.4].map((at, i) =>
      one(i % 2 ? 'thud' : 'drum', 88, 0.5, at, 0.5 + i * 0.06),
    ),
    0.45,
    0.75,
  ],
  wife: [2, play('6_5_3_5--', 'flute', g, 0.36, 0, 1, 0.6), 0.4, 0.45],
  get_hero: [
    3,
    [
      one('drum', 62, 0.9),
      one('drum', 62, 0.9, 0.3, 0.8),
      ...play("1_5_1'_ 3'--", 'lute', d, 0.36, 0.3),
      one('gong', 165, 2.2, 0.85, 0.6),
    ],
    0.35,
  ],
  get_beauty: [
    3,
    [
      ...play("6=1'=2'=3'=5'=6'--", 'zither', g, 0.44, 0, 0.8, 2.2),
      ...play("3'--", 'flute', g, 0.5, 0.7, 0.25, 1.5),
    ],
    0.45,
    0.7,
  ],
  powerup: [
    1.3,
    [one('swish', 420, 0.8, 0, 0.7), ...play("1=3=5=1'", 'harmonic', g, 0.4, 0.1, 0.7, 1)],
    0.3,
    0.6,
  ],
  unlock_system: [
    2.4,
    [
      one('wood', 380, 0.2),
      one('coin', 1300, 0.4, 0.08, 0.4),
      ...play("5_1'_5'--", 'chime', g, 0.34, 0.3, 0.7, 1.8),
    ],
    0.4,
    0.65,
  ],
  open_party: [2.6, [one('gong', 220, 2, 0, 0.6), ...play("5_5_6_5_1'--", 'lute', g, 0.32, 0.2)], 0.3],
  get_activty_reward: [
    1.7,
    [one('coin', 1800, 0.4, 0, 0.5), ...play("1'=3'=5'=1''-", 'chime', g, 0.34, 0.06, 0.7, 1.3)],
    0.3,
    0.6,
  ],
  open_hero: [
    1.3,
    [one('swish', 900, 0.4, 0, 0.6), ...play('1_5', 'zither', d, 0.24, 0.1, 1, 1.1)],
    0.25,
    0.6,
  ],
  wabao: [
    0.9,
    [one('fall', 1300, 0.3), one('thud', 140, 0.3, 0.03, 0.6), one('coin', 1700, 0.4, 0.3, 0.4)],
    0.15,
    0.6,
  ],
  wabao2: [0.9, [one('swish', 900, 0.4), ...play("5=1'", 'harmonic', g, 0.3, 0.25, 0.7, 0.6)], 0.2, 0.5],
  wabao3: [
    1,
    [one('wood', 340, 0.2), one('wood', 420, 0.2, 0.14), one('chime', 1046.5, 0.7, 0.28, 0.5)],
    0.2,
    0.55,
  ],
};

/**
 * The order within a list doesn't affect the timing, as each note carries its own start: in 7, the
 * gong is listed first but starts 0.04 seconds after the slash.
 */
const blows: Record<string, Effect> = {
  1: [0.5, [one('slash', 2400, 0.3)], 0.1, 0.55],
  2: [0.6, [one('slash', 3200, 0.2), one('coin', 2100, 0.4, 0.04, 0.5)], 0.1, 0.55],
  3: [0.7, [one('drum', 76, 0.6), one('slash', 1700, 0.3, 0.02, 0.6)], 0.15, 0.65],
  4: [0.6, [one('swish', 2000, 0.3), one('thud', 170, 0.2, 0.26, 0.7)], 0.1, 0.55],
  5: [0.9, [one('drum', 60, 0.7), one('drum', 70, 0.6, 0.16, 0.7)], 0.2, 0.7],
  6: [
    0.9,
    [one('slash', 2800, 0.25), one('slash', 2200, 0.3, 0.18), one('coin', 1700, 0.4, 0.2, 0.4)],
    0.15,
    0.6,
  ],
  7: [
    1.4,
    [one('gong', 262, 1.2, 0.04, 0.5), one('slash', 3000, 0.3), one('drum', 56, 0.8, 0.02)],
    0.25,
    0.7,
  ],
};

const palace: Record<string, Effect> = {
  beat: [0.5, [one('thud', 130, 0.3), one('wood', 240, 0.2, 0, 0.7)], 0.15, 0.65],
  collapse: [
    2,
    [
      one('fall', 700, 1.8),
      ...[0, 0.16, 0.36, 0.6, 0.9].map((at, i) => one('thud', 120 - i * 9, 0.4, at, 0.8 - i * 0.1)),
    ],
    0.3,
    0.7,
  ],
  excavate: [
    0.7,
    [one('fall', 1500, 0.3), one('thud', 150, 0.3, 0.04, 0.6), one('coin', 900, 0.2, 0.03, 0.3)],
    0.1,
    0.6,
  ],
};

/**
 * Leaves loop unset, so the renderer cuts an effect at its end and fades it out.
 */
const recipe = ([seconds, notes, reverb, peak]: Effect): Recipe => ({ seconds, notes, reverb, peak });

const named = (folder: string, list: Record<string, Effect>) =>
  Object.entries(list).map(([name, effect]) => [`${folder}/${name}`, () => recipe(effect)] as const);

/**
 * The index picks a tune by its remainder of 8 and the pitch by its remainder of 5, so a pair
 * returns only after 40 indexes. Indexes 1 and 9 share a tune, but 1 raises the key by 3% and 9 by
 * 12%.
 */
const turns = ['3_5_3', "5_3_1'", '1_3_5', "6_5_6_1'", '5_5_3', '3_2_3_5', "1'_6_5", '2_3_5_3'];

/** A child's hum. Each index has its own tune. */
const hum = (index: number, key: number): Recipe => ({
  seconds: 1.3,
  notes: play(turns[index % turns.length]!, 'child', key * (1 + (index % 5) * 0.03), 0.3, 0, 1, 0.26),
  reverb: 0.15,
  peak: 0.4,
});

/**
 * The jingles combine 8 phrases, 5 keys and 3 tempos by the remainders of the index. As these
 * counts share no factor, a combination returns only after 120 indexes, more than the 58 heroes
 * need; with a ninth phrase it would return after 45. Index 29 gives the sixth phrase, 261.6 Hz,
 * 0.38 seconds per beat and no drum.
 */
const signs = [
  '1_2_3_5-',
  '6_5_3_6-',
  "5_1'_6_5-",
  '3_6_5_3-',
  "2_3_5_1'-",
  '6,_1_3_2-',
  "1'_5_6_3-",
  '5_3_2_1-',
];

/** A minister's jingle on the zither. */
const sign = (index: number): Recipe => ({
  seconds: 2.6,
  notes: [
    ...play(
      signs[index % signs.length]!,
      'zither',
      [196, 220, 246.9, 174.6, 261.6][index % 5]!,
      0.3 + (index % 3) * 0.04,
      0,
      1,
      2,
    ),
    ...(index % 4 === 0 ? [one('drum', 66, 0.8, 0, 0.5)] : []),
  ],
  reverb: 0.35,
  peak: 0.6,
});

/**
 * Includes both ends: 900001 to 900058 gives 58 numbers.
 */
const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);

/**
 * Paths have to be unique, because a later entry would replace an earlier one. The index for G_ is
 * shifted by 3, so G_1 uses index 4 and another tune than B_1, which uses index 1.
 */
export const sounds: Record<string, () => Recipe> = Object.fromEntries([
  ...named('/common', effects),
  ...named('/fight_effect', blows),
  ...named('/imperial', palace),
  ['/child/baby', () => hum(4, 880)],
  ...numbers(1, 15).map((n) => [`/child/B_${n}`, () => hum(n, 523.3)] as const),
  ...numbers(1, 15).map((n) => [`/child/G_${n}`, () => hum(n + 3, 698.5)] as const),
  ...numbers(900001, 900058).map((n) => [`/hero/${n}`, () => sign(n - 900001)] as const),
]);

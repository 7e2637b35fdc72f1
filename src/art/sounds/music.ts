/*
 * Builds background music by laying a melody, a bass line and optional percussion over the same
 * bars. The tunes hold only notation; a track chooses one and gives it a key, a tempo and a lead
 * voice, so several tracks can share a tune. A track becomes a recipe when its entry in the
 * exported table is called. The length comes from the bass line alone, so melody and bass need the
 * same number of bars.
 */
import type { Note, Recipe } from './render';
import { phrase } from './score';
import type { VoiceName } from './voices';

/**
 * The parser skips spaces and bar lines in the melody, so only the sum of the note lengths keeps
 * it in step with the bass. A ground entry may have octave signs but no length sign: loop appends
 * ' to it, which the parser ignores after a length sign.
 */
interface Tune {
  /** Numbered notation, four beats per bar. */
  melody: string;
  /** Bass note of each bar. */
  ground: string;
}

/**
 * The satisfies clause keeps the names of the tunes as a type, from which Track takes the allowed
 * values of its tune.
 */
export const tunes = {
  garden: {
    melody:
      "5,- 1_2_ 3 | 5- 3_2_ 1 | 2- 3_5_ 6, | 5,--- | 6,- 1_2_ 3 | 6- 5_3_ 2 | 3- 5_3_ 2_1_ | 2--- | 5- 6_5_ 3 | 1'- 6_5_ 3 | 5- 3_2_ 1_6,_ | 2--- | 3- 2_1_ 6, | 5,- 6,_1_ 2 | 1- 6,_5,_ 6, | 1---",
    ground: '1 1 2 5 6 6 1 5 1 6 1 5 6 5 6 1',
  },
  market: {
    melody:
      "3_5_ 6 5_3_ 5 | 1'_6_ 5 3- | 2_3_ 5 3_2_ 1 | 2--- | 3_5_ 6 1'_6_ 5 | 6_5_ 3 2- | 1_2_ 3 2_1_ 6, | 1--- | 5 6_1'_ 6 5 | 3 5_6_ 5- | 2 3_5_ 3 2 | 1_2_ 1_6,_ 5,- | 6, 1_2_ 3 5 | 6_5_ 3_2_ 3- | 5_3_ 2_1_ 2 6, | 1---",
    ground: '1 1 2 5 1 2 6 1 5 1 2 5 6 6 2 1',
  },
  throne: {
    melody:
      "1- 2 3 | 5-- 3 | 6-- 5 | 3--- | 2- 3 5 | 1'-- 6 | 5-- 3 | 2--- | 3- 5 6 | 1'-- 2' | 6-- 5 | 3--- | 2- 3 2 | 1-- 6, | 5,- 6,_1_ 2 | 1---",
    ground: '1 1 6 6 2 1 1 5 1 1 6 6 2 6 5 1',
  },
  study: {
    melody:
      '6,- 1 2 | 3--- | 2- 1 6, | 5,--- | 6,- 1 3 | 5--- | 3- 2 1 | 2--- | 3- 5 6 | 5--- | 3- 2_1_ 6, | 6,---',
    ground: '6 1 2 5 6 1 6 2 1 5 6 6',
  },
  march: {
    melody:
      "6,_6,_ 1 6, 2 | 3_2_ 1 6,- | 5,_5,_ 6, 5, 1 | 2_1_ 6, 5,- | 6,_1_ 2 3 5 | 6_5_ 3 5- | 3_2_ 1 2 1_6,_ | 6,--- | 6_6_ 5 3 5 | 6_1'_ 6 5- | 3_3_ 2 3 5 | 2_3_ 1 2- | 3_5_ 6 5 3 | 2_3_ 1 6,- | 5,_6,_ 1 2 3_2_ | 6,---",
    ground: '6 6 5 5 6 1 6 6 6 6 1 2 1 6 5 6',
  },
  feast: {
    melody:
      "5_5_ 6 5_3_ 2 | 3_5_ 3_2_ 1- | 2_2_ 3 5_6_ 5 | 3_2_ 3_5_ 2- | 1'_6_ 5 6_5_ 3 | 5_3_ 2_3_ 5- | 6_5_ 3_2_ 1_2_ 3 | 2_1_ 6,_1_ 1- | 3 5_6_ 1' 6 | 5_6_ 5_3_ 2- | 1 2_3_ 5 3 | 2_3_ 2_1_ 6,- | 5, 6,_1_ 2 3 | 5_6_ 5_3_ 5- | 3_2_ 1_2_ 3_5_ 2 | 1---",
    ground: '5 1 2 5 1 5 6 1 1 5 1 6 5 1 1 1',
  },
  farewell: {
    melody:
      '6,-- 1 | 2-- 3 | 5- 3_2_ 1 | 6,--- | 3-- 5 | 6-- 5 | 3- 2_1_ 2 | 3--- | 6-- 5 | 3-- 2 | 1- 2_3_ 2 | 6,---',
    ground: '6 2 1 6 1 6 6 3 6 1 2 6',
  },
} satisfies Record<string, Tune>;

interface Track {
  tune: keyof typeof tunes;
  /** Pitch of the note 1 in Hz, and seconds per beat. */
  key: number;
  beat: number;
  /**
   * The zither if omitted.
   */
  lead?: VoiceName;
  /** Percussion. */
  pulse?: 'wood' | 'drum';
}

const tracks: Record<string, Track> = {
  '/bgm/home': { tune: 'garden', key: 174.6, beat: 0.74 },
  '/bgm/map': { tune: 'market', key: 196, beat: 0.58, pulse: 'wood' },
  '/bgm/login': { tune: 'throne', key: 261.6, beat: 0.8, lead: 'flute' },
  '/bgm/palace': { tune: 'throne', key: 146.8, beat: 0.86, pulse: 'drum' },
  '/bgm/imperial': { tune: 'throne', key: 164.8, beat: 0.8 },
  '/bgm/college': { tune: 'study', key: 220, beat: 0.95 },
  '/bgm/neige': { tune: 'study', key: 196, beat: 0.88, pulse: 'wood' },
  '/bgm/hanlin': { tune: 'study', key: 246.9, beat: 1, lead: 'harmonic' },
  '/bgm/card': { tune: 'march', key: 196, beat: 0.56, pulse: 'drum' },
  '/bgm/raid': { tune: 'march', key: 174.6, beat: 0.64, pulse: 'drum' },
  '/bgm/raidFight': { tune: 'march', key: 220, beat: 0.48, lead: 'lute', pulse: 'drum' },
  '/bgm/yamen': { tune: 'march', key: 164.8, beat: 0.72, pulse: 'wood' },
  '/bgm/yamenFight': { tune: 'march', key: 233.1, beat: 0.5, lead: 'lute', pulse: 'drum' },
  '/bgm/taofa': { tune: 'march', key: 207.7, beat: 0.52, pulse: 'drum' },
  '/bgm/horseRace': { tune: 'feast', key: 220, beat: 0.48, lead: 'lute', pulse: 'drum' },
  '/bgm/yanhui': { tune: 'feast', key: 293.7, beat: 0.56, lead: 'flute', pulse: 'wood' },
  '/bgm/alliance': { tune: 'feast', key: 174.6, beat: 0.66, pulse: 'drum' },
  '/bgm/find': { tune: 'market', key: 233.1, beat: 0.66, lead: 'flute' },
  '/bgm/tongshang': { tune: 'market', key: 220, beat: 0.6, lead: 'lute', pulse: 'wood' },
  '/bgm/huanYiFang': { tune: 'garden', key: 220, beat: 0.8 },
  '/bgm/baohu': { tune: 'garden', key: 196, beat: 0.7, lead: 'harmonic' },
  '/bgm/prisoner': { tune: 'farewell', key: 146.8, beat: 1 },
  '/bgm/yaohou': { tune: 'farewell', key: 164.8, beat: 0.9, pulse: 'drum' },
  '/bgm/story_begin': { tune: 'farewell', key: 293.7, beat: 1, lead: 'flute' },
  '/bgm/bg_music': { tune: 'garden', key: 261.6, beat: 0.76, lead: 'flute' },
};

function loop({ tune, key, beat, lead = 'zither', pulse }: Track): Recipe {
  const { melody, ground } = tunes[tune];
  const bars = ground.split(' ');
  // A flute note stops when its written length is over, since a ring of 0 makes phrase use that
  // length. Other leads ring for 3.2 seconds, across the notes that follow.
  const blown = lead === 'flute';
  const notes: Note[] = phrase(melody, {
    voice: lead,
    key,
    beat,
    gain: blown ? 0.22 : 0.8,
    ring: blown ? 0 : 3.2,
  }).notes;
  // Keeps the bass low for high keys as well: 233.1 becomes 116.55, while 261.6 is lowered by two
  // octaves to 65.4.
  const low = key / (key > 240 ? 4 : 2);
  for (const [i, tone] of bars.entries()) {
    const at = i * 4 * beat;
    const under = { voice: 'bass', key: low, beat, ring: 4 } as const;
    notes.push(...phrase(tone, { ...under, at, gain: 0.62 }).notes);
    // The third beat repeats the bass tone an octave higher, at about half the gain.
    notes.push(...phrase(`${tone}'`, { ...under, at: at + 2 * beat, gain: 0.3 }).notes);
    // The last of every four bars gets two soft high notes, on its third beat and half a beat
    // later.
    if (i % 4 === 3)
      notes.push(
        ...phrase("5'_1''_", { voice: 'harmonic', key, beat, at: at + 2 * beat, gain: 0.07, ring: 2.4 })
          .notes,
      );
    if (pulse === 'wood')
      for (const part of [1, 3])
        notes.push({ voice: 'wood', at: at + part * beat, hz: 620, gain: 0.07, seconds: 0.15 });
    // Offsets are in beats: with a beat of 0.5 the hits fall 0, 1.25 and 1.5 seconds into the bar.
    if (pulse === 'drum')
      for (const [part, gain] of [
        [0, 0.4],
        [2.5, 0.16],
        [3, 0.24],
      ] as const)
        notes.push({ voice: 'drum', at: at + part * beat, hz: 62, gain, seconds: 0.8 });
  }
  // A tune of 16 bars at 0.8 seconds per beat lasts 51.2 seconds. Strings of the last bar ring
  // beyond that, and loop makes the renderer carry them over to the start, so that the music
  // repeats without a gap.
  return { seconds: bars.length * 4 * beat, notes, reverb: 0.34, peak: 0.6, loop: true };
}

export const music: Record<string, () => Recipe> = Object.fromEntries(
  Object.entries(tracks).map(([name, track]) => [name, () => loop(track)]),
);

/*
 * Checks sounds by measuring their samples instead of comparing them with stored recordings:
 * length, loudness, silence at the end, pitch and repeatability. It also checks that each file in
 * the music table of the game data has a recipe, and that melody and bass of each tune agree in
 * length.
 */
import { expect, test } from 'vitest';
import music from '../../../data/vamdocfg/cfg_music.json';
import { rate, render, soundRecipes, wav } from '.';
import { tunes } from './music';
import { play } from './render';
import { phrase } from './score';

const loudest = (samples: Float32Array) =>
  samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);

test('can render every sound of the table', () => {
  // The name is wrapped in an array so that it is matched as one key and not split as a property
  // path.
  for (const [id, file] of music.RECORDS)
    expect(soundRecipes, String(id)).toHaveProperty([String(file).replace(/\.\w+$/, '')]);
});

test('renders effects in their length, without clipping, silent at the end, and always the same', () => {
  for (const [name, recipe] of Object.entries(soundRecipes)) {
    const { seconds, loop } = recipe();
    if (loop) continue;
    const samples = render(name);
    expect(samples.length, name).toBe(Math.round(seconds * rate));
    expect(loudest(samples), name).toBeGreaterThan(0.15);
    expect(loudest(samples), name).toBeLessThanOrEqual(0.81);
    // The fade multiplies these samples by at most 19 / 441, about 0.04.
    expect(loudest(samples.subarray(-20)), name).toBeLessThan(0.02);
  }
  expect(render('/common/get_hero')).toEqual(render('/common/get_hero'));
});

test('continues notes at the start of looped music', () => {
  // The note lasts from 0.9 to 1.9, so 0.9 seconds of it wrap to the start of a loop; without a
  // loop it is cut after 0.1 seconds.
  const notes = [{ voice: 'zither', at: 0.9, hz: 220, gain: 1, seconds: 1 }] as const;
  const start = (loop: boolean) => loudest(play({ seconds: 1, notes, loop }).subarray(0, rate / 2));
  expect(start(true)).toBeGreaterThan(0.1);
  expect(start(false)).toBe(0);
  expect(loudest(render('/bgm/home'))).toBeLessThanOrEqual(0.6);
});

test('fills all bars of the tunes', () => {
  const beatsOf = (score: string) => phrase(score, { voice: 'zither', key: 220, beat: 1 }).end;
  // The sum is 0.5 + 0.5 + 2 + 1.5 + 0.25 + 1 + 1; the rest takes time as well.
  expect(beatsOf("1_2_ 3- 5. 6,= 0 1'")).toBe(6.75);
  for (const [name, { melody, ground }] of Object.entries(tunes)) {
    for (const bar of melody.split('|')) expect(beatsOf(bar), `${name}: ${bar}`).toBe(4);
    expect(ground.split(' ').length, name).toBe(melody.split('|').length);
  }
});

test('tunes strings to their pitch', () => {
  for (const hz of [98, 220, 440]) {
    const samples = play({ seconds: 1, notes: [{ voice: 'zither', at: 0, hz, gain: 1, seconds: 1 }] });
    const likeness = (lag: number) => {
      let sum = 0;
      for (let i = 4000; i < 12000; i++) sum += samples[i]! * samples[i + lag]!;
      return sum;
    };
    // Compares the sound with itself many periods later, where a small pitch error adds up: for
    // 440 Hz, 79 periods make 3959 samples, so 3 samples off are less than 0.1%.
    const swings = Math.floor(4000 / (rate / hz));
    const expected = Math.round((swings * rate) / hz);
    const best = [-9, -6, -3, 0, 3, 6, 9]
      .map((off) => [likeness(expected + off), off] as const)
      .sort((a, b) => b[0] - a[0])[0]!;
    expect(Math.abs(best[1]), `${hz}`).toBeLessThanOrEqual(3);
  }
});

test('writes sample rate, length and samples to WAV files', () => {
  const file = wav(new Float32Array([0, 1, -1, 0.5]));
  const view = new DataView(file.buffer);
  expect(file.length).toBe(52);
  expect(new TextDecoder().decode(file.subarray(0, 4))).toBe('RIFF');
  expect([view.getUint32(4, true), view.getUint32(24, true), view.getUint32(40, true)]).toEqual([
    44, 22050, 8,
  ]);
  // The last value is 0.5 * 32767 = 16383.5, rounded up.
  expect([0, 1, 2, 3].map((i) => view.getInt16(44 + i * 2, true))).toEqual([0, 32767, -32767, 16384]);
});

/*
 * Turns a recipe into samples, and samples into a WAV file. The voices of all notes are added up,
 * then the reverb is laid over the mix, and only then is the level set, so the gains of notes
 * matter only relative to each other. Effects end in a fade, while looped music wraps around and
 * is soft-clipped.
 */
import { rate, type VoiceName, voices } from './voices';

export interface Note {
  voice: VoiceName;
  /** In seconds, from the start of the sound. */
  at: number;
  hz: number;
  gain: number;
  /** Maximum length. */
  seconds: number;
}

export interface Recipe {
  seconds: number;
  notes: readonly Note[];
  /** Amount of reverb, 0 to 1. */
  reverb?: number;
  /** Maximum amplitude of the result. */
  peak?: number;
  /** Notes that ring beyond the end continue at the start. */
  loop?: boolean;
}

/** Maximum RMS level, so that flutes don't drown out strings. */
const maxLevel = 0.09;

/** Creates a reverb from four comb filters and two allpass filters. */
function createReverb() {
  const combs = [1187, 1301, 1423, 1553].map((length) => ({
    line: new Float32Array(length),
    at: 0,
    filtered: 0,
  }));
  const allpasses = [347, 113].map((length) => ({ line: new Float32Array(length), at: 0 }));
  return (sample: number): number => {
    let sum = 0;
    for (const comb of combs) {
      const echo = comb.line[comb.at]!;
      comb.filtered = echo * 0.6 + comb.filtered * 0.4;
      // The feedback of 0.8 stays below 1, so the echoes die away; the low-pass before it makes
      // high tones fade sooner.
      comb.line[comb.at] = sample + comb.filtered * 0.8;
      comb.at = comb.at + 1 === comb.line.length ? 0 : comb.at + 1;
      sum += echo;
    }
    for (const allpass of allpasses) {
      const old = allpass.line[allpass.at]!;
      const fresh = sum + old * 0.5;
      allpass.line[allpass.at] = fresh;
      allpass.at = allpass.at + 1 === allpass.line.length ? 0 : allpass.at + 1;
      sum = old - fresh * 0.5;
    }
    return sum * 0.25;
  };
}

export function play({
  seconds,
  notes,
  reverb = 0,
  peak = 0.8,
  loop = false,
}: Recipe): Float32Array<ArrayBuffer> {
  const out = new Float32Array(Math.round(seconds * rate));
  for (const { voice, at, hz, gain, seconds: length } of notes) {
    const start = Math.round(at * rate);
    // An effect asks the voice for no more than the time that is left, so that the voice's own
    // fade still falls inside the sound.
    const note = voices[voice](hz, loop ? length : Math.min(length, seconds - at));
    for (let i = 0; i < note.length; i++) {
      const place = loop ? (start + i) % out.length : start + i;
      if (place < out.length) out[place]! += note[i]! * gain;
    }
  }
  if (reverb) {
    const echo = createReverb();
    // Sends up to the last 3 seconds of a loop through the reverb and drops the result, so that
    // echoes of the end already sound at the start. This has to happen before the mix is changed
    // below.
    const before = loop ? Math.min(out.length, rate * 3) : 0;
    for (let i = out.length - before; i < out.length; i++) echo(out[i]!);
    for (let i = 0; i < out.length; i++) out[i]! += echo(out[i]!) * reverb;
  }
  // Above 0, so that the peak of a silent mix isn't divided by 0.
  let loudest = 1e-6;
  let power = 0;
  for (let i = 0; i < out.length; i++) {
    const sample = out[i]!;
    loudest = Math.max(loudest, Math.abs(sample));
    power += sample * sample;
  }
  const even = maxLevel / Math.sqrt(power / out.length);
  // Music may exceed its peak 2.4 times here, because tanh below brings it back: with a peak of
  // 0.6, a sample of 1.44 becomes about 0.59.
  const gain = Math.min((loop ? 2.4 : 1) * (peak / loudest), even);
  const end = rate * 0.02;
  for (let i = 0; i < out.length; i++) {
    const sample = out[i]! * gain;
    // Soft-clips music at its peak; fades out effects to avoid a click.
    out[i] = loop ? peak * Math.tanh(sample / peak) : sample * Math.min(1, (out.length - 1 - i) / end);
  }
  return out;
}

/** Encodes samples as a 16-bit mono WAV file. */
export function wav(samples: Float32Array): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(44 + samples.length * 2);
  const view = new DataView(bytes.buffer);
  const text = (at: number, word: string) =>
    bytes.set(
      [...word].map((char) => char.charCodeAt(0)),
      at,
    );
  text(0, 'RIFF');
  view.setUint32(4, bytes.length - 8, true);
  text(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, rate, true);
  view.setUint32(28, rate * 2, true);
  view.setUint16(32, 2, true);
  view.setUint16(34, 16, true);
  text(36, 'data');
  view.setUint32(40, samples.length * 2, true);
  // Clamps first, since setInt16 would wrap larger values around to the opposite sign.
  for (let i = 0; i < samples.length; i++)
    view.setInt16(44 + i * 2, Math.round(Math.max(-1, Math.min(1, samples[i]!)) * 32767), true);
  return bytes;
}

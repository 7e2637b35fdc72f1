import type { Note } from './render';
import type { VoiceName } from './voices';

/** Semitones above the note 1. */
const tones: Record<string, number> = { 1: 0, 2: 2, 3: 4, 5: 7, 6: 9 };

const notePattern = /(\d)(['",]*)([-_.=]*)/g;

/**
 * Parses numbered notation. 1 2 3 5 6 are notes and 0 is a rest, one beat each; ' raises by an octave and ,
 * lowers by one; - adds a beat, _ halves it, = quarters it, . adds a half.
 */
export function phrase(
  score: string,
  {
    voice,
    key,
    beat,
    at = 0,
    gain = 1,
    ring = 0,
  }: { voice: VoiceName; key: number; beat: number; at?: number; gain?: number; ring?: number },
): { notes: Note[]; end: number } {
  const notes: Note[] = [];
  let time = at;
  for (const [, tone = '', octaves = '', length = ''] of score.matchAll(notePattern)) {
    let beats = 1;
    for (const sign of length)
      beats = sign === '-' ? beats + 1 : sign === '.' ? beats * 1.5 : beats / (sign === '_' ? 2 : 4);
    const up = [...octaves].reduce((sum, sign) => sum + (sign === ',' ? -12 : 12), 0);
    const half = tones[tone];
    const stress = time === at || notes.length % 4 === 0 ? 1 : 0.82;
    if (half !== undefined)
      notes.push({
        voice,
        at: time,
        hz: key * 2 ** ((half + up) / 12),
        gain: gain * stress,
        seconds: ring || beats * beat,
      });
    time += beats * beat;
  }
  return { notes, end: time };
}

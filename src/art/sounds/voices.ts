/** Samples a second. */
export const rate = 22050;

/** One sounding note: its pitch in hertz, its length in seconds; the same arguments give the same samples. */
type Voice = (hz: number, seconds: number) => Float32Array<ArrayBuffer>;

const noise = (seed: number) => {
  let state = (Math.imul(Math.round(seed * 8) + 1, 0x9e3779b1) >>> 0) | 1;
  return () => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    return (state >>> 0) / 2 ** 31 - 1;
  };
};

/** Fingers and breath are looked at anew after so many samples. */
const moment = 64;

const empty = (seconds: number) => new Float32Array(Math.round(seconds * rate));

/** Lets the last moments of a note sink to silence, so that cutting it makes no click. */
function close(samples: Float32Array<ArrayBuffer>): Float32Array<ArrayBuffer> {
  const tail = Math.min(samples.length, Math.round(rate * 0.06));
  for (let i = 0; i < tail; i++) samples[samples.length - 1 - i]! *= i / tail;
  return samples;
}

interface Plucked {
  /** Seconds until the string is silent. */
  ring: number;
  /** 0 for a bright string, 1 for a dull one. */
  soft: number;
  /** How far the finger rolls on the string, in parts of its length. */
  roll?: number;
}

/** A plucked string: a burst of noise that runs round a loop as long as one swing and loses its edge. */
const plucked =
  ({ ring, soft, roll = 0 }: Plucked): Voice =>
  (hz, seconds) => {
    const out = empty(seconds);
    const swing = rate / hz;
    const blur = Math.min(0.8, Math.max(0.2, swing % 1));
    const keep = 10 ** (-3 / (hz * ring));
    const random = noise(hz);
    const start = Math.min(out.length, Math.ceil(swing) + 2);
    let dull = 0;
    for (let i = 0; i < start; i++) {
      dull += (random() - dull) * (1 - soft * 0.9);
      out[i] = dull;
    }
    const plectrum = Math.round(swing * 0.2);
    for (let i = start - 1; i >= plectrum; i--) out[i]! -= out[i - plectrum]! * 0.8;
    // Without the burst's even part the string doesn't drift from its middle.
    const turn = out.subarray(start - Math.round(swing), start);
    const mean = turn.reduce((sum, sample) => sum + sample, 0) / turn.length;
    for (let i = 0; i < start; i++) out[i]! -= mean;
    let whole = 0;
    let part = 0;
    for (let i = start; i < out.length; i++) {
      if ((i - start) % moment === 0) {
        const held = Math.max(0, i / rate - 0.25);
        const back = swing * (1 + Math.sin(held * 31) * roll * Math.min(1, held)) - blur;
        whole = Math.floor(back);
        part = back - whole;
      }
      const near = out[i - whole]!;
      const middle = out[i - whole - 1]!;
      const far = out[i - whole - 2] ?? 0;
      const early = near + (middle - near) * part;
      const late = middle + (far - middle) * part;
      out[i] = keep * (early + (late - early) * blur);
    }
    return close(out);
  };

/** Pitch as a multiple of the note's, loudness, seconds until silence. */
type Overtone = readonly [ratio: number, gain: number, ring: number];

/** A struck body: each partial swings by itself and dies away. */
const struck =
  (partials: readonly Overtone[], tick = 0): Voice =>
  (hz, seconds) => {
    const out = empty(seconds);
    for (const [ratio, gain, ring] of partials) {
      const turn = (2 * Math.PI * hz * ratio) / rate;
      if (turn > Math.PI * 0.9) continue;
      const fade = 10 ** (-3 / (ring * rate));
      const next = 2 * fade * Math.cos(turn);
      let before = 0;
      let now = Math.sin(turn) * gain;
      for (let i = 0; i < out.length; i++) {
        out[i]! += now;
        const after = next * now - fade * fade * before;
        before = now;
        now = after;
      }
    }
    const random = noise(hz);
    for (let i = 0; i < rate * 0.006 && i < out.length; i++)
      out[i]! += random() * tick * (1 - i / (rate * 0.006));
    return close(out);
  };

/** A drum skin: the pitch falls while the blow dies away. */
const drum =
  (ring: number, fall: number): Voice =>
  (hz, seconds) => {
    const out = empty(seconds);
    const random = noise(hz);
    let phase = 0;
    for (let i = 0; i < out.length; i++) {
      const time = i / rate;
      phase += (2 * Math.PI * hz * (1 + fall * Math.exp(-time * 40))) / rate;
      out[i] = Math.sin(phase) * Math.exp((-6.9 * time) / ring) + random() * 0.25 * Math.exp(-time * 160);
    }
    return close(out);
  };

/** A bamboo flute: a soft start, a little breath, a slow tremble on long notes. */
const blown =
  (breath: number, glide = 0): Voice =>
  (hz, seconds) => {
    const out = empty(seconds);
    const random = noise(hz);
    let phase = 0;
    let air = 0;
    let turn = 0;
    for (let i = 0; i < out.length; i++) {
      const time = i / rate;
      const left = seconds - time;
      if (i % moment === 0) {
        const tremble = 1 + 0.006 * Math.sin(time * 32) * Math.min(1, time * 1.5);
        turn = (2 * Math.PI * hz * tremble * (1 - glide * Math.exp(-time * 18))) / rate;
      }
      phase += turn;
      const wave = Math.sin(phase);
      air += (random() - air) * 0.35;
      out[i] =
        (wave + 0.24 * wave * Math.abs(wave) + 0.12 * wave * wave * wave + air * breath) *
        Math.min(1, time * 16, left * 6);
    }
    return close(out);
  };

/** Rushing air or water round a pitch, which moves to `to` times itself; swells for `rise` of its length. */
const rushing =
  (to: number, rise: number, narrow: number): Voice =>
  (hz, seconds) => {
    const out = empty(seconds);
    const random = noise(hz);
    let low = 0;
    let band = 0;
    for (let i = 0; i < out.length; i++) {
      const part = i / out.length;
      const cut = Math.min(0.9, (2 * Math.PI * hz * (1 + (to - 1) * part)) / rate);
      low += cut * band;
      band += cut * (random() - low - narrow * band);
      out[i] = band * (part < rise ? part / rise : ((1 - part) / (1 - rise)) ** 2) * narrow;
    }
    return close(out);
  };

export const voices = {
  zither: plucked({ ring: 5, soft: 0.72, roll: 0.0025 }),
  bass: plucked({ ring: 6, soft: 0.88 }),
  lute: plucked({ ring: 1.6, soft: 0.35 }),
  harmonic: struck([
    [1, 0.8, 3.2],
    [2, 0.22, 1.8],
    [3, 0.08, 0.9],
  ]),
  chime: struck([
    [1, 0.6, 2.2],
    [2.76, 0.28, 1.1],
    [5.4, 0.12, 0.5],
  ]),
  gong: struck([
    [1, 0.5, 4.5],
    [1.48, 0.3, 3.4],
    [2.09, 0.24, 2.6],
    [2.91, 0.14, 1.6],
    [4.2, 0.08, 0.8],
  ]),
  coin: struck([
    [1, 0.4, 0.32],
    [1.51, 0.35, 0.26],
    [2.6, 0.2, 0.14],
  ]),
  wood: struck(
    [
      [1, 0.8, 0.09],
      [2.7, 0.25, 0.04],
    ],
    0.3,
  ),
  click: struck(
    [
      [1, 0.7, 0.05],
      [2.2, 0.2, 0.03],
    ],
    0.16,
  ),
  drum: drum(0.7, 0.7),
  thud: drum(0.22, 1.2),
  flute: blown(0.1),
  child: blown(0.06, 0.28),
  swish: rushing(3, 0.45, 0.5),
  fall: rushing(0.3, 0.1, 0.7),
  slash: rushing(0.5, 0.06, 0.6),
  water: rushing(1.6, 0.4, 0.9),
} satisfies Record<string, Voice>;

export type VoiceName = keyof typeof voices;

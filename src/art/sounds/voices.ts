/** Samples per second. */
export const rate = 22050;

/**
 * Returns a note of a pitch in Hz and a length in seconds. The same arguments must return the same samples.
 */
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

/** In samples. Interval at which vibrato is updated. */
const controlInterval = 64;

const empty = (seconds: number) => new Float32Array(Math.round(seconds * rate));

/** Fades out the end of a note to avoid a click. */
function fadeOut(samples: Float32Array<ArrayBuffer>): Float32Array<ArrayBuffer> {
  const tail = Math.min(samples.length, Math.round(rate * 0.06));
  for (let i = 0; i < tail; i++) samples[samples.length - 1 - i]! *= i / tail;
  return samples;
}

interface Plucked {
  /** Decay time to silence, in seconds. */
  ring: number;
  /** 0 for a bright string, 1 for a dull one. */
  soft: number;
  /** Depth of the vibrato, relative to the string's length. */
  roll?: number;
}

/** A plucked string (Karplus-Strong): a noise burst in a delay loop of one period, which dampens it. */
const plucked =
  ({ ring, soft, roll = 0 }: Plucked): Voice =>
  (hz, seconds) => {
    const out = empty(seconds);
    const period = rate / hz;
    const blur = Math.min(0.8, Math.max(0.2, period % 1));
    const decay = 10 ** (-3 / (hz * ring));
    const random = noise(hz);
    const start = Math.min(out.length, Math.ceil(period) + 2);
    let filtered = 0;
    for (let i = 0; i < start; i++) {
      filtered += (random() - filtered) * (1 - soft * 0.9);
      out[i] = filtered;
    }
    const plectrum = Math.round(period * 0.2);
    for (let i = start - 1; i >= plectrum; i--) out[i]! -= out[i - plectrum]! * 0.8;
    // Removes the DC offset of the burst.
    const lastPeriod = out.subarray(start - Math.round(period), start);
    const mean = lastPeriod.reduce((sum, sample) => sum + sample, 0) / lastPeriod.length;
    for (let i = 0; i < start; i++) out[i]! -= mean;
    let whole = 0;
    let part = 0;
    for (let i = start; i < out.length; i++) {
      if ((i - start) % controlInterval === 0) {
        const held = Math.max(0, i / rate - 0.25);
        const delay = period * (1 + Math.sin(held * 31) * roll * Math.min(1, held)) - blur;
        whole = Math.floor(delay);
        part = delay - whole;
      }
      const near = out[i - whole]!;
      const middle = out[i - whole - 1]!;
      const far = out[i - whole - 2] ?? 0;
      const early = near + (middle - near) * part;
      const late = middle + (far - middle) * part;
      out[i] = decay * (early + (late - early) * blur);
    }
    return fadeOut(out);
  };

/** Frequency relative to the note, loudness, and decay time in seconds. */
type Overtone = readonly [ratio: number, gain: number, ring: number];

/** A struck body: a sum of decaying partials. */
const struck =
  (partials: readonly Overtone[], tick = 0): Voice =>
  (hz, seconds) => {
    const out = empty(seconds);
    for (const [ratio, gain, ring] of partials) {
      const step = (2 * Math.PI * hz * ratio) / rate;
      if (step > Math.PI * 0.9) continue;
      const fade = 10 ** (-3 / (ring * rate));
      const next = 2 * fade * Math.cos(step);
      let before = 0;
      let now = Math.sin(step) * gain;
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
    return fadeOut(out);
  };

/** A drum, whose pitch falls during the decay. */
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
    return fadeOut(out);
  };

/** A bamboo flute, with breath noise and vibrato on long notes. */
const blown =
  (breath: number, glide = 0): Voice =>
  (hz, seconds) => {
    const out = empty(seconds);
    const random = noise(hz);
    let phase = 0;
    let air = 0;
    let step = 0;
    for (let i = 0; i < out.length; i++) {
      const time = i / rate;
      const left = seconds - time;
      if (i % controlInterval === 0) {
        const vibrato = 1 + 0.006 * Math.sin(time * 32) * Math.min(1, time * 1.5);
        step = (2 * Math.PI * hz * vibrato * (1 - glide * Math.exp(-time * 18))) / rate;
      }
      phase += step;
      const wave = Math.sin(phase);
      air += (random() - air) * 0.35;
      out[i] =
        (wave + 0.24 * wave * Math.abs(wave) + 0.12 * wave * wave * wave + air * breath) *
        Math.min(1, time * 16, left * 6);
    }
    return fadeOut(out);
  };

/**
 * Filtered noise, for air and water. The frequency glides to `to` times its start; the volume rises for the
 * share `rise` of the length.
 */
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
    return fadeOut(out);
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

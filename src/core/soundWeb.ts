import { type SoundClip, speaker } from './sound';

/** Created on the first touch: browsers allow no sound before it. */
let output: AudioContext | undefined;
/** Starts each playing or pending piece of music on a new output. */
const music = new Set<(output: AudioContext) => void>();
/** The output's clock at an earlier touch, in seconds, and the time of that touch, in ms. */
let lastSeen = { time: -1, touchedAt: 0 };
/** In ms. A slow device may take this long to start its audio clock. */
const startTimeout = 2000;

/** Suspends the sound while the page is hidden. After a phone call, it needs a touch to resume. */
function follow(): void {
  if (document.hidden) output?.suspend().catch(() => {});
  else if (output?.state !== 'running') output?.resume().catch(() => {});
}

/** After a call or a locked screen, iOS may report a running output whose clock has stopped for good. */
function isStalled({ currentTime: time }: AudioContext, touchedAt: number): boolean {
  if (touchedAt - lastSeen.touchedAt < startTimeout) return false;
  const isStill = time === lastSeen.time;
  lastSeen = { time, touchedAt };
  return isStill;
}

function handleTouch({ timeStamp }: Event): void {
  if (output && isStalled(output, timeStamp)) {
    output.close().catch(() => {});
    output = undefined;
  }
  if (!output) {
    try {
      output = new AudioContext();
    } catch {
      // No audio device.
      return;
    }
    for (const begin of music) begin(output);
  }
  follow();
}

/** Generated sounds have half the usual sample rate. Resampled to 44.1 kHz, all music would take 190 MB. */
function sampleRateOf(file: Uint8Array<ArrayBuffer>): number {
  const isWav = new TextDecoder().decode(file.subarray(0, 4)) === 'RIFF';
  return isWav ? new DataView(file.buffer, file.byteOffset).getUint32(24, true) : 44_100;
}

async function audibleClip(file: Uint8Array<ArrayBuffer>): Promise<SoundClip> {
  const sound = await new OfflineAudioContext(1, 1, sampleRateOf(file)).decodeAudioData(file.buffer);
  return {
    play(volume, loop, ended) {
      // Skip sounds that can't be heard now; only music starts later.
      if ((document.hidden || output?.state !== 'running') && !loop) {
        ended();
        return () => {};
      }
      let source: AudioBufferSourceNode | undefined;
      const begin = (output: AudioContext) => {
        source = new AudioBufferSourceNode(output, { buffer: sound, loop });
        source.connect(new GainNode(output, { gain: volume })).connect(output.destination);
        source.onended = ended;
        source.start();
      };
      if (output) begin(output);
      if (loop) music.add(begin);
      return () => {
        music.delete(begin);
        if (!source) return;
        source.onended = null;
        source.stop();
      };
    },
  };
}

/** Plays sounds with the Web Audio API. */
export function openSpeakers(): void {
  document.addEventListener('visibilitychange', follow);
  for (const touch of ['pointerup', 'touchend', 'click', 'keydown'])
    addEventListener(touch, handleTouch, true);
  speaker.prepare = audibleClip;
}

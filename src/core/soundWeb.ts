import { type SoundClip, speaker } from './sound';

/** What the device plays. Made with the first touch: before it, nothing may be heard. */
let output: AudioContext | undefined;
/** The music that plays, or begins then. */
const music = new Set<(output: AudioContext) => void>();
/** How far the output had come at an earlier touch, in seconds, and when that was, in milliseconds. */
let earlier = { time: -1, moment: 0 };
/** Milliseconds that a slow device may take to begin. */
const patience = 2000;

/** Nothing is heard while the page is hidden. A call takes the sound away until a touch, and may refuse both. */
function follow(): void {
  if (document.hidden) output?.suspend().catch(() => {});
  else if (output?.state !== 'running') output?.resume().catch(() => {});
}

/** After a call or a locked screen, an output may stand still for good, even if it says that it runs. */
function standsStill({ currentTime: time }: AudioContext, moment: number): boolean {
  if (moment - earlier.moment < patience) return false;
  const isStill = time === earlier.time;
  earlier = { time, moment };
  return isStill;
}

function touched({ timeStamp }: Event): void {
  if (output && standsStill(output, timeStamp)) {
    output.close().catch(() => {});
    output = undefined;
  }
  if (!output) {
    try {
      output = new AudioContext();
    } catch {
      // A device that plays nothing.
      return;
    }
    for (const begin of music) begin(output);
  }
  follow();
}

/** What is made here has half the usual rate. Brought to the full one, all music together would take 190 MB. */
function rateOf(file: Uint8Array<ArrayBuffer>): number {
  const isWav = new TextDecoder().decode(file.subarray(0, 4)) === 'RIFF';
  return isWav ? new DataView(file.buffer, file.byteOffset).getUint32(24, true) : 44_100;
}

async function audibleClip(file: Uint8Array<ArrayBuffer>): Promise<SoundClip> {
  const sound = await new OfflineAudioContext(1, 1, rateOf(file)).decodeAudioData(file.buffer);
  return {
    play(volume, loop, ended) {
      // What nobody could hear isn't made up for.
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

/** Lets sounds be heard as a browser plays them. */
export function openSpeakers(): void {
  document.addEventListener('visibilitychange', follow);
  for (const touch of ['pointerup', 'touchend', 'click', 'keydown']) addEventListener(touch, touched, true);
  speaker.prepare = audibleClip;
}

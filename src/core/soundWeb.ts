import { type Clip, speaker } from './sound';

/** What the device plays. Made with the first touch: before it, nothing may be heard. */
let output: AudioContext | undefined;
/** Music that begins then. */
const waiting = new Set<(output: AudioContext) => void>();

/** Nothing is heard while the page is hidden. A call takes the sound away until a touch. */
function follow(): void {
  if (document.hidden) void output?.suspend();
  else if (output?.state !== 'running') output?.resume().catch(() => {});
}

function touched(): void {
  try {
    output ??= new AudioContext();
  } catch {
    // A device that plays nothing.
    return;
  }
  for (const begin of waiting) begin(output);
  waiting.clear();
  follow();
}

async function audibleClip({ buffer }: Uint8Array<ArrayBuffer>): Promise<Clip> {
  const sound = await new OfflineAudioContext(1, 1, 44_100).decodeAudioData(buffer);
  return {
    play(volume, loop, ended) {
      // What nobody could hear isn't made up for.
      if ((document.hidden || output?.state !== 'running') && !loop) {
        ended();
        return () => {};
      }
      let stop = () => {
        waiting.delete(begin);
      };
      const begin = (output: AudioContext) => {
        const source = new AudioBufferSourceNode(output, { buffer: sound, loop });
        source.connect(new GainNode(output, { gain: volume })).connect(output.destination);
        source.onended = ended;
        source.start();
        stop = () => {
          source.onended = null;
          source.stop();
        };
      };
      if (output) begin(output);
      else waiting.add(begin);
      return () => stop();
    },
  };
}

/** Lets sounds be heard as a browser plays them. */
export function openSpeakers(): void {
  document.addEventListener('visibilitychange', follow);
  for (const touch of ['pointerup', 'touchend', 'click', 'keydown']) addEventListener(touch, touched, true);
  speaker.prepare = audibleClip;
}

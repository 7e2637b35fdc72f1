import type { Clip } from './sound';

/** What the device plays. Made with the first sound. */
let output: AudioContext | undefined;

/** Nothing is heard before the first touch, nor while the page is hidden. A call takes the sound away until a touch. */
function follow(): void {
  if (document.hidden) void output?.suspend();
  else if (output?.state !== 'running') output?.resume().catch(() => {});
}

function open(): AudioContext {
  document.addEventListener('visibilitychange', follow);
  for (const touch of ['touchend', 'click', 'keydown']) addEventListener(touch, follow, true);
  return new AudioContext();
}

/** Sounds as a browser plays them. */
export async function audibleClip({ buffer }: Uint8Array<ArrayBuffer>): Promise<Clip> {
  output ??= open();
  const { destination } = output;
  const sound = await output.decodeAudioData(buffer);
  return {
    play(volume, loop, ended) {
      // What nobody could hear isn't made up for.
      if (document.hidden && !loop) {
        ended();
        return () => {};
      }
      const source = new AudioBufferSourceNode(destination.context, { buffer: sound, loop });
      source.connect(new GainNode(destination.context, { gain: volume })).connect(destination);
      source.onended = ended;
      source.start();
      return () => {
        source.onended = null;
        source.stop();
      };
    },
  };
}

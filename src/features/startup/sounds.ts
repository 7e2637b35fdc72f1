import { byPath } from '../../art/artwork';

/** Files that replace generated sounds, at the sound's path under `data/`. */
const recordings = byPath(
  import.meta.glob<string>('/data/sound/**/*.{mp3,ogg,wav}', {
    query: '?url',
    import: 'default',
    eager: true,
  }),
);

/** Kept for the next sound: a new release removes the worker's script from the server. */
let idle: Worker | undefined;

/** Returns the file of a sound such as `sound/vamdo/common/button1`, or undefined for an unknown path. */
export async function makeSound(path: string): Promise<Uint8Array<ArrayBuffer> | undefined> {
  const recording = recordings.get(path);
  if (recording) return new Uint8Array(await (await fetch(recording)).arrayBuffer());
  return new Promise((resolve, reject) => {
    const worker =
      idle ?? new Worker(new URL('../../art/sounds/worker.ts', import.meta.url), { type: 'module' });
    idle = undefined;
    worker.onmessage = ({ data }) => {
      if (idle) worker.terminate();
      else idle = worker;
      resolve(data);
    };
    worker.onerror = reject;
    worker.postMessage(path.replace('sound/vamdo', ''));
  });
}

/** The file of a sound, such as `sound/vamdo/common/button1`, or nothing when there is no such sound. */
export const makeSound = (path: string): Promise<Uint8Array<ArrayBuffer> | undefined> =>
  new Promise((resolve, reject) => {
    const worker = new Worker(new URL('../art/sounds/worker.ts', import.meta.url), { type: 'module' });
    worker.onmessage = ({ data }) => {
      worker.terminate();
      resolve(data);
    };
    worker.onerror = reject;
    worker.postMessage(path.replace('sound/vamdo', ''));
  });

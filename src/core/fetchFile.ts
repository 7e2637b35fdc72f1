import { time } from '../engine/time';

/** In seconds. Slow downloads may take longer, but not without any data. */
const stallTimeout = 20;

/** Like `fetch`, but fails if the server refuses, doesn't reply or stops sending. */
export async function fetchFile(address: string, options?: RequestInit): Promise<Response> {
  const controller = new AbortController();
  const { signal } = controller;
  let cancel = () => {};
  const awaitData = () => {
    cancel();
    cancel = time.after(stallTimeout, () => controller.abort());
  };
  awaitData();
  try {
    const response = await fetch(address, { ...options, signal });
    if (!response.ok) throw new Error(`${address}: ${response.status}`);
    const watch = new TransformStream<Uint8Array, Uint8Array>({
      transform(chunk, output) {
        awaitData();
        output.enqueue(chunk);
      },
      flush: () => cancel(),
    });
    return new Response(response.body?.pipeThrough(watch, { signal }));
  } catch (error) {
    cancel();
    throw error;
  }
}

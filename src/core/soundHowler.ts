import { Howl, Howler } from 'howler';
import type { Clip } from './sound';

/** A data address, for pages whose security policy lets nothing else be fetched. */
const addressOf = (data: Uint8Array<ArrayBuffer>): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(new Blob([data], { type: 'audio/wav' }));
  });

/** Sounds as a browser plays them. Nothing is heard before the first touch, nor while the page is hidden. */
export async function audibleClip(data: Uint8Array<ArrayBuffer>): Promise<Clip> {
  const howl = new Howl({ src: [await addressOf(data)], format: ['wav'] });
  return {
    play(volume, isLooped, ended) {
      const id = howl.play();
      howl.volume(volume, id);
      howl.loop(isLooped, id);
      if (!isLooped) howl.once('end', ended, id);
      return () => howl.stop(id);
    },
  };
}

export function muteHiddenPage(): void {
  document.addEventListener('visibilitychange', () => Howler.mute(document.hidden));
}

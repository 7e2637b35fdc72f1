import { Howl, Howler } from 'howler';
import type { Clip } from './sound';

const chunk = 0x8000;

/** A data address, for pages whose security policy lets nothing else be fetched. */
function addressOf(data: Uint8Array): string {
  let letters = '';
  for (let at = 0; at < data.length; at += chunk) {
    letters += String.fromCharCode(...data.subarray(at, at + chunk));
  }
  return `data:audio/wav;base64,${btoa(letters)}`;
}

/** Sounds as a browser plays them. Nothing is heard before the first touch, nor while the page is hidden. */
export function audibleClip(data: Uint8Array): Clip {
  const howl = new Howl({ src: [addressOf(data)], format: ['wav'] });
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

import { byPath } from '../../art/artwork';

const files = byPath(
  import.meta.glob<string>('/data/video/**/*.{mp4,webm}', { query: '?url', import: 'default', eager: true }),
);

/** Plays films behind the stage, which leaves them room. */
export const cinema = {
  /** Gives what stops the film, or nothing when there is no such file under `data/`. */
  play(path: string, onEnd: () => void): (() => void) | undefined {
    const file = files.get(path);
    if (!file) return undefined;
    const screen = document.createElement('video');
    Object.assign(screen, { src: file, autoplay: true, playsInline: true });
    Object.assign(screen.style, {
      position: 'fixed',
      inset: '0',
      width: '100%',
      height: '100%',
      zIndex: '-1',
    });
    for (const end of ['ended', 'error']) screen.addEventListener(end, onEnd, { once: true });
    document.body.append(screen);
    return () => screen.remove();
  },
};

import { byPath } from '../../art/artwork';

const files = byPath(
  import.meta.glob<string>('/data/video/**/*.{mp4,webm}', { query: '?url', import: 'default', eager: true }),
);

/** Plays films behind the stage, which must be transparent there. */
export const cinema = {
  /** Whether the file exists under `data/`. */
  has: (path: string): boolean => files.has(path),

  /** Returns a function that stops the film, or undefined if there is no such file. */
  play(path: string, onEnd: () => void): (() => void) | undefined {
    const file = files.get(path);
    if (!file) return undefined;
    const screen = document.createElement('video');
    Object.assign(screen, { src: file, playsInline: true });
    Object.assign(screen.style, { position: 'absolute', width: '100%', height: '100%' });
    screen.addEventListener('ended', onEnd, { once: true });
    document.getElementById('stage')!.prepend(screen);
    screen.play().catch(onEnd);
    return () => screen.remove();
  },
};

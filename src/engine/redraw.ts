import { frameLoop } from './frameLoop';

let changed = true;

/** The next frame is drawn anyway. */
export const isRedrawRequested = (): boolean => changed;

/** Something that shows has changed: the next frame is drawn. A frame without a call isn't. */
export const requestRedraw = (): void => {
  if (changed) return;
  changed = true;
  frameLoop.requestFrame();
};

export function takeRedraw(): boolean {
  const was = changed;
  changed = false;
  return was;
}

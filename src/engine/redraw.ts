import { frameLoop } from './frameLoop';

let changed = true;

export const isRedrawRequested = (): boolean => changed;

/** Requests a redraw after a visible change. Without a request, frames aren't drawn. */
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

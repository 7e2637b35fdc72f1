import { alarm } from './alarm';

let changed = true;

/** The next frame is drawn anyway. */
export const isRedrawDue = (): boolean => changed;

/** Something that shows has changed: the next frame is drawn. A frame without a call isn't. */
export const redraw = (): void => {
  if (changed) return;
  changed = true;
  alarm.ring();
};

export function takeRedraw(): boolean {
  const was = changed;
  changed = false;
  return was;
}

import { alarm } from './alarm';

let changed = true;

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

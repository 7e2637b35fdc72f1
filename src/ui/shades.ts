import { hub } from '../core/hub';

declare module '../core/events' {
  interface AppEvents {
    ShadeChange: [];
  }
}

/** What darkens the whole screen, besides dialogs, and how much. */
export const shades = new Map<object, number>();

export function darken(by: object, opacity: number): void {
  if (opacity > 0) shades.set(by, opacity);
  else shades.delete(by);
  hub.send('ShadeChange');
}

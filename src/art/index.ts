import { findPicture } from './find';
import { families as people } from './people';
import type { Family, Picture } from './picture';
import { families as places } from './places';
import { families as things } from './things';

/** Features define their own drawings in a file `drawings.ts`. */
const own = import.meta.glob<readonly Family[]>('../features/**/drawings.ts', {
  eager: true,
  import: 'families',
});

export const families: readonly Family[] = [...Object.values(own).flat(), ...things, ...people, ...places];

const blank: Picture = {
  width: 96,
  height: 96,
  svg: '<rect x="8" y="8" width="80" height="80" rx="16" fill="#DDC696"/><path d="M48 26L70 48L48 70L26 48Z" fill="#B99A62"/>',
};

/** Returns the picture of a path, or a placeholder if there is none. */
export function pictureOf(path: string): Picture | { url: string } {
  const found = findPicture(families, path);
  if (!found) console.warn(`no picture for ${path}`);
  return found ?? blank;
}

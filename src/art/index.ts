import { byPath } from './artwork';
import { families as people } from './people';
import type { Family, Picture } from './picture';
import { families as places } from './places';
import { families as things } from './things';

export const families: readonly Family[] = [...things, ...people, ...places];

/** Artwork that stands in for a drawing: a file at the picture's path under `data/`. */
const artwork = byPath(
  import.meta.glob<string>('/data/image/**/*.{png,webp,jpg,svg}', {
    query: '?url',
    import: 'default',
    eager: true,
  }),
);

const blank: Picture = {
  width: 96,
  height: 96,
  svg: '<rect x="8" y="8" width="80" height="80" rx="16" fill="#DDC696"/><path d="M48 26L70 48L48 70L26 48Z" fill="#B99A62"/>',
};

/** The picture of a path: a file, or else a drawing that is always the same. */
export function pictureOf(path: string): Picture | { url: string } {
  const name = path.replace(/\.(png|jpg)$/, '');
  const url = artwork.get(name);
  if (url) return { url };
  for (const family of families) {
    const match = name.match(family.paths);
    if (match) return family.draw(match);
  }
  console.warn(`no picture for ${path}`);
  return blank;
}

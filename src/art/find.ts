import { byPath } from './artwork';
import type { Family, Picture } from './picture';

/** Artwork that stands in for a drawing: a file at the picture's path under `data/`. */
const artwork = byPath(
  import.meta.glob<string>('/data/image/**/*.{png,webp,jpg,svg}', {
    query: '?url',
    import: 'default',
    eager: true,
  }),
);

/** The picture of a path: a file, or else the drawing of one of these families. */
export function findPicture(
  families: readonly Family[],
  path: string,
): Picture | { url: string } | undefined {
  const name = path.replace(/\.(png|jpg)$/, '');
  const url = artwork.get(name);
  if (url) return { url };
  for (const family of families) {
    const match = name.match(family.paths);
    if (match) return family.draw(match);
  }
  return undefined;
}

import { byPath } from './artwork';
import type { Family, Picture } from './picture';

/** Image files under `data/`, which replace the drawings of their paths. */
const artwork = byPath(
  import.meta.glob<string>('/data/image/**/*.{png,webp,jpg,svg}', {
    query: '?url',
    import: 'default',
    eager: true,
  }),
);

/** Returns the image file of a path, or else the drawing of the first matching family. */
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

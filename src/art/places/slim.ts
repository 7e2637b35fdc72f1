import type { Picture } from '../picture';

const joins = ' stroke-linecap="round" stroke-linejoin="round"';

/** Shortens the markup: removes repeated gradients, and moves common line attributes to a group. */
export function slim(picture: Picture): Picture {
  const seen = new Set<string>();
  const svg = picture.svg
    .replace(/<defs><(?:linear|radial)Gradient id="([^"]+)".*?<\/defs>/g, (gradient, id: string) => {
      if (seen.has(id)) return '';
      seen.add(id);
      return gradient;
    })
    .replaceAll(' stop-opacity="1"', '')
    .replaceAll(joins, '')
    .replaceAll(' fill="none"', '')
    .replace(/(\.\d{3})\d+/g, '$1')
    .replaceAll(/\s+\/>/g, '/>');
  return { ...picture, svg: `<g fill="none"${joins}>${svg}</g>` };
}

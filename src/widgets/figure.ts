import { Skeleton, type SkeletonFiles } from '../engine/skeleton';
import { type Part, type Place, part } from './part';

const folder = '/data/skeleton/';
const urls = import.meta.glob<string>('/data/skeleton/**/*.{json,skel,atlas,png,webp}', {
  query: '?url',
  import: 'default',
  eager: true,
});

/** Finds the files of a skeleton: `data/skeleton/<name>.json` or `.skel`, with its atlas and pictures. */
function filesOf(name: string): SkeletonFiles | undefined {
  const path = folder + name;
  const bones = urls[`${path}.skel`] ?? urls[`${path}.json`];
  const atlas = urls[`${path}.atlas`];
  if (!bones || !atlas) return undefined;
  const beside = path.slice(0, path.lastIndexOf('/') + 1);
  const pictures = Object.entries(urls).map(([file, url]) => [file.replace(beside, ''), url]);
  return { bones, atlas, pictures: Object.fromEntries(pictures) };
}

/** A skeleton, or an empty node if it has no files. */
export const figure = (name: string, where: Place = {}): Part<Skeleton> =>
  part(() => {
    const skeleton = new Skeleton();
    const files = filesOf(name);
    if (files) void skeleton.show(files);
    return skeleton;
  }, where);

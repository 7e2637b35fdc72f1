import { createCanvas, Image } from '@napi-rs/canvas';
import { expect, test } from 'vitest';
import { svgOf } from '../kit';
import type { Picture } from '../picture';
import { families } from '.';

const draw = (path: string): Picture => {
  const family = families.find(({ paths }) => paths.test(path))!;
  return family.draw(path.match(family.paths)!);
};

/** Pixels of a downscaled picture. */
async function pixels(picture: Picture, size = 60): Promise<Uint8ClampedArray> {
  const image = new Image();
  image.src = Buffer.from(svgOf(picture));
  await image.decode();
  const pen = createCanvas(size, size).getContext('2d');
  pen.drawImage(image, 0, 0, size, size);
  return pen.getImageData(0, 0, size, size).data;
}

/** Share of pixels that aren't transparent. */
const covered = async (picture: Picture): Promise<number> =>
  (await pixels(picture)).filter((value, i) => i % 4 === 3 && value > 0).length / 3600;

test('draws every picture from small and plain markup, by its own family', async () => {
  for (const family of families)
    for (const path of family.samples) {
      expect(families.find(({ paths }) => paths.test(path))?.name, path).toBe(family.name);
      const picture = draw(path);
      expect(picture.svg, path).not.toMatch(/undefined|NaN|<filter/);
      expect(picture.svg.length, path).toBeLessThan(13_000);
      expect(await covered(picture), path).toBeGreaterThan(0.05);
    }
});

test('returns the same picture for a path, and different faces within a collection', async () => {
  const collections = [
    { folder: 'heroavatar', first: 900001, count: 58 },
    { folder: 'beauty/head', first: 910001, count: 37 },
    { folder: 'memberhead', first: 1001, count: 10 },
    { folder: 'memberhead', first: 2001, count: 10 },
    { folder: 'npc_head', first: 1, count: 30 },
    { folder: 'child/boy/avatar', first: 1, count: 10 },
    { folder: 'child/girl/avatar', first: 1, count: 10 },
  ];
  for (const { folder, first, count } of collections) {
    const paths = Array.from({ length: count }, (_, i) => `image/vamdo/${folder}/${first + i}`);
    expect(paths.map(draw)).toEqual(paths.map(draw));
    const faces = await Promise.all(paths.map((path) => pixels(draw(path), 24)));
    for (const [i, face] of faces.entries())
      for (const [k, other] of faces.slice(0, i).entries()) {
        const changed = face.filter((value, at) => Math.abs(value - other[at]!) > 24).length / face.length;
        expect(changed, `${paths[i]} and ${paths[k]}`).toBeGreaterThan(0.04);
      }
  }
});

test('draws the same person for all spellings of a path', () => {
  expect(draw('image/map/npc_body/2.png')).toEqual(draw('image/vamdo/npc_body/2'));
  expect(draw('image/vamdo/memberhead/head1-06')).toEqual(draw('image/vamdo/memberhead/1006'));
  expect(draw('image/vamdo/chapterani/3/attack.plist/2')).toEqual(draw('image/vamdo/chapterani/3_strike/2'));
});

import { createCanvas, Image } from '@napi-rs/canvas';
import { expect, test } from 'vitest';
import { svgOf } from '../kit';
import type { Picture } from '../picture';
import { families } from '.';

const draw = (path: string): Picture => {
  const family = families.find(({ paths }) => paths.test(path))!;
  return family.draw(path.match(family.paths)!);
};

/** The part of the picture that is covered, from a small copy. */
async function covered(picture: Picture): Promise<number> {
  const image = new Image();
  image.src = Buffer.from(svgOf(picture));
  await image.decode();
  const pen = createCanvas(60, 60).getContext('2d');
  pen.drawImage(image, 0, 0, 60, 60);
  return pen.getImageData(0, 0, 60, 60).data.filter((value, i) => i % 4 === 3 && value > 0).length / 3600;
}

test('every picture is drawn, from small and plain markup, by the family that shows it', async () => {
  for (const family of families)
    for (const path of family.samples) {
      expect(families.find(({ paths }) => paths.test(path))?.name, path).toBe(family.name);
      const picture = draw(path);
      expect(picture.svg, path).not.toMatch(/undefined|NaN|<filter/);
      expect(picture.svg.length, path).toBeLessThan(12_000);
      expect(await covered(picture), path).toBeGreaterThan(0.05);
    }
});

test('a path keeps its picture, and no two people of a collection share one', () => {
  const collections = [
    { folder: 'heroavatar', first: 900001, count: 58 },
    { folder: 'beauty/head', first: 910001, count: 37 },
    { folder: 'memberhead', first: 1001, count: 10 },
    { folder: 'npc_head', first: 1, count: 30 },
    { folder: 'child/boy', first: 1, count: 10 },
  ];
  for (const { folder, first, count } of collections) {
    const paths = Array.from({ length: count }, (_, i) => `image/vamdo/${folder}/${first + i}`);
    const pictures = paths.map((path) => draw(path).svg);
    expect(paths.map((path) => draw(path).svg)).toEqual(pictures);
    expect(new Set(pictures).size, folder).toBe(count);
  }
});

test('the same path with another spelling shows the same person', () => {
  expect(draw('image/map/npc_body/2.png')).toEqual(draw('image/vamdo/npc_body/2'));
  expect(draw('image/vamdo/memberhead/head1-06')).toEqual(draw('image/vamdo/memberhead/1006'));
  expect(draw('image/vamdo/chapterani/3/attack.plist/2')).toEqual(draw('image/vamdo/chapterani/3_strike/2'));
});

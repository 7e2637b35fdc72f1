/*
 * Checks the pictures of all families through their samples: that they show something, that their
 * slices fit and that their paths are unambiguous. The last test takes its paths from the game's
 * data tables instead.
 */
import { createCanvas, Image } from '@napi-rs/canvas';
import { expect, test } from 'vitest';
import halos from '../../../data/vamdocfg/cfg_hero_fetter.json';
import items from '../../../data/vamdocfg/cfg_item.json';
import { type RawTable, setTables } from '../../core/table';
import { svgOf } from '../kit';
import type { Picture } from '../picture';
import { families } from '.';

const pictures = families.flatMap((family) =>
  family.samples.map((path): [string, Picture] => [path, family.draw(path.match(family.paths)!)]),
);

async function inkOf(picture: Picture): Promise<number> {
  // Pixels have four bytes, the fourth being alpha, so this counts those that aren't fully
  // transparent.
  const { width, height } = picture;
  const image = new Image();
  image.src = Buffer.from(svgOf(picture));
  await image.decode();
  const pen = createCanvas(width, height).getContext('2d');
  pen.drawImage(image, 0, 0);
  return pen.getImageData(0, 0, width, height).data.filter((value, i) => i % 4 === 3 && value > 0).length;
}

test('draws every picture visibly, from small and plain markup', async () => {
  for (const [path, picture] of pictures) {
    // A missing value in a template would end up in the markup as one of these words.
    expect(picture.svg, path).not.toMatch(/undefined|NaN|<filter|mix-blend/);
    expect(picture.svg.length, path).toBeLessThan(8000);
    expect(await inkOf(picture), path).toBeGreaterThan(20);
  }
});

test('leaves a middle between the borders of nine-slice pictures, which contain the bleed', () => {
  for (const [path, { width, height, slice, bleed = 0 }] of pictures) {
    if (!slice) continue;
    const [left, top, right, bottom] = slice;
    // The slices already include the bleed. A panel has 88 + 88 = 176 of 240, which leaves 64 to
    // stretch.
    expect(left + right, path).toBeLessThan(width);
    expect(top + bottom, path).toBeLessThan(height);
    expect(Math.min(...slice), path).toBeGreaterThanOrEqual(bleed);
  }
});

test('draws every path by its own family', () => {
  // `find` returns the first match, so this also fails when an earlier family's pattern claims the
  // path.
  for (const family of families)
    for (const path of family.samples)
      expect(families.find(({ paths }) => paths.test(path))?.name, path).toBe(family.name);
});

test('draws all items and halos differently', () => {
  setTables({ cfg_item: items as RawTable });
  const icons = (table: object, column: string) => {
    const { TITLES, RECORDS } = table as RawTable;
    // Records can share an icon, which would otherwise count as a duplicate drawing.
    return [...new Set(RECORDS.map((row) => row[TITLES.indexOf(column)]))];
  };
  const paths = [
    ...icons(items, 'icon').map((icon) => `image/vamdo/items/${icon}`),
    ...icons(halos, 'icon').map((icon) => `image/vamdo/halo/${icon}`),
  ];
  const owners = new Map<string, string>();
  for (const path of paths) {
    const { paths, draw } = families.find(({ paths }) => paths.test(path))!;
    const { svg } = draw(path.match(paths)!);
    expect(owners.get(svg), path).toBeUndefined();
    owners.set(svg, path);
  }
  // Without this, empty tables would pass, since the loop would have nothing to compare.
  expect(owners.size).toBeGreaterThan(280);
});

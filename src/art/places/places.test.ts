import { createCanvas, Image } from '@napi-rs/canvas';
import { expect, test } from 'vitest';
import { svgOf } from '../kit';
import type { Picture } from '../picture';
import { families } from '.';
import { streetScene } from './beauties/street';
import { cityScene } from './city';
import { homeScene } from './home';

const draw = (path: string): Picture => {
  const family = families.find(({ paths }) => paths.test(path))!;
  return family.draw(path.match(family.paths)!);
};
const samples = families.flatMap((family) => family.samples.map((path) => [path, family.name] as const));

/** These show many different faces and need more markup. */
const crowded =
  /^(scene\/(clan\/(portrait|hall|lensFound)|feast\/gate)|image\/vamdo\/(bar\/yh_yhdt1?|activity\/map_bg\/zfl_jrhd))$/;

/** Reads the opacity at points without drawing the whole picture. */
async function opacitiesAt(picture: Picture, points: readonly (readonly [number, number])[]) {
  const found: number[] = [];
  for (const [x, y] of points) {
    const image = new Image();
    image.src = Buffer.from(
      svgOf({ ...picture, width: 1, height: 1 }).replace('viewBox="0 0 1 1"', `viewBox="${x} ${y} 1 1"`),
    );
    await image.decode();
    const pen = createCanvas(1, 1).getContext('2d');
    pen.drawImage(image, 0, 0);
    found.push(pen.getImageData(0, 0, 1, 1).data[3]!);
  }
  return found;
}

test('draws every path by its own family, always with the same small markup', () => {
  for (const [path, name] of samples) {
    expect(families.find(({ paths }) => paths.test(path))?.name, path).toBe(name);
    const { svg } = draw(path);
    expect(draw(path).svg, path).toBe(svg);
    expect(svg.length, path).toBeLessThan(crowded.test(path) ? 55_000 : 25_000);
    expect(svg, path).not.toMatch(/undefined|NaN|<filter|mix-blend/);
    for (const [, id] of svg.matchAll(/(?:url\(|href=")#([^)"]+)/g))
      expect(svg, path).toContain(`id="${id}"`);
  }
});

test('fills backgrounds up to their edges', async () => {
  const backgrounds =
    /^(scene\/(room|outdoor|login|loading|create|(home|street)\/sky)|image\/vamdo\/(chapter|find\/scene|manage|gongneng))/;
  for (const [path] of samples.filter(([path]) => backgrounds.test(path))) {
    const picture = draw(path);
    const right = picture.width - 1;
    const bottom = picture.height - 1;
    const points = [
      [0, 0],
      [right, 0],
      [0, bottom],
      [right, bottom],
      [0, bottom >> 1],
      [right, bottom >> 1],
    ] as const;
    expect(await opacitiesAt(picture, points), path).toEqual(points.map(() => 255));
  }
});

test('has all layers of wide scenes, which fill the screen even when scrolled to the end', () => {
  for (const scene of [homeScene, cityScene, streetScene])
    for (const layer of scene.layers) {
      const { width, height } = draw(layer.path);
      expect([width, height], layer.path).toEqual([layer.width, layer.height]);
      expect(width - (scene.width - 720) * layer.speed, layer.path).toBeGreaterThanOrEqual(719);
    }
});

test('places the buildings of a scene apart from each other and inside it', async () => {
  for (const scene of [homeScene, cityScene]) {
    const plates = Object.entries(scene.places).map(([name, { x, y, scale }]) => {
      const { width } = draw(`building/${name}`);
      expect(x - (width * scale) / 2, name).toBeGreaterThan(-10);
      expect(x + (width * scale) / 2, name).toBeLessThan(scene.width + 10);
      return { name, x, y };
    });
    for (const a of plates)
      for (const b of plates)
        if (a !== b)
          expect(Math.abs(a.x - b.x) > 130 || Math.abs(a.y - b.y) > 100, `${a.name}, ${b.name}`).toBe(true);
  }
});

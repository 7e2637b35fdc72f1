import { both, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { skin } from '../../things/skins/shapes';
import { floorboards, hall, terrace, tiles } from '../masonry';
import { at, branch, cloud, crane, glow, mist, mountains, sun, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;

/** The palace at sunrise, with free space in the foreground. */
function daybreak(): Picture {
  const rays = Array.from({ length: 9 }, (_, i) => `M${middle} 300L${-260 + i * 150} -80h70z`).join('');
  const ray = gradient({ color: '#FFF3D0', opacity: 0 }, { color: '#FFF3D0', opacity: 0.55 });
  const posts = Array.from({ length: 13 }, (_, i) => `M${i * 60} 408V374`).join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V420H0Z`, '#E58E5C', '#FDEBC0') +
      ray.defs +
      path(rays, ray.fill) +
      glow(middle, 290, 380, 250, '#FFF0B8', 0.95) +
      sun(middle, 236, 66, '#FFF6DC') +
      mountains(width, 420, 150, '#B08A92', 12, 0.6) +
      cloud(96, 190, 0.9, '#FFF1D6', 0.9) +
      cloud(640, 220, 0.8, '#FFF1D6', 0.9) +
      crane(176, 236, 1) +
      crane(232, 210, 0.7) +
      at(
        middle,
        404,
        0.72,
        terrace(460, 24, 90) +
          hall(
            24,
            [
              [360, 64, 9, 56],
              [220, 36, 5, 50],
            ],
            tiles.gold,
          ),
      ) +
      both(at(96, 402, 0.62, terrace(230, 12, 40) + hall(12, [[190, 50, 5, 46]], tiles.jade)), middle) +
      mist(80, 400, 260, 26, 0.8) +
      mist(600, 402, 260, 26, 0.8) +
      wash(`M0 404H${width}V${height}H0Z`, '#F1E6CB', '#C9B48A') +
      line(`${posts}M0 380H${width}M0 394H${width}`, '#FFF9EA', 7) +
      line(`M0 410H${width}`, '#B9A478', 3) +
      line(floorboards(middle, 412, 620, 84, 130, 5), '#B9A478', 2.4, 'opacity=".5"') +
      line(`M0 448H${width}M0 500H${width}`, '#B9A478', 2.4, 'opacity=".5"') +
      branch(-8, 128, 0.8),
  };
}

/** A lacquer stand, which can be stretched to any height. */
const stand = (): Picture =>
  skin({
    size: [112, 60],
    slice: [20, 22, 20, 20],
    svg:
      wash('M10 10H102V52H10Z', '#B5392E', '#6B1E1A') +
      rect(10, 10, 14, 42, '#FFFFFF', 'opacity=".14"') +
      rect(84, 10, 18, 42, '#2A0B0A', 'opacity=".25"') +
      rect(2, 0, 108, 14, '#7A231D', `rx="4" stroke="${gold.base}" stroke-width="2.4"`) +
      rect(4, 48, 104, 12, '#4E1513', `rx="3" stroke="${gold.base}" stroke-width="2"`),
  });

export const families: Family[] = [
  familyOf('daybreak', '', { 'scene/daybreak': daybreak, 'task/stand': stand }),
];

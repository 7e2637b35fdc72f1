import { both, circle, ellipse, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { lampPost, waterLantern } from '../bits';
import { paintedBeam, roof, tiles } from '../masonry';
import {
  at,
  blossom,
  branch,
  cloud,
  crane,
  farPagoda,
  glow,
  grove,
  mist,
  mountains,
  sun,
  wash,
} from '../nature';

const wall = { light: '#8E2F26', dark: '#5C1915', column: '#B5392E' };

/** `scene/gallery`: the beauties' house at sundown. Its windows are separate pictures. */
function gallery(): Picture {
  const [width, height] = [720, 1700];
  const eaves = 396;
  const front = gradient(wall.light, wall.dark);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${eaves}H0Z`, '#C96A78', '#FFD9A0') +
      glow(360, 250, 440, 260, '#FFF0C4', 0.9) +
      sun(590, 190, 50, '#F0654A') +
      cloud(120, 210, 1.3, '#FFDCC0', 0.85) +
      cloud(470, 160, 0.9, '#FFDCC0', 0.7) +
      mountains(width, 380, 170, '#9A6480', 6, 0.8) +
      farPagoda(96, 330, 1.5, '#7A4E70') +
      mist(360, 350, 420, 40, 0.6, '#FFE7C4') +
      crane(196, 176, 1.3) +
      crane(262, 208, 0.8) +
      front.defs +
      rect(0, eaves - 30, width, height - eaves + 30, front.fill) +
      at(360, 0, 1, roof(226, 214, 372, 160, tiles.jade)) +
      paintedBeam(eaves - 6, 34) +
      circle(360, 214, 18, gold.base) +
      circle(360, 214, 10, '#DE5A41') +
      wash(`M0 1330H${width}V${height}H0Z`, '#D9B48E', '#7E5648') +
      line(`M0 1332H${width}M0 1384H${width}M0 1446H${width}`, '#F3DDB8', 6) +
      ellipse(360, 1486, 250, 48, '#5C4A5E') +
      ellipse(360, 1482, 250, 46, '#7FA8A6') +
      ellipse(330, 1474, 170, 22, '#B9D2C4', 'opacity=".6"') +
      [210, 300, 410, 500].map((x, i) => at(x, 1478 + (i % 2) * 16, 1, waterLantern)).join('') +
      both(at(56, 1520, 1.9, lampPost), 360) +
      grove([
        [blossom, 20, 1400, 2],
        [blossom, 704, 1400, 2.1],
      ]) +
      at(-40, 40, 1.1, branch(0, 0)),
  };
}

const [width, height] = [240, 448];
const arch = `M22 ${height}V84Q22 22 ${width / 2} 22T${width - 22} 84V${height}Z`;

/** `scene/gallery/window`: a lit window of the house. */
function bay(): Picture {
  const lit = gradient('#FFF3CF', '#EFA768');
  const x = width / 2;
  return {
    width,
    height,
    svg:
      rect(0, 0, width, height, wall.light) +
      lit.defs +
      path(arch, lit.fill) +
      line(
        `M58 30V${height}M${x} 22V${height}M${width - 58} 30V${height}M22 96H${width - 22}M22 190H${width - 22}M22 284H${width - 22}`,
        '#D98E54',
        4,
        'opacity=".45"',
      ) +
      glow(x, 170, 110, 170, '#FFFFFF', 0.7) +
      both(
        path('M22 60Q40 30 84 24Q76 120 44 190Q34 230 36 300V448H22Z', '#3E826D') +
          line('M62 34Q58 120 32 176M24 214Q38 224 46 206', '#2B6350', 4),
        x,
      ) +
      line(arch, '#4A1310', 12) +
      line(arch, gold.base, 3) +
      both(rect(0, 0, 13, height, wall.column) + rect(0, 0, 4, height, '#DE6A52'), x) +
      rect(0, 0, width, 8, '#4A1310'),
  };
}

/** `scene/gallery/rail`: the railing in front of a window. */
function rail(): Picture {
  const posts = Array.from({ length: 7 }, (_, i) => `M${18 + i * 34} 14V66`).join('');
  const frets = Array.from({ length: 6 }, (_, i) => `M${26 + i * 34} 26h18v28h-18z`).join('');
  return {
    width,
    height: 84,
    svg:
      rect(0, 8, width, 64, '#4A1310', 'opacity=".55"') +
      line(frets, '#D9A441', 3) +
      line(posts, '#B5392E', 9) +
      rect(0, 0, width, 16, '#C94A38') +
      rect(0, 0, width, 4, '#F08A6C') +
      rect(0, 64, width, 20, '#2F5F54') +
      rect(0, 64, width, 3, gold.base) +
      rect(0, 81, width, 3, gold.base),
  };
}

export const families: Family[] = [
  familyOf('gallery', 'scene/', { gallery, 'gallery/window': bay, 'gallery/rail': rail }),
];

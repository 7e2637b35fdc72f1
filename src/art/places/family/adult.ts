import { both, circle, gold, gradient, group, line, path, rect } from '../../kit';
import { childFigure } from '../../people/children';
import { type Family, familyOf, type Picture } from '../../picture';
import { floorboards, lantern, paintedBeam } from '../masonry';
import {
  at,
  blossom,
  cloud,
  crane,
  drift,
  farPagoda,
  glow,
  mist,
  mountains,
  plant,
  rays,
  wash,
} from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
const sill = 1030;
const top = 250;
const sun = { x: middle, y: 560, r: 196 };

/** A door of the gate, open towards the viewer: the hinge at x 150, the near edge at x -30. */
function leaf(): string {
  const wood = gradient('#C8402F', '#7C1F1B');
  const studs = [0.17, 0.4, 0.63, 0.86].flatMap((across) =>
    [0, 1, 2, 3, 4, 5, 6].map((row) => {
      const x = 150 - 180 * across;
      const [from, to] = [top - 70 * across, sill + 130 * across];
      const y = from + ((to - from) * (row + 0.6)) / 7.2;
      const r = 8 + 5 * across;
      return (
        circle(x, y, r, gold.dark) +
        circle(x - 1, y - 2, r * 0.84, gold.base) +
        circle(x - 3, y - 4, r * 0.32, gold.light)
      );
    }),
  );
  return (
    wood.defs +
    path(`M150 ${top}L-30 ${top - 70}V${sill + 130}L150 ${sill}Z`, wood.fill) +
    path(`M150 ${top}L126 ${top - 10}V${sill + 18}L150 ${sill}Z`, '#FFE0A0', 'opacity=".5"') +
    line(`M148 ${top}V${sill}`, gold.light, 5) +
    studs.join('')
  );
}

/** The road to the capital, seen through the gate. */
function outside(): string {
  return (
    `<defs><clipPath id="gateway"><path d="M148 ${top}H572V${sill}H148Z"/></clipPath></defs><g clip-path="url(#gateway)">` +
    wash(`M140 ${top}H580V${sill}H140Z`, '#F3A45E', '#FFF0C8') +
    path(rays(sun.x, sun.y, 640, 14, 0.32), '#FFF3C8', 'opacity=".34"') +
    glow(sun.x, sun.y, 380, 380, '#FFF3C8', 0.9) +
    circle(sun.x, sun.y, sun.r, '#FFF8DF') +
    cloud(210, 420, 1, '#FFF6E0', 0.9) +
    cloud(528, 372, 0.9, '#FFF6E0', 0.9) +
    at(140, 0, 1, mountains(440, 850, 190, '#C98A66', 6, 0.8)) +
    farPagoda(212, 838, 2, '#9C5A48') +
    farPagoda(520, 838, 1.5, '#9C5A48') +
    at(140, 0, 1, mountains(440, 870, 80, '#8F8A5C', 3, 0.7)) +
    mist(360, 842, 240, 26, 0.9) +
    wash(`M140 850Q360 832 580 850V${sill}H140Z`, '#DFD79C', '#98A866') +
    path(`M352 842Q400 880 330 920T220 ${sill}H500Q480 940 390 900T366 842Z`, '#FBEBC4') +
    plant(blossom, 178, 962, 1.7) +
    plant(blossom, 546, 956, 1.9) +
    at(470, 470, 1, crane(0, 0, 1.7)) +
    '</g>'
  );
}

const brother = (x: number, y: number, scale: number, id: number, sex: 'boy' | 'girl'): string =>
  at(x, y, 1, group(`scale(${scale}) translate(-200 -545)`, childFigure(id, sex).svg));

/** The open gate of the house, for a child who has grown up. */
function gate(): Picture {
  const transom = Array.from({ length: 13 }, (_, i) => `M${i * 60} 6V126M${i * 60 + 18} 36h24v60h-24z`).join(
    '',
  );
  const beam = gradient({ color: '#FFF0BE', opacity: 0.9 }, { color: '#FFF0BE', opacity: 0 });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${sill}H0Z`, '#5A1714', '#8C2A22') +
      outside() +
      wash(`M0 ${sill}H${width}V${height}H0Z`, '#B07448', '#5A3424') +
      line(floorboards(middle, sill, height, 60, 190), '#4A2A1C', 3, 'opacity=".4"') +
      beam.defs +
      path(`M150 ${sill}H570L760 ${sill + 330}H-40Z`, beam.fill) +
      both(leaf(), middle) +
      rect(120, sill - 6, 480, 24, '#7A2A22') +
      rect(120, sill - 6, 480, 6, gold.light) +
      wash(`M0 0H${width}V${top - 74}H0Z`, '#7A2A22', '#5A1714') +
      wash(`M0 6H${width}V126H0Z`, '#7A3020', '#D98E4C') +
      line(transom, '#4A1310', 6) +
      paintedBeam(top - 74, 78) +
      both(
        glow(70, top + 86, 90, 100, '#FFC566', 0.7) +
          line(`M70 ${top + 4}V${top + 60}`, gold.base, 2.5) +
          lantern(70, top + 88, 3.2, true),
        middle,
      ) +
      glow(middle, sill + 46, 230, 46, '#FFF6D8', 0.9) +
      brother(92, sill + 104, 0.56, 6, 'girl') +
      brother(634, sill + 104, 0.56, 5, 'boy') +
      line(drift(11, 46, width, 1160, 0, 160), '#F7B8A6', 8),
  };
}

/** The exam certificate: silk between two rods, with a seal. */
function edict(): Picture {
  const [w, h] = [700, 330];
  const silk = gradient('#FFF9E8', '#F5E2B4');
  const rod =
    rect(4, 4, 30, h - 8, '#7A2A22', 'rx="9"') +
    rect(9, 10, 6, h - 20, '#F0A080', 'opacity=".5" rx="3"') +
    rect(0, 0, 38, 22, gold.base, 'rx="8"') +
    rect(0, h - 22, 38, 22, gold.base, 'rx="8"') +
    rect(4, 4, 30, 5, gold.light, 'rx="2.5"') +
    rect(4, h - 18, 30, 5, gold.light, 'rx="2.5"');
  return {
    width: w,
    height: h,
    svg:
      silk.defs +
      rect(24, 26, w - 48, h - 36, '#2A0B0A', 'opacity=".35"') +
      rect(24, 14, w - 48, h - 28, '#C98A2A') +
      rect(24, 26, w - 48, h - 52, silk.fill) +
      line(`M44 20H${w - 44}M44 ${h - 20}H${w - 44}`, gold.light, 5, 'stroke-dasharray="1 14"') +
      both(rod, w / 2),
  };
}

export const families: Family[] = [familyOf('coming of age', 'scene/adult/', { gate, edict })];

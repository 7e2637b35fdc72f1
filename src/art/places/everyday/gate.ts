import { both, circle, ellipse, fade, gold, gradient, group, line, path, rect, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { buildingPicture } from '../buildings';
import { floorboards, lantern } from '../masonry';
import { at, blossom, cloud, crane, glow, mist, mountains, pine, plant, rays, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
/** The opening of the gate. */
const open = { left: 126, right: 594, top: 400, foot: 1010 };

/** The landscape behind the gate. */
function yard(): Picture {
  const ray = gradient({ color: '#FFFDF0', opacity: 0.9 }, { color: '#FFFDF0', opacity: 0 }, 'out');
  return {
    width,
    height,
    svg:
      wash(`M0 300H${width}V940H0Z`, '#F7C87E', '#FFF4D2') +
      ray.defs +
      path(rays(middle, 700, 700, 16), ray.fill) +
      glow(middle, 690, 330, 330, '#FFFBE6', 0.95) +
      mountains(width, 900, 210, '#9DB7AE', 5, 0.6) +
      cloud(200, 560, 0.9) +
      cloud(540, 520, 0.8) +
      crane(232, 470, 0.9) +
      crane(282, 446, 0.6) +
      wash(`M0 880Q${middle} 850 ${width} 880V1040H0Z`, '#D9DDA6', '#A3B87C') +
      path(`M${middle - 52} 900H${middle + 52}L${middle + 190} 1030H${middle - 190}Z`, '#F6EBD0') +
      line(`M${middle - 76} 924H${middle + 76}M${middle - 108} 954H${middle + 108}`, '#D9C89E', 3) +
      both(
        plant(blossom, 176, 946, 1.5) + plant(pine, 124, 900, 1.3) + plant(blossom, 226, 908, 0.8),
        middle,
      ) +
      mist(200, 896, 150, 18, 0.7) +
      mist(560, 900, 150, 18, 0.7),
  };
}

const panel = (x: number, y: number, w: number, h: number, color: string) =>
  rect(x, y, w, h, color, `rx="6" stroke="${gold.base}" stroke-width="3"`);

/** The gate with its walls, beams and eaves, and the light on the ground in front. */
function front(): Picture {
  const { left, right, top, foot } = open;
  const wall = gradient('#A83A2C', '#6E1F1A');
  const beam = gradient('#3A7466', '#1F4A40');
  const light = gradient({ color: '#FFF0BC', opacity: 0.95 }, { color: '#FFD98A', opacity: 0 });
  const tiles = Array.from({ length: 19 }, (_, i) => i * 40);
  const joints = floorboards(middle, foot + 30, height, 80, 190, 5);
  const flowers = [160, 260, 460, 560].map(
    (x) => circle(x, 352, 15, '#C4392E') + circle(x, 352, 6, gold.light),
  );
  return {
    width,
    height,
    svg:
      wall.defs +
      path(`M0 280H${width}V${foot}H${right}V${top}H${left}V${foot}H0Z`, wall.fill) +
      // Pavement
      wash(`M0 ${foot}H${width}V${height}H0Z`, '#B98E62', '#5B3626') +
      line(
        `${joints}M0 ${foot + 90}H${width}M0 ${foot + 210}H${width}M0 ${foot + 370}H${width}`,
        '#4A2A1E',
        3,
        'opacity=".4"',
      ) +
      light.defs +
      path(`M${left} ${foot}H${right}L${right + 150} ${height}H${left - 150}Z`, light.fill) +
      rect(left - 20, foot - 4, right - left + 40, 34, '#7A231D') +
      rect(left - 20, foot - 4, right - left + 40, 6, '#FFE9B0') +
      line(`M${left - 20} ${foot + 28}H${right + 20}`, gold.base, 3) +
      // Posts and beams
      both(
        rect(left - 34, top - 60, 40, foot - top + 62, '#B5392E') +
          rect(left - 28, top - 60, 8, foot - top + 62, '#FFFFFF', 'opacity=".22"') +
          rect(left - 4, top, 10, foot - top, '#FFE9B0', 'opacity=".8"') +
          rect(left - 42, foot - 16, 54, 50, '#D9CBA9', 'rx="6"'),
        middle,
      ) +
      beam.defs +
      rect(0, 306, width, 92, beam.fill) +
      line(`M0 306H${width}M0 398H${width}`, gold.base, 4) +
      both(panel(18, 322, 90, 60, '#2F4F7A') + line('M36 352q14 -18 28 0t28 0', gold.light, 4), middle) +
      flowers.join('') +
      rect(left, 398, right - left, 12, '#2A0B0A', 'opacity=".3"') +
      // Brackets and eaves
      rect(0, 262, width, 44, '#4E1513') +
      tiles.map((x) => rect(x - 9, 262, 18, 46, '#7A231D') + rect(x - 15, 262, 30, 14, '#3E826D')).join('') +
      wash(`M0 0H${width}V246H0Z`, '#2C5F55', '#3F8474') +
      line(tiles.map((x) => `M${x - 20} 0V240`).join(''), '#1F4A40', 7, 'opacity=".7"') +
      line(tiles.map((x) => `M${x} 0V236`).join(''), '#7DB9A6', 4, 'opacity=".35"') +
      rect(0, 236, width, 28, '#1F4A40') +
      tiles
        .map(
          (x) =>
            circle(x, 250, 15, '#4F9A86', 'stroke="#1F4A40" stroke-width="4"') + circle(x, 250, 5, gold.base),
        )
        .join('') +
      both(line('M64 262V420', gold.base, 3) + lantern(64, 462, 3.6, true), middle),
  };
}

/** A door of the gate, open towards the viewer, with the hinge on the right. */
function leaf(): Picture {
  const [w, h] = [150, 760];
  // Perspective: the door gets taller towards the viewer.
  const point = (across: number, down: number) => {
    const lift = 64 * across;
    return `${round(w - across * w)} ${round(64 - lift + down * (h - 128 + 2 * lift))}`;
  };
  const wood = gradient('#8C2B22', '#D0462F', 'across');
  const edge = `M${point(0, 0)}L${point(1, 0)}L${point(1, 1)}L${point(0, 1)}Z`;
  const rows = [0.1, 0.2, 0.3, 0.4, 0.6, 0.7, 0.8, 0.9];
  const studs = rows.flatMap((down) =>
    [0.16, 0.38, 0.62, 0.86].map((across) => {
      const [x, y] = point(across, down).split(' ').map(Number) as [number, number];
      return (
        ellipse(x, y + 3, 7 + across * 3, 10 + across * 3, gold.dark) +
        ellipse(x, y, 7 + across * 3, 10 + across * 3, gold.base) +
        ellipse(x - 2, y - 4, 3, 4, gold.light)
      );
    }),
  );
  return {
    width: w,
    height: h,
    svg:
      wood.defs +
      path(edge, wood.fill, 'stroke="#3F0F0E" stroke-width="5" stroke-linejoin="round"') +
      line(
        `M${point(0.05, 0.03)}L${point(0.95, 0.03)}M${point(0.05, 0.97)}L${point(0.95, 0.97)}`,
        gold.base,
        6,
      ) +
      studs.join('') +
      at(
        w * 0.36,
        h * 0.5,
        1,
        ellipse(0, 0, 25, 32, gold.dark) +
          ellipse(-2, -2, 23, 30, gold.base) +
          circle(-9, -10, 4, '#3F0F0E') +
          circle(7, -10, 4, '#3F0F0E') +
          line('M-14 -20Q-8 -26 -4 -18M12 -20Q6 -26 2 -18', '#7A4A14', 4) +
          ellipse(0, 22, 17, 22, 'none', `stroke="${gold.dark}" stroke-width="9"`) +
          ellipse(0, 21, 17, 22, 'none', `stroke="${gold.light}" stroke-width="4"`),
      ) +
      fade(0.35, path(`M${point(0, 0)}L${point(0.12, 0)}L${point(0.12, 1)}L${point(0, 1)}Z`, '#FFE9B0')),
  };
}

/** Buildings behind the gate, by the number in the feature's picture name. */
const guide: Record<number, string> = {
  1: 'prison',
  2: 'beauty',
  3: 'child',
  4: 'marry',
  5: 'find',
  7: 'yamen',
  8: 'bar',
  9: 'clan',
  11: 'imperialAcademy',
  15: 'cabinet',
  17: 'school',
  18: 'palace',
  19: 'arena',
};

/** A building, scaled to fit into the gate. */
function near(name: string): Picture {
  const { width, height, svg } = buildingPicture(name);
  const scale = Math.min(460 / width, 470 / height);
  return { width: width * scale, height: height * scale, svg: group(`scale(${scale})`, svg) };
}

export const families: Family[] = [
  familyOf('gate', '', {
    'scene/gate/yard': yard,
    'scene/gate/front': front,
    // As a skin, it is mirrored in RTL layouts, so that each door stays at its hinge.
    'skin/gateLeaf': leaf,
  }),
  {
    name: 'behind the gate',
    paths: /^scene\/gate\/to\/(\w+)$/,
    draw: ([, name = '']) => near(name),
    samples: ['bar', 'school'].map((name) => `scene/gate/to/${name}`),
  },
  {
    name: 'feature unlocked',
    paths: /^image\/(?:zh|en|ar)\/featureunlock\/\w+\/\D*(\d+)$/,
    draw: ([, number]) => near(guide[Number(number)] ?? 'palace'),
    samples: Object.keys(guide).map((n) => `image/en/featureunlock/featureunlockdeclaration/play_guide_${n}`),
  },
];

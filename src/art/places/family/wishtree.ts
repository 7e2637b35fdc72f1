import { circle, ellipse, fade, gold, line, path, rect, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { skyLantern } from '../bits';
import { floorboards } from '../masonry';
import { at, dice, drift, farPagoda, glow, mist, mountains, wash } from '../nature';

const width = 720;
const height = 1100;
const terrace = 930;
const moon = { x: 206, y: 540, r: 176 };

/** A wooden wish tablet on a ribbon. */
const wish = (x: number, y: number, length: number, color = '#D8432F'): string =>
  at(
    x,
    y,
    1,
    line(`M0 0Q${length / 12} ${length / 2} 0 ${length}`, color, 5) +
      rect(-11, length, 22, 40, '#D9A35C', 'rx="4"') +
      rect(3, length, 8, 40, '#A8713A', 'rx="4" opacity=".7"') +
      line(`M-3 ${length + 10}V${length + 29}`, '#7A231D', 3) +
      line(`M0 ${length + 40}V${length + 64}`, color, 4),
  );

const blossoms = (spots: readonly (readonly [x: number, y: number, r: number])[], seed: number): string => {
  const roll = dice(seed);
  const shade = spots.map(([x, y, r]) => circle(x, y, r, '#D97F86')).join('');
  const base = spots.map(([x, y, r]) => circle(x - r * 0.1, y - r * 0.14, r * 0.9, '#F0A79B')).join('');
  const light = spots.map(([x, y, r]) => circle(x - r * 0.3, y - r * 0.36, r * 0.48, '#F9CFC0')).join('');
  const flowers = spots
    .flatMap(([x, y, r]) =>
      Array.from({ length: 4 }, () => {
        const turn = roll() * 6.28;
        const far = r * (0.4 + roll() * 0.5);
        return `M${round(x + Math.cos(turn) * far)} ${round(y + Math.sin(turn) * far)}h.1`;
      }),
    )
    .join('');
  return shade + base + light + line(flowers, '#FFF0E6', 9) + line(flowers, '#C4392E', 3);
};

const post = (x: number): string =>
  at(
    x,
    terrace,
    1,
    rect(-13, -96, 26, 96, '#E9DCC0') +
      rect(3, -96, 10, 96, '#B9A582') +
      path('M-15 -96H15Q16 -122 0 -128Q-16 -122 -15 -96Z', '#F4EBD5') +
      path('M4 -96H15Q16 -122 0 -128Q8 -116 4 -96Z', '#C9B78E'),
  );

const balustrade = (): string =>
  [60, 180, 300, 420, 540, 660]
    .map(
      (x) =>
        rect(x - 48, terrace - 64, 96, 50, '#CDBB95') +
        rect(x - 36, terrace - 54, 72, 30, '#A9946C', 'rx="14"'),
    )
    .join('') +
  rect(0, terrace - 78, width, 14, '#F4EBD5') +
  rect(0, terrace - 66, width, 5, '#A9946C') +
  rect(0, terrace - 16, width, 18, '#D9CBA9') +
  [0, 120, 240, 360, 480, 600, 720].map(post).join('');

/** The tree with wishes for a good match, at night. */
function wishTree(): Picture {
  const joints = floorboards(360, terrace, height, 130, 220, 3);
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V860H0Z`, '#5A3560', '#F7B98F') +
      glow(moon.x, moon.y, 460, 430, '#FFE3B0', 0.85) +
      circle(moon.x, moon.y, moon.r + 12, '#FFF3D0', 'opacity=".35"') +
      circle(moon.x, moon.y, moon.r, '#FFF5DA') +
      fade(
        0.5,
        circle(moon.x - 60, moon.y + 70, 26, '#F6DFAE') + circle(moon.x + 80, moon.y - 50, 34, '#F6DFAE'),
      ) +
      mountains(width, 880, 170, '#8A5A7C', 4, 0.8) +
      farPagoda(452, 800, 1.5, '#6B3F62') +
      mountains(width, 900, 90, '#5E3A5C', 12, 0.9) +
      mist(220, 850, 320, 34, 0.8, '#FFDDBE') +
      at(420, 640, 0.62, skyLantern) +
      at(60, 700, 0.7, skyLantern) +
      at(352, 742, 0.44, skyLantern) +
      at(30, 470, 0.5, skyLantern) +
      balustrade() +
      wash(`M0 ${terrace}H${width}V${height}H0Z`, '#D8C29A', '#9A7A58') +
      line(
        `${joints}M0 ${terrace + 52}H${width}M0 ${terrace + 118}H${width}`,
        '#7E6244',
        2.6,
        'opacity=".5"',
      ) +
      glow(moon.x, terrace + 96, 250, 60, '#FFF0C4', 0.7) +
      path(
        `M560 ${terrace + 60}Q600 ${terrace - 10} 596 800Q590 640 640 520Q660 440 600 360L640 330Q690 400 720 380V${terrace + 70}Q640 ${terrace + 50} 560 ${terrace + 60}Z`,
        '#5A3A30',
      ) +
      path(
        `M660 ${terrace + 56}Q690 760 676 600Q690 480 720 440V${terrace + 70}Z`,
        '#3E2621',
        'opacity=".7"',
      ) +
      line(
        'M624 370Q520 300 400 330T150 290M520 322Q440 260 330 262M640 460Q560 420 500 430',
        '#5A3A30',
        16,
      ) +
      wish(112, 300, 96) +
      wish(330, 320, 74, '#E0923C') +
      wish(268, 300, 44) +
      wish(400, 330, 120) +
      wish(520, 430, 200, '#E0923C') +
      blossoms(
        [
          [20, 130, 90],
          [130, 90, 100],
          [270, 70, 110],
          [420, 90, 110],
          [570, 100, 120],
          [690, 150, 110],
          [60, 236, 66],
          [170, 252, 62],
          [290, 230, 74],
          [410, 262, 70],
          [520, 270, 74],
          [640, 290, 84],
          [452, 336, 56],
          [560, 352, 74],
          [690, 372, 92],
          [12, 330, 62],
          [84, 344, 34],
          [488, 426, 34],
        ],
        3,
      ) +
      line(drift(9, 30, width, 640, 0, 430), '#F9CFC0', 7) +
      ellipse(moon.x, terrace + 118, 130, 20, '#3A1A20', 'opacity=".25"') +
      line(`M0 ${terrace}H${width}`, gold.base, 2, 'opacity=".5"'),
  };
}

export const families: Family[] = [familyOf('wish tree', 'scene/', { wishtree: wishTree })];

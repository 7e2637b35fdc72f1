import { both, circle, ellipse, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { onlooker } from '../crowd';
import { at, wash } from '../nature';

const width = 232;

const inkStone =
  ellipse(0, 2, 30, 7, '#2A0F0A', 'opacity=".4"') +
  path('M-28 -8H28L24 3H-24Z', '#2E2A30') +
  ellipse(0, -8, 28, 6, '#4A4650') +
  ellipse(4, -8, 16, 3.4, '#17141A');

const brushes =
  line('M-5 -22L-13 -56M3 -22L4 -62M8 -22L17 -52', '#C98A5A', 4) +
  line('M-13 -56l-2 -9M4 -62v-9M17 -52l3 -8', '#2A1D18', 5) +
  path('M-15 -28H15L12 3H-12Z', '#3E826D') +
  path('M5 -28H15L12 3H4Z', '#2B6350') +
  line('M-14 -22H14', gold.light, 2);

/** The desk of an opposing vizier. */
function desk(): Picture {
  const cloth = gradient('#C23A2B', '#7A1D1A');
  return {
    width,
    height: 150,
    svg:
      ellipse(width / 2, 142, 112, 8, '#1C0808', 'opacity=".5"') +
      cloth.defs +
      path('M14 62H218L212 140Q116 146 20 140Z', cloth.fill) +
      line('M52 70L48 138M86 70L84 140M146 70L148 140M180 70L184 138', '#4E1210', 3, 'opacity=".5"') +
      line('M20 128Q116 134 212 128', gold.base, 4) +
      line('M20 137Q116 143 212 137', gold.light, 7, 'stroke-dasharray="0.1 11"') +
      wash('M4 44H228L224 64H8Z', '#B5693F', '#6E3222') +
      line('M6 45H226', '#F0B080', 3) +
      rect(8, 63, 216, 4, '#2A0F0A', 'opacity=".5"') +
      at(46, 50, 0.9, inkStone) +
      at(192, 50, 0.8, brushes) +
      circle(width / 2, 99, 32, '#2A0B0A') +
      circle(width / 2, 97, 31, gold.base) +
      circle(width / 2, 97, 27, '#A92D23') +
      circle(width / 2, 95, 25, '#DE5A41') +
      both(
        line('M104 109L126 82', '#FFF3D6', 6) + line('M101 101L109 111M100 114L104 109', '#FFF3D6', 4),
        width / 2,
      ),
  };
}

/** The glow around a vizier who can be chosen. */
const called = (): Picture => ({
  width: 248,
  height: 350,
  svg:
    [26, 20, 14]
      .map((w, i) =>
        rect(
          16,
          16,
          216,
          318,
          'none',
          `rx="18" stroke="#FFE08A" stroke-width="${w}" opacity="${0.25 + i * 0.3}"`,
        ),
      )
      .join('') + rect(16, 16, 216, 318, 'none', 'rx="18" stroke="#FFF8DC" stroke-width="9"'),
});

/** Spectators, from behind. */
const crowd = (): Picture => ({
  width: 420,
  height: 490,
  svg:
    onlooker(92, 96, 0.72, '#35587C', 'knot') +
    onlooker(330, 92, 0.74, '#4A2A4A', 'wings') +
    onlooker(210, 134, 0.8, '#5A2420', 'knot'),
});

export const families: Family[] = [familyOf('bench of the yamen', 'scene/yamen/', { desk, called, crowd })];

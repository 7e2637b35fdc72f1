import { both, ellipse, fade, gold, gradient, ink, line, mirror, path, rect } from '../../kit';
import { man } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { building } from '../buildings';
import { standing } from '../crowd';
import { floorboards, lantern, paintedBeam } from '../masonry';
import { moods } from '../moods';
import { at, cloud, copy, define, glow, mist, mountains, sun, wash } from '../nature';
import { type Ware, ware } from './wares';

const width = 720;
const height = 1064;
const middle = width / 2;
/** Lower edge of the back wall. */
const wallFoot = 430;

/** Objects on both sides of the door, by kind of petition. */
const matters: Record<number, Ware> = { 1: 'silk', 2: 'grain', 3: 'shield', 4: 'flower' };

const courtyard =
  '<defs><clipPath id="door"><path d="M214 60H506V430H214Z"/></clipPath></defs><g clip-path="url(#door)">' +
  wash('M214 60H506V340H214Z', ...moods.morning.sky) +
  sun(352, 176, 30, moods.morning.light) +
  cloud(300, 226, 0.6) +
  at(200, 0, 1, mountains(330, 330, 130, moods.morning.far, 5, 0.8)) +
  mist(360, 300, 170, 26) +
  wash('M214 322H506V430H214Z', '#F4E9C8', '#E2D2A6') +
  building('home', middle, 356, 0.62) +
  '</g>';

const leaf = (x: number) =>
  rect(x, 76, 54, 354, '#7A2A22') +
  rect(x + 7, 86, 40, 210, '#F6CF8C') +
  line(
    `M${x + 20} 86v210M${x + 34} 86v210${[112, 138, 164, 190, 216, 242, 268].map((y) => `M${x + 7} ${y}h40`).join('')}`,
    '#7A2A22',
    3,
  ) +
  rect(x + 9, 308, 36, 108, '#5C1915', `stroke="${gold.dark}" stroke-width="2"`);

const guard = standing(
  man(52, { role: 'general', hat: 'helmet', hands: 'free', mood: 'stern', turn: 0 }),
  44,
  560,
  0.44,
);

/** The hall with its open doors, seen from the desk. */
function hall(): string {
  const boards = gradient('#7E4A32', '#3E1E16');
  const light = gradient({ color: '#FFEDBE', opacity: 0.75 }, { color: '#FFEDBE', opacity: 0.06 });
  const shade = gradient({ color: '#2A0B0A', opacity: 0.62 }, { color: '#2A0B0A', opacity: 0 }, 'across');
  const joints = floorboards(middle, wallFoot, 760, 62, 190);
  return (
    wash(`M0 0H${width}V${wallFoot}H0Z`, '#A8432F', '#7A2A22') +
    both(
      rect(112, 96, 62, 210, '#F9D48E') +
        line(
          'M133 96V306M153 96V306M112 131H174M112 166H174M112 201H174M112 236H174M112 271H174',
          '#7A2A22',
          4,
        ) +
        rect(112, 96, 62, 210, 'none', `stroke="${gold.dark}" stroke-width="4"`) +
        rect(112, 322, 62, 92, '#5C1915', `stroke="${gold.dark}" stroke-width="2"`),
      middle,
    ) +
    courtyard +
    leaf(188) +
    leaf(478) +
    rect(188, 60, 344, 20, '#4A1310') +
    line('M188 80H532', gold.base, 3) +
    boards.defs +
    rect(0, wallFoot, width, height - wallFoot, boards.fill) +
    line(joints, '#2E140E', 3, 'opacity=".5"') +
    light.defs +
    path(`M242 ${wallFoot}H478L640 760H80Z`, light.fill) +
    line(`M0 ${wallFoot}H214M506 ${wallFoot}H${width}`, '#3F0F0E', 12) +
    paintedBeam(0, 46) +
    both(
      rect(58, 0, 38, 566, '#B5392E') +
        rect(64, 0, 7, 566, '#FFFFFF', 'opacity=".22"') +
        rect(84, 0, 12, 566, '#2A0B0A', 'opacity=".28"') +
        rect(50, 552, 54, 22, '#CBBB98', 'rx="5"') +
        lantern(142, 86, 2.3, true),
      middle,
    ) +
    define('guard', guard) +
    copy('guard', 0, 0) +
    mirror(copy('guard', 0, 0), middle) +
    shade.defs +
    both(rect(0, 0, 190, height, shade.fill), middle) +
    glow(middle, 420, 330, 300, '#FFE9B0', 0.4)
  );
}

/** The desk in the foreground, with writing tools. */
const desk =
  wash(`M34 660H686L900 ${height}H-180Z`, '#8A5236', '#4A281B') +
  line(
    `M150 660L-30 ${height}M255 660L165 ${height}M${middle} 660V${height}M465 660L555 ${height}M570 660L750 ${height}`,
    '#3A1C12',
    3,
    'opacity=".35"',
  ) +
  line('M34 660H686', gold.light, 5) +
  fade(0.35, ellipse(90, 690, 50, 8, '#1C0808') + ellipse(630, 690, 50, 8, '#1C0808')) +
  at(
    84,
    690,
    1.15,
    line('M-10 -46L-18 -92M0 -46V-104M10 -46L20 -88', '#B98A4E', 5) +
      line('M-18 -92l-3 -12M0 -104v-12M20 -88l4 -11', ink, 6) +
      path('M-22 -52H22L17 0H-17Z', '#8FB4CC') +
      path('M6 -52H22L17 0H4Z', '#35587C', 'opacity=".45"') +
      line('M-20 -38H20M-18 -10H18', '#FFF8E6', 2.4),
  ) +
  at(
    636,
    690,
    1.15,
    [-15, -5, 5, 15]
      .map(
        (x, i) =>
          rect(x - 4, -96 + (i % 2) * 9, 8, 54, '#E9CB8C') + rect(x - 4, -96 + (i % 2) * 9, 8, 12, '#C4392E'),
      )
      .join('') +
      path('M-24 -54H24V0H-24Z', '#A9352C') +
      path('M8 -54H24V0H8Z', '#5C1915', 'opacity=".6"') +
      line('M-24 -46H24M-24 -8H24', gold.base, 3.4),
  );

/** `scene/court`: the hall with the desk. */
const court = (): Picture => ({ width, height, svg: hall() + desk });

/** `image/vamdo/affair/2`: the objects behind the petitioners. */
const petition = (kind: number): Picture => ({
  width,
  height: 724,
  svg: both(ware(matters[kind] ?? 'flower', 134, 520, 0.75), middle),
});

export const families: Family[] = [
  familyOf('court', 'scene/', { court }),
  {
    name: 'petition',
    paths: /^image\/vamdo\/affair\/\D*(\d+)\w*$/,
    draw: ([, kind]) => petition(Number(kind)),
    samples: Object.keys(matters).map((kind) => `image/vamdo/affair/${kind}`),
  },
];

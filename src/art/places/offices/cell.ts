import {
  circle,
  cream,
  ellipse,
  fade,
  flower,
  gold,
  gradient,
  group,
  ink,
  line,
  path,
  pick,
  rect,
} from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { draw } from '../../things/objects';
import { cat } from '../animals';
import { floorboards, lantern } from '../masonry';
import { moods } from '../moods';
import { at, cloud, crane, dice, glow, mountains, sun, wash } from '../nature';

const width = 720;
const height = 1040;
const floor = 770;

const stones = () => {
  const roll = dice(31);
  let out = '';
  for (let row = 0; row < 9; row++)
    for (let x = -40 + (row % 2) * 46; x < width; x += 92)
      out += rect(
        x + 3,
        226 + row * 62,
        86,
        56,
        pick(['#B79A7C', '#AD9074', '#C0A385', '#A88A70'], Math.floor(roll() * 9)),
        'rx="9"',
      );
  return rect(0, 220, width, floor - 220, '#8A6E58') + out;
};

/** The barred window. */
const window =
  '<defs><clipPath id="cell-window"><path d="M-84 96V-30Q-84 -104 0 -104Q84 -104 84 -30V96Z"/></clipPath></defs>' +
  path('M-98 108V-30Q-98 -118 0 -118Q98 -118 98 -30V108Z', '#E3CBA8') +
  '<g clip-path="url(#cell-window)">' +
  wash('M-90 -110H90V110H-90Z', ...moods.day.sky) +
  sun(36, -44, 22, '#FFF3C8') +
  at(-100, 0, 1, mountains(200, 100, 90, moods.day.far, 4, 0.8)) +
  cloud(-30, 10, 0.5) +
  crane(30, 16, 0.6) +
  '</g>' +
  line('M-48 -90V96M0 -104V96M48 -90V96', '#4A4048', 9) +
  line('M-51 -84V96M-3 -98V96M45 -84V96', '#8A808C', 2.4) +
  rect(-112, 96, 224, 20, '#F0DDBC', 'rx="5"') +
  at(
    -64,
    96,
    1,
    line('M0 -30Q-4 -50 -14 -62M0 -30Q2 -56 12 -72M0 -30V-56', '#4F7A4C', 4) +
      flower(-15, -64, 13, '#F2A59A', '#B5332E') +
      flower(13, -74, 14, '#F6C9BE', '#B5332E') +
      flower(1, -54, 10, '#F2A59A', '#B5332E') +
      path('M-18 -30H18L13 0H-13Z', '#C4673E') +
      rect(-21, -34, 42, 9, '#D98254', 'rx="3"'),
  ) +
  at(
    64,
    96,
    1,
    path('M-20 -10Q-18 -30 2 -30Q10 -44 22 -34L32 -30L22 -26Q20 -4 0 -2Q-14 0 -34 4Z', '#6E8FA6') +
      path('M-14 -12Q0 -24 12 -14Q4 -4 -10 -6Z', '#4A6A82') +
      circle(17, -31, 2.2, ink) +
      line('M0 -2V2M6 -3V2', '#D9772B', 2.6),
  );

const scrawl = (y: number, length: number, seed: number) => {
  const roll = dice(seed);
  let out = '';
  for (let x = 0; x < length; x += 24)
    out += `M${x} ${y - 6 + Math.round(roll() * 4)}h13M${x + 6} ${y - 12}v${14 + Math.round(roll() * 4)}M${x + 1} ${y + 6}l11 ${Math.round(roll() * 5)}`;
  return line(out, ink, 2.6);
};

/** A sheet with a writing exercise. */
const lesson =
  rect(-92, -4, 200, 236, '#5A3A26', 'opacity=".3" rx="4"') +
  rect(-100, -10, 200, 236, '#FBF3E0') +
  path('M60 -10H100V226H76Z', '#EADBB8', 'opacity=".7"') +
  rect(-110, -20, 220, 14, '#8A2A24', 'rx="6"') +
  rect(-110, 222, 220, 14, '#8A2A24', 'rx="6"') +
  line('M0 -20L0 -44', '#8A2A24', 3) +
  circle(0, -46, 5, gold.base) +
  at(
    -78,
    0,
    1,
    scrawl(24, 156, 3) +
      scrawl(56, 156, 3) +
      scrawl(88, 156, 3) +
      scrawl(120, 110, 3) +
      // Tortoise in a judge's hat
      path('M20 202Q22 166 58 164Q94 166 96 202Z', '#8FB08A') +
      line(
        'M20 202Q22 166 58 164Q94 166 96 202ZM38 200L46 176L70 176L78 200M46 176L40 168M70 176L76 168',
        ink,
        3,
      ) +
      line(
        'M96 196Q112 196 114 180Q116 168 126 170Q138 174 132 188Q126 200 100 204M32 202V212M84 202V212M20 198L10 204',
        ink,
        3,
      ) +
      path('M112 168Q112 154 124 154Q138 154 138 168Z', ink) +
      line('M102 164H114M136 164H148', ink, 4) +
      circle(127, 178, 2.2, ink),
  );

const bed =
  rect(-30, -64, 230, 16, '#7A4A30', 'rx="4"') +
  line('M-10 -48V6M186 -48V6', '#5A3422', 14) +
  path('M-30 -64Q-30 -92 0 -92H200V-58Q160 -40 120 -50T40 -46T-30 -52Z', '#5F8FA3') +
  [
    ['#E0A33E', 18],
    ['#C4673E', 74],
    ['#EADBB8', 130],
  ]
    .map(([color, x]) =>
      rect(
        Number(x),
        -86,
        34,
        28,
        String(color),
        `rx="3" stroke="${cream}" stroke-width="2" stroke-dasharray="5 5"`,
      ),
    )
    .join('');

const sock = (x: number, y: number, color: string) =>
  at(
    x,
    y,
    1,
    path('M-9 0H9V30Q10 38 22 40Q26 52 12 52H-2Q-10 50 -9 36Z', color) +
      line('M-9 8H9', cream, 4) +
      rect(-3, -7, 6, 13, '#B98A4E', 'rx="2"'),
  );

/** The prisoner next door, who looks through a hole in the wall. */
const neighbour =
  rect(-44, -28, 88, 56, '#2E2226', 'rx="8"') +
  path('M-30 28Q-32 -14 0 -16Q32 -14 30 28Z', '#DFAF86') +
  path('M-30 2Q-30 -22 0 -22Q30 -22 30 2Q16 -10 0 -8Q-16 -10 -30 2Z', '#35261F') +
  line('M-18 8Q-12 1 -6 8M6 8Q12 1 18 8', ink, 3.4) +
  path('M-13 15Q0 19 13 15Q10 27 0 27Q-10 27 -13 15Z', '#FFFBF0', `stroke="${ink}" stroke-width="2"`);

const desk =
  line('M-84 -48V0M84 -48V0', '#5A3422', 12) +
  rect(-104, -60, 208, 16, '#8A5236', 'rx="4"') +
  rect(-104, -60, 208, 4, '#FFFFFF', 'opacity=".2"') +
  rect(-86, -74, 72, 14, '#35587C', 'rx="2"') +
  rect(-80, -87, 66, 13, '#A9352C', 'rx="2"') +
  rect(-84, -100, 64, 13, '#3E826D', 'rx="2"') +
  at(52, -60, 1, group('scale(.74) translate(-48 -84)', draw('tea')));

/** `scene/cell`: the prison cell. */
function cell(): Picture {
  const boards = gradient('#A87650', '#6A4430');
  const beam = gradient({ color: '#FFF3C8', opacity: 0.6 }, { color: '#FFF3C8', opacity: 0 });
  const wood = gradient('#5E3524', '#3A1E16');
  const joints = floorboards(360, floor, height, 96, 180);
  return {
    width,
    height,
    svg:
      stones() +
      glow(150, 420, 330, 330, '#FFF0C0', 0.55) +
      at(128, 424, 1, window) +
      at(588, 430, 0.96, lesson) +
      at(222, 646, 0.8, neighbour) +
      line('M42 636v34M54 636v34M66 636v34M78 636v34M34 664L88 642M108 636v34M120 636v34', '#6A4E3C', 5) +
      boards.defs +
      rect(0, floor, width, height - floor, boards.fill) +
      line(joints, '#4A2A1C', 3, 'opacity=".5"') +
      rect(0, floor - 14, width, 16, '#5A3A2A') +
      beam.defs +
      path('M44 330H212L560 960H170Z', beam.fill) +
      at(8, 862, 1, bed) +
      at(128, 784, 0.86, cat.sleeps + line('M-86 -62h12l-12 14h12M-108 -92h16l-16 18h16', cream, 4)) +
      at(596, 872, 1, desk) +
      ellipse(360, 944, 196, 40, '#4A2A1C', 'opacity=".35"') +
      ellipse(360, 936, 196, 40, '#A9352C') +
      ellipse(360, 936, 176, 33, 'none', `stroke="${gold.base}" stroke-width="3"`) +
      line('M226 232Q420 262 720 236', '#E3CBA8', 4) +
      sock(262, 240, '#C4473A') +
      sock(300, 244, '#C4473A') +
      sock(676, 244, '#3E826D') +
      lantern(664, 708, 2, true) +
      wood.defs +
      rect(0, 100, width, 126, wood.fill) +
      line('M0 226H720', gold.base, 3) +
      rect(0, 228, width, 12, '#2A120C', 'opacity=".35"') +
      fade(
        0.9,
        line('M8 240V1040M712 240V1040', '#3A3038', 14) + line('M4 240V1040M708 240V1040', '#7A707C', 3),
      ),
  };
}

/** `scene/cell/fan`: a large paper fan. */
const fan = (): Picture => {
  const leaves = Array.from({ length: 9 }, (_, i) => {
    const from = -60 + i * 13.4;
    return path(
      'M0 0L-12 -97L0 -103L12 -97Z',
      i % 2 ? '#E9D8B0' : '#FFFBF0',
      `transform="rotate(${from + 6.7})"`,
    );
  });
  const disc = gradient('#E8654A', '#A92D23');
  return {
    width: 184,
    height: 184,
    svg:
      circle(92, 96, 88, '#2A0B0A') +
      circle(92, 92, 88, gold.base) +
      disc.defs +
      circle(92, 92, 80, disc.fill) +
      path('M14 84A80 80 0 0 1 170 84A92 92 0 0 0 14 84Z', '#FFFFFF', 'opacity=".22"') +
      at(
        88,
        128,
        0.8,
        group(
          'rotate(8)',
          leaves.join('') +
            line('M0 0V26', '#6B3A26', 12) +
            circle(0, 0, 9, gold.base) +
            line('M0 26q-8 10 0 18', '#3E826D', 4),
        ),
      ) +
      line('M30 126Q38 142 50 152M154 126Q146 142 134 152', '#F9C9A0', 5),
  };
};

/** `scene/cell/puff`: the puff of air from a slap with the fan. */
const puff = (): Picture => ({
  width: 260,
  height: 220,
  svg:
    fade(
      0.9,
      ellipse(90, 120, 56, 44, cream) + ellipse(150, 96, 64, 52, cream) + ellipse(184, 138, 46, 36, cream),
    ) +
    path(
      'M130 30L146 78L196 62L164 102L206 134L154 134L146 186L120 144L70 164L92 118L52 84L106 84Z',
      '#F6C95A',
      `stroke="${gold.dark}" stroke-width="5" stroke-linejoin="round"`,
    ) +
    path(
      'M130 66L140 94L168 88L150 110L172 128L144 128L138 154L124 132L98 140L110 116L90 98L118 98Z',
      '#FFFBF0',
    ),
});

export const families: Family[] = [familyOf('cell', 'scene/', { cell, 'cell/fan': fan, 'cell/puff': puff })];

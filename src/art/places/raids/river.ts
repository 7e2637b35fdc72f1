import { both, circle, ellipse, fade, gold, group, line, path, rect } from '../../kit';
import { soldier } from '../../people/soldiers';
import { type Family, familyOf, type Picture } from '../../picture';
import {
  at,
  blossom,
  cloud,
  copy,
  define,
  farPagoda,
  glow,
  grove,
  mist,
  mountains,
  wash,
  willow,
} from '../nature';
import { tall } from '../outdoor';
import { bao } from './dinner';

const { width, height } = tall;

interface Hour {
  sky: readonly [string, string];
  light: string;
  far: string;
  near: string;
  river: readonly [string, string];
  shine: string;
  mist: string;
}

/** Colors of the river by time of day. */
const hours = {
  noon: {
    sky: ['#7FBFC2', '#FBEBC4'],
    light: '#FFF3C8',
    far: '#8FB6B2',
    near: '#4F857E',
    river: ['#A9D6CB', '#3F8A8C'],
    shine: '#F4FBE8',
    mist: '#FFF8E2',
  },
  evening: {
    sky: ['#3E2B52', '#F2A06A'],
    light: '#FFCF86',
    far: '#8A5A72',
    near: '#4E3654',
    river: ['#D98A6C', '#3A2C50'],
    shine: '#FFD9A0',
    mist: '#FFCFA0',
  },
} satisfies Record<string, Hour>;

const shore = 640;
const waves = (from: number, to: number, color: string) =>
  line(
    Array.from({ length: 44 }, (_, i) => {
      const y = from + ((i * 61) % (to - from));
      const reach = 14 + ((y - from) / (to - from)) * 34;
      return `M${(i * 173) % width} ${y}q${reach / 2} ${i % 2 ? 7 : -7} ${reach} 0`;
    }).join(''),
    color,
    3,
    'opacity=".65"',
  );

/** The river in front of the capital. */
const water = ({ sky, light, far, near, river, shine, mist: haze }: Hour) =>
  wash(`M0 0H${width}V${shore + 20}H0Z`, ...sky) +
  glow(360, 470, 560, 380, light, 0.95) +
  circle(360, 440, 210, light, 'opacity=".35"') +
  cloud(96, 400, 1.1, haze, 0.75) +
  cloud(640, 350, 1, haze, 0.7) +
  mountains(width, shore + 16, 250, far, 8, 0.75) +
  farPagoda(622, 560, 1.1, near) +
  mountains(width, shore + 26, 130, near, 3, 0.8) +
  mist(200, shore - 10, 420, 30, 0.8, haze) +
  wash(`M0 ${shore}H${width}V1180H0Z`, ...river) +
  glow(360, shore + 90, 300, 150, shine, 0.75) +
  waves(shore + 20, 1120, shine);

/** Bamboo steamers with dumplings, with their base at y 0. */
const basket = (layers: number) =>
  Array.from({ length: layers }, (_, i) =>
    at(
      0,
      -i * 22,
      1,
      rect(-44, -22, 88, 22, i % 2 ? '#D9A85E' : '#C99548', 'rx="4"') +
        line('M-42 -11H42', '#94693A', 2) +
        line('M-43 -21H43', '#F0D08E', 3),
    ),
  ).join('') +
  at(
    0,
    -layers * 22,
    1,
    both(
      circle(-25, -4, 15, '#FFF6E4') +
        circle(-3, -9, 16, '#FFFBF0') +
        line('M-29 -12q4 5 8 0M-8 -18q6 6 12 0', '#D9C4A0', 2.4),
      0,
    ),
  );

const steam = (x: number, y: number) =>
  fade(0.6, line(`M${x} ${y}q-16 -22 0 -44t0 -44M${x + 22} ${y + 4}q-14 -18 0 -36t0 -34`, '#FFFDF4', 7));

const quay =
  wash(`M0 1092H${width}V${height}H0Z`, '#E3CFA6', '#8A6248') +
  rect(0, 1078, width, 16, '#F4E7C8') +
  line(`M0 1094H${width}`, '#7A5640', 4) +
  line(
    'M0 1180H720M0 1268H720M0 1370H720M120 1094L60 1180M290 1094L262 1180M470 1094L490 1180M620 1094L672 1180M180 1180L140 1268M360 1180V1268M560 1180L590 1268',
    '#94704E',
    2.5,
    'opacity=".5"',
  );

const table =
  ellipse(360, 1194, 372, 22, '#5A3A26', 'opacity=".3"') +
  rect(30, 1120, 660, 26, '#B8392C', 'rx="5"') +
  path(
    'M30 1138H690V1178Q660 1196 630 1178T570 1178T510 1178T450 1178T390 1178T330 1178T270 1178T210 1178T150 1178T90 1178T30 1178Z',
    '#9C2B24',
  ) +
  line('M30 1140H690', gold.light, 3.5) +
  define('baskets', basket(3)) +
  define('basket', basket(1)) +
  copy('baskets', 96, 1122) +
  copy('basket', 196, 1122) +
  copy('basket', 524, 1122) +
  copy('baskets', 624, 1122) +
  steam(84, 1030) +
  steam(184, 1074) +
  steam(514, 1074) +
  steam(612, 1030);

const ladle = (x: number, y: number, turn: number, scale: number, color: string) =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${scale})`,
    line('M0 10V96', color, 11) +
      ellipse(0, -14, 27, 34, color) +
      ellipse(0, -14, 15, 21, '#FFF3D6', 'opacity=".35"'),
  );

const bowl = (color: string) => path('M-40 -14H40Q36 26 14 30V36H-14V30Q-36 26 -40 -14Z', color);

const arms: Record<string, (color: string) => string> = {
  ladles: (color) =>
    ladle(-30, -40, -38, 1, color) +
    line('M46 -62L-34 44M62 -50L-22 52', color, 7) +
    at(0, 52, 1, bowl(color)),
  plate: (color) => circle(0, 0, 62, 'none', `stroke="${color}" stroke-width="3" opacity=".5"`),
  bowl: (color) => at(0, 0, 1.3, bowl(color)),
  net: (color) =>
    line('M-40 -40L40 40M0 -52L46 -4M-46 4L0 52M40 -40L-40 40M0 -52L-46 -4M46 4L0 52', color, 8),
};

/** A sail with bamboo battens, with its lower edge at y 0. */
function sail(w: number, h: number, light: string, dark: string, sign: string): string {
  const half = w / 2;
  const edge = `M${-half} 0Q${-half - 26} ${-h / 2} ${-half * 0.72} ${-h}H${half * 0.72}Q${half + 26} ${-h / 2} ${half} 0Q0 22 ${-half} 0Z`;
  const battens = [0.17, 0.34, 0.51, 0.68, 0.85].map((q) => {
    const side = half * (1.06 - 0.28 * q);
    return `M${-side} ${-h * q}Q0 ${-h * q + 16} ${side} ${-h * q}`;
  });
  return (
    wash(edge, light, dark) +
    path(
      `M${half * 0.2} ${-h}H${half * 0.72}Q${half + 26} ${-h / 2} ${half} 0Q${half * 0.7} 12 ${half * 0.35} 14Z`,
      dark,
      'opacity=".4"',
    ) +
    line(battens.join(''), '#5A2A20', 4, 'opacity=".55"') +
    line(`M${-half * 0.76} ${-h}H${half * 0.76}M${-half} 0Q0 22 ${half} 0`, '#5A3422', 9) +
    at(
      0,
      -h * 0.66,
      w / 300,
      circle(0, 0, 92, '#FFF3D6') +
        circle(0, 0, 80, 'none', `stroke="${dark}" stroke-width="4"`) +
        arms[sign]!(dark),
    )
  );
}

const pennant = (x: number, y: number, color: string) =>
  line(`M${x} ${y}V${y - 50}`, '#5A3422', 6) +
  path(`M${x} ${y - 50}Q${x + 34} ${y - 60} ${x + 74} ${y - 38}Q${x + 36} ${y - 34} ${x} ${y - 22}Z`, color);

/** The bow of a junk from the front. The water line is at y 0, the rail at y -170. */
const bow =
  ellipse(0, 6, 220, 24, '#1F4A52', 'opacity=".45"') +
  wash('M-236 -176Q-206 -40 -120 4H120Q206 -40 236 -176Q0 -140 -236 -176Z', '#B4683E', '#6A3524') +
  path('M60 -160Q150 -164 236 -176Q206 -40 120 4H40Z', '#4E241C', 'opacity=".35"') +
  line(
    'M-222 -130Q0 -96 222 -130M-202 -84Q0 -50 202 -84M-166 -36Q0 -10 166 -36',
    '#4E241C',
    3,
    'opacity=".5"',
  ) +
  both(
    ellipse(-112, -104, 40, 32, '#FFF8E6') +
      circle(-102, -100, 18, '#2A1D18') +
      circle(-96, -107, 6, '#FFFFFF') +
      line('M-160 -128Q-116 -156 -72 -124', '#2A1D18', 8),
    0,
  ) +
  path('M-74 -66Q0 -46 74 -66Q64 -10 0 -8Q-64 -10 -74 -66Z', '#8C1F1A') +
  path(
    'M-74 -66Q0 -46 74 -66L66 -46L50 -58L36 -38L18 -54L0 -34L-18 -54L-36 -38L-50 -58L-66 -46Z',
    '#FFF8E6',
  ) +
  path('M-28 -12Q0 -34 28 -12Q0 -4 -28 -12Z', '#E88A72') +
  line('M-240 -178Q0 -142 240 -178', '#E3B65A', 13) +
  line('M-240 -178Q0 -142 240 -178', '#F9E3A4', 4) +
  both(circle(-240, -180, 13, gold.base), 0) +
  fade(0.85, line('M-150 10q20 -10 40 0t40 0t40 0t40 0t40 0t40 0t40 0', '#F4FBE8', 6));

const escort = (sign: string, light: string, dark: string) =>
  line('M0 -90V-330', '#5A3422', 9) +
  at(0, -110, 1, sail(170, 210, light, dark, sign)) +
  pennant(0, -322, '#C4392E') +
  at(0, 0, 0.52, bow);

const fleet = (): Picture => ({
  width,
  height: 860,
  svg:
    at(96, 560, 0.62, escort('net', '#7FA38E', '#3F6A5E')) +
    at(636, 540, 0.56, escort('bowl', '#E0B060', '#A5702E')) +
    at(150, 690, 0.9, escort('bowl', '#E0B060', '#A5702E')) +
    at(584, 700, 0.94, escort('net', '#7FA38E', '#3F6A5E')) +
    line('M360 700V90', '#5A3422', 15) +
    pennant(360, 84, '#E4573F') +
    at(360, 560, 1, sail(372, 470, '#E2614A', '#96261F', 'ladles')),
});

/** The admiral of the fleet, behind the rail of his junk. */
const admiral = (): Picture => ({
  width: 520,
  height: 620,
  svg:
    `<defs><clipPath id="broadRail"><path d="M0 0H520V422Q260 460 0 422Z"/></clipPath></defs><g clip-path="url(#broadRail)">${at(264, 556, 0.6, bao)}</g>` +
    at(260, 596, 1, bow),
});

/** A junk from close up. */
const deck = (): Picture => ({
  width,
  height,
  svg:
    water(hours.noon) +
    at(70, 800, 0.62, escort('bowl', '#E0B060', '#A5702E')) +
    at(664, 780, 0.58, escort('net', '#7FA38E', '#3F6A5E')) +
    line('M372 900V60', '#5A3422', 18) +
    pennant(372, 130, '#E4573F') +
    at(372, 872, 1.12, sail(430, 590, '#E2614A', '#96261F', 'plate')),
});

const prow = (): Picture => ({ width: 660, height: 300, svg: at(330, 256, 1.32, bow) });

const post = (x: number, y: number) =>
  at(
    x,
    y,
    1,
    ellipse(0, 0, 36, 9, '#3E2A20', 'opacity=".35"') +
      rect(-20, -74, 40, 74, '#8C5A3C', 'rx="5"') +
      rect(4, -74, 16, 74, '#5A3626', 'rx="5"') +
      ellipse(0, -74, 24, 9, '#C99A62') +
      line('M-24 -46Q0 -34 24 -46M-24 -36Q0 -24 24 -36M-24 -26Q0 -14 24 -26', '#F0DDB0', 7),
  );

/** The edge of the quay, with posts for the junk. */
const pier = (): Picture => ({
  width,
  height: 700,
  svg:
    wash(`M0 30H${width}V700H0Z`, '#E3CFA6', '#7A5440') +
    rect(0, 18, width, 16, '#F8EED2') +
    line(`M0 36H${width}`, '#7A5640', 4) +
    line(
      'M0 100H720M0 180H720M0 280H720M120 36L70 100M290 36L270 100M470 36L490 100M620 36L668 100M180 100L140 180M360 100V180M560 100L590 180',
      '#94704E',
      2.5,
      'opacity=".5"',
    ) +
    post(330, 66) +
    post(440, 66),
});

/** A war drum with crossed swords. */
const drum = (): Picture => ({
  width: 260,
  height: 260,
  svg:
    glow(130, 130, 130, 130, '#FFDf8C', 0.95) +
    circle(130, 136, 104, '#3A0E0C') +
    circle(130, 130, 104, '#8C1F1A') +
    circle(130, 130, 104, 'none', `stroke="${gold.base}" stroke-width="5"`) +
    Array.from({ length: 20 }, (_, i) =>
      circle(130 + Math.cos(i * 0.314) * 92, 130 + Math.sin(i * 0.314) * 92, 5.4, gold.light),
    ).join('') +
    circle(130, 130, 80, '#FFF1CF') +
    path('M130 50A80 80 0 0 1 130 210A98 98 0 0 0 130 50Z', '#E8CC94') +
    circle(130, 130, 66, 'none', 'stroke="#D9A441" stroke-width="3"') +
    [45, -45]
      .map((turn) =>
        group(
          `translate(130 130) rotate(${turn})`,
          path('M-6 -62L0 -76L6 -62V28H-6Z', '#E4EEF0') +
            path('M0 -76L6 -62V28H0Z', '#9FB4BC') +
            rect(-20, 26, 40, 9, gold.dark, 'rx="4"') +
            rect(-6, 35, 12, 26, '#8C1F1A', 'rx="3"') +
            circle(0, 64, 7, gold.dark),
        ),
      )
      .join(''),
});

const calm = (hour: Hour): Picture => ({
  width,
  height,
  svg: water(hour) + rect(0, 1078, width, height - 1078, '#8A6248'),
});

const guard = (x: number, way: number) =>
  group(`translate(${x - way * 96} 958) scale(${way * 1.6} 1.6)`, soldier(10, 'stand', 0).svg);

/** The quay in front of the fleet, with guards. */
const landing = (): Picture => ({
  width,
  height: 620,
  svg: group(
    'translate(0 -940)',
    quay +
      grove([
        [willow, 12, 1112, 2],
        [blossom, 712, 1112, 1.7],
      ]) +
      [150, 270].map((x) => guard(x, 1) + guard(720 - x, -1)).join('') +
      table,
  ),
});

const sunSign = (): Picture => ({
  width: 60,
  height: 60,
  svg:
    Array.from({ length: 8 }, (_, i) =>
      group(`rotate(${i * 45} 30 30)`, path('M25 10L30 0L35 10Z', gold.base)),
    ).join('') +
    circle(30, 30, 21, '#3F0F0E') +
    circle(30, 30, 18, '#F6A33C') +
    path('M30 12A18 18 0 0 1 30 48A22 22 0 0 0 30 12Z', '#DE6A2A'),
});

const moonSign = (): Picture => ({
  width: 60,
  height: 60,
  svg:
    circle(30, 30, 25, gold.base) +
    circle(30, 30, 22, '#2B3A5E') +
    path('M34 11A19 19 0 1 0 49 36A17 17 0 0 1 34 11Z', '#FBEBC0') +
    circle(42, 24, 2.4, '#FBEBC0'),
});

export const families: Family[] = [
  familyOf('raid', 'scene/raid/', {
    fleet,
    admiral,
    deck,
    prow,
    pier,
    drum,
    quay: landing,
    sun: sunSign,
    moon: moonSign,
  }),
  {
    name: 'river before a raid',
    paths: /^image\/vamdo\/dungeon\/map_bg\/(\w+)$/,
    draw: ([, name]) => calm(name === 'jrzc' ? hours.evening : hours.noon),
    samples: ['bg107', 'jrzc'].map((name) => `image/vamdo/dungeon/map_bg/${name}`),
  },
];

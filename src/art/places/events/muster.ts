import { circle, ellipse, fade, gold, gradient, line, path, rect } from '../../kit';
import { bust } from '../../people/figure';
import { man, robes } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { skin } from '../../things/skins/shapes';
import { building } from '../buildings';
import { at, cloud, copy, crane, define, glow, mist, mountains, wash } from '../nature';

const width = 720;
const middle = width / 2;
/** Front edge of the table, below which the list of days is shown. */
const edge = 300;

const clerk = bust(
  man(31, {
    role: 'official',
    hat: 'gauze',
    age: 'mature',
    beard: 'moustache',
    mood: 'smile',
    turn: 1,
    cloth: robes[1]!,
  }),
).svg;

const rooster =
  path('M-60 -20Q-112 -60 -96 -122Q-70 -104 -58 -76Q-66 -116 -44 -134Q-30 -96 -30 -64Z', '#2C6450') +
  path('M-58 -40Q-96 -70 -88 -100Q-62 -84 -44 -60Z', '#E0A33E') +
  wash(
    'M-62 -22Q-58 -74 -6 -72Q14 -84 18 -122Q24 -150 48 -146Q70 -140 62 -108Q60 -40 30 -10Q-30 22 -62 -22Z',
    '#F6C96A',
    '#C4622E',
  ) +
  path('M-46 -30Q-36 -62 0 -56Q14 -30 -12 -14Q-36 -10 -46 -30Z', '#8A2A24') +
  path('M24 -140Q14 -162 30 -162Q30 -178 44 -166Q58 -180 60 -160Q74 -160 62 -140Z', '#D8432F') +
  path('M60 -132L92 -146L74 -124L90 -112L58 -116Z', '#E0A33E') +
  path('M56 -112Q68 -104 60 -88Q50 -92 50 -108Z', '#D8432F') +
  circle(48, -128, 5, '#2A1D18') +
  line('M-8 4V34M14 2V34', '#E0A33E', 5);

const drum =
  wash('M-70 0Q-84 40 -70 82H70Q84 40 70 0Z', '#C4392E', '#7A1D1A') +
  ellipse(0, 0, 70, 16, '#F6E9CB', `stroke="${gold.base}" stroke-width="5"`) +
  line('M-72 22H72M-72 64H72', gold.base, 4, 'stroke-dasharray="1 12"');

const caller = (color: string) =>
  path('M-17 0Q-16 -34 -8 -44H8Q16 -34 17 0Z', color) +
  circle(0, -52, 9, '#F0CBA6') +
  path('M-10 -54Q-10 -68 0 -68Q10 -68 10 -54Z', '#241D26') +
  line('M-22 -57H22', '#241D26', 3.4);

/** The sign-in desk in front of the palace at dawn. */
function dawn(): Picture {
  const height = 1020;
  const wood = gradient('#8A4632', '#3F1813');
  const grain = Array.from({ length: 9 }, (_, i) => `M${40 + i * 80} ${edge + 40}V${height}`).join('');
  const queue = [0, 1, 2, 3, 4]
    .map((i) => copy(`caller${i % 2}`, middle - 46 - i * 15, 214 + i * 17, 0.6 + i * 0.13))
    .join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${edge}H0Z`, '#6F93AE', '#FCE3B4') +
      glow(middle, 150, 360, 190, '#FFF0B8', 1) +
      circle(middle, 96, 62, '#FFF8E0') +
      mountains(width, 190, 110, '#7A8CA0', 9, 0.6) +
      cloud(210, 60, 0.8, '#FFF6E6', 0.9) +
      cloud(520, 44, 0.7, '#FFF6E6', 0.9) +
      crane(446, 70, 0.7) +
      building('throne', middle, 196, 0.62) +
      mist(middle, 190, 260, 22, 0.7) +
      wash(`M0 190H${width}V${edge}H0Z`, '#F1E6CB', '#CDB98E') +
      path(
        `M${middle - 24} 192H${middle + 24}L${middle + 92} ${edge}H${middle - 92}Z`,
        '#C4473A',
        'opacity=".8"',
      ) +
      define('caller0', caller('#8F2620')) +
      define('caller1', caller('#2F5F54')) +
      queue +
      `<g transform="translate(${width} 0) scale(-1 1)">${queue}</g>` +
      glow(120, 150, 150, 150, '#FFF6D8', 0.8) +
      at(14, 44, 1.1, clerk) +
      at(616, 214, 0.92, drum) +
      at(612, 186, 0.9, rooster) +
      wood.defs +
      rect(0, edge - 22, width, height, wood.fill) +
      fade(0.3, line(grain, '#2A0B0A', 3)) +
      wash(`M0 ${edge - 26}H${width}V${edge + 6}H0Z`, '#C4473A', '#8A2A24') +
      line(`M0 ${edge - 25}H${width}`, '#F2A58A', 3) +
      line(`M0 ${edge + 6}H${width}`, gold.base, 5) +
      line(`M8 ${edge + 12}H${width}`, gold.base, 10, 'stroke-dasharray="1 15"') +
      at(
        250,
        edge - 26,
        1,
        wash('M-50 0V-18H50V0Z', '#35587C', '#233D59') +
          wash('M-44 -18V-34H46V-18Z', '#F6E9CB', '#DCC79C') +
          wash('M-48 -34V-50H42V-34Z', '#A9352C', '#7A211D') +
          line('M-40 -26H40', '#B99A6A', 2),
      ),
  };
}

/** The stamp on a completed day. */
function stamp(): Picture {
  const red = '#C4392E';
  return {
    width: 150,
    height: 150,
    svg: `<g transform="rotate(-12 75 75)" opacity=".92">${
      circle(75, 75, 60, 'none', `stroke="${red}" stroke-width="7"`) +
      circle(75, 75, 49, 'none', `stroke="${red}" stroke-width="2.5"`) +
      line('M50 76L68 95L102 54', red, 13)
    }</g>`,
  };
}

/** Darkens the rows of future days. */
const rowShade = (): Picture =>
  skin({
    size: [60, 60],
    slice: [20, 20, 20, 20],
    svg: rect(0, 0, 60, 60, '#EAD6AC', 'rx="14" opacity=".5"'),
  });

export const families: Family[] = [
  familyOf('muster', 'scene/', { muster: dawn, 'muster/stamp': stamp }),
  familyOf('shade over a row', 'skin/', { rowShade }),
];

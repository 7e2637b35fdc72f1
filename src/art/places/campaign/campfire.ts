import { circle, ellipse, fade, gradient, group, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { company } from '../crowd';
import { at, glow, mist, mountains, pine, plant, wash } from '../nature';
import { ours } from './clash';

const width = 720;
const [x0, y0, r0] = [360, 340, 290];

/** A bandage for a head at `x`, `y`. */
const bandage = (x: number, y: number, scale: number): string =>
  at(
    x,
    y,
    scale,
    line('M-22 4Q0 -6 22 2', '#FFFBF0', 10) +
      line('M-20 8Q0 -1 21 6', '#D8CBB0', 2) +
      path('M20 2L38 -10L40 4ZM20 4L36 18L42 8Z', '#FFFBF0') +
      circle(-6, -1, 3, '#D8432F'),
  );

const plaster = (x: number, y: number, turn: number): string =>
  group(
    `translate(${x} ${y}) rotate(${turn})`,
    rect(-13, -5, 26, 10, '#F6E3C0', 'rx="5" stroke="#C9A47A" stroke-width="1.6"') +
      rect(-4, -5, 8, 10, '#E6C79A'),
  );

/** A patch on the banner. */
const patch =
  path('M58 -176L92 -186L96 -150L64 -144Z', '#C98A4A') +
  line(
    'M54 -170L62 -174M58 -152L68 -154M74 -190L77 -178M90 -178L100 -180M92 -160L102 -160M80 -140L78 -152',
    '#FFF3D6',
    3,
  );

const stars = [
  [180, 150],
  [236, 104],
  [300, 170],
  [420, 116],
  [528, 190],
  [588, 260],
  [142, 236],
  [470, 240],
]
  .map(([x, y], i) => circle(x!, y!, 2 + (i % 3), '#FFF4D0'))
  .join('');

/** Flames under a pot. */
const fire = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    line('M-64 8L58 -10M-58 -10L64 8', '#5A3A26', 15) +
      line('M-60 5L54 -12', '#A8704A', 4) +
      path(
        'M-46 -6Q-64 -50 -30 -84Q-32 -56 -16 -54Q-24 -104 10 -128Q6 -92 26 -74Q32 -88 30 -98Q64 -56 42 -6Z',
        '#F07A3A',
      ) +
      path('M-28 -6Q-38 -36 -16 -56Q-16 -40 -4 -40Q-6 -70 10 -84Q12 -60 24 -48Q38 -28 24 -6Z', '#FFC65C') +
      path('M-12 -6Q-16 -24 0 -40Q16 -22 12 -6Z', '#FFF3C8') +
      line('M-104 16L0 -214L104 16', '#4E3423', 9) +
      line('M0 -210V-176', '#2A1D18', 4) +
      path('M-50 -160Q-56 -104 -24 -96H24Q56 -104 50 -160Z', '#3A3236') +
      path('M10 -160Q20 -120 8 -96H24Q56 -104 50 -160Z', '#241D20') +
      line('M-46 -162Q0 -196 46 -162', '#2A1D18', 4) +
      ellipse(0, -160, 54, 12, '#574A4A') +
      ellipse(0, -161, 44, 8, '#E6A24C') +
      circle(-14, -163, 6, '#F9D79A') +
      circle(12, -162, 5, '#F6E7C4'),
  );

const steam = (x: number, y: number): string =>
  line(
    `M${x - 20} ${y}q-14 -18 0 -36t0 -36M${x + 6} ${y - 8}q-14 -20 0 -40t0 -40M${x + 30} ${y}q-12 -16 0 -32t0 -32`,
    '#FFF6E0',
    7,
    'opacity=".5"',
  );

const bowl = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    path('M-17 -8H17Q14 10 0 10T-17 -8Z', '#F6EBD4') +
      path('M4 -8H17Q14 10 0 10Q8 4 4 -8Z', '#CDB48E') +
      ellipse(0, -8, 17, 4, '#E6A24C'),
  );

/** A camp at night, after a defeat. */
const campfire = (): Picture => {
  const ring = gradient('#D9DCD2', '#7F8A8A');
  return {
    width,
    height: 700,
    svg:
      glow(x0, y0 + 60, 400, 380, '#FFB45A', 0.3) +
      circle(x0, y0, r0 + 16, '#1A1218') +
      ring.defs +
      circle(x0, y0, r0 + 11, ring.fill) +
      circle(x0, y0, r0 + 1, '#2B3548') +
      `<defs><clipPath id="night"><circle cx="${x0}" cy="${y0}" r="${r0 - 3}"/></clipPath></defs><g clip-path="url(#night)">` +
      wash('M60 40H660V640H60Z', '#22304E', '#8A6A78') +
      fade(0.8, stars) +
      glow(490, 160, 120, 120, '#F6EBC8', 0.5) +
      path('M470 106a50 50 0 1 0 52 66a42 42 0 0 1 -52 -66Z', '#F6EBC8') +
      mountains(720, 450, 190, '#4A5474', 12, 0.9) +
      mist(340, 430, 360, 40, 0.5, '#C9A8A0') +
      plant(pine, 150, 470, 1.5) +
      plant(pine, 586, 462, 1.3) +
      wash('M60 440Q220 416 360 436T660 430V660H60Z', '#6A6248', '#2E2A26') +
      glow(x0, 520, 300, 150, '#FFB45A', 0.85) +
      '</g>' +
      at(182, 500, 1, group('rotate(-15)', ours(0, 0, 2) + patch)) +
      steam(x0, 380) +
      fire(x0, 584) +
      glow(x0, 500, 190, 170, '#FFC870', 0.4) +
      company([
        [10, 'stand', 0, 196, 580, 1.7],
        [8, 'stand', 0, 88, 636, 1.95],
        [8, 'stand', 0, 540, 576, 1.7, true],
        [10, 'stand', 0, 640, 634, 1.95, true],
      ]) +
      bandage(194, 484, 1) +
      bandage(542, 480, 1) +
      plaster(102, 552, -30) +
      plaster(624, 560, 24) +
      bowl(274, 586) +
      bowl(452, 590),
  };
};

export const families: Family[] = [familyOf('campfire', 'scene/', { campfire })];

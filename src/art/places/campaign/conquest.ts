import { both, circle, gradient, group, line, path, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { firework } from '../bits';
import { building } from '../buildings';
import { company } from '../crowd';
import { rampart } from '../masonry';
import { at, cloud, copy, define, dice, glow, mist, mountains, rays, wash } from '../nature';
import { ours } from './clash';

const [x0, y0, r0] = [360, 420, 286];

/** Red and gold confetti. */
const scraps = (): string => {
  const roll = dice(21);
  return ['#E2553F', '#F3CB6C', '#529C82', '#FFF3D6']
    .map((color) => {
      const falling = Array.from({ length: 11 }, () => {
        const [x, y, turn] = [20 + roll() * 680, 20 + roll() * 620, roll() * Math.PI];
        return `M${round(x)} ${round(y)}l${round(13 * Math.cos(turn))} ${round(13 * Math.sin(turn))}`;
      });
      return line(falling.join(''), color, 7, 'style="stroke-linecap:butt"');
    })
    .join('');
};

/** The conquered gate with the player's banner. */
const stronghold = (): string =>
  wash(`M60 120H660V720H60Z`, '#F2935A', '#FFEFC2') +
  path(rays(x0, 500, 560, 16, 0.31), '#FFF8DC', 'opacity=".36"') +
  glow(x0, 470, 330, 300, '#FFF6D0', 0.95) +
  cloud(170, 300, 1, '#FFF6E0', 0.9) +
  cloud(560, 262, 0.9, '#FFF6E0', 0.9) +
  mountains(720, 560, 170, '#C98A66', 9, 0.75) +
  mist(300, 540, 360, 34, 0.8) +
  at(x0, 640, 1, rampart(700, 96, 0)) +
  building('gate', x0, 640, 1.9).replaceAll('#B5332E', '#2F7A60') +
  glow(x0, 634, 60, 84, '#FFC870', 0.9) +
  wash('M60 634H660V730H60Z', '#E9D6A0', '#B98E4E');

const leaf =
  path('M0 0Q6 -24 38 -26Q34 2 0 0Z', '#F3CB6C') +
  path('M0 0Q20 -4 38 -26Q34 2 0 0Z', '#C4842A') +
  path('M0 0Q-2 22 24 34Q30 10 0 0Z', '#E3B65A');

/** Half of the wreath around the ring. */
const leaves = Array.from({ length: 11 }, (_, i) => {
  const turn = 46 - i * 11;
  const a = (turn * Math.PI) / 180;
  const [x, y] = [round(x0 + Math.cos(a) * (r0 + 18)), round(y0 + Math.sin(a) * (r0 + 18))];
  return group(`translate(${x} ${y}) rotate(${turn - 96}) scale(1.3)`, '<use href="#leaf"/>');
}).join('');

/** Skin, position and size of the soldiers. */
const crowd = [
  [8, 120, 650, 1.25],
  [10, 196, 664, 1.3],
  [3, 276, 656, 1.25],
  [8, 444, 656, 1.25],
  [10, 522, 664, 1.3],
  [3, 598, 650, 1.25],
  [9, 92, 742, 1.6],
  [8, 196, 752, 1.6],
  [10, 300, 748, 1.55],
  [3, 410, 750, 1.6],
  [8, 516, 750, 1.6],
  [10, 620, 742, 1.6],
] as const;

/** The conquered stronghold, for a completed chapter. Soldiers of both sides cheer. */
const conquest = (): Picture => {
  const ring = gradient('#F9E3A4', '#B87A26');
  return {
    width: 720,
    height: 780,
    svg:
      define('goldFire', firework('#FFF3C8', '#F3CB6C')) +
      define('redFire', firework('#FFD9A8', '#F07A55')) +
      copy('goldFire', 112, 122, 0.6) +
      copy('redFire', 612, 96, 0.6) +
      copy('goldFire', 662, 268, 0.4) +
      copy('redFire', 44, 300, 0.4) +
      both(group('rotate(-34 300 560)', ours(300, 560, 2.5)), x0) +
      define('leaf', leaf) +
      both(leaves, x0) +
      circle(x0, y0, r0 + 16, '#2A0B0A') +
      ring.defs +
      circle(x0, y0, r0 + 11, ring.fill) +
      circle(x0, y0, r0 + 1, '#6B1E1A') +
      `<defs><clipPath id="ring"><circle cx="${x0}" cy="${y0}" r="${r0 - 3}"/></clipPath></defs><g clip-path="url(#ring)">${stronghold()}</g>` +
      ours(x0 - 4, 356, 1.62) +
      scraps() +
      company(crowd.map(([skin, x, y, scale]) => [skin, 'victory', 1, x, y, scale])),
  };
};

export const families: Family[] = [familyOf('conquest', 'scene/', { conquest })];

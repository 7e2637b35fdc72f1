import { both, circle, ellipse, fade, flower, gold, gradient, line, path, rect } from '../../kit';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { standing } from '../crowd';
import { hall, lantern, tiles } from '../masonry';
import { at, blossom, cloud, copy, define, drift, farPagoda, glow, mountains, plant, wash } from '../nature';

const width = 720;
const height = 1360;
const ground = 286;

export const matchmaker = woman(6, {
  role: 'commoner',
  age: 'old',
  mood: 'smile',
  style: 'high',
  cloth: gowns[5]!,
  accent: gowns[2]!,
});

/** A chest of gifts on a carrying pole. */
const chest = (x: number, y: number, color: string, dark: string): string =>
  at(
    x,
    y,
    1,
    line('M0 -118L-36 -60M0 -118L36 -60', '#F6DC94', 3) +
      rect(-46, -62, 92, 62, color, 'rx="6"') +
      rect(16, -62, 30, 62, dark, 'rx="6" opacity=".7"') +
      rect(-50, -74, 100, 18, color, 'rx="6"') +
      rect(-8, -74, 16, 74, gold.base) +
      line('M-46 -30H46', gold.base, 4) +
      flower(0, -78, 17, gold.light, '#C4392E'),
  );

const umbrella = (x: number, y: number): string =>
  line(`M${x} ${y}V${y + 150}`, '#5A3A26', 5) +
  path(
    `M${x - 96} ${y + 26}Q${x - 70} ${y - 36} ${x} ${y - 44}Q${x + 70} ${y - 36} ${x + 96} ${y + 26}Q${x + 48} ${y + 8} ${x} ${y + 18}Q${x - 48} ${y + 8} ${x - 96} ${y + 26}Z`,
    '#D8432F',
  ) +
  path(
    `M${x} ${y - 44}Q${x + 70} ${y - 36} ${x + 96} ${y + 26}Q${x + 70} ${y + 12} ${x + 46} ${y + 12}Q${x + 36} ${y - 30} ${x} ${y - 44}Z`,
    '#8C2320',
    'opacity=".6"',
  ) +
  line(
    `M${x} ${y - 44}Q${x - 40} ${y - 24} ${x - 48} ${y + 14}M${x} ${y - 44}V${y + 18}M${x} ${y - 44}Q${x + 40} ${y - 24} ${x + 48} ${y + 14}`,
    gold.light,
    2,
  ) +
  circle(x, y - 46, 6, gold.base);

/** The matchmaker arrives at the house with gifts. */
function suit(): Picture {
  const carrier = man(31, {
    role: 'commoner',
    age: 'young',
    mood: 'smile',
    hat: 'wrap',
    cloth: robes[3]!,
    hands: 'joined',
  });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${ground}H0Z`, '#F2A66E', '#FFE9C0') +
      glow(360, 120, 380, 220, '#FFF6DA', 0.8) +
      mountains(width, 250, 130, '#B9827A', 4, 0.7) +
      farPagoda(64, 214, 1.2, '#9A6A68') +
      cloud(610, 60, 0.9, '#FFF6E0', 0.9) +
      cloud(96, 74, 0.8, '#FFF6E0', 0.9) +
      rect(0, 150, width, ground - 150, '#F0E0BC') +
      rect(0, 142, width, 14, '#57535A') +
      line(`M6 149H${width}`, '#A09AA2', 8, 'stroke-dasharray="2 16"') +
      plant(blossom, 54, 176, 2) +
      plant(blossom, 668, 176, 2.1) +
      at(360, ground - 8, 1, hall(0, [[300, 176, 5, 70]], tiles.grey)) +
      both(lantern(236, 150, 2.4, true), 360) +
      wash(`M0 ${ground - 10}H${width}V${height}H0Z`, '#D9B98A', '#A87C56') +
      wash(`M250 ${ground - 10}H470L640 ${height}H80Z`, '#C8402F', '#8C2320') +
      line(`M250 ${ground - 10}L80 ${height}M470 ${ground - 10}L640 ${height}`, gold.base, 4) +
      line(drift(17, 60, width, 1040, 0, ground + 30), '#F7C4B4', 7) +
      define('carrier', standing(carrier, 0, 0, 0.44)) +
      copy('carrier', 40, ground + 130) +
      copy('carrier', 212, ground + 130) +
      chest(126, 234, '#C4392E', '#7A211D') +
      line('M10 116H242', '#6B4A33', 8) +
      umbrella(384, 62) +
      standing(matchmaker, 350, ground + 150, 0.47) +
      copy('carrier', 506, ground + 130) +
      copy('carrier', 680, ground + 130) +
      chest(594, 234, '#3E826D', '#1F4A44') +
      line('M478 116H714', '#6B4A33', 8),
  };
}

/** The red door behind a suitor. */
function door(): Picture {
  const [w, h] = [212, 282];
  const silk = gradient('#D2452F', '#84211C');
  return {
    width: w,
    height: h,
    svg:
      silk.defs +
      rect(0, 0, w, h, gold.base, 'rx="9"') +
      rect(3, 3, w - 6, h - 6, silk.fill, 'rx="6"') +
      fade(0.4, both(line(`M14 38V14H38M14 ${h - 38}V${h - 14}H38`, gold.light, 3), w / 2)) +
      glow(w / 2, 130, 102, 130, '#FFD98A', 0.7) +
      circle(w / 2, 118, 82, '#FFF3CF') +
      circle(w / 2, 118, 74, 'none', 'stroke="#E0A75A" stroke-width="2"') +
      ellipse(w / 2, h - 18, 74, 10, '#4A1310', 'opacity=".5"'),
  };
}

export const families: Family[] = [familyOf('suitors', 'scene/', { suitors: suit, 'suitors/door': door })];

import { circle, ellipse, fade, gold, group, line, mirror, path } from '../../kit';
import { childBust } from '../../people/children';
import { gowns, man, robes, woman } from '../../people/person';
import { type Family, familyOf, type Picture } from '../../picture';
import { sitting } from '../crowd';
import { lantern } from '../masonry';
import { at, blossom, copy, define, glow, grove, wash } from '../nature';

const width = 720;
const height = 1400;
const edge = 336;

const dish = (x: number, y: number, scale: number, food: string): string =>
  at(
    x,
    y,
    scale,
    line('M-10 -44q-7 -11 0 -20M12 -44q-7 -11 0 -20', '#FFF8E6', 5, 'opacity=".6"') +
      path('M-36 -22Q-22 -46 0 -44Q22 -46 36 -22Z', food) +
      path('M-46 -24H46Q40 4 16 6H-16Q-40 4 -46 -24Z', '#F8F2E2') +
      path('M20 -24H46Q40 4 16 6H4Q22 0 20 -24Z', '#B9C4C4', 'opacity=".6"') +
      line('M-38 -13Q0 -2 38 -13', '#2F6C9A', 3.6),
  );

const fish = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    ellipse(0, -4, 84, 15, '#B9C4C4') +
      ellipse(0, -9, 84, 15, '#F8F2E2') +
      path('M-62 -14Q-20 -44 34 -20L62 -36L56 -8L32 -14Q-10 2 -62 -14Z', '#E0703C') +
      line('M-30 -20q6 6 0 12M-12 -24q7 7 0 14M8 -24q7 7 0 14', '#A8401E', 3) +
      circle(-48, -17, 3, '#2A1D18'),
  );

const jug = (x: number, y: number): string =>
  at(
    x,
    y,
    1,
    path('M-10 -74H10L8 -58Q32 -42 24 -12Q20 0 0 0Q-20 0 -24 -12Q-32 -42 -8 -58Z', '#3E826D') +
      path('M2 -74H10L8 -58Q32 -42 24 -12Q20 0 4 0Q22 -30 2 -58Z', '#1F4A44', 'opacity=".6"') +
      line('M24 -46Q46 -42 26 -16M-20 -42L-38 -62', '#3E826D', 7) +
      line('M-22 -30H22', gold.light, 4),
  );

/** The relatives of both spouses at one table. */
function feast(): Picture {
  const smile = { mood: 'smile' } as const;
  const bulbs = Array.from({ length: 9 }, (_, i) => {
    const x = 30 + i * 82;
    const y = 44 + Math.abs(4 - i) * -6 + 26;
    return copy('bulb', x, y);
  }).join('');
  const clouds = Array.from({ length: 15 }, (_, i) => {
    const x = (i % 3) * 250 + (Math.floor(i / 3) % 2) * 125 + 20;
    const y = edge + 170 + Math.floor(i / 3) * 180;
    return `M${x} ${y}q0 -30 30 -30t26 30q-2 16 -18 14t-12 -16M${x + 56} ${y}q26 -14 40 4`;
  }).join('');
  const folds = [90, 270, 450, 630]
    .map((x) => `M${x} ${edge + 60}Q${x - 20} ${edge + 400} ${x + 6} ${height}`)
    .join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V400H0Z`, '#3E3358', '#E89A6E') +
      glow(360, 190, 420, 230, '#FFD08A', 0.8) +
      grove([
        [blossom, 30, 300, 3],
        [blossom, 694, 300, 3],
      ]) +
      line(`M-10 30Q360 96 ${width + 10} 30`, '#6B2A22', 3) +
      define('bulb', lantern(0, 0, 1.7, true)) +
      bulbs +
      // Relatives look alike, so they share their markup
      define(
        'uncle',
        sitting(man(74, { ...smile, role: 'official', hat: 'gauze', cloth: robes[2]! }), 0, 0, 0.7),
      ) +
      define('aunt', sitting(woman(72, { ...smile, style: 'plain', cloth: gowns[3]! }), 0, 0, 0.68)) +
      copy('uncle', 92, 104) +
      copy('aunt', 196, 112) +
      mirror(copy('uncle', 196, 108) + copy('aunt', 84, 112), 360) +
      sitting(man(12, { ...smile, role: 'scholar', hat: 'topknot', beard: 'full' }), 36, 186, 0.86) +
      sitting(
        man(22, { ...smile, role: 'scholar', age: 'old', beard: 'long', hat: 'square', cloth: robes[4]! }),
        290,
        122,
        0.94,
      ) +
      sitting(woman(6, { ...smile, age: 'old', style: 'phoenix', cloth: gowns[5]! }), 428, 128, 0.92) +
      define('child', at(0, 0, 1, group('scale(.74) translate(-100 -10)', childBust(6, 'girl').svg))) +
      copy('child', 172, 206) +
      copy('child', 556, 206) +
      copy('aunt', 686, 186, 1.2) +
      ellipse(360, edge + 8, 430, 26, '#F2C98A') +
      wash(
        `M-10 ${edge + 8}Q360 ${edge + 44} ${width + 10} ${edge + 8}V${height}H-10Z`,
        '#BC3A2A',
        '#6B1713',
      ) +
      fade(0.16, line(clouds, gold.light, 5)) +
      fade(0.09, line(folds, '#2A0B0A', 26)) +
      line(`M-10 ${edge + 10}Q360 ${edge + 46} ${width + 10} ${edge + 10}`, gold.light, 5) +
      line(
        `M-10 ${edge + 30}Q360 ${edge + 66} ${width + 10} ${edge + 30}`,
        gold.base,
        7,
        'stroke-dasharray="1 18"',
      ) +
      fish(360, edge + 18) +
      dish(76, edge + 6, 0.94, '#E8A13C') +
      dish(196, edge + 14, 0.84, '#8FB070') +
      dish(498, edge + 16, 0.86, '#D8553F') +
      jug(640, edge + 10),
  };
}

export const families: Family[] = [familyOf('relatives', 'scene/', { relatives: feast })];

import { both, circle, ellipse, fade, flower, gold, line, path, rect } from '../../kit';
import { grownChild } from '../../people/cast';
import { type Family, familyOf, type Picture } from '../../picture';
import { skyLantern, waterLantern } from '../bits';
import { onlooker, standing } from '../crowd';
import { hall, lantern, roof, tiles } from '../masonry';
import { at, blossom, copy, define, drift, glow, grove, mist, mountains, wash } from '../nature';
import { lotus, ripples } from '../panorama';
import { matchmaker } from './suitors';

const width = 336;
const height = 840;
const middle = width / 2;

/** Clips a picture and adds a gold frame. */
const framed = (name: string, inside: string): Picture => ({
  width,
  height,
  svg:
    rect(0, 4, width, height - 4, '#140606', 'opacity=".5" rx="24"') +
    `<defs><clipPath id="${name}"><rect x="7" y="7" width="${width - 14}" height="${height - 18}" rx="17"/></clipPath></defs>` +
    `<g clip-path="url(#${name})">${inside}</g>` +
    rect(3.5, 3.5, width - 7, height - 11, 'none', 'rx="20.5" stroke="#4E1513" stroke-width="7"') +
    rect(7, 7, width - 14, height - 18, 'none', `rx="17" stroke="${gold.base}" stroke-width="3"`),
});

/** An embroidered ball. */
const ball = (x: number, y: number): string =>
  glow(x, y, 104, 104, '#FFE08A', 1) +
  line(
    `M${x + 18} ${y - 20}Q${x + 60} ${y - 70} ${x + 40} ${y - 120}M${x + 8} ${y - 26}Q${x + 20} ${y - 80} ${x + 70} ${y - 112}`,
    '#F6C25C',
    7,
  ) +
  circle(x, y, 33, '#D8432F') +
  path(
    `M${x} ${y - 33}A33 33 0 0 1 ${x} ${y + 33}Q${x + 22} ${y} ${x} ${y - 33}Z`,
    '#8C2320',
    'opacity=".55"',
  ) +
  line(
    `M${x - 32} ${y}Q${x} ${y + 16} ${x + 32} ${y}M${x} ${y - 32}Q${x - 20} ${y} ${x} ${y + 32}`,
    gold.light,
    4,
  ) +
  flower(x - 2, y - 2, 13, '#FFF3D6', '#C4392E');

/** An open proposal: a ball is thrown from the tower into the crowd. */
function tower(): Picture {
  return framed(
    'tower',
    wash(`M0 0H${width}V${height}H0Z`, '#E8825A', '#FFE6B4') +
      glow(middle, 250, 260, 300, '#FFF3C8', 0.9) +
      mountains(width, 600, 160, '#B5705E', 8, 0.6) +
      rect(34, 150, 268, 330, '#7A2A22') +
      rect(52, 170, 232, 300, '#FFDE98') +
      line('M94 170V470M242 170V470M52 232H284', '#9C4A32', 5) +
      glow(middle, 300, 130, 170, '#FFF8E0', 0.9) +
      both(rect(34, 140, 20, 700, '#B5392E') + rect(39, 140, 5, 700, '#F0A080', 'opacity=".6"'), middle) +
      at(middle, 0, 1, roof(36, 96, 206, 112, tiles.gold)) +
      both(line('M70 140V176', gold.base, 2) + lantern(70, 196, 2.3, true), middle) +
      standing(grownChild('girl', 2), middle - 10, 640, 0.46) +
      rect(14, 418, 308, 20, '#8C2F26') +
      rect(14, 418, 308, 5, gold.light) +
      line('M26 452H312M26 486H312', '#B5392E', 9) +
      line([40, 92, 144, 196, 248, 300].map((x) => `M${x} 436V512`).join(''), '#B5392E', 12) +
      rect(8, 508, 320, 26, '#5A1714') +
      line('M14 521H330', gold.base, 8, 'stroke-dasharray="2 22"') +
      wash(`M0 534H${width}V${height}H0Z`, '#F7C88C', '#B5603E') +
      line(drift(5, 26, width, 420, 0, 300), '#FFF0E6', 6) +
      onlooker(62, 640, 0.5, '#35587C', 'knot', 'reach') +
      onlooker(280, 636, 0.5, '#3E826D', 'straw', 'reach') +
      ball(196, 560) +
      onlooker(18, 716, 0.64, '#74476F', 'wings', 'reach') +
      onlooker(172, 706, 0.66, '#A8622C', 'knot', 'reach') +
      onlooker(324, 718, 0.64, '#2F4A5E', 'knots', 'reach'),
  );
}

const gift = (x: number, y: number, color: string): string =>
  at(
    x,
    y,
    1,
    rect(-24, -32, 48, 32, color, 'rx="4"') +
      rect(-5, -32, 10, 32, gold.base) +
      rect(-27, -38, 54, 9, color, 'rx="3"') +
      flower(0, -40, 9, gold.light, '#C4392E'),
  );

/** A proposal to one house: a boat with gifts on a lake. */
function boat(): Picture {
  return framed(
    'boat',
    wash(`M0 0H${width}V470H0Z`, '#16304A', '#7FA3A0') +
      glow(206, 176, 220, 220, '#FFF3C8', 0.75) +
      circle(206, 176, 82, '#FFF5DA') +
      fade(0.45, circle(180, 200, 13, '#EBD6A6') + circle(232, 150, 18, '#EBD6A6')) +
      mountains(width, 430, 170, '#24404E', 3, 0.9) +
      define('lantern', skyLantern) +
      copy('lantern', 58, 96, 0.7) +
      copy('lantern', 104, 196, 0.5) +
      copy('lantern', 292, 300, 0.5) +
      mist(170, 408, 200, 20, 0.5) +
      grove([
        [blossom, 36, 440, 1.5],
        [blossom, 306, 440, 1.4],
      ]) +
      glow(middle, 390, 130, 90, '#FFC566', 0.7) +
      at(middle, 436, 1, hall(0, [[150, 62, 5, 44]], tiles.jade)) +
      path(`M0 432Q${middle} 420 ${width} 434V452H0Z`, '#3E5A4A') +
      wash(`M0 446H${width}V${height}H0Z`, '#4F8088', '#12303E') +
      glow(200, 520, 90, 130, '#FFF3C8', 0.55) +
      line('M160 480h80M176 506h62M150 534h90M180 566h50', '#FFF3D0', 4, 'opacity=".6"') +
      define('lotus', waterLantern) +
      copy('lotus', 54, 540, 0.8) +
      copy('lotus', 296, 500, 0.6) +
      copy('lotus', 300, 596, 0.9) +
      ripples([
        [30, 590],
        [250, 640],
        [60, 770],
        [230, 790],
      ]) +
      at(
        0,
        -22,
        1,
        standing(matchmaker, 106, 756, 0.31) +
          standing(grownChild('boy', 2), 196, 756, 0.35) +
          line('M266 690V560Q266 536 288 536', '#6B4A33', 5) +
          lantern(290, 566, 2, true) +
          gift(254, 700, '#C4392E') +
          gift(62, 700, '#3E826D') +
          path('M6 668Q20 700 56 702H276Q314 700 332 660Q330 742 272 756H70Q12 744 6 668Z', '#7A4A30') +
          path(
            'M56 702H276Q314 700 332 660L330 680Q312 714 274 716H58Q22 714 8 686L6 668Q20 700 56 702Z',
            '#C98A5C',
          ) +
          line('M40 734H296', '#4A2A1C', 4, 'opacity=".6"') +
          fade(0.5, ellipse(middle, 764, 156, 12, '#0A1E28')),
      ) +
      lotus([
        [40, 806],
        [290, 800],
        [180, 822],
      ]),
  );
}

export const families: Family[] = [familyOf('ways to a match', 'scene/ways/', { tower, boat })];

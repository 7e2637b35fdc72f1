import { both, circle, ellipse, fade, flower, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { building } from '../buildings';
import { lantern } from '../masonry';
import { at, blossom, cloud, crane, glow, mist, mountains, plant, wash, willow } from '../nature';

const width = 720;
const height = 1176;
const middle = width / 2;
/** Height of the rail. Passengers are drawn behind it. */
const deck = 690;

/** A fan-shaped sail. */
const sail = (() => {
  const cloth = gradient('#FFFBEA', '#F6C97E', 'out');
  const edge = `M${middle - 26} ${deck - 30}L34 250Q60 74 ${middle} 18Q660 74 686 250L${middle + 26} ${deck - 30}Z`;
  const ribs = [-3, -2, -1, 0, 1, 2, 3]
    .map((i) => `M${middle + i * 7} ${deck - 30}L${middle + i * 106} ${24 + i * i * 19}`)
    .join('');
  return (
    cloth.defs +
    path(edge, '#8A2A24', 'stroke="#8A2A24" stroke-width="26" stroke-linejoin="round"') +
    path(edge, cloth.fill, `stroke="${gold.base}" stroke-width="7" stroke-linejoin="round"`) +
    line(ribs, '#C4622E', 7, 'opacity=".55"') +
    line(`M70 330Q${middle} 120 650 330M140 450Q${middle} 300 580 450`, '#E0A33E', 3, 'opacity=".6"')
  );
})();

const reeds = (x: number, y: number) =>
  line(
    `M${x} ${y}Q${x - 6} ${y - 50} ${x - 20} ${y - 84}M${x + 10} ${y}V${y - 100}M${x + 20} ${y}Q${x + 26} ${y - 50} ${x + 44} ${y - 76}`,
    '#4F7F5A',
    6,
  ) + line(`M${x + 10} ${y - 100}v24M${x - 20} ${y - 84}l4 18`, '#8A5A3C', 11);

/** The eye painted on the bow. */
const eye =
  ellipse(0, 0, 62, 44, '#FFF8E6', 'stroke="#2A0B0A" stroke-width="7"') +
  circle(10, 2, 30, '#2A1D18') +
  circle(10, 2, 30, 'none', `stroke="${gold.base}" stroke-width="5"`) +
  circle(0, -10, 9, '#FFFFFF') +
  line('M-70 -50Q-10 -84 66 -46', gold.base, 11);

/** A barge full of presents. */
function barge(): Picture {
  const hull = `M0 ${deck + 20}Q${middle} ${deck + 60} ${width} ${deck + 20}V1010Q640 1130 ${middle} ${height}Q80 1130 0 1010Z`;
  const waves = [0, 1, 2, 3, 4, 5, 6]
    .map((i) => `M${i * 108 - 40} ${1120 + (i % 3) * 18}q27 -16 54 0t54 0`)
    .join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V480H0Z`, '#7FBDB8', '#FDEFC8') +
      glow(middle, 330, 460, 330, '#FFF6D4', 0.9) +
      mountains(width, 470, 190, '#6FA39E', 4, 0.7) +
      cloud(60, 160, 0.8, '#FFFBF0', 0.9) +
      cloud(672, 130, 0.8, '#FFFBF0', 0.9) +
      crane(70, 250, 0.9) +
      crane(118, 216, 0.6) +
      building('pier', 90, 482, 0.66) +
      building('bar', 648, 482, 0.62) +
      plant(willow, 14, 492, 1.2) +
      plant(blossom, 712, 494, 1.3) +
      mist(middle, 470, 420, 24, 0.8) +
      wash(`M0 476H${width}V${height}H0Z`, '#BFE0D2', '#3E7F80') +
      line('M20 530h70M130 566h50M590 540h80M640 590h60M30 620h46', '#FFFFFF', 4, 'opacity=".55"') +
      line(`M${middle} ${deck}V0`, '#6B3A28', 14) +
      sail +
      reeds(20, 690) +
      line(`M8 0Q${middle} 74 712 0`, gold.dark, 4) +
      wash(hull, '#B5392E', '#4A1310') +
      line(`M0 ${deck + 20}Q${middle} ${deck + 60} ${width} ${deck + 20}`, '#F0A080', 7) +
      path(
        `M0 ${deck + 42}Q${middle} ${deck + 82} ${width} ${deck + 42}V${deck + 62}Q${middle} ${deck + 102} 0 ${deck + 62}Z`,
        '#2F5F54',
      ) +
      line(
        `M6 ${deck + 53}Q${middle} ${deck + 92} 714 ${deck + 53}`,
        gold.base,
        5,
        'stroke-dasharray="4 16"',
      ) +
      fade(
        0.35,
        line(`M0 900Q${middle} 960 ${width} 900M0 1000Q${middle} 1064 ${width} 1000`, '#2A0B0A', 5),
      ) +
      both(at(94, 1056, 1, eye), middle) +
      wash(
        `M0 1112Q90 1080 180 1128T${middle} 1136T540 1128T${width} 1112V${height}H0Z`,
        '#8CC7BE',
        '#3E7F80',
      ) +
      line(waves, '#FFFFFF', 5, 'opacity=".7"') +
      both(lantern(30, deck - 4, 3, true), middle),
  };
}

/** The lantern of a day. The selected one is lit. */
function day(isLit: boolean): Picture {
  const silk = isLit ? gradient('#FF9A5C', '#D8432F') : gradient('#A8524A', '#6B1E1A');
  return {
    width: 92,
    height: 124,
    svg:
      (isLit ? glow(46, 60, 46, 62, '#FFE08A', 1) : '') +
      line('M46 0V16M46 100V122', gold.base, 4) +
      silk.defs +
      ellipse(46, 58, 40, 40, silk.fill) +
      line('M28 24Q12 58 28 92M64 24Q80 58 64 92', isLit ? '#FFD79A' : '#C87A6A', 3, 'opacity=".7"') +
      rect(26, 12, 40, 10, gold.base, 'rx="4"') +
      rect(26, 94, 40, 10, gold.base, 'rx="4"') +
      (isLit
        ? ellipse(46, 58, 40, 40, 'none', 'stroke="#FFF3C4" stroke-width="4"') +
          flower(46, 116, 9, '#FFE3D2', '#C4392E')
        : ''),
  };
}

export const families: Family[] = [
  familyOf('barge', 'scene/', { barge, 'barge/day': () => day(false), 'barge/dayLit': () => day(true) }),
];

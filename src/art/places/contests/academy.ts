import { both, circle, ellipse, gold, gradient, group, line, path, pick, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { candle } from '../bits';
import { lantern, paintedBeam } from '../masonry';
import { moods } from '../moods';
import { at, bamboo, dice, farPagoda, glow, mist, mountains, plant, sun, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
const middle = width / 2;
const floor = 800;
const bindings = ['#A9352C', '#35587C', '#3E826D', '#C48C38', '#74476F', '#E8DCC2', '#8C5A3C', '#5F8FA3'];

/** A full bookshelf, as high as the room. */
function shelf(x: number, w: number, seed: number): string {
  const roll = dice(seed);
  let out = rect(x, 150, w, floor - 150, '#3A1E16') + rect(x, 150, w, 8, '#8C5A3C');
  for (let y = 256; y <= floor; y += 108) {
    for (let at = x + 12; at < x + w - 14; ) {
      const isScroll = roll() < 0.22;
      const thick = isScroll ? 22 : 10 + Math.round(roll() * 14);
      if (at + thick > x + w - 8) break;
      const high = 54 + Math.round(roll() * 30);
      const color = pick(bindings, Math.floor(roll() * 80));
      out += isScroll
        ? circle(at + 11, y - 12, 10, '#F3E4C2') +
          circle(at + 11, y - 12, 4, color) +
          circle(at + 11, y - 33, 10, '#E6D3A6') +
          circle(at + 11, y - 33, 4, color)
        : rect(at, y - high, thick, high, color, 'rx="2"') +
          rect(at + 2, y - high + 10, thick - 4, 5, '#E6D09A');
      at += thick + 2;
    }
    out += rect(x, y, w, 12, '#7A4A30') + rect(x, y, w, 3, '#C98A5A', 'opacity=".7"');
  }
  return out + rect(x, 150, 10, floor - 150, '#7A4A30') + rect(x + w - 10, 150, 10, floor - 150, '#5A3222');
}

/** The study at night. */
function room(): Picture {
  const { sky, light, far, near, mist: haze } = moods.night;
  const boards = [-4, -3, -2, -1, 0, 1, 2, 3, 4].map(
    (i) => `M${middle + i * 90} ${floor}L${middle + i * 220} ${height}`,
  );
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#4A2A22', '#8C5236') +
      glow(middle, 560, 420, 420, '#FFB860', 0.55) +
      `<defs><clipPath id="moongate"><circle cx="${middle}" cy="372" r="146"/></clipPath></defs><g clip-path="url(#moongate)">` +
      wash(`M${middle - 180} 190h360v370h-360z`, ...sky) +
      sun(middle + 70, 300, 32, light) +
      group(
        `translate(${middle - 200} 0)`,
        mountains(400, 520, 120, far, 4, 0.9) +
          farPagoda(110, 470, 1, near) +
          mountains(400, 560, 80, near, 8, 1) +
          mist(200, 500, 170, 26, 0.5, haze),
      ) +
      plant(bamboo, middle - 130, 560, 2) +
      plant(bamboo, middle + 150, 570, 1.6) +
      '</g>' +
      circle(middle, 372, 154, 'none', 'stroke="#5A2A1E" stroke-width="20"') +
      circle(middle, 372, 144, 'none', `stroke="${gold.base}" stroke-width="3"`) +
      circle(middle, 372, 165, 'none', `stroke="${gold.base}" stroke-width="3"`) +
      shelf(-20, 206, 3) +
      shelf(width - 186, 206, 8) +
      wash(`M0 ${floor}H${width}V${height}H0Z`, '#7E4A32', '#331812') +
      line(boards.join(''), '#2A0F0A', 3, 'opacity=".4"') +
      rect(0, floor - 12, width, 14, '#3F1710') +
      rect(0, 0, width, 150, '#2F1512') +
      paintedBeam(150, 30) +
      both(lantern(222, 262, 2.9, true), middle),
  };
}

const teapot =
  ellipse(0, 4, 50, 10, '#2A0F0A', 'opacity=".3"') +
  path('M-34 -34Q-40 2 -16 4H16Q40 2 34 -34Z', '#E9EFEA') +
  path('M12 -34H34Q40 2 16 4H2Q26 -8 12 -34Z', '#B9CCC8') +
  line('M34 -24Q58 -24 52 -46M-34 -28Q-58 -34 -50 -6Q-44 2 -30 -2', '#D5E0DC', 8) +
  path('M-28 -34Q0 -52 28 -34Z', '#3E7FA0') +
  circle(0, -46, 6, gold.base) +
  line('M-30 -20Q0 -10 30 -20', '#3E7FA0', 4) +
  line('M54 -58q-10 -18 2 -32t-2 -32', '#FFF8E6', 6, 'opacity=".45"');

const openBook =
  ellipse(0, 14, 84, 12, '#2A0F0A', 'opacity=".3"') +
  path('M-78 -12L-64 16H64L78 -12Z', '#8C1F1A') +
  path('M0 10Q-34 -6 -62 10L-74 -16Q-38 -30 0 -14Q38 -30 74 -16L62 10Q34 -6 0 10Z', '#FBF3E0') +
  line(
    'M0 -14V10M-60 -12Q-34 -20 -10 -10M-56 -4Q-32 -12 -10 -2M60 -12Q34 -20 10 -10M56 -4Q32 -12 10 -2',
    '#B99A62',
    2.4,
  );

/** The round table. It hides the feet of the students behind it. */
function table(): Picture {
  const top = gradient('#A8603C', '#7A3A26');
  return {
    width,
    height: 360,
    svg:
      top.defs +
      ellipse(middle, 196, 396, 150, '#3F1710') +
      path(`M${middle - 396} 168v28a396 150 0 0 0 792 0v-28z`, '#5A2A1E') +
      ellipse(middle, 164, 396, 150, top.fill) +
      ellipse(middle, 164, 380, 140, 'none', `stroke="${gold.base}" stroke-width="3" opacity=".7"`) +
      glow(middle, 150, 260, 100, '#FFC98A', 0.6) +
      at(214, 220, 0.9, teapot) +
      at(500, 226, 1, openBook) +
      at(middle, 176, 0.95, candle),
  };
}

const chair = (): Picture => ({
  width: 260,
  height: 250,
  svg:
    line('M40 250V96M220 250V96', '#4A2218', 16) +
    line('M40 250V96M220 250V96', '#A8603C', 9) +
    path('M20 62Q130 14 240 62L234 92Q130 50 26 92Z', '#4A2218') +
    path('M26 62Q130 20 234 62L230 84Q130 44 30 84Z', '#B56A42') +
    line('M34 64Q130 28 226 64', '#F0B080', 3, 'opacity=".8"') +
    path('M96 66H164L172 176H88Z', '#4A2218') +
    path('M101 68H159L166 172H94Z', '#9A5636') +
    circle(130, 104, 17, gold.base) +
    circle(130, 104, 11, '#7A211D') +
    path('M26 176H234L246 214H14Z', '#7A211D') +
    path('M26 176H234L238 190H22Z', '#C9382A') +
    line('M20 200H240', gold.base, 4),
});

const freeSeat = (): Picture => ({
  width: 96,
  height: 96,
  svg:
    circle(48, 50, 45, '#10291F') +
    circle(48, 47, 45, '#F0CE7C') +
    circle(48, 47, 41, '#2B6350') +
    circle(48, 45, 38, '#529C82') +
    line('M48 27V63M30 45H66', '#10291F', 15, 'opacity=".3" transform="translate(0 4)"') +
    line('M48 27V63M30 45H66', '#FFF3D6', 11),
});

export const families: Family[] = [
  familyOf('academy', 'scene/academy/', { room, table, chair, free: freeSeat }),
];

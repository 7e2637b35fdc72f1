import { both, circle, cream, ellipse, fade, gold, gradient, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { redCandle } from '../bits';
import { lantern } from '../masonry';
import { at, blossom, drift, glow, plant, wash } from '../nature';
import { tall } from '../outdoor';

const floor = 1010;
const moon = { x: 360, y: 660, r: 326 };

const candle = (x: number): string =>
  at(
    x,
    floor + 96,
    1,
    path('M-34 0Q-30 -14 -8 -20V-196H8V-20Q30 -14 34 0Z', gold.base) +
      path('M2 -196H8V-20Q30 -14 34 0H14Q10 -14 2 -20Z', gold.dark, 'opacity=".6"') +
      path('M-32 -212H32Q24 -192 0 -190Q-24 -192 -32 -212Z', gold.base) +
      at(0, -210, 1, redCandle),
  );

/** The wedding hall, with a carpet to the couple. */
function hall(): Picture {
  const { width, height } = tall;
  const { x, y, r } = moon;
  const paper = gradient('#FFF3CF', '#F0BE74', 'out');
  const lattice = Array.from({ length: 8 }, (_, i) => `M${i * 104 - 4} 0V${floor}`).join('');
  const rungs = Array.from({ length: 12 }, (_, i) => `M0 ${i * 104 - 20}H${width}`).join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${floor}H0Z`, '#8C241F', '#B43A2A') +
      fade(0.2, line(lattice + rungs, gold.base, 3)) +
      glow(x, y, 520, 560, '#FFC566', 0.75) +
      circle(x, y, r + 16, '#6B1E1A') +
      circle(x, y, r + 8, gold.base) +
      paper.defs +
      circle(x, y, r, paper.fill) +
      circle(x, y, r - 14, 'none', 'stroke="#D98F4A" stroke-width="2.5" opacity=".7"') +
      fade(0.6, plant(blossom, x - 206, y + 240, 3.2) + plant(blossom, x + 206, y + 240, 3.2)) +
      wash(`M0 ${floor}H${width}V${height}H0Z`, '#7A3326', '#3A1512') +
      rect(0, floor - 14, width, 18, '#4A1310') +
      line(`M0 ${floor - 14}H${width}`, gold.base, 3) +
      wash(`M150 ${floor + 4}H570L760 ${height}H-40Z`, '#D0402F', '#8C2320') +
      line(`M172 ${floor + 4}L0 ${height}M548 ${floor + 4}L720 ${height}`, gold.base, 5) +
      glow(x, floor + 90, 330, 90, '#FFD98A', 0.7) +
      line(drift(6, 26, width, 420, 0, floor + 60), '#F5B5A4', 8, 'opacity=".8"') +
      both(candle(46), x),
  };
}

/** Silk and lanterns along the upper edge. */
function drape(): Picture {
  const silk = gradient('#D8442F', '#8C2320');
  const swag =
    path('M-20 0H250Q240 96 120 118Q20 124 -20 96Z', silk.fill) +
    line('M230 20Q190 84 96 92M246 4Q220 60 150 78M180 8Q130 56 20 62', '#6B1713', 4, 'opacity=".4"') +
    line('M250 0Q240 96 120 118Q20 124 -20 96', gold.base, 5) +
    path('M-10 0H62Q66 160 40 250Q20 300 -10 310Z', silk.fill) +
    line('M48 20Q50 150 26 246M26 20Q28 140 6 260', '#6B1713', 4, 'opacity=".4"') +
    line('M62 0Q66 160 40 250Q20 300 -10 310', gold.base, 5);
  return {
    width: 720,
    height: 330,
    svg:
      silk.defs +
      path('M220 0H500Q470 84 360 86Q250 84 220 0Z', silk.fill) +
      line('M250 10Q290 58 360 60Q430 58 470 10', '#6B1713', 4, 'opacity=".4"') +
      line('M220 0Q250 84 360 86Q470 84 500 0', gold.base, 5) +
      both(swag, 360) +
      both(line('M236 0V70', gold.base, 2) + lantern(236, 104, 3.4, true), 360),
  };
}

const half = (x: number) =>
  `M${x} -74V-44M${x - 24} -44H${x + 24}M${x - 20} -28H${x + 20}V-8H${x - 20}ZM${x - 14} 4L${x - 9} 14M${x + 14} 4L${x + 9} 14M${x - 22} 36H${x + 22}V64H${x - 22}Z`;

/** The character for double happiness. */
function joy(): Picture {
  return {
    width: 220,
    height: 220,
    svg:
      circle(110, 110, 106, gold.base) +
      circle(110, 110, 101, '#B52F26') +
      circle(110, 110, 90, 'none', `stroke="${gold.light}" stroke-width="2.5" stroke-dasharray="1 8"`) +
      at(110, 112, 0.94, line(`M-62 -62H62M-66 22H66${half(-32)}${half(32)}`, gold.light, 9.5)),
  };
}

/** The silk flower that the couple holds. */
function silk(): Picture {
  const petal = Array.from(
    { length: 9 },
    (_, i) =>
      `<ellipse cx="180" cy="60" rx="19" ry="31" fill="${i % 2 ? '#C4392E' : '#E0523C'}" transform="rotate(${i * 40} 180 88)"/>`,
  ).join('');
  return {
    width: 360,
    height: 250,
    svg:
      both(
        path('M14 40Q-2 76 8 118L34 110Q24 78 32 48Z', '#A92D23') +
          line('M9 117L33 110', gold.base, 4) +
          path('M12 22Q90 104 176 82L178 104Q80 132 4 46Z', '#C4392E') +
          line('M16 36Q90 112 172 92', '#7A211D', 3, 'opacity=".5"') +
          ellipse(18, 36, 13, 17, '#E0523C', 'transform="rotate(-38 18 36)"') +
          line('M11 30Q20 30 24 42', '#7A211D', 3, 'opacity=".5"') +
          path('M170 110Q150 170 128 226L160 240Q176 170 184 112Z', '#B52F26') +
          line('M129 227L160 240', gold.base, 5),
        180,
      ) +
      petal +
      circle(180, 88, 21, '#F07A55') +
      circle(180, 88, 10, gold.light) +
      fade(0.5, ellipse(172, 62, 12, 6, cream)),
  };
}

export const families: Family[] = [familyOf('wedding', 'scene/wedding/', { hall, drape, joy, silk })];

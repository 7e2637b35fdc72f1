import {
  both,
  circle,
  cream,
  ellipse,
  fade,
  flower,
  gold,
  gradient,
  group,
  line,
  path,
  rect,
} from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { redCandle } from '../bits';
import { at, blossom, glow, plant, wash } from '../nature';

const width = 620;
const height = 360;
const top = 292;

/** A mandarin duck. */
const duck = (breast: string, wing: string): string =>
  path('M-34 -6Q-20 -18 -8 -16Q-2 -34 12 -34Q26 -32 24 -18Q30 -4 16 4H-20Q-30 2 -34 -6Z', breast) +
  path('M-30 -6Q-12 -20 6 -8Q-2 4 -20 4Z', wing) +
  path('M23 -25L35 -21L23 -18Z', '#E8A13C') +
  circle(16, -24, 2.4, '#2A1D18');

const candle = (x: number): string =>
  at(x, 286, 0.8, redCandle) +
  path(`M${x - 24} 282H${x + 24}Q${x + 16} 298 ${x} 298Q${x - 16} 298 ${x - 24} 282Z`, gold.base);

/** The table with the wedding gifts. */
function table(): Picture {
  const tassels = Array.from({ length: 21 }, (_, i) => `M${20 + i * 29} ${height - 10}v14`).join('');
  return {
    width,
    height,
    svg:
      `<defs><clipPath id="gifts"><rect width="${width}" height="${height}" rx="14"/></clipPath></defs><g clip-path="url(#gifts)">` +
      wash(`M0 0H${width}V${top}H0Z`, '#8C2A22', '#C2503A') +
      fade(
        0.16,
        line('M60 0V300M180 0V300M300 0V300M420 0V300M540 0V300M0 70H620M0 170H620', gold.light, 3),
      ) +
      glow(310, 170, 330, 220, '#FFD98A', 0.9) +
      circle(310, 176, 158, gold.base) +
      circle(310, 176, 151, '#FFF1CB') +
      fade(0.8, plant(blossom, 226, 300, 1.9) + plant(blossom, 392, 300, 1.9)) +
      both(candle(30), 310) +
      candle(310) +
      wash(`M0 ${top}H${width}V${height}H0Z`, '#E8C078', '#C98F42') +
      wash(`M0 ${top + 16}H${width}V${height}H0Z`, '#A92D23', '#6B1713') +
      line(`M0 ${top + 16}H${width}`, gold.light, 4) +
      at(282, 344, 0.86, duck('#3E826D', '#E8A13C')) +
      at(338, 344, 0.86, group('scale(-1 1)', duck('#D98A5C', '#8A5A44'))) +
      line(`M250 352Q310 344 370 352`, '#8CC7AE', 3) +
      fade(0.8, [60, 130, 200, 420, 490, 560].map((x) => flower(x, 338, 12, '#F6C98A', '#C4392E')).join('')) +
      line(tassels, gold.base, 4) +
      '</g>' +
      rect(1.5, 1.5, width - 3, height - 3, 'none', `rx="13" stroke="${gold.dark}" stroke-width="3"`),
  };
}

/** An open lacquer box with a glow inside. */
function box(): Picture {
  const [w, h] = [290, 262];
  const middle = w / 2;
  const wood = gradient('#D2452F', '#8A231D');
  const lining = gradient('#FFE9B0', '#E39A45', 'out');
  return {
    width: w,
    height: h,
    svg:
      ellipse(middle, h - 8, 138, 12, '#2A0B0A', 'opacity=".45"') +
      wood.defs +
      rect(22, 4, w - 44, 190, '#4E1513', 'rx="20"') +
      rect(26, 8, w - 52, 186, wood.fill, 'rx="17"') +
      rect(38, 20, w - 76, 170, gold.base, 'rx="11"') +
      lining.defs +
      rect(42, 24, w - 84, 166, lining.fill, 'rx="8"') +
      both(line('M52 62V34H80', gold.dark, 3, 'opacity=".6"'), middle) +
      path(`M16 180H${w - 16}L${w - 26} 204H26Z`, '#5A1714') +
      path(`M8 192H${w - 8}L${w - 20} ${h - 8}H20Z`, '#4E1513') +
      path(`M12 195H${w - 12}L${w - 23} ${h - 11}H23Z`, wood.fill) +
      line(`M14 199H${w - 14}M24 ${h - 15}H${w - 24}`, gold.light, 4) +
      both(path(`M12 195H48L40 ${h - 11}H23Z`, gold.base) + circle(34, 224, 5, gold.dark), middle) +
      circle(middle, 214, 20, gold.base) +
      circle(middle, 214, 13, '#7A211D') +
      line(`M${middle} 209V219`, cream, 4),
  };
}

export const families: Family[] = [familyOf('wedding gifts', 'scene/gifts/', { table, box })];

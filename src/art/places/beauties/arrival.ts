import { both, circle, ellipse, gold, line, path, pick, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { lampPost, skyLantern, waterLantern } from '../bits';
import {
  at,
  blossom,
  branch,
  cloud,
  copy,
  crane,
  define,
  farPagoda,
  glow,
  grove,
  mist,
  mountains,
  pine,
  specks,
  wash,
} from '../nature';
import { tall } from '../outdoor';

const moon = { x: 360, y: 500, r: 262 };
const shore = 960;

/** Position and size of the flying lanterns. */
const wishes = [
  [66, 420, 1.1],
  [128, 610, 0.8],
  [40, 700, 1.3],
  [650, 360, 0.9],
  [610, 560, 1.2],
  [690, 690, 0.8],
  [206, 190, 0.6],
  [520, 150, 0.7],
  [90, 240, 0.6],
] as const;

/** `scene/arrival`: a terrace at the lake under the full moon, where new beauties are shown. */
function arrival(): Picture {
  const { width, height } = tall;
  const { x, y, r } = moon;
  const ripples = Array.from({ length: 15 }, (_, i) => {
    const half = 40 + ((i * 47) % 90) + i * 7;
    return `M${x - half} ${shore - 142 + i * 10}H${x + half - ((i * 29) % 50)}`;
  }).join('');
  const steps = [0, 1, 2, 3, 4].map((i) => {
    const top = 1130 + i * 68 + i * i * 8;
    const rise = 76 + i * 16;
    const half = 286 + i * 62;
    return (
      rect(x - half, top, 2 * half, rise, pick(['#8A7C94', '#978799'], i)) +
      rect(x - half, top, 2 * half, 9, '#D3BFBE') +
      path(`M${x - 128 - i * 20} ${top}H${x + 128 + i * 20}V${top + rise}H${x - 128 - i * 20}Z`, '#A32C2A') +
      rect(x - 128 - i * 20, top, 256 + i * 40, 9, '#E0604A') +
      line(`M${x - 112 - i * 20} ${top + 2}v${rise}M${x + 112 + i * 20} ${top + 2}v${rise}`, gold.base, 4)
    );
  });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${shore}H0Z`, '#1F2452', '#E79A86') +
      line(specks(4, 46, 720, 620, 0, 10), '#FFF1CC', 3.4, 'opacity=".8"') +
      glow(x, y, 460, 460, '#FFD9A0', 0.85) +
      circle(x, y, r + 20, '#FFE9B4', 'opacity=".22"') +
      circle(x, y, r, '#FFE9B4') +
      circle(x - 14, y - 14, r - 18, '#FFF4D2') +
      ellipse(x + 120, y - 110, 44, 30, '#FBDFA6', 'opacity=".7"') +
      ellipse(x - 150, y + 70, 58, 36, '#FBDFA6', 'opacity=".6"') +
      ellipse(x + 150, y + 90, 36, 24, '#FBDFA6', 'opacity=".6"') +
      cloud(98, 330, 1.5, '#8D7DA6', 0.75) +
      cloud(640, 250, 1.3, '#8D7DA6', 0.75) +
      cloud(590, 690, 1.6, '#F3C3B0', 0.8) +
      crane(180, 300, 1.5) +
      crane(246, 250, 1) +
      mountains(width, 830, 250, '#6C5A8A', 4, 0.85) +
      farPagoda(610, 742, 1.6, '#4A3F6C') +
      mountains(width, 850, 140, '#4A3F6C', 11, 0.9) +
      mist(170, 800, 320, 36, 0.6, '#FFD9B8') +
      wash(`M0 810H${width}V1160H0Z`, '#B5748A', '#3A3566') +
      line(ripples, '#FFE3A8', 5, 'opacity=".75"') +
      define('wish', skyLantern) +
      wishes.map(([wx, wy, size]) => copy('wish', wx, wy, size)).join('') +
      define('lotus', waterLantern) +
      [60, 150, 230, 500, 590, 676]
        .map((lx, i) => copy('lotus', lx, 880 + ((i * 53) % 110), 0.8 + (i % 3) * 0.2))
        .join('') +
      wash(`M0 1090H${width}V${height}H0Z`, '#6C5E80', '#2C2444') +
      grove([
        [pine, -6, 1100, 3.4],
        [blossom, 20, 1112, 1.9],
        [blossom, 136, 1108, 1.5],
        [blossom, 584, 1108, 1.5],
        [blossom, 700, 1112, 1.9],
        [pine, 730, 1100, 3.2],
      ]) +
      steps.join('') +
      both(at(70, 1116, 2.3, lampPost), x) +
      glow(x, 1180, 360, 90, '#FFD9A0', 0.5) +
      at(-40, 176, 1.2, branch(0, 0)) +
      at(width + 40, 156, 1, `<g transform="scale(-1.35 1.35)">${branch(0, 0)}</g>`),
  };
}

export const families: Family[] = [familyOf('arrival', 'scene/', { arrival })];

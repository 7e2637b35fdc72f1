import { both, circle, ellipse, gold, gradient, group, line, path, rect, round } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { at, cloud, crane, drift, glow, rays, wash } from '../nature';
import { tall } from '../outdoor';

const sun = { x: 360, y: 640, r: 262 };
const lotus = { x: 360, y: 950 };

/** A petal that grows from 0,0, rotated by `lean` degrees. */
function petal(height: number, breadth: number, lean: number, colors: readonly [string, string]): string {
  const fill = gradient(...colors);
  const [w, h] = [breadth, height];
  return (
    fill.defs +
    group(
      `rotate(${lean})`,
      path(
        `M0 0C${-w} ${round(-h * 0.25)} ${round(-w * 0.8)} ${round(-h * 0.78)} 0 ${-h}C${round(w * 0.8)} ${round(-h * 0.78)} ${w} ${round(-h * 0.25)} 0 0Z`,
        fill.fill,
        'stroke="#C4596A" stroke-width="2.5"',
      ) +
        line(
          `M0 ${round(-h * 0.86)}Q${round(-w * 0.1)} ${round(-h * 0.5)} 0 ${round(-h * 0.16)}M${round(-w * 0.24)} ${round(-h * 0.7)}Q${round(-w * 0.42)} ${round(-h * 0.4)} ${round(-w * 0.16)} ${round(-h * 0.14)}`,
          '#FFF0EA',
          2.6,
          'opacity=".6"',
        ),
    )
  );
}

const carrier = (x: number, y: number, scale: number): string =>
  at(x, y, scale, line('M23 -2Q30 14 18 26T24 50', '#D8432F', 2.6)) + crane(x, y, scale);

/** The background: a lotus above the clouds at dawn. */
function dawn(): Picture {
  const { width, height } = tall;
  const { x, y, r } = sun;
  const bank = (top: number, size: number, color: string, shift: number) =>
    [0, 1, 2, 3, 4, 5].map((i) => cloud(i * 168 - 60 + shift, top + (i % 2) * 26, size, color, 1)).join('');
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#58A2A6', '#FFE9CC') +
      glow(x, y, 560, 560, '#FFE0A8', 0.95) +
      path(rays(x, y, 900, 16, 0.35), '#FFF0C4', 'opacity=".2"') +
      circle(x, y, r + 16, '#FFF3D0', 'opacity=".4"') +
      circle(x, y, r, '#FFF6DC') +
      circle(x, y, r - 16, 'none', `stroke="${gold.base}" stroke-width="3" opacity=".7"`) +
      cloud(90, 560, 1.2, '#FFE6CC', 0.85) +
      cloud(640, 500, 1.1, '#FFE6CC', 0.85) +
      carrier(110, 470, 2) +
      group(`translate(${width} 0) scale(-1 1)`, carrier(96, 396, 1.7)) +
      line(drift(21, 34, width, 1000), '#F5A9A4', 9) +
      bank(930, 2.1, '#F9D5BC', -20) +
      rect(0, 928, width, 200, '#F9D5BC') +
      [-78, -54, -28, 28, 54, 78]
        .map((lean) => at(lotus.x, lotus.y, 1, petal(330, 96, lean, ['#E8828A', '#F9D3C8'])))
        .join('') +
      at(lotus.x, lotus.y, 1, petal(360, 110, 0, ['#E8828A', '#F9D3C8'])) +
      bank(1080, 2.7, '#FDE6D0', 40) +
      wash(`M0 1078H${width}V${height}H0Z`, '#FDE6D0', '#F3B994'),
  };
}

/** The front petals, drawn over the baby. */
function cradle(): Picture {
  const front = [-84, 84, -58, 58, -30, 30, 0]
    .map((lean) => petal(200 + Math.abs(lean) * 1.1, 84, lean, ['#F09A9A', '#FCE0D6']))
    .join('');
  const haze = gradient({ color: '#FFF3E2', opacity: 1 }, { color: '#FFF3E2', opacity: 0 });
  return {
    width: 720,
    height: 370,
    svg: group(
      'translate(30 0)',
      ellipse(330, 262, 220, 24, '#8A4A4C', 'opacity=".25"') +
        at(330, 262, 1, front) +
        both(cloud(60, 286, 1.6, '#FFF3E2', 1) + cloud(214, 286, 1.2, '#FFF3E2', 1), 330) +
        haze.defs +
        rect(-30, 284, 720, 37, '#FFF3E2') +
        rect(-30, 320, 720, 50, haze.fill),
    ),
  };
}

export const families: Family[] = [familyOf('birth', 'scene/birth/', { dawn, cradle })];

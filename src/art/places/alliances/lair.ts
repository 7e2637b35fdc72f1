import { both, circle, ellipse, gold, gradient, group, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { onlooker } from '../crowd';
import { at, cloud, dice, farPagoda, glow, mist, mountains, wash } from '../nature';
import { tall } from '../outdoor';
import { banner } from './hall';

const { width, height } = tall;
const middle = width / 2;
const floor = 900;

/** A tooth of rock. A negative `long` points up. */
const fang = (x: number, y: number, half: number, long: number, color: string, shade: string): string =>
  path(
    `M${x - half} ${y}Q${x - half * 0.3} ${y + long * 0.5} ${x} ${y + long}Q${x + half * 0.3} ${y + long * 0.5} ${x + half} ${y}Z`,
    color,
  ) +
  path(
    `M${x + half * 0.2} ${y}Q${x + half * 0.2} ${y + long * 0.5} ${x} ${y + long}Q${x + half * 0.3} ${y + long * 0.5} ${x + half} ${y}Z`,
    shade,
  );

const torch = (x: number, y: number): string =>
  glow(x, y - 60, 150, 160, '#FFA24A', 0.75) +
  line(`M${x} ${y}V${y + 130}`, '#3A2420', 12) +
  path(`M${x - 24} ${y - 8}H${x + 24}L${x + 14} ${y + 18}H${x - 14}Z`, gold.dark) +
  path(
    `M${x - 20} ${y - 6}Q${x - 36} ${y - 50} ${x - 8} ${y - 76}Q${x - 8} ${y - 56} ${x + 4} ${y - 60}Q${x + 10} ${y - 84} ${x + 2} ${y - 104}Q${x + 38} ${y - 62} ${x + 20} ${y - 6}Z`,
    '#F07A3A',
  ) +
  path(
    `M${x - 10} ${y - 6}Q${x - 14} ${y - 34} ${x} ${y - 50}Q${x + 16} ${y - 26} ${x + 10} ${y - 6}Z`,
    '#FFE08A',
  );

/** `scene/clan/lair`: the cave of the alliance's enemy. */
function lair(): Picture {
  const roll = dice(23);
  const rubble = Array.from(
    { length: 16 },
    () => [roll() * width, floor + 20 + roll() * 150, 12 + roll() * 26] as const,
  );
  const beam = gradient({ color: '#FFD9A0', opacity: 0.55 }, { color: '#FFD9A0', opacity: 0 });
  return {
    width,
    height,
    svg:
      wash(`M0 0H${width}V${height}H0Z`, '#1C3A46', '#16232E') +
      '<defs><clipPath id="mouth"><path d="M40 930Q-30 560 130 330Q230 190 370 200Q540 210 620 380Q740 620 676 930Z"/></clipPath></defs><g clip-path="url(#mouth)">' +
      wash(`M0 150H${width}V940H0Z`, '#E4603F', '#FFE3A4') +
      glow(middle, 470, 330, 330, '#FFF3C8', 0.95) +
      circle(middle, 450, 190, '#FFE9B0', 'opacity=".75"') +
      circle(middle, 450, 160, '#FFF6D8') +
      cloud(170, 420, 1.4, '#FFD9A8', 0.9) +
      cloud(580, 520, 1.3, '#FFD9A8', 0.9) +
      mountains(width, 900, 230, '#A8584E', 9, 0.9) +
      farPagoda(598, 770, 1.2, '#7A3A48') +
      mist(200, 870, 420, 50, 0.8, '#FFE3B8') +
      '</g>' +
      path(
        'M40 930Q-30 560 130 330Q230 190 370 200Q540 210 620 380Q740 620 676 930',
        'none',
        'stroke="#F0A068" stroke-width="9" opacity=".8"',
      ) +
      [
        [60, 60, 330],
        [150, 46, 250],
        [250, 34, 160],
        [452, 36, 170],
        [560, 50, 270],
        [664, 60, 350],
      ]
        .map(([x = 0, half = 0, long = 0]) => fang(x, 96, half, long, '#2B5563', '#173440'))
        .join('') +
      wash(
        `M0 ${floor}Q180 ${floor - 26} 360 ${floor - 6}T${width} ${floor - 10}V${height}H0Z`,
        '#7A5A5C',
        '#241E2C',
      ) +
      beam.defs +
      path(`M130 ${floor}H590L700 1200H20Z`, beam.fill) +
      rubble
        .map(
          ([x, y, r]) =>
            ellipse(x + 4, y + 4, r, r * 0.4, '#1A1420', 'opacity=".35"') +
            path(`M${x - r} ${y}Q${x - r * 0.6} ${y - r} ${x} ${y - r * 0.9}T${x + r} ${y}Z`, '#6A5260'),
        )
        .join('') +
      ellipse(middle, floor + 96, 210, 30, '#1A0C14', 'opacity=".5"') +
      both(torch(46, 620), middle),
  };
}

/** `scene/clan/crowd`: the attackers, from behind. */
const crowd = (): Picture => {
  const dusk = gradient({ color: '#1A1420', opacity: 0 }, { color: '#1A1420', opacity: 0.85 });
  const robes = ['#2F6A56', '#7A2A22', '#35587C', '#3E826D', '#74476F', '#8C5A2C'];
  const row = (y: number, size: number, count: number, shift: number) =>
    Array.from({ length: count }, (_, i) =>
      onlooker(
        ((i + shift) * 760) / (count - 0.4) - 20,
        y + ((i * 37) % 3) * 9,
        size,
        robes[(i * 5 + count) % 6]!,
        (i + count) % 3 === 0 ? 'wings' : 'knot',
      ),
    ).join('');
  const spear = (x: number, y: number, turn: number) =>
    group(
      `translate(${x} ${y}) rotate(${turn})`,
      line('M0 0V-250', '#5A3226', 8) +
        path('M-11 -246L0 -292L11 -246Z', '#E4ECEC') +
        line('M-9 -240H9', '#C4392E', 9),
    );
  return {
    width,
    height: 470,
    svg:
      spear(140, 330, -5) +
      spear(300, 300, 4) +
      spear(462, 310, -3) +
      spear(636, 330, 6) +
      line('M560 320L594 40M616 320L634 42', '#B5793C', 9) +
      line('M566 260H620M572 206H622M580 152H626M586 98H630', '#B5793C', 7) +
      onlooker(600, 128, 0.36, '#A9352C', 'knot') +
      row(168, 0.44, 9, 0.2) +
      at(88, 40, 1.05, line('M0 -6V330', '#5A3226', 9) + banner(0, 0, 0.86)) +
      row(236, 0.62, 6, 0.35) +
      dusk.defs +
      rect(0, 250, width, 220, dusk.fill),
  };
};

/** `scene/clan/start`: the button with crossed swords. */
const start = (): Picture => ({
  width: 190,
  height: 190,
  svg: at(
    95,
    95,
    1,
    glow(0, 0, 95, 95, '#FFD27A', 1) +
      circle(0, 4, 78, '#2A0B0A') +
      circle(0, 0, 77, gold.dark) +
      circle(0, -2, 75, gold.base) +
      circle(0, -2, 67, '#5F1413') +
      wash('M-64 -2a64 64 0 1 0 128 0a64 64 0 1 0 -128 0Z', '#EE6A4A', '#A92D23') +
      [-1, 1]
        .map((side) =>
          group(
            `scale(${side} 1) rotate(45)`,
            path('M-7 22V-46L0 -58L7 -46V22Z', '#F4F7F4') +
              path('M0 22V-58L7 -46V22Z', '#B3C2C4') +
              rect(-19, 20, 38, 8, gold.light, 'rx="3"') +
              rect(-5, 28, 10, 20, '#5A3226', 'rx="3"') +
              circle(0, 51, 6, gold.light),
          ),
        )
        .join(''),
  ),
});

export const families: Family[] = [familyOf('raid of the alliance', 'scene/clan/', { lair, crowd, start })];

import { circle, gold, gradient, group, ink, line, path, rect } from '../../kit';
import { type Family, familyOf, type Picture } from '../../picture';
import { at, dice, glow, wash } from '../nature';
import { tall } from '../outdoor';

const { width, height } = tall;
/** Heights of the ink stroke between the two sides, at the left and right edge. */
const seam = { left: 892, right: 690 };
const seamAt = (x: number): number => Math.round(seam.left + ((seam.right - seam.left) * x) / width);

/** Speed lines towards a face. */
function rush(x: number, y: number, seed: number, color: string, opacity: number): string {
  const roll = dice(seed);
  let strokes = '';
  for (let turn = 0; turn < Math.PI * 2; turn += 0.07 + roll() * 0.12) {
    const near = 300 + roll() * 190;
    const half = 0.006 + roll() * 0.017;
    const point = (angle: number, far: number) =>
      `${Math.round(x + Math.cos(angle) * far)} ${Math.round(y + Math.sin(angle) * far)}`;
    strokes += `M${point(turn, near)}L${point(turn - half, 1500)}L${point(turn + half, 1500)}Z`;
  }
  return path(strokes, color, `opacity="${opacity}"`);
}

const sheet = (x: number, y: number, turn: number, size: number): string =>
  at(
    x,
    y,
    size,
    group(
      `rotate(${turn})`,
      path('M-34 -44Q0 -56 34 -44L30 46Q0 34 -38 46Z', '#FBF3E0', `stroke="${ink}" stroke-width="3"`) +
        path('M12 -50Q24 -48 34 -44L30 46Q20 42 6 40Z', '#DDC696', 'opacity=".6"') +
        line('M-20 -28V24M-6 -32V18M8 -30V26', '#5A3A26', 4),
    ),
  );

const brush = (x: number, y: number, turn: number): string =>
  at(
    x,
    y,
    1,
    group(
      `rotate(${turn})`,
      line('M0 -70V30', '#C98A5A', 11) +
        line('M0 26V34', gold.base, 13) +
        path('M-8 34H8Q10 58 0 78Q-10 58 -8 34Z', ink),
    ),
  );

/** The side of the defender, who has the seat. */
const theirs = (): Picture => ({
  width,
  height,
  svg:
    wash(`M0 0H${width}V${height}H0Z`, '#7A1D1A', '#E2663F') +
    glow(490, 500, 430, 420, '#FFC98A', 0.9) +
    rush(490, 500, 7, '#4E1210', 0.4) +
    rush(490, 500, 4, '#FFE9B8', 0.35),
});

/** The side of the attacker, and the ink stroke between the two. */
function ours(): Picture {
  const roll = dice(23);
  const edge = `M-10 ${seamAt(-10)}L${width + 10} ${seamAt(width + 10)}`;
  const drops = Array.from({ length: 22 }, () => {
    const x = roll() * width;
    return circle(x, seamAt(x) + (roll() - 0.5) * 120, 3 + roll() * 9, ink);
  });
  const cloth = gradient('#5FB294', '#1C4A3E');
  return {
    width,
    height,
    svg:
      `<defs><clipPath id="ours">${path(`${edge}V${height}H-10Z`, ink)}</clipPath></defs><g clip-path="url(#ours)">` +
      cloth.defs +
      rect(0, seam.right, width, height - seam.right, cloth.fill) +
      glow(220, 1080, 430, 400, '#FFF0BE', 0.75) +
      rush(220, 1080, 11, '#123A32', 0.4) +
      rush(220, 1080, 5, '#FFF6D6', 0.35) +
      '</g>' +
      path(
        `M-10 ${seam.left - 20}Q200 ${seamAt(200) - 34} 420 ${seamAt(420) - 16}T${width + 10} ${seam.right - 26}V${seam.right + 14}Q520 ${seamAt(520) + 30} 300 ${seamAt(300) + 16}T-10 ${seam.left + 24}Z`,
        ink,
      ) +
      drops.join('') +
      line(`M-10 ${seam.left}L${width + 10} ${seam.right - 4}`, gold.base, 4) +
      sheet(74, 800, -24, 0.9) +
      sheet(640, 800, 18, 1) +
      sheet(580, 906, 52, 0.7) +
      brush(150, 920, 58),
  };
}

/** The seat they fight for. */
const seat = (): Picture => ({
  width: 280,
  height: 290,
  svg: group(
    'rotate(-7 130 140)',
    path('M30 262L50 120H66L54 262ZM230 262L210 120H194L206 262Z', '#5A2418') +
      path('M52 150L62 20Q130 -6 198 20L208 150Z', '#7A3420') +
      path('M66 140L75 32Q130 12 185 32L194 140Z', '#B5693F') +
      path('M160 22Q174 26 185 32L194 140H166Z', '#8C4A2C') +
      line('M62 20Q130 -6 198 20', '#F0B080', 6) +
      circle(130, 82, 28, gold.dark) +
      circle(130, 80, 27, gold.base) +
      circle(130, 80, 20, '#A92D23') +
      path('M24 148Q130 130 236 148L246 186Q130 204 14 186Z', '#7A1D1A') +
      path('M24 148Q130 130 236 148L240 166Q130 184 20 166Z', '#DE5A41') +
      line('M18 188Q130 206 242 188', gold.light, 5) +
      line('M22 262H62M198 262H238', '#3A140E', 8),
  ),
});

export const families: Family[] = [familyOf('quarrel', 'scene/quarrel/', { theirs, ours, seat })];

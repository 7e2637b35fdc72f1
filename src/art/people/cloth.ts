import { group, line, path, round } from '../kit';

/** Path of a pleat's shadow: a point at the top that widens to `w` on each side at the hem. */
export function pleat(x1: number, y1: number, x2: number, y2: number, w: number, bend = 0): string {
  const mx = round((x1 + x2) / 2 + bend);
  const my = round((y1 + y2) / 2);
  return `M${x1} ${y1}Q${mx - w / 3} ${my} ${x2 - w} ${y2}L${x2 + w} ${y2 - 2}Q${mx + w / 2} ${my} ${x1} ${y1}Z`;
}

export const pleats = (shapes: string[], color: string, opacity = 0.5): string =>
  path(shapes.join(''), color, `opacity="${opacity}"`);

/** A closed hand from the front, centered on `x`, `y`. `way` -1 mirrors it. */
export const hand = (
  x: number,
  y: number,
  turn: number,
  [base, shade]: readonly [string, string],
  way = 1,
): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${way} 1)`,
    path('M-9 -6Q-8 -11 0 -11Q9 -11 10 -4Q11 4 7 9Q0 13 -6 10Q-11 4 -9 -6Z', base) +
      line('M10 -4Q4 -4 1 -5M10 0Q4 0 0 -1M9 5Q4 5 0 3', shade, 1.8),
  );

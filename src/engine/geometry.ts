/** In points and boxes, y points up. */
export interface Point {
  x: number;
  y: number;
}

export interface Box extends Point {
  width: number;
  height: number;
}

/**
 * Edges count as inside, so a point at x = 10 is in a box from 0 to 10.
 */
export const contains = (box: Box, point: Point): boolean =>
  point.x >= box.x && point.x <= box.x + box.width && point.y >= box.y && point.y <= box.y + box.height;

/**
 * Two opposite corners are enough, since the sides are parallel to the axes. A box encloses
 * itself.
 */
export const encloses = (outer: Box, inner: Box): boolean =>
  contains(outer, inner) && contains(outer, { x: inner.x + inner.width, y: inner.y + inner.height });

export const centerOf = ({ x, y, width, height }: Box): Point => ({ x: x + width / 2, y: y + height / 2 });

/** Without a common area, its width or height is 0. */
export const intersection = (a: Box, b: Box): Box => {
  // For spans 0 to 10 and 20 to 30, x is 20 and the width 10 - 20 = -10, returned as 0.
  const x = Math.max(a.x, b.x);
  const y = Math.max(a.y, b.y);
  const width = Math.min(a.x + a.width, b.x + b.width) - x;
  const height = Math.min(a.y + a.height, b.y + b.height) - y;
  return { x, y, width: Math.max(0, width), height: Math.max(0, height) };
};

export const area = ({ width, height }: Box): number => width * height;

/**
 * The centre stays in place; a negative `by` shrinks the box.
 */
export const expand = ({ x, y, width, height }: Box, by: number): Box => ({
  x: x - by,
  y: y - by,
  width: width + 2 * by,
  height: height + 2 * by,
});

/**
 * Needs at least one point: without any, the minimum is Infinity and the size is not finite.
 */
export function boxAround(points: Point[]): Box {
  const xs = points.map((point) => point.x);
  const ys = points.map((point) => point.y);
  const x = Math.min(...xs);
  const y = Math.min(...ys);
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

/**
 * If `least` exceeds `most`, `least` wins.
 */
export const clamp = (value: number, least: number, most: number): number =>
  Math.max(least, Math.min(most, value));

/** Intersects a convex polygon with a box. */
export function clipPolygon(corners: readonly Point[], { x, y, width, height }: Box): Point[] {
  // Signed distances from each side of the box, 0 or more on the inner side.
  const sides = [
    (at: Point) => at.x - x,
    (at: Point) => x + width - at.x,
    (at: Point) => at.y - y,
    (at: Point) => y + height - at.y,
  ];
  // Each side cuts what the previous ones have left.
  return sides.reduce<Point[]>(
    (rest, depthOf) =>
      rest.flatMap((at, index) => {
        // Index -1 wraps to the last corner, which closes the outline.
        const before = rest.at(index - 1)!;
        const [from, to] = [depthOf(before), depthOf(at)];
        // From -2 to 6, the part is -2 / -8 = 0.25. Equal distances divide by zero, but then no
        // crossing is used.
        const part = from / (from - to);
        const crossing = { x: before.x + (at.x - before.x) * part, y: before.y + (at.y - before.y) * part };
        // A corner exactly on the side gives a product of 0, so it is kept once, without a
        // crossing on top of it.
        return [...(from * to < 0 ? [crossing] : []), ...(to >= 0 ? [at] : [])];
      }),
    [...corners],
  );
}

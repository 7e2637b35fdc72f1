import type { Box } from '../engine/geometry';
import type { Label } from '../engine/label';

export const intersection = (a: Box, b: Box): Box => {
  const x = Math.max(a.x, b.x);
  const y = Math.max(a.y, b.y);
  const width = Math.min(a.x + a.width, b.x + b.width) - x;
  const height = Math.min(a.y + a.height, b.y + b.height) - y;
  return { x, y, width: Math.max(0, width), height: Math.max(0, height) };
};
export const area = ({ width, height }: Box): number => width * height;

export const expand = ({ x, y, width, height }: Box, by: number): Box => ({
  x: x - by,
  y: y - by,
  width: width + 2 * by,
  height: height + 2 * by,
});

/** Anything closer to a text would seem to belong to it. */
export const textMargin = 8;

/** The visible part of a text's box, with a margin. */
export const visibleBox = (label: Label): Box =>
  [...label.ancestors()].reduce(
    (box, node) => (node.clipsTouches ? intersection(box, node.worldBox) : box),
    expand(label.worldBox, textMargin),
  );

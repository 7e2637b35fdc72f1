import type { Box } from '../../src/engine/geometry';

/** Less than this nobody sees. */
export const hair = 2;
export const screen: Box = { x: 0, y: 0, width: 720, height: 1280 };
export const everywhere: Box = { x: -1e6, y: -1e6, width: 2e6, height: 2e6 };

const right = ({ x, width }: Box): number => x + width;
const top = ({ y, height }: Box): number => y + height;

/** What two boxes share. */
export function common(a: Box, b: Box): Box {
  const x = Math.max(a.x, b.x);
  const y = Math.max(a.y, b.y);
  return { x, y, width: Math.min(right(a), right(b)) - x, height: Math.min(top(a), top(b)) - y };
}

export function touches(a: Box, b: Box): boolean {
  const { width, height } = common(a, b);
  return width > hair && height > hair;
}

/** How far a box reaches out of another. */
export const beyond = (box: Box, frame: Box): number =>
  Math.max(frame.x - box.x, frame.y - box.y, right(box) - right(frame), top(box) - top(frame));

/*
 * Compares boxes whose y grows upwards, so `top` is the larger y.
 */
import { type Box, intersection } from '../../src/engine/geometry';

/** Smaller distances are invisible. */
export const tolerance = 2;
export const screen: Box = { x: 0, y: 0, width: 720, height: 1280 };
/**
 * Serves as a window that clips nothing.
 */
export const everywhere: Box = { x: -1e6, y: -1e6, width: 2e6, height: 2e6 };

const right = ({ x, width }: Box): number => x + width;
const top = ({ y, height }: Box): number => y + height;

/**
 * The overlap must exceed the tolerance in both directions: 50 wide but 2 high doesn't count.
 */
export function touches(a: Box, b: Box): boolean {
  const { width, height } = intersection(a, b);
  return width > tolerance && height > tolerance;
}

/** How far a box extends beyond another. */
export const overflow = (box: Box, frame: Box): number =>
  Math.max(frame.x - box.x, frame.y - box.y, right(box) - right(frame), top(box) - top(frame));

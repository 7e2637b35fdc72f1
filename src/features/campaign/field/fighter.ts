import type { Point } from '../../../engine/geometry';

export type Action = 'stand' | 'march' | 'strike' | 'fall' | 'cheer';

/** One of the soldiers who are seen. He stands for many. */
export interface Fighter extends Point {
  readonly isOurs: boolean;
  readonly skin: number;
  action: Action;
  /** How many of those he stands for are left. */
  soldiers: number;
  aim: Fighter | undefined;
}

/** How those who march come to their aims. */
export interface March {
  /** How near a foe must be to be struck. */
  readonly reach: number;
  step(seconds: number): void;
}

export const isDown = ({ action }: Fighter): boolean => action === 'fall';
/** Faster than `Math.hypot`, of which a battle would need thousands in a frame. */
export const length = (x: number, y: number): number => Math.sqrt(x * x + y * y);
export const distance = (a: Point, b: Point): number => length(a.x - b.x, a.y - b.y);

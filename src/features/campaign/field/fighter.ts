import type { Point } from '../../../engine/geometry';

export type Action = 'stand' | 'march' | 'strike' | 'fall' | 'cheer';

/** A visible soldier, who represents many. */
export interface Fighter extends Point {
  readonly isOurs: boolean;
  readonly skin: number;
  action: Action;
  /** How many of the represented soldiers are left. */
  soldiers: number;
  aim: Fighter | undefined;
}

/** Moves marching fighters towards their aims. */
export interface March {
  /** Distance at which a fighter can strike. */
  readonly reach: number;
  step(seconds: number): void;
}

export const isDown = ({ action }: Fighter): boolean => action === 'fall';
/** Faster than `Math.hypot`, which a battle would call thousands of times per frame. */
export const length = (x: number, y: number): number => Math.sqrt(x * x + y * y);
export const distance = (a: Point, b: Point): number => length(a.x - b.x, a.y - b.y);

import type { Point } from '../../../engine/geometry';
import { length } from './fighter';

/** Without a radius, a walker blocks nobody. With a top speed of 0, it stays in place. */
interface Walker {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Preferred velocity. */
  wishX: number;
  wishY: number;
  radius: number;
  topSpeed: number;
}

/** Allows velocities whose component along (nx, ny) is at least `least`. */
interface Limit {
  nx: number;
  ny: number;
  least: number;
  /** Limits of walls can't be relaxed. */
  isWall: boolean;
}

/** Distance at which walkers avoid each other, in multiples of their radius. */
const sightRange = 3;
/** In seconds. How far ahead walkers avoid each other, and walls. */
const walkerHorizon = 1.5;
const wallHorizon = 1;
/** In seconds. Time in which overlapping walkers separate. */
const separationTime = 0.2;
/** Bisection steps when limits have to be relaxed. */
const bisectionSteps = 6;

/** Lets walkers move freely without collisions, by optimal reciprocal collision avoidance (ORCA). */
export class Crowd {
  readonly walkers: Walker[] = [];
  private readonly walls: Point[][] = [];

  add(at: Point, { radius, topSpeed }: Pick<Walker, 'radius' | 'topSpeed'>): Walker {
    const walker = { x: at.x, y: at.y, vx: 0, vy: 0, wishX: 0, wishY: 0, radius, topSpeed };
    this.walkers.push(walker);
    return walker;
  }

  /** Corners of an obstacle. */
  addWall(corners: Point[]): void {
    this.walls.push(corners);
  }

  step(seconds: number): void {
    const next = this.walkers.map((walker) => (walker.topSpeed > 0 ? this.velocityOf(walker) : standing));
    for (const [at, walker] of this.walkers.entries()) {
      walker.vx = next[at]!.x;
      walker.vy = next[at]!.y;
      walker.x += walker.vx * seconds;
      walker.y += walker.vy * seconds;
    }
  }

  private velocityOf(walker: Walker): Point {
    const { radius, topSpeed, wishX, wishY } = walker;
    const limits: Limit[] = [];
    const near = sightRange * radius;
    if (radius > 0) {
      for (const wall of this.walls) {
        const limit = avoidWall(walker, nearest(wall, walker));
        if (limit.least > -topSpeed) limits.push(limit);
      }
      for (const other of this.walkers) {
        if (other === walker || other.radius === 0) continue;
        const [dx, dy] = [other.x - walker.x, other.y - walker.y];
        if (dx * dx + dy * dy < near * near) limits.push(avoidWalker(walker, other, dx, dy));
      }
    }
    const speed = length(wishX, wishY);
    const share = speed > topSpeed ? topSpeed / speed : 1;
    return choose(limits, { x: wishX * share, y: wishY * share }, topSpeed);
  }
}

const standing: Point = { x: 0, y: 0 };

/**
 * Keeps a walker out of another's velocity obstacle: the relative velocities that lead to a collision. Each
 * of the two makes half of the change; if the other can't move, the walker makes all of it.
 */
function avoidWalker(one: Walker, other: Walker, dx: number, dy: number): Limit {
  const reach = one.radius + other.radius;
  const distance = length(dx, dy);
  const rvx = one.vx - other.vx;
  const rvy = one.vy - other.vy;
  const horizon = distance < reach ? separationTime : walkerHorizon;
  const wx = rvx - dx / horizon;
  const wy = rvy - dy / horizon;
  const w = length(wx, wy);
  const along = wx * dx + wy * dy;
  let nx: number;
  let ny: number;
  let missing: number;
  if (distance < reach || (along < 0 && along * along > reach * reach * w * w)) {
    // Nearest to the round end of the obstacle.
    [nx, ny] = w > 0 ? [wx / w, wy / w] : [1, 0];
    missing = reach / horizon - w;
  } else {
    const side = dx * wy - dy * wx > 0 ? 1 : -1;
    const edge = Math.sqrt(distance * distance - reach * reach);
    const square = distance * distance;
    nx = (-side * (side * dx * reach + dy * edge)) / square;
    ny = (side * (dx * edge - side * dy * reach)) / square;
    missing = -(rvx * nx + rvy * ny);
  }
  const share = other.topSpeed > 0 ? 0.5 : 1;
  return { nx, ny, least: nx * one.vx + ny * one.vy + share * missing, isWall: false };
}

function avoidWall({ x, y, radius }: Walker, wall: Point): Limit {
  const [dx, dy] = [x - wall.x, y - wall.y];
  const distance = length(dx, dy) || 1;
  const gap = distance - radius;
  return {
    nx: dx / distance,
    ny: dy / distance,
    least: -gap / (gap < 0 ? separationTime : wallHorizon),
    isWall: true,
  };
}

function nearest(corners: Point[], { x, y }: Point): Point {
  let best = corners[0]!;
  let least = Number.POSITIVE_INFINITY;
  for (const [at, from] of corners.entries()) {
    const to = corners[(at + 1) % corners.length]!;
    const [ex, ey] = [to.x - from.x, to.y - from.y];
    const part = Math.max(0, Math.min(1, ((x - from.x) * ex + (y - from.y) * ey) / (ex * ex + ey * ey)));
    const point = { x: from.x + part * ex, y: from.y + part * ey };
    const distance = length(x - point.x, y - point.y);
    if (distance < least) [least, best] = [distance, point];
  }
  return best;
}

/** Returns the allowed velocity nearest to the wish. In a jam, relaxes the limits as little as necessary. */
function choose(limits: readonly Limit[], wish: Point, topSpeed: number): Point {
  const free = findAllowed(limits, wish, topSpeed, 0);
  if (free) return free;
  let tooLittle = 0;
  let enough = topSpeed;
  let found: Point | undefined;
  while (!found && enough < topSpeed * 64) {
    enough *= 2;
    found = findAllowed(limits, wish, topSpeed, enough);
  }
  for (let round = 0; round < bisectionSteps; round++) {
    const middle = (tooLittle + enough) / 2;
    const better = findAllowed(limits, wish, topSpeed, middle);
    if (better) [enough, found] = [middle, better];
    else tooLittle = middle;
  }
  return found ?? standing;
}

function findAllowed(
  limits: readonly Limit[],
  wish: Point,
  topSpeed: number,
  slack: number,
): Point | undefined {
  let best: Point | undefined = wish;
  for (const [at, limit] of limits.entries()) {
    if (limit.nx * best.x + limit.ny * best.y >= leastOf(limit, slack)) continue;
    best = onBorder(limits, at, wish, topSpeed, slack);
    if (!best) return undefined;
  }
  return best;
}

const leastOf = ({ least, isWall }: Limit, slack: number): number => (isWall ? least : least - slack);

/**
 * Returns the velocity on the border of a limit that is nearest to the wish and within all earlier limits.
 */
function onBorder(
  limits: readonly Limit[],
  index: number,
  wish: Point,
  topSpeed: number,
  slack: number,
): Point | undefined {
  const { nx, ny } = limits[index]!;
  const least = leastOf(limits[index]!, slack);
  const room = topSpeed * topSpeed - least * least;
  if (room < 0) return undefined;
  let to = Math.sqrt(room);
  let from = -to;
  for (let at = 0; at < index; at++) {
    const other = limits[at]!;
    const slope = other.ny * nx - other.nx * ny;
    const rest = leastOf(other, slack) - least * (other.nx * nx + other.ny * ny);
    if (Math.abs(slope) < 1e-9) {
      if (rest > 0) return undefined;
    } else if (slope > 0) from = Math.max(from, rest / slope);
    else to = Math.min(to, rest / slope);
    if (from > to) return undefined;
  }
  const part = Math.max(from, Math.min(to, wish.y * nx - wish.x * ny));
  return { x: nx * least - ny * part, y: ny * least + nx * part };
}

export type Cell = readonly [x: number, y: number];
/** Rows of cells; true for free ones. */
export type Grid = readonly (readonly boolean[])[];

interface Step {
  readonly x: number;
  readonly y: number;
  /** Cost of the path from the start. */
  readonly cost: number;
  readonly from: Step | undefined;
}

const straight = 10;
const diagonal = 14;

const estimate = (x: number, y: number, [goalX, goalY]: Cell): number => {
  const dx = Math.abs(goalX - x);
  const dy = Math.abs(goalY - y);
  return straight * Math.abs(dx - dy) + diagonal * Math.min(dx, dy);
};

/**
 * Returns the cells between start and goal, without the goal; none if there is no path. If the goal is next
 * to the start, returns the start. The goal may be blocked or outside the grid.
 *
 * Unlike A*, a cell keeps the first path that has reached it. Equally good cells are processed in the order
 * in which they were found.
 */
export function findPath(start: Cell, goal: Cell, grid: Grid): Cell[] {
  const isFree = (x: number, y: number) => grid[y]?.[x] === true;
  // Steps by their estimated total cost, which never decreases along a path: one pass is enough.
  const found: Step[][] = [];
  const seen = new Set([start.join()]);
  const add = (step: Step) => {
    const total = step.cost + estimate(step.x, step.y, goal);
    found[total] ??= [];
    found[total].push(step);
  };
  add({ x: start[0], y: start[1], cost: 0, from: undefined });
  for (let total = 0; total < found.length; total++) {
    for (const step of found[total] ?? []) {
      for (let x = step.x - 1; x <= step.x + 1; x++) {
        for (let y = step.y - 1; y <= step.y + 1; y++) {
          if (x === step.x && y === step.y) continue;
          const isStraight = x === step.x || y === step.y;
          const isInRows = grid[y] !== undefined && grid[step.y] !== undefined;
          if (!isStraight && isInRows && !isFree(step.x, y) && !isFree(x, step.y)) continue;
          if (x === goal[0] && y === goal[1]) return wayTo(step);
          const key = `${x},${y}`;
          if (seen.has(key) || !isFree(x, y)) continue;
          seen.add(key);
          add({ x, y, cost: step.cost + (isStraight ? straight : diagonal), from: step });
        }
      }
    }
  }
  return [];
}

function wayTo(last: Step): Cell[] {
  const way: Cell[] = [];
  for (let at: Step | undefined = last; at?.from; at = at.from) way.unshift([at.x, at.y]);
  return way.length > 0 ? way : [[last.x, last.y]];
}

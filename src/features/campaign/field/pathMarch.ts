/*
 * Moves marching fighters over an open grid of square tiles. Each step first renews the paths of a
 * few fighters, then moves all who march along the paths they have. A path stays in use until its
 * fighter's next turn, even if the aim has moved meanwhile.
 */
import type { Point } from '../../../engine/geometry';
import { type Fighter, length, type March } from './fighter';
import { type Cell, findPath, type Grid } from './paths';

const tile = 10;
/** Distance from the center of the field to its edges. */
const halfSize = 500;
/**
 * With 120 marching fighters, each gets a new path every 20 frames.
 */
const searchesPerFrame = 6;

/**
 * The extra tile, the 101st, holds points exactly on the far edge: (500 + 500) / 10 is index 100.
 */
const tiles = Array.from({ length: (2 * halfSize) / tile + 1 }, () => true);
const openField: Grid = tiles.map(() => tiles);

const cellOf = ({ x, y }: Point): Cell => [
  Math.floor((x + halfSize) / tile),
  Math.floor((y + halfSize) / tile),
];
const centerOf = ([x, y]: Cell): Point => ({
  x: (x + 0.5) * tile - halfSize,
  y: (y + 0.5) * tile - halfSize,
});

/** Fighters walk from tile to tile. Only a few search for a path in each frame, in turns. */
export class PathMarch implements March {
  readonly reach = 2 * tile;
  private readonly ways = new Map<Fighter, Cell[]>();
  private next = 0;

  constructor(
    private readonly fighters: readonly Fighter[],
    private readonly speed: number,
  ) {}

  step(seconds: number): void {
    let searches = 0;
    // Looks at each fighter at most once per frame. Those who don't march or have no aim cost no
    // search.
    for (let looked = 0; looked < this.fighters.length && searches < searchesPerFrame; looked++) {
      const fighter = this.fighters[this.next]!;
      this.next = (this.next + 1) % this.fighters.length;
      if (fighter.action !== 'march' || !fighter.aim) continue;
      this.ways.set(fighter, findPath(cellOf(fighter), cellOf(fighter.aim), openField));
      searches++;
    }
    for (const fighter of this.fighters) if (fighter.action === 'march') this.walk(fighter, seconds);
  }

  private walk(fighter: Fighter, seconds: number): void {
    const way = this.ways.get(fighter) ?? [];
    let left = this.speed * seconds;
    while (way[0] && left > 0) {
      const goal = centerOf(way[0]);
      const [dx, dy] = [goal.x - fighter.x, goal.y - fighter.y];
      const far = length(dx, dy);
      // Distance left over after reaching a tile is spent on the next one. Testing `far > left`
      // also avoids dividing by zero when the fighter already stands on the center.
      if (far <= left) way.shift();
      const part = far > left ? left / far : 1;
      fighter.x += dx * part;
      fighter.y += dy * part;
      left -= far;
    }
  }
}

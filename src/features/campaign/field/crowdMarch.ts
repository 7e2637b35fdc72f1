/*
 * Moves fighters through a Crowd: each step turns a marching fighter's aim into a wish, lets the
 * crowd prevent collisions, and copies the positions back. Walkers and fighters are matched by
 * index, so the list of fighters must keep its order and length.
 */
import { Crowd } from './crowd';
import { type Fighter, isDown, type March } from './fighter';

const radius = 15;
const reachMargin = 10;
const field = { width: 1000, height: 1000, wall: 50 };

const wall = (side: 1 | -1) => {
  const inner = (side * field.width) / 2;
  const outer = inner + side * field.wall;
  const far = field.height / 2;
  return [
    { x: inner, y: -far },
    { x: inner, y: far },
    { x: outer, y: far },
    { x: outer, y: -far },
  ];
};

/** Fighters avoid each other on their way. */
export class CrowdMarch implements March {
  /**
   * Touching fighters are 2 * 15 = 30 apart. With the margin they can strike from 40, before they
   * block each other.
   */
  readonly reach = 2 * radius + reachMargin;
  private crowd: Crowd | undefined;

  constructor(
    private readonly fighters: readonly Fighter[],
    private readonly speed: number,
  ) {}

  step(seconds: number): void {
    // Created only now because walkers copy their starting positions: our side marches in after
    // the constructor and would otherwise jump back.
    this.crowd ??= this.createCrowd();
    const { walkers } = this.crowd;
    for (const [at, fighter] of this.fighters.entries()) {
      const walker = walkers[at]!;
      const aim = fighter.action === 'march' ? fighter.aim : undefined;
      walker.topSpeed = aim ? this.speed : 0;
      walker.wishX = aim ? aim.x - fighter.x : 0;
      walker.wishY = aim ? aim.y - fighter.y : 0;
      // The fallen must not block the others.
      if (isDown(fighter)) walker.radius = 0;
    }
    this.crowd.step(seconds);
    for (const [at, fighter] of this.fighters.entries()) {
      fighter.x = walkers[at]!.x;
      fighter.y = walkers[at]!.y;
    }
  }

  private createCrowd(): Crowd {
    const crowd = new Crowd();
    for (const fighter of this.fighters) crowd.add(fighter, { radius, topSpeed: 0 });
    crowd.addWall(wall(-1));
    crowd.addWall(wall(1));
    return crowd;
  }
}

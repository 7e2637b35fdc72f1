import { Node } from '../../engine/node';
import { Picture } from '../../engine/picture';
import { stage } from '../../engine/stage';

/** Start position from the center, and size. */
const startValues = [
  [-300, 210, 40],
  [-232, -60, 30],
  [-318, -330, 44],
  [252, 330, 30],
  [318, 96, 42],
  [206, -170, 26],
  [-150, -470, 34],
  [290, -440, 46],
] as const;

/** Multiplied by the size: larger petals are nearer, and fall faster. */
const speed = 2.2;
const sway = 26;

/** Endlessly falling petals. */
export class Petals extends Node {
  override readonly isThrottled = true;
  private readonly petals = startValues.map(([, , size]) =>
    this.add(new Picture('scene/bit/petal')).setSize(size, size),
  );
  private passed = 0;

  override update(dt: number): void {
    this.passed += dt;
    const way = stage.height + 100;
    for (const [at, [x, y, size]] of startValues.entries()) {
      const fallen = (way / 2 - y + this.passed * size * speed) % way;
      const turn = this.passed / 2 + at;
      this.petals[at]!.setPosition(x + sway * Math.sin(turn), way / 2 - fallen);
      this.petals[at]!.angle = 40 * Math.sin(turn);
    }
  }
}

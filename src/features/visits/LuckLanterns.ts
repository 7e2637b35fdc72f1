/*
 * Shows luck as a row of ten gently swaying lanterns. The constructor builds the row once; after
 * that `show` swaps the pictures and `update` sets the angles, so neither disturbs the other.
 */
import { rowNode } from '../../engine/layout';
import { Node } from '../../engine/node';
import { Picture } from '../../engine/picture';
import { type Part, type Place, part } from '../../widgets/part';

const lit = 'image/vamdo/find/find.plist/huolizhi_1';
const dim = 'image/vamdo/find/find.plist/huolizhi_2';
const count = 10;
const luckPerLantern = 10;
const swing = { degrees: 3, seconds: 4 };

/** Luck as ten lanterns on a rope. */
export class LuckLanterns extends Node {
  override readonly isThrottled = true;
  private readonly lanterns: Picture[];
  private passed = 0;

  constructor(size: number, gap: number) {
    super();
    const row = this.add(rowNode({ gap }));
    this.lanterns = Array.from({ length: count }, () => {
      // The outer node keeps the place in the row, so the picture inside can swing without moving
      // its neighbours. 0.725 is half of the height factor 1.45 and lifts the anchor to the upper
      // edge.
      const lantern = row
        .add(new Node())
        .setSize(size, size * 1.45)
        .add(new Picture(dim));
      // Swings around its upper end.
      return lantern
        .setSize(size, size * 1.45)
        .setAnchor(0.5, 1)
        .setPosition(0, size * 0.725);
    });
    this.setSize(row.width, row.height);
  }

  show(luck: number): void {
    // A started ten counts: luck 35 lights four lanterns, luck 0 none.
    for (const [at, lantern] of this.lanterns.entries())
      lantern.path = at * luckPerLantern < luck ? lit : dim;
  }

  override update(dt: number): void {
    this.passed += dt;
    for (const [at, lantern] of this.lanterns.entries()) {
      // Adding the index shifts the phase, so neighbours swing out of step.
      lantern.angle = swing.degrees * Math.sin((this.passed * 2 * Math.PI) / swing.seconds + at);
    }
  }
}

export const luckLanterns = (size: number, gap: number, where: Place): Part<LuckLanterns> =>
  part(() => new LuckLanterns(size, gap), where);

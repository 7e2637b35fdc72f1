import { repeat, run, sequence, smooth, to } from '../engine/motion';
import { Picture } from '../engine/picture';
import { type Part, type Place, part } from './part';

/** A waiting indicator: a swinging lantern. */
export class Lantern extends Picture {
  constructor() {
    super('skin/lantern');
    this.setAnchor(0.5, 1);
  }

  protected override onEnable(): void {
    super.onEnable();
    const swingTo = (angle: number) => to(this, 1.2, { angle }, smooth);
    run(this.enabledScope, repeat(sequence(swingTo(8), swingTo(-8))));
  }
}

export const lantern = (where: Place = {}): Part<Lantern> => part(() => new Lantern(), where);

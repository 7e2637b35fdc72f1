import { Picture } from '../engine/picture';
import { type Part, type Place, part } from './part';

const lights = { gold: 'halo', red: 'haloRed', quiet: 'haloQuiet' };

/** Seconds per turn. */
const turn = 20;

class Halo extends Picture {
  override readonly isThrottled = true;

  override update(dt: number): void {
    this.angle -= (360 / turn) * dt;
  }
}

interface HaloOptions extends Place {
  light?: keyof typeof lights;
  size?: number;
}

/** A light that turns slowly, e.g. behind a prize. */
export const halo = ({ light = 'gold', size = 320, ...where }: HaloOptions = {}): Part<Picture> =>
  part(() => new Halo(`skin/${lights[light]}`).setSize(size, size), where);

import { Picture } from '../engine/picture';
import { designWidth } from '../engine/stage';

/** Something small that moves in a scene. Its place counts from the upper left of the whole scene. */
export interface Moving {
  bit: 'cloud' | 'crane' | 'lantern';
  /** Goes along with the layer of this speed. */
  layer: number;
  x: number;
  y: number;
  size?: number;
}

/** Seconds for a way as wide as the screen. */
const crossing = { cloud: 90, crane: 28 };

/** Goes from one end of its layer to the other, again and again. */
class Passing extends Picture {
  private flown = 0;
  private height0 = 0;

  constructor(private readonly bit: 'cloud' | 'crane') {
    super(`scene/bit/${bit}`);
  }

  override start(): void {
    this.height0 = this.y;
  }

  override update(dt: number): void {
    const end = (this.parent?.width ?? 0) + this.width;
    this.x += (designWidth / crossing[this.bit]) * dt;
    if (this.x > end) this.x = -this.width;
    this.flown += dt;
    if (this.bit === 'crane') this.y = this.height0 + 9 * Math.sin(this.flown * 1.1);
  }
}

const swing = { degrees: 3, seconds: 4 };

/** Hangs and swings a little. */
class Swinging extends Picture {
  private passed = 0;

  override update(dt: number): void {
    this.passed += dt;
    this.angle = swing.degrees * Math.sin((this.passed * 2 * Math.PI) / swing.seconds + this.x);
  }
}

export function moving({ bit, size = 1 }: Moving): Picture {
  const node = bit === 'lantern' ? new Swinging('scene/bit/lantern') : new Passing(bit);
  if (bit === 'lantern') node.setAnchor(0.5, 1);
  node.scale = size;
  return node;
}

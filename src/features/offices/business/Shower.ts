import { frameLoop } from '../../../engine/frameLoop';
import type { Point } from '../../../engine/geometry';
import { type Particle, ParticleLayer } from '../../../engine/particles';

interface Piece {
  readonly flake: Particle;
  readonly from: Point;
  readonly to: Point;
  readonly bend: Point;
  /** Seconds until the start, negative in flight. */
  wait: number;
}

const flightTime = 0.55;
const interval = 0.02;
const size = 44;

/** Icons that fly from an office to its counter. */
export class Shower extends ParticleLayer {
  private readonly flying: Piece[] = [];

  constructor() {
    super(size);
  }

  /** Returns the duration in seconds. */
  pour(path: string, count: number, from: Point, to: Point): number {
    for (let n = 0; n < count; n++) {
      const spread = { x: from.x + (Math.random() - 0.5) * 260, y: from.y + (Math.random() - 0.5) * 90 };
      const bend = { x: (spread.x + to.x) / 2 + (Math.random() - 0.5) * 300, y: spread.y + 60 };
      this.flying.push({ flake: this.take(path), from: spread, to, bend, wait: n * interval });
    }
    this.visible = true;
    frameLoop.requestFrame();
    return flightTime + count * interval;
  }

  override update(dt: number): boolean {
    const { flying } = this;
    let left = 0;
    for (const piece of flying) {
      piece.wait -= dt;
      const t = -piece.wait / flightTime;
      if (t < 1) flying[left++] = piece;
      if (t > 0 && t < 1) fly(piece, t * t);
      else if (t >= 1) this.putBack(piece.flake);
    }
    flying.length = left;
    this.visible = left > 0;
    return left > 0;
  }
}

function fly({ flake, from, bend, to }: Piece, t: number): void {
  const left = 1 - t;
  flake.moveTo(
    left * left * from.x + 2 * left * t * bend.x + t * t * to.x,
    left * left * from.y + 2 * left * t * bend.y + t * t * to.y,
  );
}

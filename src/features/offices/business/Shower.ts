import { alarm } from '../../../engine/alarm';
import type { Point } from '../../../engine/geometry';
import { Node } from '../../../engine/node';
import { Picture } from '../../../engine/picture';

interface Piece {
  readonly picture: Picture;
  readonly from: Point;
  readonly to: Point;
  readonly bend: Point;
  /** Seconds until it leaves, below 0 while it flies. */
  wait: number;
}

const flight = 0.55;
const apart = 0.02;
const size = 44;

/** Many small things that fly from where they are collected to where they are counted. */
export class Shower extends Node {
  private flying: Piece[] = [];
  private readonly spare: Picture[] = [];

  /** There when the last of them has arrived. */
  pour(path: string, count: number, from: Point, to: Point): number {
    for (let n = 0; n < count; n++) {
      const picture = this.spare.pop() ?? this.add(new Picture().setSize(size, size));
      picture.path = path;
      picture.visible = false;
      const spread = { x: from.x + (Math.random() - 0.5) * 260, y: from.y + (Math.random() - 0.5) * 90 };
      const bend = { x: (spread.x + to.x) / 2 + (Math.random() - 0.5) * 300, y: spread.y + 60 };
      this.flying.push({ picture, from: spread, to, bend, wait: n * apart });
    }
    alarm.ring();
    return flight + count * apart;
  }

  override update(dt: number): boolean {
    if (this.flying.length === 0) return false;
    let hasArrived = false;
    for (const piece of this.flying) {
      piece.wait -= dt;
      if (piece.wait > 0) continue;
      const t = Math.min(1, -piece.wait / flight);
      fly(piece, t * t);
      if (t === 1) hasArrived = true;
    }
    if (!hasArrived) return true;
    this.flying = this.flying.filter((piece) => {
      if (-piece.wait < flight) return true;
      piece.picture.visible = false;
      this.spare.push(piece.picture);
      return false;
    });
    return true;
  }
}

function fly({ picture, from, bend, to }: Piece, t: number): void {
  const left = 1 - t;
  picture.visible = true;
  picture.setPosition(
    left * left * from.x + 2 * left * t * bend.x + t * t * to.x,
    left * left * from.y + 2 * left * t * bend.y + t * t * to.y,
  );
}

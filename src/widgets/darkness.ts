import type { Point } from '../engine/geometry';
import { progress, type Run, run } from '../engine/motion';
import { Node } from '../engine/node';
import { Fill, Picture } from '../engine/picture';
import { type Part, type Place, part, whole } from './part';

const color = 0x1a0c08;
/** The picture of the hole is so many times as wide as the hole in it. */
const around = 8;

/** Darkens its box but for a round hole, which can move and change its size. */
export class Darkness extends Node {
  private readonly hole = this.add(new Picture('guide/spotlight'));
  private readonly sides = [0, 1, 2, 3].map(() => this.add(new Fill(color)));
  private at: Point = { x: 0, y: 0 };
  private diameter = 0;

  /** Opens the hole at a point, from the middle of the box. */
  show(at: Point, diameter: number): void {
    this.at = at;
    this.diameter = diameter;
    this.resized();
  }

  /** Brings the hole there in so many seconds. */
  move(to: Point, diameter: number, seconds: number): Run {
    const { at: from, diameter: before } = this;
    const between = (a: number, b: number, t: number) => a + (b - a) * t;
    const step = (t: number) =>
      this.show({ x: between(from.x, to.x, t), y: between(from.y, to.y, t) }, between(before, diameter, t));
    return run(this.scope, progress(seconds, step));
  }

  protected override resized(): void {
    const { at, width, height } = this;
    const size = this.diameter * around;
    this.hole.setSize(size, size).setPosition(at.x, at.y);
    const left = at.x - size / 2 + width / 2;
    const top = height / 2 - at.y - size / 2;
    const [above, below, before, after] = this.sides as [Fill, Fill, Fill, Fill];
    const cover = (side: Fill, x: number, y: number, w: number, h: number) => {
      side.active = w > 0 && h > 0;
      side.setSize(w, h).setPosition(x + (w - width) / 2, (height - h) / 2 - y);
    };
    cover(above, 0, 0, width, top);
    cover(below, 0, top + size, width, height - top - size);
    cover(before, 0, top, left, size);
    cover(after, left + size, top, width - left - size, size);
  }
}

/** `opacity` tells how dark it is. */
export const darkness = (where: Place = whole): Part<Darkness> => part(() => new Darkness(), where);

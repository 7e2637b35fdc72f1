import type { Point } from '../engine/geometry';
import { Node } from '../engine/node';
import { Fill, Picture } from '../engine/picture';
import { fillParent, type Part, type Place, part } from './part';

const color = 0x1a0c08;
/** Ratio of the width of the picture to that of its round hole. */
const holeRatio = 8;

/** Darkens its box except for a hole. */
export class Darkness extends Node {
  private readonly hole = this.add(new Picture('guide/spotlight'));
  private readonly sides = [0, 1, 2, 3].map(() => this.add(new Fill(color)));
  private at: Point = { x: 0, y: 0 };
  private size = { width: 0, height: 0 };

  /** Opens a round hole. The position is relative to the center of the box. */
  show(at: Point, diameter: number): void {
    this.open(at, diameter * holeRatio, diameter * holeRatio, true);
  }

  /** Opens a rectangular hole. */
  showBox(at: Point, width: number, height: number): void {
    this.open(at, width, height, false);
  }

  private open(at: Point, width: number, height: number, isRound: boolean): void {
    this.at = at;
    this.size = { width, height };
    this.hole.active = isRound;
    this.resized();
  }

  protected override resized(): void {
    const { at, size, width, height } = this;
    this.hole.setSize(size.width, size.height).setPosition(at.x, at.y);
    const left = at.x + (width - size.width) / 2;
    const top = (height - size.height) / 2 - at.y;
    const [above, below, before, after] = this.sides as [Fill, Fill, Fill, Fill];
    const cover = (side: Fill, x: number, y: number, w: number, h: number) => {
      side.active = w > 0 && h > 0;
      if (side.active) side.setSize(w, h).setPosition(x + (w - width) / 2, (height - h) / 2 - y);
    };
    cover(above, 0, 0, width, top);
    cover(below, 0, top + size.height, width, height - top - size.height);
    cover(before, 0, top, left, size.height);
    cover(after, left + size.width, top, width - left - size.width, size.height);
  }
}

/** `opacity` sets how dark it is. */
export const darkness = (where: Place = fillParent): Part<Darkness> => part(() => new Darkness(), where);

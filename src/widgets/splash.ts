import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { time } from '../engine/time';
import { ItemCell } from './itemCell';
import { type Part, type Place, part } from './part';

/** Speed and gravity are given per 1/60 s. */
const rate = 60;
const spread = (middle: number, range: number): number => middle + range * (Math.random() - 0.5);
const gravity = -0.3;
const lifeTime = 5;
const interval = 0.02;
const maxPictures = 40;
const amountPerPicture = 1000;
const size = 76;

interface Flying {
  node: Node;
  vx: number;
  vy: number;
  life: number;
}

/** Throws up pictures of gained items: more pictures for larger amounts. */
export class Splash extends Node {
  private flying: Flying[] = [];

  /** With a quality, the pictures fly in item cells; those of resources fly without. */
  show(icon: string, amount: number, quality?: number): void {
    const count = Math.ceil(Math.min(maxPictures, Math.max(1, amount / amountPerPicture)));
    for (let at = 0; at < count; at++)
      time.after(at * interval, () => this.throwUp(icon, quality), this.scope);
  }

  private throwUp(icon: string, quality: number | undefined): void {
    const node = quality ? new ItemCell(size) : new Picture(icon).setSize(size, size);
    if (node instanceof ItemCell) node.show({ icon, quality });
    // Later pictures fly behind earlier ones.
    this.add(node, 0);
    this.flying.push({ node, vx: spread(0, 6), vy: spread(8, 4), life: lifeTime });
  }

  override update(dt: number): boolean {
    for (const each of this.flying) {
      const steps = rate * dt;
      each.life -= dt;
      each.node.x += each.vx * steps;
      each.node.y += each.vy * steps;
      each.vy += gravity * steps;
      if (each.life <= 0) each.node.destroy();
    }
    this.flying = this.flying.filter(({ life }) => life > 0);
    return this.flying.length > 0;
  }
}

export const splash = (where: Place = {}): Part<Splash> => part(() => new Splash(), where);

import { rowNode } from '../engine/layout';
import { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { type Part, type Place, part } from './part';

/** A row of small stars. */
export class Stars extends Node {
  private readonly row = this.add(rowNode({ gap: 2 }));

  constructor(private readonly size: number) {
    super();
    this.row.onResize = () => this.setSize(this.row.width, size);
  }

  show(count: number): void {
    while (this.row.children.length < count) {
      const star = this.row.add(new Picture('icon/star').setSize(this.size, this.size));
      star.name = `star${this.row.children.length}`;
      star.tint = 0xd08a1c;
    }
    for (const [at, star] of this.row.children.entries()) star.active = at < count;
  }
}

export const stars = (size: number, where: Place = {}): Part<Stars> => part(() => new Stars(size), where);

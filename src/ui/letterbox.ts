import { Node } from '../engine/node';
import { Fill, Picture } from '../engine/picture';

const looks = {
  top: { lacquer: 0x6b1e1a, carving: 'scene/lid' },
  bottom: { lacquer: 0x3f0f0e, carving: 'scene/river' },
};

/** A decoration above or below the content of a tall screen. */
class Strip extends Node {
  constructor(private readonly side: 'top' | 'bottom') {
    super(`node_${side}`);
    this.z = 1000;
    this.blocksTouches = true;
    const { lacquer, carving } = looks[side];
    this.add(new Fill(lacquer)).pin({ left: 0, right: 0, top: 0, bottom: 0 });
    // Starts at the content; the edge of the screen cuts off the rest.
    this.add(new Picture(carving)).pin({ centerX: 0, [side === 'top' ? 'bottom' : 'top']: 0 });
  }

  fit(height: number): void {
    this.active = height > 0;
    this.height = height;
    this.pin({ left: 0, right: 0, [this.side]: -height });
  }
}

/** Decorates the margins above and below the content on tall screens. */
export class Letterbox {
  private strips: Strip[] = [];

  constructor(private readonly content: Node) {}

  fit(margin: number): void {
    if (margin > 0 && this.strips.length === 0) {
      this.strips = [this.content.add(new Strip('top')), this.content.add(new Strip('bottom'))];
    }
    for (const strip of this.strips) strip.fit(margin);
  }
}

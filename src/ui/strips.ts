import { Node } from '../engine/node';
import { Fill, Picture } from '../engine/picture';

const lacquer = { top: 0x6b1e1a, bottom: 0x3f0f0e };
const cloudHeight = 128;

/** Lacquer above or below the content of a tall screen. */
class Strip extends Node {
  private readonly clouds = new Picture('skin/barClouds');

  constructor(private readonly side: 'top' | 'bottom') {
    super(`node_${side}`);
    this.z = 1000;
    this.blocksTouches = true;
    this.clouds.tiled = true;
    this.add(new Fill(lacquer[side])).pin({ left: 0, right: 0, top: 0, bottom: 0 });
    this.add(this.clouds);
  }

  fit(height: number): void {
    this.active = height > 0;
    this.height = height;
    this.pin({ left: 0, right: 0, [this.side]: -height });
    // Where the content begins, no cloud is cut.
    this.clouds.height = Math.ceil(height / cloudHeight) * cloudHeight;
    this.clouds.pin({ left: 0, right: 0, [this.side === 'top' ? 'bottom' : 'top']: 0 });
  }
}

/** Covers what lies above and below the content, as far as the screen is taller. */
export class Strips {
  private strips: Strip[] = [];

  constructor(private readonly content: Node) {}

  fit(margin: number): void {
    if (margin > 0 && this.strips.length === 0) {
      this.strips = [this.content.add(new Strip('top')), this.content.add(new Strip('bottom'))];
    }
    for (const strip of this.strips) strip.fit(margin);
  }
}

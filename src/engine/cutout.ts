import type { ClipShape } from './clip';
import type { Box, Point } from './geometry';
import { Node } from './node';
import { Picture } from './picture';
import { stage } from './stage';

/** Segments of a quarter circle. */
const steps = 8;

/** The polygon of a shape. */
function cornersOf(shape: ClipShape, { x, y, width, height }: Box): Point[] {
  const [rx, ry] =
    shape === 'circle' ? [width / 2, height / 2] : shape === 'box' ? [0, 0] : [shape.radius, shape.radius];
  return [0, 1, 2, 3].flatMap((quarter) => {
    const [right, up] = [quarter === 0 || quarter === 3, quarter < 2];
    return Array.from({ length: rx > 0 ? steps + 1 : 1 }, (_, at) => {
      const angle = ((quarter + at / steps) * Math.PI) / 2;
      return {
        x: (right ? x + width - rx : x + rx) + Math.cos(angle) * rx,
        y: (up ? y + height - ry : y + ry) + Math.sin(angle) * ry,
      };
    });
  });
}

/**
 * Clips the pictures in it by cutting their geometry: no extra draw calls, where each `Clip` needs several.
 * Meant for portraits and cards. Pictures that move later aren't cut again, other nodes are drawn whole.
 */
export class Cutout extends Node {
  constructor(private readonly shape: ClipShape = 'box') {
    super();
    this.clipsTouches = true;
  }

  protected override resized(): void {
    stage.onceBeforeDraw(this.cut);
  }
  protected override childChanged(): void {
    stage.onceBeforeDraw(this.cut);
  }

  private readonly cut = () => {
    const corners = cornersOf(this.shape, this.box);
    this.pass(this, corners);
  };

  private pass(node: Node, corners: Point[]): void {
    for (const child of node.children) {
      const own = corners.map((corner) => child.fromParent(corner));
      if (child instanceof Picture) child.outline = own;
      this.pass(child, own);
    }
  }
}

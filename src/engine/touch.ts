import { contains, type Point } from './geometry';
import type { Node } from './node';
import { runSafely } from './report';

export type TouchPhase = 'start' | 'move' | 'end' | 'cancel';

/**
 * A touch from its start to its end. Its events go to the node on which it started and to that node's
 * ancestors.
 */
export class Touch {
  phase: TouchPhase = 'start';
  readonly start: Point;

  constructor(
    private path: Node[],
    public at: Point,
  ) {
    this.start = at;
  }

  get target(): Node | undefined {
    return this.path[0];
  }

  /** Gives the touch to one node; the others receive a cancel. */
  claim(owner: Node): void {
    const others = this.path.filter((node) => node !== owner);
    this.path = [owner];
    const { phase } = this;
    this.phase = 'cancel';
    for (const node of others) runSafely('touch', () => node.onTouch?.(this));
    this.phase = phase;
  }

  send(phase: TouchPhase, at: Point): void {
    this.at = at;
    for (const node of [...this.path]) {
      if (!this.path.includes(node)) continue;
      // Nodes that have left the tree receive a cancel.
      this.phase = node.isLive ? phase : 'cancel';
      if (node.isValid) runSafely('touch', () => node.onTouch?.(this));
    }
  }
}

/** The topmost node at a point of the parent's coordinates that handles or blocks touches. */
export function nodeAt(node: Node, point: Point): Node | undefined {
  if (!node.active || !node.visible || node.scaleX === 0 || node.scaleY === 0) return undefined;
  const local = node.fromParent(point);
  const isInside = contains(node.box, local);
  if (node.clipsTouches && !isInside) return undefined;
  const { paintOrder } = node;
  for (let at = paintOrder.length - 1; at >= 0; at--) {
    const found = nodeAt(paintOrder[at]!, local);
    if (found) return found;
  }
  return isInside && (node.onTouch || node.blocksTouches) ? node : undefined;
}

/** Starts a touch at a point in world coordinates. */
export function beginTouch(root: Node, at: Point): Touch {
  const target = nodeAt(root, at);
  const path = target?.onTouch ? [target, ...target.ancestors()].filter((node) => node.onTouch) : [];
  const touch = new Touch(path, at);
  touch.send('start', at);
  return touch;
}

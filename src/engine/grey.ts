import { ColorMatrixFilter } from 'pixi.js';
import type { Node } from './node';
import { requestRedraw } from './redraw';

/** Stands between the grey and the paper around it. */
const warmth = 0xfff0d6;

class GreyFilter extends ColorMatrixFilter {
  constructor() {
    super();
    this.tint(warmth);
    // What is multiplied comes first.
    this.saturate(-1, true);
  }

  /** The same for a plain canvas. */
  getCanvasFilterString(): string {
    return 'grayscale(1)';
  }
}

let filter: GreyFilter | undefined;
const off = new WeakSet<Node>();

/** Takes the colours from a node and everything in it. */
export function setGrey(node: Node, isGrey: boolean): void {
  if (isGrey) filter ??= new GreyFilter();
  node.view.filters = isGrey && filter ? [filter] : [];
  requestRedraw();
}

/** Grey, and no button in it does anything. */
export function setDisabled(node: Node, isOff: boolean): void {
  setGrey(node, isOff);
  if (isOff) off.add(node);
  else off.delete(node);
}

export function isDisabled(node: Node): boolean {
  if (off.has(node)) return true;
  for (const ancestor of node.ancestors()) if (off.has(ancestor)) return true;
  return false;
}

import { ColorMatrixFilter } from 'pixi.js';
import type { Node } from './node';
import { requestRedraw } from './redraw';

/** Tint that warms the grey, to match the paper around it. */
const warmth = 0xfff0d6;

class GreyFilter extends ColorMatrixFilter {
  constructor() {
    // By default, filters draw at one pixel per stage unit, which blurs texts.
    super({ resolution: 'inherit' });
    this.tint(warmth);
    // A multiplied matrix applies before the existing one: desaturate, then tint.
    this.saturate(-1, true);
  }

  /** The same effect for the canvas renderer. */
  getCanvasFilterString(): string {
    return 'grayscale(1)';
  }
}

let filter: GreyFilter | undefined;
const disabled = new WeakSet<Node>();

/** Draws a node and its subtree in greyscale. */
export function setGrey(node: Node, isGrey: boolean): void {
  if (isGrey) filter ??= new GreyFilter();
  node.view.filters = isGrey && filter ? [filter] : [];
  requestRedraw();
}

/** Greys out a node and disables the buttons in it. */
export function setDisabled(node: Node, isOff: boolean): void {
  setGrey(node, isOff);
  if (isOff) disabled.add(node);
  else disabled.delete(node);
}

export function isDisabled(node: Node): boolean {
  if (disabled.has(node)) return true;
  for (const ancestor of node.ancestors()) if (disabled.has(ancestor)) return true;
  return false;
}

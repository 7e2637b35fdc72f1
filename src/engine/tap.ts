import { contains } from './geometry';
import type { Node } from './node';
import type { Touch } from './touch';

/** How far a finger may stray and still tap. */
const tapSlack = 24;

export const isOver = (node: Node, touch: Touch): boolean => {
  const at = node.fromWorld(touch.at);
  const { x, y, width, height } = node.box;
  return contains(
    { x: x - tapSlack, y: y - tapSlack, width: width + 2 * tapSlack, height: height + 2 * tapSlack },
    at,
  );
};

/**
 * Calls `tap` when a finger goes down and up on the node; `press` tells how it looks meanwhile.
 * A node inside that hears touches itself keeps its taps.
 */
export function tappable(node: Node, tap: () => void, press?: (isDown: boolean) => void): void {
  let isDown = false;
  const show = (down: boolean) => {
    if (down !== isDown) press?.(down);
    isDown = down;
  };
  node.onTouch = (touch) => {
    if (touch.phase === 'cancel') show(false);
    if (touch.target !== node) return;
    if (touch.phase === 'start') show(true);
    if (touch.phase === 'move') show(isOver(node, touch));
    if (touch.phase === 'end') {
      const counts = isDown && isOver(node, touch);
      show(false);
      if (counts) tap();
    }
  };
}

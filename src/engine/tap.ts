import { contains, expand } from './geometry';
import type { Node } from './node';
import type { Touch } from './touch';

/** How far a touch may move and still be a tap. */
const tapSlack = 24;

export const isOver = (node: Node, touch: Touch): boolean =>
  contains(expand(node.box, tapSlack), node.fromWorld(touch.at));

/**
 * Calls `tap` for taps on the node, and `press` to show it pressed. Nested nodes with touch handlers keep
 * their taps.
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

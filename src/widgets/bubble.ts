import { columnNode, type StackOptions } from '../engine/layout';
import type { Node } from '../engine/node';
import { skin } from './build';
import { fill, fillParent, type Named, type Part, type Parts, type Place, place } from './part';

interface BubbleOptions extends StackOptions, Place {
  /** The side where the speaker is. */
  speaker?: 'below' | 'above' | 'start' | 'end';
  /** Distance of the tail from the middle of that side, towards the end or down. */
  tail?: number;
}

const length = 27;

/** Position and rotation of the tail. */
const tails = {
  below: (at: number): Place => ({ centerX: at, bottom: -length, angle: 180, flipped: true }),
  above: (at: number): Place => ({ centerX: at, top: -length }),
  start: (at: number): Place => ({ left: -length, centerY: -at, angle: 90 }),
  end: (at: number): Place => ({ right: -length, centerY: -at, angle: -90, flipped: true }),
};

/** A speech bubble that fits its content. */
export const bubble = <P extends Parts>(
  children: P,
  { speaker = 'below', tail = 0, padding = [28, 18], ...where }: BubbleOptions = {},
): Part<Node, Named<P>> => ({
  make: (found) => {
    const node = columnNode({ padding, ...where });
    const ground = {
      img_bubble: skin('bubble', fillParent),
      img_tail: skin('bubbleTail', tails[speaker](tail)),
    };
    fill(node, ground, () => {});
    fill(node, children, found);
    return place(node, where);
  },
});

import { columnNode, type StackOptions } from '../engine/layout';
import type { Node } from '../engine/node';
import { skin } from './build';
import { fill, fillParent, type Named, type Part, type Parts, type Place, place } from './part';

interface BubbleOptions extends StackOptions, Place {
  /** The side on which the speaker is. */
  speaker?: 'below' | 'above' | 'start' | 'end';
  /** How far the tail hangs from the middle of that side; to the end or down it counts up. */
  tail?: number;
}

const length = 27;

/** Where the tail hangs and how it is turned. */
const tails = {
  below: (at: number): Place => ({ centerX: at, bottom: -length, angle: 180, flipped: true }),
  above: (at: number): Place => ({ centerX: at, top: -length }),
  start: (at: number): Place => ({ left: -length, centerY: -at, angle: 90 }),
  end: (at: number): Place => ({ right: -length, centerY: -at, angle: -90, flipped: true }),
};

/** Words that somebody says, as large as they are. It stays as long as the screen wants it. */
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

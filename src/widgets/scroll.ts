import { columnNode, type StackOptions } from '../engine/layout';
import { ScrollView } from '../engine/scroll';
import { fill, type Named, type Part, type Parts, type Place, place } from './part';

/** Children one below the other, in a window that scrolls over them. For many alike, take a `list`. */
export const scroll = <P extends Parts>(
  children: P,
  options: StackOptions & Place,
): Part<ScrollView, Named<P>> => ({
  make: (found) => {
    const node = new ScrollView(false, true, '', columnNode(options));
    node.onResize = () => {
      node.content.width = node.width;
    };
    fill(node.content, children, found);
    return place(node, options);
  },
});

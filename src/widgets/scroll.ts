import { columnNode, type StackOptions } from '../engine/layout';
import { ScrollView } from '../engine/scroll';
import { fill, type Named, type Part, type Parts, type Place, place } from './part';
import { type Background, softenEdges } from './softEdge';

/** Children below each other, in a scrolling window. Use `list` for many items. */
export const scroll = <P extends Parts>(
  children: P,
  { fadesInto, ...options }: StackOptions & Place & { fadesInto?: Background },
): Part<ScrollView, Named<P>> => ({
  make: (found) => {
    const node = new ScrollView(false, true, '', columnNode(options));
    node.onResize = () => {
      node.content.width = node.width;
    };
    fill(node.content, children, found);
    if (fadesInto !== undefined) softenEdges(node, fadesInto);
    return place(node, options);
  },
});

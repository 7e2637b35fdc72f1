import { type Box, expand, intersection } from '../engine/geometry';
import type { Label } from '../engine/label';

/** Anything closer to a text would seem to belong to it. */
export const textMargin = 8;

/** The visible part of a text's box, with a margin. */
export const visibleBox = (label: Label): Box =>
  [...label.ancestors()].reduce(
    (box, node) => (node.clipsTouches ? intersection(box, node.worldBox) : box),
    expand(label.worldBox, textMargin),
  );

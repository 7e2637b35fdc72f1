/*
 * Turns the layout of a label into the visible lines of text with their bounds in world
 * coordinates. layoutOf fetches the layout, linesOf measures each line from the top down, and
 * isThere drops lines that a scroll view cuts off or that belong to running text.
 */
import { type Box, boxAround } from '../../src/engine/geometry';
import type { Label } from '../../src/engine/label';
import type { Node } from '../../src/engine/node';
import { ScrollView } from '../../src/engine/scroll';
import type { Layout } from '../../src/engine/text/painter';
import { RunningText } from '../../src/widgets/runningText';
import { everywhere, overflow } from './boxes';

/** A visible line of text. */
export interface Line {
  text: string;
  box: Box;
  scrolls: boolean;
}

/**
 * The cast goes around the declared type of Label. The result can be undefined, and linesOf needs
 * a real layout.
 */
export const layoutOf = (label: Label): Layout | undefined =>
  (label as unknown as { layout?: Layout }).layout;

/** Partly scrolled text is checked when it is completely visible, running text never. */
const isThere = (label: Label, box: Box): boolean =>
  [...label.ancestors()].every((node) => {
    if (node instanceof RunningText) return false;
    if (!(node instanceof ScrollView)) return true;
    const { x, y, width, height } = node.window.worldBox;
    const { horizontal, vertical } = node;
    // Limits the window only along the axes that scroll; along the other one it stays unbounded.
    const window = { ...everywhere, ...(horizontal && { x, width }), ...(vertical && { y, height }) };
    return overflow(box, window) <= 0;
  });

export const isScrolled = (node: Node): boolean =>
  [...node.ancestors()].some((each) => each instanceof ScrollView);

/** Returns the bounds of the characters, without the space above and below them. */
export function linesOf(label: Label, layout: Layout): Line[] {
  const { style, align, box } = label;
  const scrolls = isScrolled(label);
  const side = align === 'center' ? 0.5 : align === 'end' ? 1 : 0;
  // The block is centred and y points up: with a box from 0 to 100 and a layout 40 high, the first
  // line starts at 70.
  let above = box.y + (box.height + layout.height) / 2;
  return layout.lines.flatMap(({ pieces, width }) => {
    const size = Math.max(style.size, ...pieces.map(({ run }) => run.size ?? 0)) * layout.scale;
    const height = size + (style.line - style.size) * layout.scale;
    const x = box.x + (box.width - width) * side;
    const y = above - height / 2 - size * 0.36;
    // Moves down before any line is dropped, so blank or hidden lines still take up their height.
    above -= height;
    const text = pieces.map((piece) => (piece.run.isHidden ? '' : piece.text)).join('');
    const ink = boxAround([label.toWorld({ x, y }), label.toWorld({ x: x + width, y: y + size * 0.7 })]);
    return text.trim() && isThere(label, ink) ? [{ text, box: ink, scrolls }] : [];
  });
}

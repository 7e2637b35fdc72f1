import { Clip, type ClipShape } from '../engine/clip';
import { Cutout } from '../engine/cutout';
import { columnNode, gridNode, rowNode, type StackOptions } from '../engine/layout';
import { Node } from '../engine/node';
import { Fill, Picture } from '../engine/picture';
import type { Align } from '../engine/text/painter';
import { fill, fillParent, type Named, type Part, type Parts, type Place, part, place } from './part';
import type { TextRole } from './roles';
import { TextLabel } from './textLabel';

export interface LabelOptions extends Place {
  align?: Align;
  /** The label is as wide as its text, up to this width. */
  maxWidth?: number;
  /** Maximum number of lines, 0 for any number. */
  lines?: number;
  /** Several lines that are higher than this get smaller. */
  height?: number;
  /** For text by players: it may end in an ellipsis. */
  mayBeCut?: boolean;
  color?: string;
}

export const labelPart = <T extends TextLabel>(
  make: () => T,
  { height, ...options }: LabelOptions,
): Part<T> =>
  part(() => {
    const { align = 'center', lines, mayBeCut, color, maxWidth, width = maxWidth } = options;
    const node = make();
    node.align = align;
    node.setAnchor(align === 'center' ? 0.5 : align === 'start' ? 0 : 1, 0.5);
    if (color) node.color = color;
    node.fit = { width, lines, height, mayBeCut, hugs: maxWidth !== undefined };
    return node;
  }, options);

/** A label with the style of a role. With a key, it shows that phrase. */
export const label = (role: TextRole, key = '', options: LabelOptions = {}): Part<TextLabel> =>
  labelPart(() => {
    const node = new TextLabel(role);
    if (key) node.say(key);
    return node;
  }, options);

interface PictureOptions extends Place {
  tint?: number;
  /** Keeps this size when the picture changes. By default, the node takes the picture's size. */
  size?: [number, number];
}

export const picture = (path = '', options: PictureOptions = {}): Part<Picture> =>
  part(() => {
    const node = new Picture(path);
    if (options.size) node.setSize(...options.size);
    if (options.tint !== undefined) node.tint = options.tint;
    return node;
  }, options);

/** A picture of the interface: panels, plates, bars. */
export const skin = (name: string, options: PictureOptions = {}): Part<Picture> =>
  picture(`skin/${name}`, options);

/** Covers a selected cell. Its tick isn't mirrored in RTL languages. */
export const chosenMark = part(
  () => {
    const mark = new Picture('skin/cellSelected');
    mark.isUpright = true;
    return mark;
  },
  { ...fillParent, hidden: true },
);

export const fillColor = (color: number, options: Place & { alpha?: number } = {}): Part<Fill> =>
  part(() => new Fill(color, options.alpha), options);

const container = <P extends Parts>(make: () => Node, children: P, where: Place): Part<Node, Named<P>> => ({
  make: (found) => {
    const node = make();
    fill(node, children, found);
    return place(node, where);
  },
});

/** Children that position themselves. */
export const group = <P extends Parts>(children: P, where: Place = {}): Part<Node, Named<P>> => ({
  make: (found) => {
    const node = place(new Node(), where);
    fill(node, children, found);
    return node;
  },
});

/** Children side by side. */
export const row = <P extends Parts>(children: P, options: StackOptions & Place = {}): Part<Node, Named<P>> =>
  container(() => rowNode(options), children, options);

/** Children below each other. */
export const column = <P extends Parts>(
  children: P,
  options: StackOptions & Place = {},
): Part<Node, Named<P>> => container(() => columnNode(options), children, options);

/** Children in lines of `columns`. */
export const grid = <P extends Parts>(
  children: P,
  { columns, gap = 0, ...where }: Place & { columns: number; gap?: number },
): Part<Node, Named<P>> => container(() => gridNode(columns, gap), children, where);

/** Clips its children to its box. */
export const clip = <P extends Parts>(
  children: P,
  where: Place & { shape?: ClipShape },
): Part<Node, Named<P>> => container(() => new Clip('', where.shape), children, where);

/** Cuts its children out by a shape, for faces and the like. */
export const cutout = <P extends Parts>(
  children: P,
  { shape, ...where }: Place & { shape?: ClipShape },
): Part<Node, Named<P>> => container(() => new Cutout(shape), children, where);

/** Empty space between the children of a row or a column. */
export const space = (size: number): Part<Node> => part(() => new Node().setSize(size, size));

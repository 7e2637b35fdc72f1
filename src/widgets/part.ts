import type { Edges, Node } from '../engine/node';

/** Collects the named nodes of a layout. */
export type Found = (name: string, node: Node) => void;

/** A part of a layout: creates a node, and reports the named nodes inside it. */
export interface Part<out T extends Node = Node, out Inner extends object = object> {
  make(found: Found): T;
  readonly inner?: Inner;
}

export type Parts = Record<string, Part>;

type Intersection<U> = (U extends unknown ? (value: U) => void : never) extends (value: infer I) => void
  ? I
  : never;
type InnerOf<P extends Parts> = { [K in keyof P]: P[K] extends Part<Node, infer I> ? I : never }[keyof P];

/** All named nodes of a layout, at any depth. */
export type Named<P extends Parts> = {
  readonly [K in keyof P]: P[K] extends Part<infer T> ? T : never;
} & Intersection<InnerOf<P>>;

/** Position and size of a node. By default, they depend on its content. */
export interface Place extends Edges {
  x?: number;
  y?: number;
  width?: number;
  height?: number;
  anchor?: [number, number];
  z?: number;
  /** 0 to 255. */
  opacity?: number;
  scale?: number;
  /** Degrees, counter-clockwise. */
  angle?: number;
  /** Flips the node with its pictures; texts stay readable. */
  flipped?: boolean;
  /** Excludes the node and its descendants from mirroring. */
  upright?: boolean;
  /** Hidden until the screen shows it. */
  hidden?: boolean;
}

export const fillParent: Place = { left: 0, right: 0, top: 0, bottom: 0 };

const edges = ['left', 'right', 'top', 'bottom', 'centerX', 'centerY'] as const;

export function place<T extends Node>(node: T, where: Place): T {
  const { x, y, width, height, anchor, z, opacity, scale, angle, flipped, upright, hidden } = where;
  if (anchor) node.setAnchor(...anchor);
  if (width !== undefined) node.width = width;
  if (height !== undefined) node.height = height;
  if (x !== undefined) node.x = x;
  if (y !== undefined) node.y = y;
  if (z !== undefined) node.z = z;
  if (opacity !== undefined) node.opacity = opacity;
  if (scale !== undefined) node.scale = scale;
  if (angle !== undefined) node.angle = angle;
  if (flipped) node.isFlipped = true;
  if (upright) node.isUpright = true;
  if (hidden) node.active = false;
  if (edges.some((edge) => where[edge] !== undefined)) {
    const pins: Edges = {};
    for (const edge of edges) if (where[edge] !== undefined) pins[edge] = where[edge];
    node.pin(pins);
  }
  return node;
}

/** A part with a single node. */
export const part = <T extends Node>(make: () => T, where: Place = {}): Part<T, unknown & object> => ({
  make: () => place(make(), where),
});

/** Creates the children, and names them as in the layout. */
export function fill(parent: Node, children: Parts, found: Found): void {
  for (const [name, child] of Object.entries(children)) {
    const node = child.make(found);
    node.name = name;
    parent.add(node);
    found(name, node);
  }
}

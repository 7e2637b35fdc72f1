import { type Box, boxAround, encloses, type Point } from '../engine/geometry';
import { run, to } from '../engine/motion';
import type { Node } from '../engine/node';
import { ScrollView } from '../engine/scroll';
import { stage } from '../engine/stage';
import { List } from '../widgets/list';
import { blockTouches } from './block';
import { coveringLayers, layerOf, UIOrder } from './registry';
import { screens } from './screens';
import { viewOf } from './taps';
import { View } from './view';

/** Returns a child by its number, from 1. Lists count their items, and scroll to one that has no cell yet. */
function child(node: Node | undefined, number: number): Node | undefined {
  const list = node?.parent?.parent;
  if (!(list instanceof List)) return node?.children[number - 1];
  if (!list.cellAt(number - 1)) list.scrollToIndex(number - 1, 0, true);
  return list.cellAt(number - 1);
}

/**
 * Finds a node by a path of names, such as `QVUIHeroList/wrapper/heroList/view/content#3#/card/btn_up`, where
 * `#3#` is the third child. If a name and more follow each number, that name only describes the child.
 */
export function findNode(
  path: string,
  { includeInactive = false, root = screens.currentScene ?? stage.root } = {},
): Node | undefined {
  if (!path) return undefined;
  const [first = '', ...steps] = path.split(/#(\d+)#/);
  const names = steps.filter((_, at) => at % 2 === 1);
  const isNamed = names.every((name) => /^\/[^/]+\//.test(name));
  let node: Node | undefined = root.find(first);
  for (const [at, name] of names.entries()) {
    node = child(node, Number(steps[at * 2]));
    node = node?.find(isNamed ? name.replace(/^\/[^/]+/, '') : name);
  }
  return node && (includeInactive || node.isLive) ? node : undefined;
}

/** Whether no other screen covers the one that contains the node. */
export function isStraightTo(node: Node): boolean {
  const own = viewOf(node);
  for (const top of [...(screens.currentScene ?? stage.root).paintOrder].reverse()) {
    if (!(top instanceof View)) continue;
    const layer = layerOf(top.uiId);
    if (layer === UIOrder.Main) return true;
    if (coveringLayers.includes(layer) && screens.isOpen(top.uiId)) return top === own;
  }
  return false;
}

const defaultSize = 100;

/** Returns the box of a node in the coordinates of another, from the other's lower left corner. */
export function boxIn(target: Node, reference: Node): Box {
  const { x, y, width, height } = target.worldBox;
  const corners = [
    { x, y },
    { x: x + width, y: y + height },
  ].map((corner) => reference.fromWorld(corner));
  const box = boxAround(corners);
  return {
    x: box.x - reference.box.x,
    y: box.y - reference.box.y,
    width: box.width || defaultSize,
    height: box.height || defaultSize,
  };
}

const boxOf = (target: Node | Box, reference: Node): Box =>
  'worldBox' in target ? boxIn(target, reference) : target;

/** Covers the reference with four nodes, except for the target. */
export function surroundTarget(
  target: Node | Box,
  reference: Node,
  [left, right, top, bottom]: readonly [left: Node, right: Node, top: Node, bottom: Node],
): Box {
  const box = boxOf(target, reference);
  const { width, height } = reference;
  const end = box.x + box.width;
  const above = box.y + box.height;
  bottom.pin({ left: box.x, right: 0, top: height - box.y, bottom: 0 });
  right.pin({ left: end, right: 0, top: 0, bottom: box.y });
  top.pin({ left: 0, right: width - end, top: 0, bottom: above });
  left.pin({ left: 0, right: width - box.x, top: height - above, bottom: 0 });
  return box;
}

/**
 * Scrolls a node into view, and enables or disables scrolling for the player. A list doesn't scroll to a node
 * that is fully visible, other views do; `force` decides it for both.
 */
export function scrollToTarget(node: Node, canScroll = false, force?: boolean): void {
  for (const around of node.ancestors()) {
    if (!(around instanceof ScrollView)) continue;
    const stays = force === undefined ? around instanceof List : !force;
    if (!stays || !encloses(around.worldBox, node.worldBox)) around.scrollToNode(node);
    around.isEnabled = canScroll;
  }
}

interface Zoom {
  seconds?: number;
  scale?: number;
  /** Where the target ends; by default the center of the screen. */
  to?: Point;
  offset?: Partial<Point>;
  done?: () => void;
}

/** Enlarges a container and moves a target in it to a point. Returns the target's previous position. */
export function zoomToReference(
  container: Node,
  target: Node,
  { seconds = 0.5, scale = 1.5, to: goal, offset = {}, done }: Zoom = {},
): Point {
  const before = target.toWorld();
  const middle = { x: stage.width / 2, y: stage.height / 2 };
  const end = { x: (goal ?? middle).x + (offset.x ?? 0), y: (goal ?? middle).y + (offset.y ?? 0) };
  const place = container.parent?.fromWorld(end) ?? end;
  const inner = container.fromWorld(before);
  for (const around of target.ancestors()) if (around instanceof ScrollView) around.stop();
  const unblock = blockTouches(stage.root);
  const motion = to(container, seconds, {
    scaleX: scale,
    scaleY: scale,
    x: place.x - inner.x * scale,
    y: place.y - inner.y * scale,
  });
  void run(container.scope, motion).then((isDone) => {
    unblock();
    if (isDone) done?.();
  });
  return before;
}

import { area, type Box, expand, intersection, type Point } from '../../engine/geometry';
import { Label } from '../../engine/label';
import type { Node } from '../../engine/node';
import { stage } from '../../engine/stage';
import { layerOf, UIOrder } from '../registry';
import { screens } from '../screens';
import { textMargin, visibleBox } from '../textBoxes';

/** Cards that open together with gains and may still be hidden then. Gains keep clear of them. */
export const cardsBesideGains = new Set<Node>();

/** The boxes of these cards and of all visible texts, down to the first dialog or opaque screen. */
function boxesToAvoid(): Box[] {
  const boxes = [...cardsBesideGains].map(({ worldBox }) => expand(worldBox, textMargin));
  for (const id of screens.opened.reverse()) {
    const view = screens.get(id);
    if (!view || layerOf(id) >= UIOrder.Toast) continue;
    for (const node of view.tree()) {
      if (node instanceof Label && node.text && node.isVisibleInTree) boxes.push(visibleBox(node));
    }
    if (view.isOpaque || view.isDialog) break;
  }
  return boxes.filter((box) => area(box) > 0);
}

const step = 20;
/** Covering this area of text is as bad as moving a gain by one unit. */
const areaPerUnit = 20;

/**
 * Finds the nearest place from which a box can rise by `distance` and cover no text, or hardly any. Returns
 * the offset to it. Other gains only count where they are now, since they rise too, unless the box is faster
 * and `overtakes` them.
 */
export function findFreeSpot(box: Box, distance: number, others: readonly Box[], overtakes = false) {
  const avoided = boxesToAvoid();
  const coveredAt = (way: Point): number => {
    const there = { ...box, x: box.x + way.x, y: box.y + way.y };
    const swept = { ...there, height: box.height + distance };
    let covered = 0;
    for (const text of avoided) covered += area(intersection(swept, text));
    for (const other of others)
      covered += area(
        overtakes ? intersection(swept, expand(other, textMargin)) : intersection(there, other),
      );
    return covered;
  };
  const costOf = (way: Point): number => Math.hypot(way.x, way.y) + coveredAt(way) / areaPerUnit;
  let best = { x: 0, y: 0 };
  let lowestCost = costOf(best);
  for (let x = box.x % step; x + box.width <= stage.width; x += step) {
    for (let y = box.y % step; y + box.height + distance <= stage.height; y += step) {
      const way = { x: x - box.x, y: y - box.y };
      if (Math.hypot(way.x, way.y) >= lowestCost) continue;
      const cost = costOf(way);
      if (cost < lowestCost) [best, lowestCost] = [way, cost];
    }
  }
  return best;
}

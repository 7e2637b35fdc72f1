import { area, type Box, expand, intersection } from '../engine/geometry';
import { Label } from '../engine/label';
import { call, fade, run, wait } from '../engine/motion';
import type { Node } from '../engine/node';
import { Picture } from '../engine/picture';
import { stage } from '../engine/stage';
import { label, row, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';
import { textMargin, visibleBox } from './textBoxes';

const bottom = 20;
const hint = row(
  { img_ground: skin('toast', fillParent), lab_hint: label('toast', 'guide_1', { maxWidth: 560 }) },
  { centerX: 0, bottom, padding: [28, 8], opacity: 0 },
);
/** In seconds. */
const hintDelay = 2.5;

/** Whether a picture is the background of its parent, such as the paper below a text. */
const isGround = (node: Node): boolean =>
  node instanceof Picture &&
  node.path.startsWith('skin/') &&
  ['left', 'right', 'top', 'bottom'].every((edge) => node.edges && edge in node.edges);

/** The boxes of all visible texts, and of the screen's own papers and plates. */
function boxesToAvoid(screen: Node): Box[] {
  const boxes: Box[] = [];
  for (const node of stage.root.tree()) {
    if (node instanceof Label && node.text && node.isVisibleInTree) boxes.push(visibleBox(node));
  }
  for (const node of screen.tree()) {
    if (isGround(node) && node.isVisibleInTree) boxes.push(expand(node.worldBox, textMargin));
  }
  return boxes;
}

/** Covering this area of a text or paper is as bad as raising the hint by one unit. */
const areaPerUnit = 20;

/** Raises the hint until it covers no text, or hardly any. */
function keepClear(hintNode: Node, screen: Node): void {
  const box = hintNode.worldBox;
  const avoided = boxesToAvoid(screen);
  let [best, lowestCost] = [0, Number.POSITIVE_INFINITY];
  for (let up = 0; up < lowestCost && up < stage.height / 2; up += 4) {
    const there = { ...box, y: box.y + up };
    const covered = avoided.reduce((sum, other) => sum + area(intersection(there, other)), 0);
    const cost = up + covered / areaPerUnit;
    if (cost < lowestCost) [best, lowestCost] = [up, cost];
  }
  hintNode.pin({ centerX: 0, bottom: bottom + best });
}

/** For screens without a button: shows a hint that a tap continues, if the player hesitates. */
export function showTapHint(screen: Node): void {
  const hintNode = screen.add(hint.make(() => {}));
  hintNode.visible = false;
  const place = () => {
    keepClear(hintNode, screen);
    hintNode.visible = true;
  };
  run(hintNode.scope, wait(hintDelay), call(place), fade(hintNode, 0.5, 255));
}

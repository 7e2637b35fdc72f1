import { fade, run, wait } from '../engine/motion';
import type { Node } from '../engine/node';
import { label, row, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';

const hint = row(
  { img_ground: skin('toast', fillParent), lab_hint: label('toast', 'guide_1', { maxWidth: 560 }) },
  { centerX: 0, bottom: 20, padding: [28, 8], opacity: 0 },
);
/** In seconds. */
const hintDelay = 2.5;

/** For screens without a button: shows a hint that a tap continues, if the player hesitates. */
export function showTapHint(screen: Node): void {
  const hintNode = screen.add(hint.make(() => {}));
  run(hintNode.scope, wait(hintDelay), fade(hintNode, 0.5, 255));
}

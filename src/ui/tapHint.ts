import { fade, run, wait } from '../engine/motion';
import type { Node } from '../engine/node';
import { label } from '../widgets/build';

const hint = label('captionOverPicture', 'guide_1', { centerX: 0, bottom: 30, opacity: 0, maxWidth: 600 });
/** Whoever knows what to do has tapped by then. */
const hesitation = 2.5;

/** Tells whoever hesitates before a screen without a button that a tap goes on. */
export function hintAtTap(screen: Node): void {
  const words = screen.add(hint.make(() => {}));
  run(words.scope, wait(hesitation), fade(words, 0.5, 255));
}

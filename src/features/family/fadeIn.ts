import { fade, run } from '../../engine/motion';
import type { Node } from '../../engine/node';

/** Somebody else has been chosen, and comes into sight. */
export function fadeIn(figure: Node): void {
  figure.opacity = 0;
  run(figure.scope, fade(figure, 0.2, 255));
}

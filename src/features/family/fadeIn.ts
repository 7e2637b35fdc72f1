/*
 * Makes a node transparent, then fades it in within 0.2 seconds.
 */
import { fade, run } from '../../engine/motion';
import type { Node } from '../../engine/node';

export function fadeIn(figure: Node): void {
  figure.opacity = 0;
  run(figure.scope, fade(figure, 0.2, 255));
}

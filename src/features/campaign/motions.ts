import { fade, type Motion, parallel, quadOut, repeat, scale, sequence, to, wait } from '../../engine/motion';
import type { Node } from '../../engine/node';

/** Puts a seal on the paper. */
export const strikeDown = (seal: Node): Motion => {
  seal.scale = 4;
  seal.opacity = 0;
  return parallel(fade(seal, 0.2, 255), scale(seal, 0.2, 1, quadOut));
};

/** Waves a flag between two angles, with pauses. */
export const wave = (flag: Node, from: number, goal: number): Motion =>
  repeat(sequence(...[from, goal, from, goal].map((angle) => to(flag, 0.2, { angle })), wait(0.5)));

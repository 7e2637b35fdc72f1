/*
 * Drives the shared stage by hand, with frames and touches instead of a clock and a real finger.
 * Since tests share this stage, `clearStage` resets it between them.
 */
import type { Node } from '../src/engine/node';
import { stage } from '../src/engine/stage';

/** Adds a node at the center of the stage. */
export const show = <T extends Node>(node: T): T => stage.root.add(node).setPosition(360, 640);

export const frames = (count: number, dt = 1 / 60): void => {
  for (let frame = 0; frame < count; frame++) stage.step(dt);
};

/**
 * Rounds to the nearest frame: 0.3 seconds give 18 frames, 0.008 give none.
 */
export const step = (seconds: number): void => frames(Math.ceil(seconds * 60 - 0.5));

/** Drags a finger over the stage, or taps. */
export const finger = (from: [number, number], to: [number, number] = from, steps = 4): void => {
  const point = (part: number) => ({
    x: from[0] + (to[0] - from[0]) * part,
    y: from[1] + (to[1] - from[1]) * part,
  });
  stage.touch(1, 'start', point(0));
  for (let step = 1; step <= steps; step++) {
    stage.touch(1, 'move', point(step / steps));
    // A frame passes after each move, so a drag takes `steps` frames.
    stage.step(1 / 60);
  }
  stage.touch(1, 'end', point(1));
};

export function clearStage(): void {
  stage.root.destroyChildren();
  stage.step(0);
  stage.isMirrored = false;
}

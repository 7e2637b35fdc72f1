import type { AnimationClip } from '../engine/clips';
import { backOut, quadIn, quadOut, smooth } from '../engine/motion';

/** Short motions for everyday use. */

/** For a new node. */
export const appear: AnimationClip = {
  seconds: 0.28,
  tracks: {
    opacity: [
      [0, 0],
      [0.5, 255],
    ],
    scaleX: [
      [0, 0.6],
      [0.7, 1.08, quadOut],
      [1, 1, smooth],
    ],
    scaleY: [
      [0, 0.6],
      [0.7, 1.08, quadOut],
      [1, 1, smooth],
    ],
  },
};

/** Moves down to its place. */
export const descend: AnimationClip = {
  seconds: 0.5,
  tracks: {
    y: [
      [0, 150],
      [1, 0, quadOut],
    ],
    opacity: [
      [0, 0],
      [1, 255],
    ],
  },
};

/** Moves up to its place. */
export const rise: AnimationClip = {
  seconds: 0.4,
  tracks: {
    y: [
      [0, -40],
      [1, 0, quadOut],
    ],
    opacity: [
      [0, 0],
      [1, 255],
    ],
  },
};

/** Draws attention. It can be looped. */
export const pulse: AnimationClip = {
  seconds: 1.2,
  tracks: {
    scaleX: [
      [0, 1],
      [0.5, 1.06, smooth],
      [1, 1, smooth],
    ],
    scaleY: [
      [0, 1],
      [0.5, 1.06, smooth],
      [1, 1, smooth],
    ],
  },
};

/** Flashes up and disappears. */
export const shine: AnimationClip = {
  seconds: 0.5,
  tracks: {
    opacity: [
      [0, 0],
      [0.3, 230, quadOut],
      [1, 0, quadIn],
    ],
    scaleX: [
      [0, 0.7],
      [1, 1.25, quadOut],
    ],
    scaleY: [
      [0, 0.7],
      [1, 1.25, quadOut],
    ],
  },
};

/** Rises a little and fades out. */
export const riseAway: AnimationClip = {
  seconds: 0.7,
  tracks: {
    y: [
      [0, 0],
      [1, 48, quadOut],
    ],
    opacity: [
      [0, 255],
      [0.5, 255],
      [1, 0],
    ],
  },
};

/** Drops in like a seal on paper. */
export const stamp: AnimationClip = {
  seconds: 0.3,
  tracks: {
    opacity: [
      [0, 0],
      [0.4, 255],
    ],
    scaleX: [
      [0, 1.8],
      [1, 1, backOut],
    ],
    scaleY: [
      [0, 1.8],
      [1, 1, backOut],
    ],
  },
};

/** A finger that taps towards its upper left. */
export const fingerTap: AnimationClip = {
  seconds: 0.6,
  tracks: {
    scaleX: [
      [0, 1],
      [0.5, 0.92, smooth],
      [1, 1, smooth],
    ],
    scaleY: [
      [0, 1],
      [0.5, 0.92, smooth],
      [1, 1, smooth],
    ],
  },
};

/** Invites to press a button. */
export const invite: AnimationClip = {
  seconds: 1.6,
  tracks: {
    scaleX: [
      [0, 1],
      [0.5, 1.2],
      [1, 1],
    ],
    scaleY: [
      [0, 1],
      [0.5, 1.2],
      [1, 1],
    ],
  },
};

/** Invites to open something. */
export const shake: AnimationClip = {
  seconds: 0.9,
  tracks: {
    angle: [
      [0, 0],
      [0.11, 10],
      [0.22, -10],
      [0.33, 10],
      [0.44, -10],
      [0.5, 0],
      [1, 0],
    ],
  },
};

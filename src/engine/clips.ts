import { type Ease, endless, linear, type Motion, type MotionHandle, progress, repeat, run } from './motion';
import type { Node } from './node';

type Property = 'x' | 'y' | 'scaleX' | 'scaleY' | 'angle' | 'opacity';
/** Keyframes; `at` is a fraction of the duration. */
type Track = readonly (readonly [at: number, value: number, ease?: Ease])[];

/**
 * An animation as data. Positions are relative to the node's position at the start, other values absolute.
 */
export interface AnimationClip {
  seconds: number;
  tracks: Partial<Record<Property, Track>>;
}

interface Playing {
  speed?: number;
  /** Repeats until stopped. */
  isLooped?: boolean;
}

function valueAt(track: Track, t: number): number {
  const next = track.findIndex(([at]) => at >= t);
  if (next <= 0) return track[next < 0 ? track.length - 1 : 0]![1];
  const [from, before] = track[next - 1]!;
  const [to, after, ease = linear] = track[next]!;
  return before + (after - before) * ease((t - from) / (to - from));
}

/** The clip as a motion, to be combined with others. */
export function clipMotion(
  node: Node,
  { seconds, tracks }: AnimationClip,
  { speed = 1, isLooped = false }: Playing = {},
): Motion {
  const motion = () => {
    const start = { x: node.x, y: node.y };
    const properties = Object.entries(tracks) as [Property, Track][];
    const once = progress(seconds / speed, (t) => {
      for (const [property, track] of properties) {
        const base = property === 'x' || property === 'y' ? start[property] : 0;
        node[property] = base + valueAt(track, t);
      }
    });
    return (isLooped ? repeat(once) : once)();
  };
  return isLooped ? endless(motion) : motion;
}

/** Plays a clip on a node. Resolves to false if it was stopped before its end. */
export const play = (node: Node, clip: AnimationClip, how?: Playing): MotionHandle =>
  run(node.scope, clipMotion(node, clip, how));

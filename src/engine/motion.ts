import { frameLoop } from './frameLoop';
import type { Node } from './node';
import { runSafely } from './report';
import type { Scope } from './scope';

/** Consumes the time of a frame. Returns what is left of it, or a negative number while running. */
type Runner = (dt: number) => number;
/** A step of an animation. It reads its initial values when it starts, not when it is created. */
export interface Motion {
  (): Runner;
  isEndless?: true;
}
export type Ease = (t: number) => number;

export const linear: Ease = (t) => t;
export const quadIn: Ease = (t) => t * t;
export const quadOut: Ease = (t) => t * (2 - t);
export const smooth: Ease = (t) => t * t * (3 - 2 * t);
const overshoot = 1.70158;
export const backIn: Ease = (t) => t * t * ((overshoot + 1) * t - overshoot);
export const backOut: Ease = (t) => 1 - backIn(1 - t);

/** Calls `show` with a value from 0 to 1 in every frame. */
export const progress =
  (seconds: number, show: (t: number) => void, ease: Ease = linear): Motion =>
  () => {
    let passed = 0;
    return (dt) => {
      passed += dt;
      show(passed >= seconds ? 1 : ease(passed / seconds));
      return passed - seconds;
    };
  };

type Movable = 'x' | 'y' | 'scaleX' | 'scaleY' | 'angle' | 'opacity' | 'width' | 'height';

/** Animates properties of a node. */
export const to =
  (node: Node, seconds: number, goal: Partial<Record<Movable, number>>, ease?: Ease): Motion =>
  () => {
    const moves = (Object.keys(goal) as Movable[]).map((key) => ({
      key,
      from: node[key],
      by: goal[key]! - node[key],
    }));
    return progress(
      seconds,
      (t) => {
        for (const { key, from, by } of moves) node[key] = from + by * t;
      },
      ease,
    )();
  };

export const fade = (node: Node, seconds: number, opacity: number): Motion => to(node, seconds, { opacity });
export const scale = (node: Node, seconds: number, value: number, ease?: Ease): Motion =>
  to(node, seconds, { scaleX: value, scaleY: value }, ease);

export const mixColors = (from: number, to: number, t: number): number =>
  [16, 8, 0].reduce((color, shift) => {
    const [a, b] = [(from >> shift) & 255, (to >> shift) & 255];
    return color | (Math.round(a + (b - a) * t) << shift);
  }, 0);
/** Animates the tint of a picture. */
export const tint =
  (picture: { tint: number }, seconds: number, color: number): Motion =>
  () => {
    const from = picture.tint;
    return progress(seconds, (t) => {
      picture.tint = mixColors(from, color, t);
    })();
  };

/** Moves a node, relative to its position when the step starts. */
export const moveBy =
  (node: Node, seconds: number, x: number, y: number, ease?: Ease): Motion =>
  () =>
    to(node, seconds, { x: node.x + x, y: node.y + y }, ease)();

export const wait =
  (seconds: number): Motion =>
  () => {
    let left = seconds;
    return (dt) => {
      left -= dt;
      return -left;
    };
  };

export const call =
  (step: () => void): Motion =>
  () =>
  (dt) => {
    step();
    return dt;
  };

export const sequence =
  (...steps: Motion[]): Motion =>
  () => {
    let index = 0;
    let runner: Runner | undefined;
    return (dt) => {
      let left = dt;
      while (index < steps.length) {
        runner ??= steps[index]!();
        left = runner(left);
        if (left < 0) return left;
        runner = undefined;
        index++;
      }
      return left;
    };
  };

export const parallel =
  (...steps: Motion[]): Motion =>
  () => {
    let runners = steps.map((step) => step());
    return (dt) => {
      let least = dt;
      runners = runners.filter((runner) => {
        const left = runner(dt);
        if (left >= 0) least = Math.min(least, left);
        return left < 0;
      });
      return runners.length > 0 ? -1 : least;
    };
  };

/** Marks a motion as endless: it runs at 30 steps a second and pauses while its owner is hidden. */
export const endless = (motion: Motion): Motion => Object.assign(motion, { isEndless: true as const });

/** Repeats a step; without `times`, until stopped. */
export function repeat(step: Motion, times = Number.POSITIVE_INFINITY): Motion {
  const motion = (): Runner => {
    let done = 0;
    let runner = step();
    return (dt) => {
      let left = dt;
      for (;;) {
        const before = left;
        left = runner(left);
        if (left < 0) return left;
        if (++done >= times) return left;
        runner = step();
        // An empty step takes a whole frame, so that an endless repeat can't block.
        if (left === before) return -1;
      }
    };
  };
  return times === Number.POSITIVE_INFINITY ? endless(motion) : motion;
}

interface Running {
  scope: Scope;
  runner: Runner;
  isEndless: boolean;
  stop: () => void;
  finish: () => void;
}

const running = new Set<Running>();
/** Hidden endless motions need no frames. */
export const isMoving = (): boolean => {
  for (const { isEndless, scope } of running)
    if (!isEndless || scope.owner?.isVisibleInTree !== false) return true;
  return false;
};

/** A running motion. Resolves to false if it was stopped before its end. */
export interface MotionHandle extends PromiseLike<boolean> {
  stop(): void;
}

export function run(scope: Scope, ...steps: Motion[]): MotionHandle {
  let settle: (completed: boolean) => void = () => {};
  const done = new Promise<boolean>((resolve) => {
    settle = resolve;
  });
  const end = (completed: boolean) => {
    running.delete(motion);
    settle(completed);
  };
  const motion: Running = {
    scope,
    runner: sequence(...steps)(),
    isEndless: steps.length === 1 && steps[0]!.isEndless === true,
    stop: () => {},
    finish: () => {
      scope.drop(motion.stop);
      end(true);
    },
  };
  running.add(motion);
  frameLoop.requestFrame();
  motion.stop = scope.add(() => end(false));
  // biome-ignore lint/suspicious/noThenProperty: a run is awaited like a promise
  return { stop: motion.stop, then: (ok, failed) => done.then(ok, failed) };
}

/** Stops all motions of a scope, such as a node's. */
export function stopMotions(scope: Scope): void {
  for (const motion of [...running]) if (motion.scope === scope) motion.stop();
}

/** @param throttledTime seconds since endless motions were stepped last, 0 if they skip this frame. */
export function stepMotions(dt: number, throttledTime: number): void {
  for (const motion of [...running]) {
    if (!running.has(motion) || (motion.isEndless && throttledTime === 0)) continue;
    let ended = true;
    runSafely('motion', () => {
      ended = motion.runner(motion.isEndless ? throttledTime : dt) >= 0;
    });
    if (ended && running.has(motion)) motion.finish();
  }
}

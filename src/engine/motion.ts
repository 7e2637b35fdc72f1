import { frameLoop } from './frameLoop';
import type { Node } from './node';
import { guarded } from './report';
import type { Scope } from './scope';

/** Takes the time of a frame and returns what is left of it, or a negative number while still running. */
type Runner = (dt: number) => number;
/** A step in time. It starts when its turn comes, so it reads the values of that moment. */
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

/** Any progress from 0 to 1 over so many seconds. */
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

/** Brings properties of a node to new values. */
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
/** Brings a picture to another tint. */
export const tint =
  (picture: { tint: number }, seconds: number, color: number): Motion =>
  () => {
    const from = picture.tint;
    return progress(seconds, (t) => {
      picture.tint = mixColors(from, color, t);
    })();
  };

/** A way from where the node stands at that moment. */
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

/** What goes on and on is stepped thirty times a second, and rests while nobody sees it. */
export const endless = (motion: Motion): Motion => Object.assign(motion, { isEndless: true as const });

/** Again and again; without a number, until stopped. */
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
        // A step without length takes a frame, so that an endless repeat can't hold the game.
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
/** An endless motion that nobody sees needs no frame. */
export const isMoving = (): boolean => {
  for (const { isEndless, scope } of running)
    if (!isEndless || scope.owner?.isVisibleInTree !== false) return true;
  return false;
};

/** A motion under way: awaited, it tells whether it came to its end. */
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

/** Stops every motion of this owner, such as a node's scope. */
export function stopMotions(scope: Scope): void {
  for (const motion of [...running]) if (motion.scope === scope) motion.stop();
}

/** @param calm the time since endless motions were stepped last, or 0 while it isn't their turn. */
export function stepMotions(dt: number, calm: number): void {
  for (const motion of [...running]) {
    if (!running.has(motion) || (motion.isEndless && calm === 0)) continue;
    let ended = true;
    guarded('motion', () => {
      ended = motion.runner(motion.isEndless ? calm : dt) >= 0;
    });
    if (ended && running.has(motion)) motion.finish();
  }
}

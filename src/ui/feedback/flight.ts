import { GameData } from '../../core/services';
import { audioID, type SoundName } from '../../core/soundIds';
import { centerOf, clamp, type Point } from '../../engine/geometry';
import { call, type Ease, fade, type MotionHandle, moveBy, run, wait } from '../../engine/motion';
import { Node } from '../../engine/node';
import type { Scope } from '../../engine/scope';
import { time } from '../../engine/time';
import type { View } from '../view';
import { findFreeSpot } from './freeSpot';

/** Where a gain starts to rise, and whether it is silent. */
export interface Flight {
  /**
   * A node or a world position; by default the center of the screen. The gain closes when its node is
   * destroyed.
   */
  from?: Node | Point;
  offset?: Partial<Point>;
  isMute?: boolean;
}

interface Rise {
  sound: SoundName;
  /** Seconds until it closes, and how far it rises. */
  seconds: number;
  distance: number;
  /** Seconds that the rise takes, if it ends sooner. */
  climb?: number;
  ease?: Ease;
}

const fadeDuration = 0.4;
const flying = new Set<Node>();

/**
 * Lets the container of a view rise and fade, then closes the view. Keeps clear of texts. Returns a function
 * that restarts the time until it fades.
 */
export function flyUp(
  view: View,
  container: Node,
  { from, offset = {}, isMute }: Flight,
  { sound, seconds, distance, climb = seconds, ease }: Rise,
): () => void {
  const { wrapper } = view;
  if (from instanceof Node) {
    const end = from.scope.add(() => view.destroy());
    view.scope.add(() => from.scope.drop(end));
  }
  const start = from instanceof Node ? centerOf(from.worldBox) : from;
  const { x, y } = start ? wrapper.fromWorld(start) : { x: 0, y: 0 };
  const room = Math.max(0, (wrapper.width - container.width) / 2);
  container.setPosition(clamp(x, -room, room) + (offset.x ?? 0), y + (offset.y ?? 0));
  keepClear(container, distance, climb < seconds);
  flying.add(container);
  view.scope.add(() => flying.delete(container));
  if (!isMute) GameData.SoundProxy.playSound(audioID[sound], view.scope);
  run(view.scope, moveBy(container, climb, 0, distance, ease));
  let stay: MotionHandle | undefined;
  const restartStay = () => {
    stay?.stop();
    container.opacity = 255;
    stay = run(
      view.scope,
      wait(seconds - fadeDuration),
      fade(container, fadeDuration, 0),
      call(() => view.close()),
    );
  };
  restartStay();
  return restartStay;
}

/** Moves a container to where its rise covers neither texts nor other gains. */
function keepClear(container: Node, distance: number, isFast: boolean): void {
  const box = container.worldBox;
  const others = [...flying].map((other) => other.worldBox);
  const way = findFreeSpot(box, distance, others, isFast);
  const center = centerOf(box);
  const { x, y } = container.parent!.fromWorld({ x: center.x + way.x, y: center.y + way.y });
  container.setPosition(x, y);
}

/** Opens things one after the other, every `interval` seconds, until the owner's scope ends. */
export async function openStaggered<T>(
  things: readonly T[],
  open: (thing: T) => void,
  owner?: Scope,
  interval = 0.5,
): Promise<void> {
  for (const [at, thing] of things.entries()) {
    if (at > 0) await time.wait(interval, owner);
    if (owner?.isOver) return;
    open(thing);
  }
}

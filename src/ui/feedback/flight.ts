import { GameData } from '../../core/services';
import { audioID, type SoundName } from '../../core/soundIds';
import { clamp, type Point } from '../../engine/geometry';
import { call, type Ease, fade, type MotionHandle, moveBy, run, wait } from '../../engine/motion';
import { Node } from '../../engine/node';
import type { Scope } from '../../engine/scope';
import { time } from '../../engine/time';
import type { View } from '../view';
import { findFreeSpot } from './freeRoom';

/** Where a gain flies up from, and whether it can be heard. */
export interface Flight {
  /** A node, which takes the flight along when it goes, or a point of the world; the middle without one. */
  from?: Node | Point;
  offset?: Partial<Point>;
  isMute?: boolean;
}

interface Rise {
  sound: SoundName;
  /** How long it can be seen, and how far it rises meanwhile; less far where there is no room for it. */
  seconds: number;
  distance: number;
  least?: number;
  /** It may be up sooner. */
  climb?: number;
  ease?: Ease;
}

const fading = 0.4;
const inAir = new Set<Node>();

/**
 * Lets the container of a view rise from its start and fade; then the view goes. It keeps clear of whatever can be
 * read. What it gives lets it stay as long once more.
 */
export function flyUp(
  view: View,
  container: Node,
  { from, offset = {}, isMute }: Flight,
  { sound, seconds, distance, least = distance, climb = seconds, ease }: Rise,
): () => void {
  const { wrapper } = view;
  if (from instanceof Node) {
    const end = from.scope.add(() => view.destroy());
    view.scope.add(() => from.scope.drop(end));
  }
  const start = from instanceof Node ? middleOf(from) : from;
  const { x, y } = start ? wrapper.fromWorld(start) : { x: 0, y: 0 };
  const room = Math.max(0, (wrapper.width - container.width) / 2);
  container.setPosition(clamp(x, -room, room) + (offset.x ?? 0), y + (offset.y ?? 0));
  const height = keepClear(container, distance, least);
  inAir.add(container);
  view.scope.add(() => inAir.delete(container));
  if (!isMute) GameData.SoundProxy.playSound(audioID[sound], view.scope);
  run(view.scope, moveBy(container, climb, 0, height, ease));
  let stay: MotionHandle | undefined;
  const linger = () => {
    stay?.stop();
    container.opacity = 255;
    stay = run(
      view.scope,
      wait(seconds - fading),
      fade(container, fading, 0),
      call(() => view.close()),
    );
  };
  linger();
  return linger;
}

/** Moves a container to where it covers no text on its way up, nor another one that flies. Gives how far it can rise. */
function keepClear(container: Node, distance: number, least: number): number {
  const box = container.worldBox;
  const others = [...inAir].map((other) => other.worldBox);
  const far = findFreeSpot(box, distance, others);
  const isShort = !far.isFree && least < distance;
  const way = isShort ? findFreeSpot(box, least, others) : far;
  const { x, y } = container.parent!.fromWorld({
    x: box.x + box.width / 2 + way.x,
    y: box.y + box.height / 2 + way.y,
  });
  container.setPosition(x, y);
  return isShort ? least : distance;
}

const middleOf = (node: Node): Point => {
  const { x, y, width, height } = node.worldBox;
  return { x: x + width / 2, y: y + height / 2 };
};

const apart = 0.5;

/** Opens one after the other, as long as the owner is there. */
export async function openStaggered<T>(
  things: readonly T[],
  open: (thing: T) => void,
  owner?: Scope,
): Promise<void> {
  for (const [at, thing] of things.entries()) {
    if (at > 0) await time.wait(apart, owner);
    if (owner?.isOver) return;
    open(thing);
  }
}

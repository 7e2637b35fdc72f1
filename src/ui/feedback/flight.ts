import { GameData } from '../../core/services';
import { audioID, type SoundName } from '../../core/soundIds';
import { clamp, type Point } from '../../engine/geometry';
import {
  call,
  type Ease,
  fade,
  type Motion,
  moveBy,
  run,
  sequence,
  together,
  wait,
} from '../../engine/motion';
import { Node } from '../../engine/node';
import type { Scope } from '../../engine/scope';
import { time } from '../../engine/time';
import type { View } from '../view';

/** Where a gain flies up from, and whether it can be heard. */
export interface Flight {
  /** A node, which takes the flight along when it goes, or a point of the world; the middle without one. */
  from?: Node | Point;
  offset?: Partial<Point>;
  isMute?: boolean;
}

const fading = 0.4;

/** Stays, then fades; rises all the while. */
export const rise = (node: Node, seconds: number, distance: number, climb = seconds, ease?: Ease): Motion =>
  together(sequence(wait(seconds - fading), fade(node, fading, 0)), moveBy(node, climb, 0, distance, ease));

/** Puts the container of a view to its start and lets it fly; then the view goes. */
export function takeOff(
  view: View,
  container: Node,
  { from, offset = {}, isMute }: Flight,
  sound: SoundName,
  flight: Motion,
): void {
  const { wrapper } = view;
  if (from instanceof Node) {
    const end = from.scope.add(() => view.destroy());
    view.scope.add(() => from.scope.drop(end));
  }
  const start = from instanceof Node ? middleOf(from) : from;
  const { x, y } = start ? wrapper.fromWorld(start) : { x: 0, y: 0 };
  const room = Math.max(0, (wrapper.width - container.width) / 2);
  container.setPosition(clamp(x, -room, room) + (offset.x ?? 0), y + (offset.y ?? 0));
  run(
    view.scope,
    flight,
    call(() => view.close()),
  );
  if (!isMute) GameData.SoundProxy.playSound(audioID[sound], view.scope);
}

const middleOf = (node: Node): Point => {
  const { x, y, width, height } = node.worldBox;
  return { x: x + width / 2, y: y + height / 2 };
};

const apart = 0.5;

/** Opens one after the other, as long as the owner is there. */
export async function inTurn<T>(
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

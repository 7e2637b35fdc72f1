import { GameData } from '../core/services';
import '../core/sound';
import type { Node } from '../engine/node';
import { stage } from '../engine/stage';
import { time } from '../engine/time';
import { tapGate } from '../widgets/tappable';
import type { UIID } from './registry';
import { View } from './view';

/** A lesson that allows taps on only one node. */
export interface Lesson {
  /** Returns the node that must be tapped now, if any. */
  target(): Node | undefined;
  /** Called on a tap on that node, before the node handles it. */
  onTargetTap?(): void;
  /** Called on a tap on another node. */
  onOtherTap?(): void;
}
export const lessons: Lesson[] = [];

/** Screens that work normally during a lesson. */
const unrestricted: UIID[] = ['UI_Alert', 'UI_AlertLog'];

const lastTaps = new WeakMap<View, number>();
/** In seconds. Taps of two fingers within a frame count as one: they must not open two screens. */
const minTapInterval = 1 / 60 - 0.001;

/** Returns the screen that contains the node. */
export function viewOf(node: Node): View | undefined {
  if (node instanceof View) return node;
  for (const ancestor of node.ancestors()) if (ancestor instanceof View) return ancestor;
  return undefined;
}

const isWithin = (node: Node, outer: Node): boolean =>
  node === outer || [...node.ancestors()].includes(outer);

tapGate.allows = (node) => {
  const view = viewOf(node);
  if (!view) return true;
  if (!view.isOpened) return false;
  const activeLessons = unrestricted.includes(view.uiId) ? [] : lessons.filter((lesson) => lesson.target());
  for (const lesson of activeLessons) {
    const wanted = lesson.target()!;
    if (isWithin(node, wanted) || isWithin(wanted, node)) continue;
    lesson.onOtherTap?.();
    return false;
  }
  const moment = stage.touchedAt ?? time.now;
  if (Math.abs(moment - (lastTaps.get(view) ?? -1)) < minTapInterval) return false;
  lastTaps.set(view, moment);
  for (const lesson of activeLessons) lesson.onTargetTap?.();
  return true;
};

tapGate.sound = (sound) => {
  if (sound === 'click') GameData.SoundProxy.playClickSound();
  if (sound === 'toggle') GameData.SoundProxy.playToggleSound();
};

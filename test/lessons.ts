/*
 * Tells where a new player stands in the lessons and which node to tap next, judged by the screens
 * that are open.
 */
import { GameData } from '../src/core/services';
import type { Node } from '../src/engine/node';
import type { QVGuide } from '../src/features/lessons/QVGuide';
import { findNode } from '../src/ui/nodes';
import { screens } from '../src/ui/screens';
import { lessons } from '../src/ui/taps';

export const spotlight = () => (screens.get('UI_GUIDE') as QVGuide | undefined)?.ui.node_reference;

/** The current step of the lessons, such as `1001/4`. Empty between two guides. */
export function lessonStep(): string {
  // Before the proxy or a guide exists, this falls back to an empty object and the result is
  // empty.
  const { guide_id, step } = GameData.GuideProxy?.currSubGuideModule ?? {};
  return guide_id ? `${guide_id}/${step}` : '';
}

/** Returns the node that a new player would tap. */
export function nextTarget(): Node | undefined {
  // The order matters: an open alert comes before a drama, and both before the spotlight of a
  // guide.
  const alert = screens.get('UI_Alert');
  if (alert?.isOpened) return alert.find('wrapper/node_buttons/btn_confirm');
  const drama = screens.get('UI_GameDrama');
  if (drama?.isOpened) return drama;
  const light = spotlight();
  if (light?.ui.node_light.active) {
    // Where only one place accepts the tap, the first lesson that has a target now decides. The
    // result is undefined if none has.
    return light.isAnywhere ? light.ui.node_anywhere : lessons.find((each) => each.target())?.target();
  }
  return findNode('QVUIChapterSynopsis/wrapper/btn_drum');
}

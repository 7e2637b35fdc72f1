import { type Column, flag, int, raw, table, text } from '../../core/table';
import type { Point } from '../../engine/geometry';

const pair: Column<Point> = (cell) => {
  const [x = 0, y = 0, ...more] = String(cell ?? '')
    .split(',')
    .map(Number);
  return more.length === 0 ? { x: x || 0, y: y || 0 } : { x: 0, y: 0 };
};
const words: Column<string> = (cell, row) => (cell === '0' ? '' : text(cell, row));

/** Guides and their conditions, in the order in which they are checked. */
export const guides = table('cfg_guide_open', { guide_id: int, trigger_type: int, condition: int });
export type Guide = (typeof guides.all)[number];

/** A step plays a story, points at a node that must be tapped, or explains one. */
export const steps = table('cfg_guide_condition', {
  id: int,
  guide_id: int,
  step: int,
  /** Where to continue after leaving in this step: `1002_1`. */
  restep: raw,
  /** The story; 0 for none. */
  group: int,
  btn_name: raw,
  text: words,
  show_ui_type: int,
  ui_subclass: int,
  head_id: raw,
  is_show_finger: flag,
  finger_offset: pair,
  /** If x isn't 0, the node's whole parent is lit. */
  touch_rectSize: pair,
  /** A tap anywhere completes the step. */
  is_full_screen: flag,
  /** Part of the scripted battle, which ends the same for every player. */
  is_especially_chapter: flag,
});
export type Step = (typeof steps.all)[number];

export const stepsOf = (guide: number): readonly Step[] => steps.with('guide_id', guide);

import { type Column, flag, int, raw, table, text } from '../../core/table';
import type { Point } from '../../engine/geometry';

const pair: Column<Point> = (cell) => {
  const [x = 0, y = 0, ...more] = String(cell ?? '')
    .split(',')
    .map(Number);
  return more.length === 0 ? { x: x || 0, y: y || 0 } : { x: 0, y: 0 };
};
const words: Column<string> = (cell, row) => (cell === '0' ? '' : text(cell, row));

/** The guides in the order in which they are considered, and what each waits for. */
export const guides = table('cfg_guide_open', { guide_id: int, trigger_type: int, condition: int });
export type Guide = (typeof guides.all)[number];

/** A step tells a story, points at a node that must be tapped, or explains one. */
export const steps = table('cfg_guide_condition', {
  id: int,
  guide_id: int,
  step: int,
  /** Where the player goes on who leaves in this step: `1002_1`. */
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
  /** The more there is of it, the more is lit around the node. */
  touch_rectSize: pair,
  /** A tap anywhere ends it. */
  is_full_screen: flag,
  /** It belongs to the battle that is lost and won, whoever plays. */
  is_especially_chapter: flag,
});
export type Step = (typeof steps.all)[number];

export const stepsOf = (guide: number): readonly Step[] => steps.with('guide_id', guide);

/*
 * Draws one place in the prison as a head or a question mark, grey once the lessons are done, and
 * pulsing while it is the prisoner's turn. Places are reused: show resets whatever an earlier call
 * left behind.
 */
import { setGrey } from '../../../engine/grey';
import { repeat, run, scale, sequence, stopMotions } from '../../../engine/motion';
import { chapterBossHead } from '../../../game/paths';
import { clip, group, picture, skin } from '../../../widgets/build';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import type { Prisoner } from './tables';

const layout = group(
  {
    bg: skin('cell-5', fillParent),
    head: clip(
      { img_head: picture('', { size: [96, 120], top: 4, centerX: 0 }) },
      { left: 5, right: 5, top: 5, bottom: 5, shape: { radius: 10 } },
    ),
    box_unknown: picture('icon/help', { size: [56, 56], tint: 0x9c7a4c, centerX: 0, centerY: 0 }),
  },
  { width: 104, height: 104 },
);

const small = 0.86;

/** A prisoner before or after the daily lessons, or an empty place. */
export class PrisonPlace extends piece(layout) {
  show(prisoner: Prisoner | undefined, isDone: boolean, hasHisTurn: boolean): void {
    const { bg, head, img_head, box_unknown } = this.ui;
    bg.path = prisoner ? 'skin/cell-5' : 'skin/cell-1';
    head.active = prisoner !== undefined;
    box_unknown.active = prisoner === undefined;
    // An empty place keeps its former head picture, which the inactive clip hides.
    if (prisoner) img_head.path = chapterBossHead(prisoner.boss_head);
    setGrey(this, isDone);
    // Stopping comes before the scale is reset. Otherwise an old pulse would go on changing it,
    // and repeated calls would stack pulses.
    stopMotions(this.scope);
    this.scale = small;
    if (hasHisTurn) run(this.scope, repeat(sequence(scale(this, 1, 1), scale(this, 1, small))));
  }
}

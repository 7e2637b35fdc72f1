/*
 * Shows a line of text in a bubble above a point and runs its life as one animation: appear, wait,
 * fade out. The bubble shifts sideways to stay between two limits, while its tail keeps pointing
 * at the speaker.
 */
import { clipMotion } from '../../engine/clips';
import { clamp } from '../../engine/geometry';
import { fade, type MotionHandle, run, wait } from '../../engine/motion';
import type { Node } from '../../engine/node';
import { label, row, skin } from '../../widgets/build';
import { appear } from '../../widgets/clips';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';

const maxWidth = 300;
const displayTime = 5;

const layout = row(
  {
    img_bubble: skin('bubble', fillParent),
    lab_tip: label('body', '', { lines: 0 }),
    img_tail: skin('bubbleTailDown', { centerX: 0, bottom: -27 }),
  },
  { padding: [24, 16] },
);

/** A speech bubble that appears, stays for a while and fades out. */
export class Bubble extends piece(layout) {
  private animation: MotionHandle | undefined;

  protected override holdLayout(root: Node): void {
    this.add(root);
    root.setAnchor(0.5, 0);
  }

  /** Shows the bubble with its tail at `x`, and the rest between `left` and `right`. */
  say(text: string, x: number, left: number, right: number): void {
    const { lab_tip: tip, img_tail: tail, img_bubble: bubble } = this.ui;
    tip.text = text;
    if (tip.width > maxWidth) tip.width = maxWidth;
    // The limits apply to the center, hence the half widths. For a bubble 200 wide between 0 and
    // 600, a speaker at 50 gives x = 100 and the tail at -50.
    this.x = clamp(x, left + bubble.width / 2, right - bubble.width / 2);
    tail.pin({ centerX: x - this.x, bottom: -27 });
    this.active = true;
    // A fade still pending from the previous text would otherwise hide the new one early.
    this.animation?.stop();
    this.animation = run(this.scope, clipMotion(this, appear), wait(displayTime), fade(this, 0.4, 0));
  }
}

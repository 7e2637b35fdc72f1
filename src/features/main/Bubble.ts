import { clipMotion } from '../../engine/clips';
import { fade, type Run, run, wait } from '../../engine/motion';
import type { Node } from '../../engine/node';
import { label, row, skin } from '../../widgets/build';
import { appear } from '../../widgets/clips';
import { whole } from '../../widgets/part';
import { piece } from '../../widgets/piece';

const widest = 300;
const shownFor = 5;

const layout = row(
  {
    img_bubble: skin('bubble', whole),
    lab_tip: label('body', '', { lines: 0 }),
    img_tail: skin('bubbleTailDown', { centerX: 0, bottom: -27 }),
  },
  { padding: [24, 16] },
);

/** Words that somebody says: they come, stay a while, and fade. */
export class Bubble extends piece(layout) {
  private saying: Run | undefined;

  protected override holdLayout(root: Node): void {
    this.add(root);
    root.setAnchor(0.5, 0);
  }

  /** The speaker may stand a little to the side. */
  say(text: string, aside = 0): void {
    const { lab_tip: tip, img_tail: tail } = this.ui;
    tail.pin({ centerX: aside, bottom: -27 });
    tip.text = text;
    if (tip.width > widest) tip.width = widest;
    this.active = true;
    this.saying?.stop();
    this.saying = run(this.scope, clipMotion(this, appear), wait(shownFor), fade(this, 0.4, 0));
  }
}

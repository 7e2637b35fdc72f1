import { backIn, backOut, fade, type Motion, parallel, scale, sequence, wait } from '../engine/motion';
import type { Node } from '../engine/node';
import { Fill } from '../engine/picture';
import { fillParent } from '../widgets/part';
import { Tappable } from '../widgets/tappable';

/** Opacity of the background below a dialog. */
export const dimOpacity = 168;

/** Dims what is below a dialog, and blocks touches on it. */
export class DialogBackground extends Tappable {
  constructor(onTap: () => void) {
    super();
    this.name = 'DialogBgNode';
    this.z = -9999;
    this.add(new Fill(0x1a0c08)).pin(fillParent);
    this.onTap = onTap;
  }
}

export function popIn(content: Node, background: Node): Motion {
  background.opacity = 0;
  content.opacity = 1;
  content.scale = 0.5;
  return parallel(
    fade(background, 0.1, dimOpacity),
    fade(content, 0.15, 255),
    scale(content, 0.2, 1, backOut),
  );
}

export const popOut = (content: Node, background: Node): Motion =>
  parallel(
    fade(background, 0.2, 0),
    sequence(wait(0.1), fade(content, 0.3, 0)),
    scale(content, 0.4, 0.2, backIn),
  );

import { ports } from '../../core/ports';
import { clamp } from '../../engine/geometry';
import type { Node } from '../../engine/node';
import { label, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { floating } from '../frames';
import { boxIn } from '../nodes';
import { view } from '../view';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Tip: { target: Node; content: string };
  }
}

const maxWidth = 300;
const edge = 16;
const tail = 27;

const layout = floating('Tip', {
  img_bg: row(
    {
      img_bubble: skin('bubble', fillParent),
      lab_content: label('body', '', { lines: 0 }),
    },
    { padding: [24, 18] },
  ),
  img_tail: skin('bubbleTailDown', { size: [34, 33] }),
});

/** A tooltip for the node that the player is pressing. */
export class Tip extends view('UI_Tip', layout) {
  override refresh(): void {
    const { lab_content: content, img_bg: bubble, img_tail: point } = this.ui;
    const { target } = this.params;
    content.say(this.params.content);
    if (content.width > maxWidth) content.width = maxWidth;
    const { x, y, width, height } = boxIn(target, this.wrapper);
    const { box } = this.wrapper;
    const middle = box.x + x + width / 2;
    const room = (this.wrapper.width - bubble.width) / 2 - edge;
    const isAbove = y + height + tail + bubble.height + edge <= box.height;
    const start = box.y + (isAbove ? y + height : y);
    const up = isAbove ? 1 : -1;
    point.path = isAbove ? 'skin/bubbleTailDown' : 'skin/bubbleTail';
    bubble.setPosition(clamp(middle, -room, room), start + up * (tail + bubble.height / 2));
    point.setPosition(middle, start + (up * point.height) / 2);
  }
}

/**
 * Shows a tooltip while the node is pressed. `explain` is a phrase, or a function that returns the current
 * one.
 */
export function addTip(target: Node, explain: string | (() => string)): void {
  const close = () => ports.close('UI_Tip');
  const before = target.onTouch;
  target.onTouch = (touch) => {
    before?.(touch);
    const { phase } = touch;
    const content = typeof explain === 'string' ? explain : explain();
    if (phase === 'start' && content) ports.open('UI_Tip', { target, content });
    if (phase === 'end' || phase === 'cancel') close();
  };
  target.scope.add(() => ports.isOpen('UI_Tip') && close());
}

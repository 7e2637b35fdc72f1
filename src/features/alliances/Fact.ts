/*
 * Shows an icon beside a text. `show` replaces both, so one piece can be reused; `room` is the
 * width given to the text, which callers with less space can lower.
 */
import type { Text } from '../../core/phrases';
import { label, picture, row } from '../../widgets/build';
import { piece } from '../../widgets/piece';

const layout = row(
  {
    img_icon: picture('', { size: [30, 30], tint: 0x8a2a24 }),
    lab_fact: label('body', '', { maxWidth: 296 }),
  },
  { gap: 10 },
);

/** An icon with a text. */
export class Fact extends piece(layout) {
  show(icon: string, [phrase, values]: Text, room = 296): void {
    const { img_icon, lab_fact } = this.ui;
    img_icon.path = `icon/${icon}`;
    lab_fact.width = room;
    lab_fact.say(phrase, values);
  }
}

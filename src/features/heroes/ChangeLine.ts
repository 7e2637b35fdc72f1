/*
 * Lays out a caption, an old value, an arrow and a new value in one row, the new value in the
 * color for good changes. `show` fills in the texts and doesn't compare the values.
 */
import type { Text } from '../../core/phrases';
import { label, row, skin } from '../../widgets/build';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';

const layout = row(
  {
    lab_caption: label('body'),
    lab_before: label('number'),
    img_arrow: skin('becomes', { size: [28, 28] }),
    lab_after: label('number', '', { color: tones.good }),
  },
  { gap: 14 },
);

/** A value before and after a change. */
export class ChangeLine extends piece(layout) {
  show(caption: Text, before: number | string, after: number | string): void {
    this.ui.lab_caption.say(...caption);
    this.ui.lab_before.text = String(before);
    this.ui.lab_after.text = String(after);
  }
}

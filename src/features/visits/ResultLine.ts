/*
 * Sums up one meeting as a pill with an icon and a colored text, using the wording of `outcomeOf`.
 */
import { itemAndResourceIcon } from '../../game/paths';
import { label, picture, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { type Meeting, outcomeOf } from './meetings';

const heart = 'image/vamdo/common/common_box.plist/qmd_hy';

const layout = row(
  {
    img_ground: skin('pill', fillParent),
    img_gain: picture('', { size: [38, 38] }),
    lab_result: label('numberOnLacquer', '', { maxWidth: 560 }),
  },
  { height: 46, gap: 12, padding: [24, 0] },
);

/** The result of a visit in one line, paler if there is none. */
export class ResultLine extends piece(layout) {
  show(meeting: Meeting, name: string): void {
    const { img_ground, img_gain, lab_result } = this.ui;
    const { gain, loss, intimacy } = meeting;
    // A meeting has a gain or a loss, never both, so one icon is enough; intimacy gets the heart
    // instead.
    const thing = gain ?? loss;
    const result = outcomeOf(meeting);
    img_gain.active = thing !== undefined || intimacy !== undefined;
    img_gain.path = thing ? itemAndResourceIcon(thing.id) : heart;
    // The trim removes the leading space when the name is empty.
    if (result) lab_result.text = `${name} ${result}`.trim();
    else lab_result.say('find_31');
    // A plain gain matches none of these cases and keeps the label's own color. Nothing here
    // restores color or opacity, so `show` counts on a line that still has its defaults.
    if (intimacy) lab_result.color = tones.goodOnLacquer;
    else if (loss) lab_result.color = tones.badOnLacquer;
    else if (!result) lab_result.color = '#E0BE92';
    if (!result) img_ground.opacity = 110;
  }
}

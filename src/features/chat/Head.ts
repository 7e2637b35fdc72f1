/*
 * Shows a portrait cut to a rounded square, with a mark while it is chosen. show sets the picture,
 * the mark and the tap together, so a cell can be shown again for another portrait.
 */
import { chosenMark, cutout, group, picture, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';

const layout = group(
  {
    img_ground: skin('inset', fillParent),
    node_head: cutout(
      { img_head: picture('', { size: [112, 140], centerX: 0, top: 4 }) },
      { left: 4, right: 4, top: 4, bottom: 4, shape: { radius: 11 } },
    ),
    img_chosen: chosenMark,
  },
  { width: 108, height: 108 },
);

/** A portrait that can be selected. */
export class Head extends piece(layout) {
  show(path: string, isChosen: boolean, choose: () => void): void {
    this.ui.img_head.path = path;
    this.ui.img_chosen.active = isChosen;
    this.onTap = choose;
  }
}

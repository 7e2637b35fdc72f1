/*
 * Shows one selectable look of the player's figure, cut to a rounded window, with a mark if it is
 * chosen. A tap just calls `choose`; the mark doesn't change by itself, so the caller has to run
 * `show` again with the new `isChosen`.
 */
import { chosenMark, cutout, group, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';
import { type Look, playerFigure } from './PlayerFigure';

const layout = group(
  {
    img_ground: skin('inset', fillParent),
    mask_memberbody: cutout(
      { node_memberbody: playerFigure('small', { width: 118, centerX: 0, top: 6 }) },
      { left: 4, right: 4, top: 4, bottom: 4, shape: { radius: 12 } },
    ),
    img_chosen: chosenMark,
  },
  { width: 124, height: 132 },
);

/** One of several faces for the player to choose from. */
export class MemberFace extends piece(layout) {
  show(look: Look, isChosen: boolean, choose: () => void): void {
    this.ui.node_memberbody.show(look);
    this.ui.img_chosen.active = isChosen;
    this.tapSound = 'toggle';
    this.onTap = choose;
  }
}

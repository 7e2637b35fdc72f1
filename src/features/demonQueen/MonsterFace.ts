/*
 * Draws the square portrait of a monster kind: a demon as a tall picture clipped to a rounded
 * frame, a chest as a whole picture in the middle.
 */
import { clip, group, picture, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { pictureOf } from './looks';
import { isChest } from './rules';
import type { MonsterKind } from './tables';

const layout = group(
  {
    img_ground: skin('inset', fillParent),
    node_face: clip(
      { img_monster: picture('', { size: [262, 421], centerX: 0, top: -62 }) },
      { left: 4, right: 4, top: 4, bottom: 4, shape: { radius: 12 } },
    ),
    img_box: picture('', { size: [104, 104], centerX: 0, centerY: 0 }),
  },
  { width: 116, height: 116 },
);

/** A small picture of a demon or chest. */
export class MonsterFace extends piece(layout) {
  show(kind: MonsterKind): void {
    const isBox = isChest(kind);
    // Both pictures are switched on every call, because a face used again may have shown the other
    // sort before.
    this.ui.img_box.active = isBox;
    this.ui.node_face.active = !isBox;
    (isBox ? this.ui.img_box : this.ui.img_monster).path = pictureOf(kind);
  }
}

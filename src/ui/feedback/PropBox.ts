/*
 * Stamps a banner with a halo onto the screen and takes it away after two seconds, using the
 * timing of announcement.
 */
import { clipMotion } from '../../engine/clips';
import type { Motion } from '../../engine/motion';
import { label, row, skin } from '../../widgets/build';
import { stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { announcement } from '../announcement';
import { floating } from '../frames';

const layout = floating('PropBox', {
  img_halo: halo({ size: 420, centerX: 0, centerY: 250 }),
  node_banner: row(
    {
      img_bg: skin('plate', fillParent),
      lab_content: label('title', 'canupgrade'),
    },
    { padding: [75, 16], centerX: 0, centerY: 250 },
  ),
});

/** Announces that the player can be promoted. */
export class PropBox extends announcement('UI_PropBox', layout, { lasts: 2 }) {
  /**
   * Replaces the fade-in of announcement without calling it, so the wrapper's opacity isn't set to
   * 0 first. Closing stays as announcement has it.
   */
  protected override opening(): Motion {
    return clipMotion(this.ui.node_banner, stamp);
  }
}

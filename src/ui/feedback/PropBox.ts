import { clipMotion } from '../../engine/clips';
import { fade, type Motion } from '../../engine/motion';
import { time } from '../../engine/time';
import { label, row, skin } from '../../widgets/build';
import { stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { floating } from '../frames';
import { view } from '../view';

const layout = floating('PropBox', {
  img_halo: halo({ size: 420, centerX: 0, centerY: 250 }),
  node_banner: row(
    {
      img_bg: skin('plate', { left: 0, right: 0, top: 0, bottom: 0 }),
      lab_content: label('title', 'canupgrade'),
    },
    { padding: [75, 16], centerX: 0, centerY: 250 },
  ),
});

const shownFor = 2;

/** The player can rise in rank. */
export class PropBox extends view('UI_PropBox', layout) {
  override start(): void {
    time.after(shownFor, () => this.close(), this.scope);
  }

  protected override opening(): Motion {
    return clipMotion(this.ui.node_banner, stamp);
  }

  protected override closing(): Motion {
    return fade(this.wrapper, 0.2, 0);
  }
}

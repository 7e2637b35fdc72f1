/*
 * Announces the end of the main quests in a popup with a seal, a ribbon and a message, which a tap
 * anywhere closes. `start` arranges the closing first and then plays the stamp clip without
 * waiting for it.
 */
import { play } from '../../engine/clips';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, row, skin } from '../../widgets/build';
import { stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';

const layout = popup('QVMainTaskFinish', {
  img_light: halo({ size: 900, centerX: 0, centerY: 60 }),
  node_seal: group({ img_seal: picture('task/sealLit', { scale: 3 }) }, { centerX: 0, centerY: 130 }),
  node_banner: group(
    {
      img_ribbon: picture('scene/triumph/ribbon', { size: [700, 164], centerX: 0, centerY: 0 }),
      lab_title: label('title', 'maintask_10', { centerX: 0, centerY: 22, width: 500 }),
    },
    { width: 700, height: 164, centerX: 0, centerY: -70 },
  ),
  node_content: row(
    {
      img_content: skin('toast', fillParent),
      lab_content: label('toast', 'maintask_11', { maxWidth: 560, lines: 2 }),
    },
    { centerX: 0, centerY: -186, padding: [28, 14] },
  ),
});

/** Shown after the last main quest. */
export class QVMainTaskFinish extends view('UI_MainTaskFinish', layout) {
  override start(): void {
    this.closeOnAnyTap();
    // The clip runs on the group, not on `img_seal`, which has a scale of 3 of its own in the
    // layout.
    void play(this.ui.node_seal, stamp);
  }
}

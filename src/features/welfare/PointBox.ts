/*
 * Draws one box of the invitation track and reacts to taps on it. The owner calls `show` again
 * whenever the data changes, so `show` must bear repetition. Opening goes through InviteProxy,
 * whose InviteChange leads back to `show` with the new state; nothing is redrawn here after the
 * claim.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { play } from '../../engine/clips';
import type { MotionHandle } from '../../engine/motion';
import { chestLooks } from '../../parts/chestLooks';
import { group, label, picture, row, skin } from '../../widgets/build';
import { shake } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { InviteRewardState } from './InviteProxy';

const looks = {
  [InviteRewardState.inProcess]: chestLooks.large.closed,
  [InviteRewardState.canGet]: chestLooks.large.ready,
  [InviteRewardState.got]: chestLooks.large.empty,
};

const box = group(
  {
    img_shine: halo({ size: 130, centerX: 0, centerY: 14 }),
    img_box: picture('', { size: [62, 62], centerX: 0, top: 8 }),
    node_mark: row(
      { img_mark: skin('namePlate', fillParent), lab_mark: label('smallNumberOnLacquer') },
      { centerX: 0, bottom: 2, padding: [8, 3] },
    ),
  },
  { width: 54, height: 112 },
);

/** A box that opens at a number of points. Shakes while it can be opened. */
export class PointBox extends piece(box) {
  /**
   * Set exactly while the box shakes.
   */
  private shaking: MotionHandle | undefined;

  show(mark: number): void {
    const { ui } = this;
    const { InviteProxy } = GameData;
    const state = InviteProxy.pointState(mark);
    const canOpen = state === InviteRewardState.canGet;
    ui.img_box.path = looks[state];
    ui.img_shine.active = canOpen;
    ui.lab_mark.text = String(mark);
    // Keeps a running motion. Starting one at each refresh would stack them on the same picture.
    if (canOpen) this.shaking ??= play(ui.img_box, shake, { isLooped: true });
    else {
      this.shaking?.stop();
      this.shaking = undefined;
      // The motion may stop in mid-swing, so the box is set upright again.
      ui.img_box.angle = 0;
    }
    // Assigned anew each time, because the handler holds the mark and state of this call. A box
    // that cannot be opened shows its possible contents instead.
    this.onTap = () => (canOpen ? void this.open(mark) : ports.open('UI_InviteBox', { point: mark }));
  }

  private async open(mark: number): Promise<void> {
    const found = await GameData.InviteProxy.requestPointReward(mark);
    // The box may have been removed during the request. The items then fly without a starting
    // place.
    if (found) ports.flyItems([found], this.isValid ? this : undefined);
  }
}

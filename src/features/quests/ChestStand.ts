/*
 * Draws one activity chest and the small plate with the activity it requires. ChestStand asks
 * DailyTaskProxy for the chest's state whenever show is called and picks the picture, light,
 * shaking and tap action from it. It doesn't listen for changes itself, so its owner has to call
 * show again after each one.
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

const largeThreshold = 100;

const chest = group(
  {
    img_shine: halo({ size: 330, centerX: 0, top: -116, hidden: true }),
    img_stand: picture('task/stand', { left: 4, right: 4, top: 88, bottom: 0 }),
    img_chest: picture('', { size: [120, 120], centerX: 0, top: -10 }),
  },
  { width: 112, height: 120 },
);

/** A chest for the day's activity. Shakes while it can be opened. */
export class ChestStand extends piece(chest) {
  private shaking: MotionHandle | undefined;

  show(threshold: number): void {
    const { img_chest, img_shine } = this.ui;
    const { DailyTaskProxy } = GameData;
    const looks = threshold < largeThreshold ? chestLooks.small : chestLooks.large;
    const canOpen = DailyTaskProxy.canOpen(threshold);
    // The order matters: a chest that can be opened looks ready, one already opened looks empty,
    // and the rest look closed. A threshold of 99 takes the small looks, 100 the large ones.
    img_chest.path = canOpen ? looks.ready : DailyTaskProxy.isOpened(threshold) ? looks.empty : looks.closed;
    img_shine.active = canOpen;
    // Keeps the light behind the neighboring chests.
    this.z = canOpen ? -1 : 0;
    // Repeated calls of show keep the running motion, because ??= plays a new one only if none is
    // stored.
    if (canOpen) this.shaking ??= play(img_chest, shake, { isLooped: true });
    else this.stopShaking();
    // The state is asked again at the tap, as it may have changed since show. A chest that can't
    // be opened shows its possible contents instead.
    this.onTap = () => {
      if (DailyTaskProxy.canOpen(threshold)) void DailyTaskProxy.openChest(threshold, img_chest);
      else ports.open('UI_DailyBox', { activeNum: threshold });
    };
  }

  private stopShaking(): void {
    this.shaking?.stop();
    this.shaking = undefined;
    // Sets the chest upright, whatever angle the motion had reached.
    this.ui.img_chest.angle = 0;
  }
}

const mark = row(
  {
    img_mark: skin('namePlate', fillParent),
    img_lantern: picture('image/vamdo/common/common_box.plist/7', { size: [26, 26] }),
    txt_active: label('smallNumberOnLacquer'),
  },
  { padding: [10, 4], gap: 2 },
);

/** The activity that a chest requires. */
export class ChestMark extends piece(mark) {
  show(threshold: number): void {
    this.ui.txt_active.text = String(threshold);
  }
}

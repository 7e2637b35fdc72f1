import { run } from '../../engine/motion';
import { chapterBossBody } from '../../game/paths';
import { group, label, picture, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { tapArea } from '../../widgets/tapArea';
import { strikeDown, wave } from './motions';

/** Anchored at the foot of the pole, around which it swings. */
const flag = (side: 1 | -1) =>
  picture('scene/mark/flag', { anchor: [0.1, 0], x: side * 40, y: 10, flipped: side < 0 });

const layout = group(
  {
    img_light: halo({ size: 470, centerX: 0, centerY: 140 }),
    node_flags: group({ left: flag(-1), right: flag(1) }, { x: 0, y: 0 }),
    // The boss is taller than the stop, so he needs his own touch area.
    node_body: tapArea(
      { width: 150, height: 350, centerX: 0, centerY: 132 },
      { img_boss: picture('', { size: [230, 370], centerX: 0, centerY: 0 }) },
    ),
    node_boss: group(
      { img_plate: skin('namePlate', fillParent), lab_boss: label('plate', '', { centerX: 0, centerY: 0 }) },
      { centerX: 0, centerY: -72, width: 130, height: 40 },
    ),
    img_pass: group(
      {
        img_bg: picture('scene/mark/slip', { centerX: 0, centerY: 0 }),
        lab_won: label('smallNumber', 'chapter_11', { centerX: 0, centerY: 0, width: 104, color: tones.bad }),
      },
      { width: 132, height: 52, x: 0, y: -14 },
    ),
  },
  { width: 200, height: 170 },
);

const [restAngle, windAngle] = [12, 34];

/** A checkpoint, or the boss, on the map of a chapter. */
export class Stop extends piece(layout) {
  protected override onLoad(): void {
    super.onLoad();
    const { left, right, lab_boss } = this.ui;
    lab_boss.text = 'BOSS';
    run(left.scope, wave(left, restAngle, windAngle));
    run(right.scope, wave(right, -restAngle, -windAngle));
  }

  /** The boss is visible only when he is next. */
  show(state: 'won' | 'next' | 'ahead', bossIcon?: number): void {
    const { ui } = this;
    const isNext = state === 'next';
    const isBoss = isNext && bossIcon !== undefined;
    ui.img_light.active = isNext;
    ui.img_light.opacity = isBoss ? 255 : 140;
    ui.node_flags.active = isNext;
    ui.img_boss.active = isBoss;
    ui.node_boss.active = isBoss;
    ui.img_boss.path = isBoss ? chapterBossBody(bossIcon) : '';
    ui.img_pass.active = state === 'won';
  }

  /** Animates the slip that marks a victory. */
  stamp(): void {
    run(this.scope, strikeDown(this.ui.img_pass));
  }
}

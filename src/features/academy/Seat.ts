/*
 * Provides the two pieces that make up a seat in a study room: the chair with its button, and the
 * reader with name plate and shield. Reader.show works out experience and shield time from the
 * seat's timestamps at the moment it is called, so the figures advance only when it is called
 * again.
 */
import { clock, formatDuration } from '../../core/clock';
import { GameData } from '../../core/services';
import type { HanlinSeat } from '../../net/protocol/messages';
import { playerFigure } from '../../parts/PlayerFigure';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { hostSeat, minutesOf, percentOf, rateOf } from './rules';

const chair = group(
  {
    img_chair: picture('scene/academy/chair', fillParent),
    img_light: halo({ size: 230, centerX: 0, centerY: 74 }),
    btn_free: pictureButton('scene/academy/free', { centerX: 0, centerY: 74 }),
  },
  { width: 260, height: 250 },
);

export class Chair extends piece(chair) {}

const layout = group(
  {
    img_guard: halo({ light: 'quiet', size: 250, centerX: 0, top: 10, hidden: true }),
    MemberBody: playerFigure('small', { width: 200, centerX: 0, top: 0 }),
    node_card: column(
      {
        img_card: skin('namePlate', fillParent),
        lab_name: label('plate', '', { width: 216 }),
        lab_lv: label('noteOnLacquer', '', { width: 200 }),
        lab_exp: label('smallNumberOnLacquer', '', { width: 200 }),
      },
      { centerX: 0, top: 244, padding: [8, 6] },
    ),
    node_shield: row(
      {
        img_time: skin('pill', fillParent),
        img_shield: picture('image/vamdo/items/106090', { size: [36, 36] }),
        lab_shield: label('smallNumberOnLacquer'),
      },
      { centerX: 0, top: -22, padding: [12, 2], gap: 6, hidden: true },
    ),
  },
  { width: 220, height: 350 },
);

/** A reader, with the experience earned so far and the remaining time of the shield. */
export class Reader extends piece(layout) {
  /**
   * Takes the host's level, since the host's rank sets the rate for everyone in the room, and the
   * room's closing time as end.
   */
  show(
    { rid, lv, name, title_id, memeber_id, begin_time, shield_time }: HanlinSeat,
    seat: number,
    hostLv: number,
    end: number,
  ): void {
    const { ui } = this;
    // Stops at the closing time, so a late call adds no experience beyond it.
    const now = Math.min(clock.now(), end);
    // Only full minutes count: 150 seconds at a rate of 6 give 2 * 6 = 12. A begin_time ahead of
    // the clock gives 0 instead of a negative number.
    const learnt = minutesOf(Math.max(0, now - begin_time)) * rateOf(hostLv);
    // A shield that outlasts the room is counted only up to the closing time.
    const shieldLeft = Math.min(shield_time, end) - now;
    this.active = rid !== 0;
    // A rid of 0 marks an empty seat. The piece is hidden by then, so its old contents can stay.
    if (rid === 0) return;
    ui.MemberBody.show({ memberId: memeber_id, lv, titleId: title_id });
    ui.lab_name.text = name;
    ui.lab_lv.text = GameData.LevelProxy.getLvConfig(lv).name;
    // The percentage is shown beside the amount and is not multiplied into it. A title worth 500
    // and a host bonus of 1000, both in ten thousandths, make 100 + 1500 / 100 = 115.
    ui.lab_exp.say('imperialacademy_30', [learnt, percentOf(title_id, seat === hostSeat)]);
    ui.node_shield.active = shield_time > 0 && shieldLeft > 0;
    ui.img_guard.active = ui.node_shield.active;
    ui.lab_shield.text = formatDuration(Math.max(0, shieldLeft));
  }
}

/*
 * Draws one place in the academy. show() may be called again and again on the same cell with
 * another seat, so it sets the visible parts anew from its arguments. It first chooses between the
 * stored look and the seat, then works out which hero to show and whether the study is done. The
 * glow is the one part that runs over time and is handled apart in shine().
 */
import { formatDuration } from '../../../core/clock';
import { GameData } from '../../../core/services';
import { play } from '../../../engine/clips';
import { fade, type MotionHandle, repeat, run, sequence } from '../../../engine/motion';
import { heroPath } from '../../../game/paths';
import { clip, group, label, picture, row, skin } from '../../../widgets/build';
import { pulse } from '../../../widgets/clips';
import { halo } from '../../../widgets/halo';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import type { AcademySeatInfo } from './AcademyProxy';

const layout = group(
  {
    img_stored: picture('academy/stored', { centerX: 0, bottom: 12 }),
    node_seat: group(
      {
        img_seat: picture('academy/mat', { centerX: 0, bottom: 16 }),
        img_light: halo({ size: 280, centerX: 0, top: -36, hidden: true }),
        node_hero: clip(
          { img_hero: picture('', { size: [356, 572], centerX: 0, top: 0 }) },
          { left: 0, right: 0, top: 0, height: 190 },
        ),
        img_add: picture('skin/plus', { size: [76, 76], centerX: 0, top: 68, hidden: true }),
        img_desk: picture('academy/desk', { centerX: 0, bottom: 14 }),
        img_book: picture('academy/book', { centerX: 0, bottom: 72 }),
        node_state: row(
          {
            img_state: skin('namePlate', fillParent),
            img_clock: picture('icon/clock', { size: [24, 24], tint: 0xf9e3a4 }),
            lab_time: label('smallNumberOnLacquer'),
            lab_finished: label('plate', 'academy_7'),
            lab_free: label('smallNumberOnLacquer', 'academy_6', { maxWidth: 196 }),
          },
          { centerX: 0, bottom: 18, gap: 6, padding: [14, 5] },
        ),
      },
      fillParent,
    ),
  },
  { width: 232, height: 252 },
);

/** A seat: free, in use, finished, or not bought yet. */
export class Seat extends piece(layout) {
  /**
   * Kept so that the endless fade can be stopped when the seat is no longer finished.
   */
  private glow: MotionHandle | undefined;

  override start(): void {
    play(this.ui.img_add, pulse, { isLooped: true });
  }

  /** `leaving` is the id of a hero that has finished but is still shown. */
  show(seat?: AcademySeatInfo, leaving = 0): void {
    const { ui } = this;
    ui.node_seat.active = seat !== undefined;
    ui.img_stored.active = seat === undefined;
    // The parts below are hidden along with node_seat, so they can keep their old values.
    if (!seat) return;
    const { hero_id, canFinish, leftTime } = seat;
    // The leaving hero goes first, because the seat's own hero_id is already 0 by then.
    const student = leaving || hero_id;
    // A leaving hero still counts as finished, although canFinish is false once the seat has been
    // cleared.
    const isDone = leaving > 0 || canFinish;
    const isReading = student > 0 && !isDone;
    // Without a template the hero's id itself serves as the icon.
    const icon = GameData.HeroProxy.getHeroTemplate(student)?.icon ?? student;
    ui.img_hero.path = student ? heroPath(icon) : '';
    // Student 0 means a free seat, which shows the plus and the label for free instead of a hero.
    ui.img_add.active = !student;
    ui.lab_free.active = !student;
    ui.lab_finished.active = isDone;
    for (const part of [ui.img_book, ui.img_clock, ui.lab_time]) part.active = isReading;
    ui.lab_time.text = formatDuration(leftTime);
    this.shine(isDone);
  }

  private shine(isOn: boolean): void {
    const { img_light } = this.ui;
    // show() runs at least every second while the screen is open. Without this check the fade
    // would start over each time.
    if (img_light.active === isOn) return;
    img_light.active = isOn;
    // Runs in both cases: it ends the old fade when the light goes out, and prevents two fades on
    // the same image when it comes on.
    this.glow?.stop();
    if (isOn)
      this.glow = run(this.scope, repeat(sequence(fade(img_light, 0.5, 100), fade(img_light, 0.5, 255))));
  }
}

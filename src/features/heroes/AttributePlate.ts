/*
 * Shows one attribute of a hero and animates its growth. The plate remembers the hero and value it
 * showed last, and `show` compares the new value with them, so a rise counts as a gain only while
 * the same hero stays on the plate. Gains go to `showGain`, which keeps a running sum until its
 * animation ends.
 */
import { formatBriefly, formatRewardResourceNum } from '../../core/numbers';
import { play } from '../../engine/clips';
import type { MotionHandle } from '../../engine/motion';
import { type AttributeType, attributeLooks } from '../../game/attributes';
import { group, label, picture, skin } from '../../widgets/build';
import { riseAway } from '../../widgets/clips';
import { counter } from '../../widgets/counter';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import type { HeroInfo } from './HeroInfo';

/** Gains rise from the end of the plate. */
const atEnd = { right: 12, bottom: 4 };

const layout = group(
  {
    img_plate: skin('pill', fillParent),
    ani_reminder: picture('skin/halo', { size: [68, 68], left: -6, centerY: 0 }),
    img_icon: picture('', { size: [44, 44], left: 6, centerY: 0 }),
    lab_name: label('noteOnLacquer', '', { left: 56, top: 6, align: 'start', width: 130 }),
    lab_value: counter('smallNumberOnLacquer', {
      format: formatRewardResourceNum,
      left: 56,
      bottom: 5,
      align: 'start',
    }),
    lab_gain: label('gain', '', { ...atEnd, align: 'end', hidden: true, color: tones.goodOnLacquer }),
  },
  { width: 190, height: 66 },
);
const speciality = '#EEA139';
const plain = '#FCF1E0';

/** An attribute of a hero. When it grows, the number counts up, and the difference is shown. */
export class AttributePlate extends piece(layout) {
  private shown: { heroID: number; value: number } | undefined;
  private gained = 0;
  private animation: MotionHandle | undefined;

  show(hero: HeroInfo, kind: AttributeType): void {
    const { ui, shown } = this;
    const value = hero.getAttribute(kind);
    // For another hero, or on first use, the start equals the value, so nothing counts up and no
    // gain appears.
    const before = shown?.heroID === hero.heroID ? shown.value : value;
    this.shown = { heroID: hero.heroID, value };
    const isSpeciality = hero.template?.speciality_icon1.includes(kind);
    for (const text of [ui.lab_name, ui.lab_value]) text.color = isSpeciality ? speciality : plain;
    ui.ani_reminder.active = isSpeciality ?? false;
    ui.img_icon.path = attributeLooks[kind].iconOnLacquer;
    ui.lab_name.say(attributeLooks[kind].phrase);
    ui.lab_value.show(value, { from: before });
    // A drop still goes through the counter but shows no gain.
    if (value > before) void this.showGain(value - before);
  }

  /** Adds up gains that follow each other quickly. */
  private async showGain(by: number): Promise<void> {
    const { lab_gain: gain } = this.ui;
    this.animation?.stop();
    // The sum survives an interrupted animation: 100 to 150 shows +50, and a rise to 180 during it
    // shows +80.
    this.gained += by;
    gain.text = `+${formatBriefly(this.gained)}`;
    gain.active = true;
    gain.pin(atEnd);
    this.animation = play(gain, riseAway);
    // A falsy result leaves sum and label alone, as a later call may be using them.
    if (!(await this.animation)) return;
    this.gained = 0;
    gain.active = false;
  }
}

import { type AttributeType, attributeNames } from '../core/attributes';
import { formatRewardResourceNum } from '../core/numbers';
import { attributeIcon } from '../core/paths';
import { phrase } from '../core/phrases';
import { play } from '../engine/clips';
import type { Run } from '../engine/motion';
import { group, label, picture, skin } from '../widgets/build';
import { riseAway } from '../widgets/clips';
import { counter } from '../widgets/counter';
import { piece } from '../widgets/piece';

/** Gains rise beside the plate. */
const gainPlace = { right: 204, top: 24 };

const layout = group(
  {
    img_plate: skin('pill', { left: 0, right: 0, top: 0, bottom: 0 }),
    img_icon: picture('', { size: [44, 44], left: 6, centerY: 0 }),
    lab_name: label('noteOnLacquer', '', { left: 56, top: 6, align: 'start', width: 130 }),
    lab_value: counter('smallNumberOnLacquer', { left: 56, bottom: 5, align: 'start' }),
    lab_gain: label('overPicture', '', { ...gainPlace, align: 'end', hidden: true }),
  },
  { width: 190, height: 66 },
);
const speciality = '#EEA139';
const plain = '#FCF1E0';

/** An attribute of a hero. When it grows, the number counts up and tells by how much. */
export class AttributePlate extends piece(layout) {
  private value: number | undefined;
  private gained = 0;
  private rising: Run | undefined;

  show(kind: AttributeType, value: number, isSpeciality: boolean, isSameHero: boolean): void {
    const { ui } = this;
    const before = isSameHero ? this.value : undefined;
    this.value = value;
    ui.img_icon.path = attributeIcon(kind);
    ui.lab_name.text = phrase(`attribute_short_${attributeNames[kind]}`);
    for (const text of [ui.lab_name, ui.lab_value]) text.color = isSpeciality ? speciality : plain;
    ui.lab_value.format = formatRewardResourceNum;
    ui.lab_value.show(value, { from: before });
    if (before !== undefined && value > before) void this.tellGain(value - before);
  }

  /** Gains that follow each other quickly are told as one. */
  private async tellGain(by: number): Promise<void> {
    const { lab_gain: gain } = this.ui;
    this.rising?.stop();
    this.gained += by;
    gain.text = `+${formatRewardResourceNum(this.gained)}`;
    gain.active = true;
    gain.pin(gainPlace);
    this.rising = play(gain, riseAway);
    if (!(await this.rising)) return;
    this.gained = 0;
    gain.active = false;
  }
}

import { type AttributeType, attributeNames } from '../../core/attributes';
import { formatRewardResourceNum } from '../../core/numbers';
import { attributeIcon } from '../../core/paths';
import { play } from '../../engine/clips';
import type { Run } from '../../engine/motion';
import { group, label, picture, skin } from '../../widgets/build';
import { riseAway } from '../../widgets/clips';
import { counter } from '../../widgets/counter';
import { whole } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { HeroInfo } from './HeroInfo';

/** Gains rise beside the plate. */
const beside = { right: 204, top: 24 };

const layout = group(
  {
    img_plate: skin('pill', whole),
    img_icon: picture('', { size: [44, 44], left: 6, centerY: 0 }),
    lab_name: label('noteOnLacquer', '', { left: 56, top: 6, align: 'start', width: 130 }),
    lab_value: counter('smallNumberOnLacquer', {
      format: formatRewardResourceNum,
      left: 56,
      bottom: 5,
      align: 'start',
    }),
    lab_gain: label('overPicture', '', { ...beside, align: 'end', hidden: true }),
  },
  { width: 190, height: 66 },
);
const speciality = '#EEA139';
const plain = '#FCF1E0';

/** An attribute of a hero. When it grows, the number counts up and tells by how much. */
export class AttributePlate extends piece(layout) {
  private shown: { heroID: number; value: number } | undefined;
  private gained = 0;
  private rising: Run | undefined;

  show(hero: HeroInfo, kind: AttributeType): void {
    const { ui, shown } = this;
    const value = hero.getAttribute(kind);
    const before = shown?.heroID === hero.heroID ? shown.value : value;
    this.shown = { heroID: hero.heroID, value };
    const isSpeciality = hero.template?.speciality_icon1.includes(kind);
    for (const text of [ui.lab_name, ui.lab_value]) text.color = isSpeciality ? speciality : plain;
    ui.img_icon.path = attributeIcon(kind, true);
    ui.lab_name.say(`attribute_short_${attributeNames[kind]}`);
    ui.lab_value.show(value, { from: before });
    if (value > before) void this.tellGain(value - before);
  }

  /** Gains that follow each other quickly are told as one. */
  private async tellGain(by: number): Promise<void> {
    const { lab_gain: gain } = this.ui;
    this.rising?.stop();
    this.gained += by;
    gain.text = `+${formatRewardResourceNum(this.gained)}`;
    gain.active = true;
    gain.pin(beside);
    this.rising = play(gain, riseAway);
    if (!(await this.rising)) return;
    this.gained = 0;
    gain.active = false;
  }
}

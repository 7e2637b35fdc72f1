import { formatRewardResourceNum } from '../../core/numbers';
import { type Attributes, type AttributeType, attributeLooks, attributeNames } from '../../game/attributes';
import { addTip } from '../../ui/feedback/Tip';
import { group, label, picture } from '../../widgets/build';
import { piece } from '../../widgets/piece';

const phrases = { 1: 'child_10', 2: 'child_54', 3: 'child_11', 4: 'child_12' } as const;
const tips = { 1: 'tip_12', 2: 'tip_13', 3: 'tip_14', 4: 'tip_15' } as const;

const layout = group(
  {
    img_icon: picture('', { size: [44, 44], left: 0, centerY: 0 }),
    lab_value: label('body', '', { left: 56, right: 0, centerY: 0, align: 'start' }),
  },
  { width: 324, height: 44 },
);

/** Icon and value of a child's attribute. */
export class AttributeLine extends piece(layout) {
  private kind: AttributeType | undefined;

  show(kind: AttributeType, attributes: Attributes): void {
    const { img_icon: icon, lab_value: value } = this.ui;
    if (!this.kind) addTip(icon, () => tips[this.kind!]);
    this.kind = kind;
    icon.path = attributeLooks[kind].icon;
    value.say(phrases[kind], [formatRewardResourceNum(attributes[attributeNames[kind]])]);
  }
}

/*
 * Draws a grown child beside the partner, over a strip with three lines of text about the
 * marriage. The layout is fixed, and show fills it from one ChildAdultInfo; nothing is kept
 * between calls, so show has to run again whenever the child changes.
 */
import { formatRewardResourceNum } from '../../../core/numbers';
import { group, label, picture, skin } from '../../../widgets/build';
import { fillParent } from '../../../widgets/part';
import { piece } from '../../../widgets/piece';
import type { ChildAdultInfo } from './adults';
import { sayDate } from './cells';

/**
 * Both figures share one size and baseline. Placed 150 to either side of the middle, they overlap
 * by 386 - 300 = 86, so the couple stands close together.
 */
const figure = { size: [386, 620] as [number, number], bottom: 60 };

const layout = group(
  {
    img_adult: picture('', { ...figure, centerX: -150 }),
    img_partner: picture('', { ...figure, centerX: 150 }),
    node_match: group(
      {
        img_match: skin('strip', fillParent),
        lab_married: label('item', '', { centerX: 0, top: 12 }),
        lab_bonus: label('body', '', { centerX: 0, top: 46, maxWidth: 480 }),
        lab_family: label('body', '', { centerX: 0, top: 80, maxWidth: 480 }),
      },
      { centerX: 0, bottom: 12, width: 520, height: 122 },
    ),
  },
  { width: 720, height: 796 },
);

/** A couple, and the benefits of their marriage. */
export class CoupleStage extends piece(layout) {
  /**
   * A missing partner is filled in as an empty path, a bonus of 0 and an empty family name, so
   * nothing of the child shown before stays in the widgets.
   */
  show(adult: ChildAdultInfo): void {
    const { ui } = this;
    const { partner } = adult;
    ui.img_adult.path = adult.getBody();
    ui.img_partner.path = partner?.getBody() ?? '';
    sayDate(ui.lab_married, adult);
    ui.lab_bonus.say('marriage_55', [formatRewardResourceNum(partner?.attributeValue ?? 0)]);
    ui.lab_family.say('marriage_36', [partner?.parent_name ?? '']);
  }
}

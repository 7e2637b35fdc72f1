/*
 * Provides the list cells for unmarried and married children, which share the same cropped
 * portrait and the same block of lines. Both cells are drawn completely from the child and a flag
 * for the selection; they hold no state, so the owner of the list has to pass the flag again when
 * the selection moves. The date of a marriage is written by a separate function that other views
 * can use.
 */
import { clock } from '../../../core/clock';
import { chosenMark, column, cutout, group, label, picture, skin } from '../../../widgets/build';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import type { TextLabel } from '../../../widgets/textLabel';
import { type MarriageStatus, ChildAdultMarriageStatus as Status } from '../rules';
import type { ChildAdultInfo, ChildAdultPartnerInfo } from './adults';
import { introduce } from './introduce';

/**
 * The width is bounded by the married cell: the partner's lines start at 368 and end at 368 + 214
 * = 582, just before the portrait at 680 - 3 - 94 = 583.
 */
const line = { align: 'start', maxWidth: 214 } as const;
const face = { top: 3, bottom: 3, width: 94, shape: { radius: 8 } };
/**
 * Larger than the opening it is shown in, which crops it. In the unmarried cell the opening is 94
 * wide and 110 - 3 - 3 = 104 high, so 5 are cut from both sides and, from a top of 2, 28 from the
 * bottom.
 */
const head = { size: [104, 130] as [number, number], centerX: 0 };

const person = column(
  {
    lab_name: label('itemOnColor', '', line),
    lab_identity: label('noteOnLacquer', '', line),
    lab_attribute: label('noteOnLacquer', '', line),
  },
  { across: 'start' },
);

/** Name, identity and attributes. */
class PersonLines extends piece(person) {
  show(who: ChildAdultInfo | ChildAdultPartnerInfo): void {
    introduce(this.ui, who);
  }
}

const unmarried = group(
  {
    img_plate: skin('namePlate', fillParent),
    node_face: cutout(
      {
        img_ground: picture('image/vamdo/peeragebg/peerageBg_4', { ...head, top: -4 }),
        img_head: picture('', { ...head, top: 2 }),
      },
      { ...face, left: 3 },
    ),
    node_adult: use(PersonLines, { left: 110, centerY: 0 }),
    node_status: group(
      {
        img_status: skin('badgeCount', fillParent),
        lab_status: label('smallNumberOnLacquer', '', { width: 90, centerX: 0, centerY: 0 }),
      },
      { left: -2, bottom: 3, width: 104, height: 30 },
    ),
    img_chosen: chosenMark,
  },
  { width: 332, height: 110 },
);

/**
 * A status without an entry gets no badge. A new status that needs one must be added here, as
 * `Partial` lets the compiler accept the gap.
 */
const states: Partial<Record<MarriageStatus, string>> = {
  [Status.Propose]: 'marriage_31',
  [Status.Expire]: 'marriage_32',
  [Status.Rejected]: 'marriage_29',
};

export class UnmarriedCell extends piece(unmarried) {
  show(adult: ChildAdultInfo, isChosen: boolean): void {
    const { ui } = this;
    // This goes through the getter that checks the clock, so a proposal past its expiry gets the
    // badge for expired ones even though its stored status still says proposed.
    const state = states[adult.status];
    ui.img_head.path = adult.getHead();
    ui.node_adult.show(adult);
    ui.node_status.active = state !== undefined;
    // The old text may remain when there is no state, because the group around it is hidden.
    if (state) ui.lab_status.say(state);
    ui.img_chosen.active = isChosen;
  }
}

const married = group(
  {
    img_plate: skin('namePlate', fillParent),
    node_adultFace: cutout(
      { img_adultHead: picture('', { ...head, top: 2 }) },
      { ...face, left: 3, bottom: 42 },
    ),
    node_adult: use(PersonLines, { left: 108, top: 6 }),
    node_partner: use(PersonLines, { left: 368, top: 6 }),
    node_partnerFace: cutout(
      { img_partnerHead: picture('', { ...head, top: 2 }) },
      { ...face, right: 3, bottom: 42 },
    ),
    lab_date: label('noteOnLacquer', '', { left: 16, bottom: 6, align: 'start' }),
    lab_relatives: label('noteOnLacquer', '', { right: 16, bottom: 6, align: 'end', maxWidth: 440 }),
    img_chosen: chosenMark,
  },
  { width: 680, height: 150 },
);

/** Shows the date of a marriage. */
export const sayDate = (words: TextLabel, { marriage_time: moment }: ChildAdultInfo): void =>
  words.say(
    'marriage_54',
    ['YYYY', 'MM', 'DD'].map((part) => clock.formatDate(moment, part)),
  );

export class MarriedCell extends piece(married) {
  show(adult: ChildAdultInfo, isChosen: boolean): void {
    const { ui } = this;
    const { partner } = adult;
    ui.img_adultHead.path = adult.getHead();
    ui.node_adult.show(adult);
    // The path is cleared without a partner, so a cell that showed another couple before doesn't
    // keep that spouse's head.
    ui.img_partnerHead.path = partner?.getHead() ?? '';
    ui.node_partner.active = partner !== undefined;
    if (partner) ui.node_partner.show(partner);
    sayDate(ui.lab_date, adult);
    ui.lab_relatives.say('marriage_36', [partner?.parent_name ?? '']);
    ui.img_chosen.active = isChosen;
  }
}

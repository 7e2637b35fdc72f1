/*
 * Draws one unmarried child with its origin, its attributes and the state of its proposal. `show`
 * can be called repeatedly on the same piece, for another child or for new data of the same one.
 * The id it stores serves two purposes: it tells these cases apart for the fade, and it tells the
 * rename button whom to open.
 */
import { formatRewardResourceNum } from '../../../core/numbers';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { attributeTypes } from '../../../game/attributes';
import { column, group, label, picture, skin } from '../../../widgets/build';
import { pictureButton } from '../../../widgets/button';
import { countdown } from '../../../widgets/countdown';
import { halo } from '../../../widgets/halo';
import { fillParent } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import { AttributeLine } from '../AttributeLine';
import { fadeIn } from '../fadeIn';
import { ChildAdultMarriageStatus as Status } from '../rules';
import type { ChildAdultInfo } from './adults';
import { introduce } from './introduce';

const words = { width: 260 };
const line = { width: 252, height: 40 };

const layout = group(
  {
    img_light: halo({ size: 620, centerX: -154, bottom: 150, opacity: 110 }),
    img_adult: picture('', { size: [417, 670], centerX: -154, bottom: 14 }),
    node_letter: column(
      {
        img_letter: skin('strip', fillParent),
        btn_rename: pictureButton('skin/sideIcon', { sign: 'edit', right: -12, top: -52 }),
        lab_name: label('name', '', words),
        lab_identity: label('item', '', words),
        lab_status: label('body', '', { ...words, lines: 2 }),
        lab_countdown: countdown('body', { ...words, lines: 2, phrase: 'marriage_38' }),
        lab_mother: label('body', '', words),
        lab_intimacy: label('body', '', words),
        img_line: skin('line', { width: 250, height: 2 }),
        lab_total: label('item', '', words),
        node_force: use(AttributeLine, line),
        node_intelligence: use(AttributeLine, line),
        node_politics: use(AttributeLine, line),
        node_charm: use(AttributeLine, line),
      },
      { right: 20, bottom: 96, width: 292, gap: 6, padding: [16, 18] },
    ),
  },
  { width: 720, height: 796 },
);

/** The selected single child in front of the moon, and a letter with its details. */
export class SingleStage extends piece(layout) {
  /**
   * Starts at 0, so the first child with another id fades in too.
   */
  private childId = 0;

  protected override taps = this.onTaps({
    // The id is read at the moment of the tap, so this one handler serves whichever child is
    // shown.
    btn_rename: () => ports.open('UI_ChildRename', { child_id: this.childId, is_adult: 1 }),
  });

  show(adult: ChildAdultInfo): void {
    const { ui } = this;
    // The getter compares the expiry with the clock. One reading for the whole method keeps the
    // countdown and the status text from contradicting each other.
    const { status } = adult;
    const mother = adult.beauty_id;
    // The comparison has to come before the id is overwritten. New data for the same child then
    // changes the picture's path without another fade.
    if (this.childId !== adult.child_id) fadeIn(ui.img_adult);
    this.childId = adult.child_id;
    ui.img_adult.path = adult.getBody();
    // Only the name label is passed on. Given the whole `ui`, `introduce` would also write its own
    // phrase into `lab_identity`, which holds the bare identity name here.
    introduce({ lab_name: ui.lab_name }, adult);
    ui.btn_rename.active = adult.name !== '';
    ui.lab_identity.text = adult.identityName;
    // A proposal that expires at 500 shows the countdown at 499. At 500 its status reads as
    // expired, so the countdown gives way to the text `marriage_37`.
    ui.lab_countdown.active = status === Status.Propose;
    ui.lab_countdown.show(adult.expiresAt);
    ui.lab_status.active = status === Status.Expire || status === Status.Rejected;
    ui.lab_status.say(status === Status.Rejected ? 'marriage_39' : 'marriage_37');
    ui.lab_mother.say('child_5', [GameData.BeautyProxy.getBeautyTemplate(mother)?.name ?? '']);
    ui.lab_intimacy.say('child_6', [GameData.BeautyProxy.getBeauty(mother)?.intimacy ?? 0]);
    ui.lab_total.say('marriage_64', [formatRewardResourceNum(adult.attributeValue)]);
    // The order must match `attributeTypes`, since lines and kinds are paired by position. A fifth
    // kind would find no line and fail at `show`.
    const lines = [ui.node_force, ui.node_intelligence, ui.node_politics, ui.node_charm];
    for (const [at, kind] of attributeTypes.entries()) lines[at]!.show(kind, adult.base_attribute);
  }
}

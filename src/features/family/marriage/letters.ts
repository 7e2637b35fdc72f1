/*
 * Builds the screens that list people as letters, along with the cell for one letter. The same
 * cell serves two cases, told apart by the fee: with one it is a proposal to accept or decline,
 * without one it offers a person to choose. The cell attaches no handlers to its buttons, so the
 * screen that fills the list must do so. Screens pass their own title, text for an empty list and
 * footer buttons; the function adds the shared background, list and money display, and the generic
 * type keeps the names of those buttons.
 */
import { itemAndResourceIcon } from '../../../game/paths';
import { Pill } from '../../../parts/QVUserData';
import { footer, fullScreen } from '../../../ui/frames';
import { column, group, label, picture, row, skin } from '../../../widgets/build';
import { type Button, button } from '../../../widgets/button';
import { list } from '../../../widgets/list';
import { fillParent, type Part } from '../../../widgets/part';
import { piece, use } from '../../../widgets/piece';
import type { ChildAdultInfo, ChildAdultPartnerInfo } from './adults';
import { introduce } from './introduce';

/**
 * The column starts at 240, so lines of this width end at 660 and stay within the 680 of the
 * letter.
 */
const line = { align: 'start', maxWidth: 420 } as const;

/**
 * The person stands out above the paper: the strip reaches up to 6 + 292 = 298, the figure to 18 +
 * 300 = 318. The buttons sit side by side, the left one ending at 238 + 150 = 388 and the right
 * one starting at 404.
 */
const letter = group(
  {
    img_letter: skin('strip', { left: 0, right: 0, bottom: 6, height: 292 }),
    img_door: picture('scene/suitors/door', { left: 5, bottom: 11 }),
    img_body: picture('', { size: [187, 300], left: 18, bottom: 18 }),
    node_lines: column(
      {
        node_name: row(
          {
            lab_name: label('heading', '', { align: 'start', maxWidth: 272 }),
            node_identity: row(
              {
                img_identity: skin('namePlate', fillParent),
                lab_title: label('smallNumberOnLacquer', '', { maxWidth: 110 }),
              },
              { padding: [14, 4] },
            ),
          },
          { gap: 14 },
        ),
        lab_father: label('body', '', line),
        lab_attribute: label('body', '', line),
        node_fee: row(
          {
            lab_feeCaption: label('body', 'marriage_57', { maxWidth: 140 }),
            img_emoney: picture(itemAndResourceIcon('emoney'), { size: [44, 44] }),
            lab_fee: label('number'),
          },
          { gap: 8 },
        ),
      },
      { left: 240, bottom: 102, gap: 5, across: 'start' },
    ),
    btn_reject: button('marriage_45', { kind: 'quiet', small: true, width: 150, left: 238, bottom: 30 }),
    btn_choose: button('marriage_46', { small: true, width: 254, left: 404, bottom: 30 }),
  },
  { width: 680, height: 316 },
);

/** A person who could marry, with details and buttons. */
class LetterCell extends piece(letter) {
  /** Proposals from others have a `fee` for accepting them, and can be declined. */
  show(who: ChildAdultInfo | ChildAdultPartnerInfo, fee?: string): void {
    const { ui } = this;
    ui.img_body.path = who.getBody();
    introduce(ui, who);
    // `introduce` knows no label of this name, so the identity is set here, without the phrase
    // that `lab_identity` would get.
    ui.lab_title.text = who.identityName;
    // The test is for undefined and not for a falsy value, so even an empty string counts as a fee
    // and keeps the button for declining.
    ui.node_fee.active = fee !== undefined;
    ui.lab_fee.text = fee ?? '';
    ui.btn_reject.active = fee !== undefined;
    ui.btn_choose.say(fee === undefined ? 'marriage_28' : 'marriage_46');
  }
}

/** Returns the layout of a screen with a list of letters. */
export const letters = <P extends Record<string, Part<Button>>>(
  node: string,
  title: string,
  empty: string,
  actions: P,
) =>
  fullScreen(
    node,
    { title },
    {
      img_gate: picture('scene/suitors', { centerX: 0, top: 104 }),
      list_letters: list(LetterCell, {
        columns: 1,
        gap: 4,
        padding: 16,
        left: 0,
        right: 0,
        top: 340,
        bottom: 112,
      }),
      node_none: group(
        { img_none: skin('strip', fillParent), lab_none: label('body', empty, { centerX: 0, centerY: 0 }) },
        { width: 480, height: 100, centerX: 0, top: 560 },
      ),
      node_actions: footer({ node_emoney: use(Pill, { left: 28, top: 35 }), ...actions }),
    },
  );

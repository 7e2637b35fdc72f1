/*
 * Lets the player pick one of their children that match `partnerInfo` and one way of paying, then
 * asks the server to accept that marriage. `refresh` works out the selection and draws it; a tap
 * on a head or a price stores `childId` or `payment` and runs `refresh` again. `marry` sends those
 * same two fields, so what is drawn and what is requested come from one state.
 */
import { formatBriefly } from '../../core/numbers';
import { GameData } from '../../core/services';
import type { ItemInfo } from '../../game/items';
import { priceTone } from '../../parts/cost';
import { itemBox } from '../../parts/itemBox';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { chosenMark, column, group, label, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { ChildAdultPartnerInfo } from '../family/marriage/adults';
import { Head } from './Head';
import { belowStage, onStage, stage } from './stage';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChatMarriageChild: { partnerInfo: ChildAdultPartnerInfo };
  }
}

/** Value of `target_type` for partners found in the chat. */
const fromChat = 2;

const cost = group(
  {
    img_row: skin('row', fillParent),
    img_chosenRow: skin('rowOwn', { ...fillParent, hidden: true }),
    item_cost: itemBox(84, { left: 14, centerY: 0 }),
    lab_cost: label('number', '', { left: 106, centerY: 0, width: 190, align: 'start' }),
    img_chosen: chosenMark,
  },
  { width: 304, height: 124 },
);

class CostCell extends piece(cost) {
  show(price: ItemInfo, isChosen: boolean): void {
    const { ui } = this;
    const held = GameData.ItemProxy.getItemCount(price.id);
    ui.img_chosenRow.active = isChosen;
    ui.img_chosen.active = isChosen;
    ui.item_cost.setItem({ id: price.id }, { opensDetail: true });
    // The held count goes in before the price: with 3 in the bag and a price of 5, the phrase gets
    // 3 first and 5 second.
    ui.lab_cost.say('share_27', [formatBriefly(held), formatBriefly(price.amount)]);
    ui.lab_cost.color = priceTone(price);
  }
}

const line = { maxWidth: 250 };

const layout = dialog(
  'QVUIChatMarriageChild',
  { title: 'share_26', gap: 18, ...belowStage },
  {
    ...stage({ view: 'scene/wishtree', viewTop: -396, size: [442, 710], centerX: -154, frame: 6 }),
    node_child: column(
      {
        img_letter: skin('inset', fillParent),
        lab_name: label('name', '', line),
        lab_identity: label('body', '', line),
        lab_attribute: label('item', '', line),
      },
      { right: 26, ...onStage(236), width: 290, padding: [20, 16], gap: 4 },
    ),
    list_child: list(Head, { rows: 1, gap: 14, padding: 16, width: 656, height: 132 }),
    lab_prompt: label('heading', 'share_25', { width: 600 }),
    list_cost: list(CostCell, { columns: 2, gap: 12, padding: 8, width: 640, height: 140 }),
    btn_marriage: button('share_26', { width: 360 }),
  },
);

/** Selects a child of the player to marry one offered in the chat. */
export class QVChatMarriageChild extends view('UI_ChatMarriageChild', layout) {
  /**
   * Held amounts depend on the items, the matches on the children, so a change of either makes the
   * drawn state stale.
   */
  protected override changesWith = ['ItemChange', 'ChildChange'] as const;
  protected override taps = this.onTaps({ btn_marriage: () => void this.marry() });
  private childId = 0;
  private payment = 0;

  override refresh(): void {
    const { ui } = this;
    const { MarriageProxy } = GameData;
    const matches = MarriageProxy.getMatches(this.params.partnerInfo);
    // Keeps the selection across redraws while that child still matches. With matches 7 and 9 and
    // `childId` 9, child 9 stays; once 9 drops out, 7 takes over as the first.
    const child = matches.find(({ child_id }) => child_id === this.childId) ?? matches[0];
    if (!child) return;
    // Stores the fallback too, so that `marry` sends the child on display even if the player never
    // tapped a head.
    this.childId = child.child_id;
    ui.list_child.show(matches, (cell, each) => {
      cell.show(each.getHead(), each === child, () => {
        this.childId = each.child_id;
        this.refresh();
      });
    });
    ui.img_figure.path = child.getBody();
    ui.lab_name.text = child.name;
    ui.lab_identity.text = child.identityName;
    ui.lab_attribute.say('marriage_4', [child.attributeValue]);
    // Prices are asked for the selected child, so they follow a change of child. The number handed
    // over with each price is what `payment` keeps and `marry` sends; it starts at 0.
    ui.list_cost.show(MarriageProxy.getInterMarrigeCosts(child.child_id), (cell, price, way) => {
      cell.show(price, way === this.payment);
      cell.onTap = () => {
        this.payment = way;
        this.refresh();
      };
    });
  }

  private async marry(): Promise<void> {
    const answer = GameData.MarriageProxy.requestAcceptMarriage(
      this.childId,
      this.params.partnerInfo,
      this.payment,
      fromChat,
    );
    // A falsy result leaves the dialog open with child and payment still selected, so the player
    // can try again.
    if (await this.whileValid(answer)) this.close();
  }
}

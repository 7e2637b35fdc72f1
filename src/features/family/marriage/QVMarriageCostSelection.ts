/*
 * Offers the possible prices of a marriage side by side and sends the acceptance with the chosen
 * one. The child, the partner and the partner's origin come in as parameters and are handed on
 * unchanged to MarriageProxy. Prices depend on the child's identity, and the amounts owned are
 * redrawn with each ItemChange. The wording of a price is shared with the screen that makes a
 * proposal.
 */
import { formatItemNum } from '../../../core/numbers';
import { GameData } from '../../../core/services';
import type { ItemInfo } from '../../../game/items';
import { canPay, priceTone } from '../../../parts/cost';
import { itemBox } from '../../../parts/itemBox';
import { dialog } from '../../../ui/frames';
import { screens } from '../../../ui/screens';
import { view } from '../../../ui/view';
import { group, label, picture } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { halo } from '../../../widgets/halo';
import { piece } from '../../../widgets/piece';
import { several } from '../../../widgets/several';
import type { TextLabel } from '../../../widgets/textLabel';
import type { MarriagePartnerType } from '../rules';
import type { ChildAdultPartnerInfo } from './adults';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_MarriageCostSelection: {
      child_id: number;
      partnerInfo: ChildAdultPartnerInfo;
      partnerType: MarriagePartnerType;
    };
  }
}

/** Shows a price, and how much the player has of it. */
export function sayCost(labels: { lab_cost: TextLabel; lab_current: TextLabel }, cost: ItemInfo): void {
  // Any piece with these two labels will do: PriceCell here and CostRow in the proposal screen
  // both pass their whole ui.
  const { ItemProxy } = GameData;
  labels.lab_cost.say('marriage_11', [formatItemNum(cost.amount), ItemProxy.getItemName(cost.id)]);
  labels.lab_current.say('marriage_12', [formatItemNum(ItemProxy.getItemCount(cost.id))]);
  labels.lab_current.color = priceTone(cost);
}

const price = group(
  {
    img_box: picture('scene/gifts/box', { centerX: 0, top: 52 }),
    img_light: halo({ size: 250, centerX: 0, top: 24 }),
    item_cost: itemBox(132, { centerX: 0, top: 84 }),
    lab_cost: label('item', '', { maxWidth: 288, centerX: 0, top: 352 }),
    lab_current: label('body', '', { maxWidth: 288, centerX: 0, top: 390 }),
    btn_select: button('marriage_13', { width: 240, centerX: 0, bottom: 6 }),
  },
  { width: 296, height: 522 },
);

/** One way to pay for the marriage. */
class PriceCell extends piece(price) {
  show(cost: ItemInfo): void {
    // Only the id goes to the box, as the amount is told by lab_cost.
    this.ui.item_cost.setItem({ id: cost.id });
    sayCost(this.ui, cost);
  }
}

/**
 * Two cells of 296 with the gap of 14 take up 606 in width.
 */
const layout = dialog(
  'QVMarriageCostSelection',
  { title: 'marriage_9' },
  {
    img_table: picture('scene/gifts/table', { centerX: 0, top: 46 }),
    list_prices: several(PriceCell, { gap: 14 }),
  },
);

/** Selects how to pay for the marriage. */
export class QVMarriageCostSelection extends view('UI_MarriageCostSelection', layout) {
  protected override changesWith = ['ItemChange'] as const;

  override refresh(): void {
    const costs = GameData.MarriageProxy.getInterMarrigeCosts(this.params.child_id);
    // `way` is the position of the price in the proxy's list and is sent as cost_type, so the list
    // must be shown unfiltered and in its given order.
    this.ui.list_prices.show(costs, (cell, cost, way) => {
      cell.show(cost);
      // Here canPay only sets the look of the button; accept tests the price again when it is
      // tapped.
      cell.ui.btn_select.isReady = canPay([cost]);
      cell.ui.btn_select.onTap = () => this.accept(cost, way);
    });
  }

  /**
   * Doesn't wait for the server: the dialogs close at once, and the wedding is presented by
   * MarriageProxy after the acceptance has succeeded. If the price can't be paid, the dialog stays
   * open for another choice.
   */
  private accept(cost: ItemInfo, way: number): void {
    const { child_id, partnerInfo, partnerType } = this.params;
    if (!canPay([cost], true)) return;
    void GameData.MarriageProxy.requestAcceptMarriage(child_id, partnerInfo, way, partnerType);
    // Names the layer and not this screen, so the closing isn't limited to the dialog with the
    // prices.
    screens.closeLayer(['Dialog']);
  }
}

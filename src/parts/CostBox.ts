/*
 * Shows an item of a price with two amounts below it, the owned one before the required one.
 */
import { formatItemNum } from '../core/numbers';
import { GameData } from '../core/services';
import type { ItemInfo } from '../game/items';
import { column, label } from '../widgets/build';
import { piece } from '../widgets/piece';
import { priceTone } from './cost';
import { itemBox } from './itemBox';

const layout = column({ box_item: itemBox(), lab_num: label('smallNumber') }, { gap: 4 });

/** An item that something costs, with the owned and the required amount. */
export class CostBox extends piece(layout) {
  show(cost: ItemInfo): void {
    const { id, amount } = cost;
    const held = GameData.ItemProxy.getItemCount(id);
    // Only the id is passed on, since the label below shows the amounts.
    this.ui.box_item.setItem({ id }, { opensDetail: true });
    this.ui.lab_num.text = `${formatItemNum(held)}/${formatItemNum(amount)}`;
    // The tone depends on the whole cost, so it is set anew on each show.
    this.ui.lab_num.color = priceTone(cost);
  }
}

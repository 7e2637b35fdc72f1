import { GameData } from '../../core/services';
import { ItemSummary } from '../../parts/ItemSummary';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';
import { use } from '../../widgets/piece';

const layout = dialog(
  'QVUIItemDetail',
  { title: 'item_24' },
  { node_item: use(ItemSummary), lab_num: label('body') },
);

export class QVItemDetail extends view('UI_ItemDetail', layout) {
  override refresh(): void {
    const { id } = this.params;
    const { ItemProxy, TitleProxy } = GameData;
    const item = ItemProxy.getItemTemplate(id);
    const title = TitleProxy.getTitleInfo(id);
    this.ui.node_item.show({ id });
    const source = item ? ItemProxy.getSource(id) : title?.get_way;
    const desc = item?.explain ?? title?.description ?? '';
    if (source) this.ui.node_item.say('item_17', { desc, source });
    this.ui.lab_num.active = item !== undefined;
    this.ui.lab_num.say('item_35', [ItemProxy.getItemCount(id)]);
  }
}

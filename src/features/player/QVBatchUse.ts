/*
 * Offers a slider from one to the largest amount that can be used now, then passes the choice on
 * and closes. The range is recomputed every second, since both the amount held and a feature's
 * limit can change meanwhile.
 */
import { formatItemNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { time } from '../../engine/time';
import { ItemSummary } from '../../parts/ItemSummary';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { button } from '../../widgets/button';
import { use } from '../../widgets/piece';
import { slider } from '../../widgets/slider';

const layout = dialog(
  'QVUIBatchUse',
  { title: 'item_4' },
  {
    node_item: use(ItemSummary),
    slider_num: slider({ width: 600 }),
    btn_use: button('item_14', { width: 260 }),
  },
);

/** Lets the player choose an amount. */
export class QVBatchUse extends view('UI_BatchUse', layout) {
  protected override taps = this.onTaps({
    btn_use: () => {
      // What remains is the target that `useFor` spread into the parameters.
      const { id, point, ...context } = this.params;
      void GameData.ItemProxy.useAndShow(id, this.ui.slider_num.value, context, point);
      this.close();
    },
  });

  override start(): void {
    time.every(1, () => this.updateRange(), this.scope);
  }

  override refresh(): void {
    this.ui.node_item.show({ id: this.params.id });
    this.updateRange();
  }

  /** Features can limit the amount, and the limit changes over time. */
  private updateRange(): void {
    const { ItemProxy } = GameData;
    const { id } = this.params;
    const held = ItemProxy.getItemCount(id);
    // Uses `||` because a limit of 0 means unlimited, just like a missing one.
    const limit = ItemProxy.special.get(id)?.limit?.(this.params) || held;
    // With 12 held, a limit of 5 gives 5 and a limit of 20 gives 12.
    const most = Math.min(limit, held);
    const { slider_num: slider } = this.ui;
    slider.format = (number) => phrase('item_31', [number, most].map(formatItemNum));
    // If nothing can be used, the range becomes 0 to 0.
    slider.setRange(Math.min(1, most), most);
  }
}

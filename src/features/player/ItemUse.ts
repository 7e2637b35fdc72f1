/*
 * Asks for confirmation before a cost is paid, comparing the amount held with the amount needed.
 * The buttons just record the answer and close the dialog; the caller hears about it when the
 * dialog is destroyed, so other ways of closing count as a refusal.
 */
import { GameData } from '../../core/services';
import { isResource } from '../../game/items';
import { itemAndResourceIcon } from '../../game/paths';
import { itemBox } from '../../parts/itemBox';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';
import { button } from '../../widgets/button';

const layout = dialog(
  'QVUIItemUse',
  { title: 'alert_1', width: 600, closes: false },
  {
    box_item: itemBox(),
    txt_content: label('body', '', { width: 500, lines: 0 }),
    lab_source: label('note', '', { width: 500 }),
    node_buttons: buttons({
      btn_cancel: button('alert_2', { kind: 'secondary', width: 230 }),
      btn_confirm: button('alert_3', { width: 230 }),
    }),
  },
);

/** Confirmation before an item or resource is spent. Says where to get the item if there isn't enough. */
export class ItemUse extends view('UI_UseItem', layout) {
  private isConfirmed = false;

  protected override taps = this.onTaps({
    btn_confirm: () => {
      // Has to be set before closing, because `onDestroy` picks the callback by it.
      this.isConfirmed = true;
      this.close();
    },
    btn_cancel: () => this.close(),
  });

  protected override get closesOnOutsideTap(): boolean {
    return false;
  }

  override refresh(): void {
    const { id, amount } = this.params.itemInfo;
    const { ItemProxy } = GameData;
    const name = ItemProxy.getItemName(id);
    const sign = isResource(id) ? itemAndResourceIcon(id) : name;
    const held = ItemProxy.getItemCount(id);
    // False if enough is held, which hides the source line. With 3 held and 5 needed the source is
    // looked up, and an empty one hides the line too.
    const source = held < amount && ItemProxy.getSource(id);
    this.ui.box_item.setItem({ id, amount: held }, { staysBright: true });
    this.ui.lab_source.active = Boolean(source);
    if (source) this.ui.lab_source.say('item_38', { source });
    this.ui.txt_content.say(this.params.contentOrID, { 0: sign, 1: amount, name, num: amount });
  }

  /** Calls back however the dialog is closed. */
  protected override onDestroy(): void {
    super.onDestroy();
    const { onConfirm, onCancel } = this.params;
    // The held amount isn't checked here, so `onConfirm` also runs when there is too little.
    (this.isConfirmed ? onConfirm : onCancel)?.();
  }
}

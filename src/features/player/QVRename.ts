import { on } from '../../core/hub';
import { GameData } from '../../core/services';
import type { ItemInfo } from '../../game/items';
import { ModuleID, moduleSettings } from '../../game/modules';
import { canPay, price, priceTone } from '../../parts/cost';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';

const layout = dialog(
  'QVUIRename',
  { title: 'clan_91_title', width: 600 },
  {
    edit_name: input('rename_2', { width: 440 }),
    node_cost: row({ lab_cost: label('body', 'item_33'), lab_num: label('number') }, { gap: 8 }),
    node_buttons: buttons({
      btn_cancel: button('clan_94_button', { kind: 'secondary', width: 230 }),
      btn_confirm: button('clan_93_button', { width: 230 }),
    }),
  },
);

export class QVRename extends view('UI_QVRename', layout) {
  protected override on = on({ ItemChange: () => this.showCost() });

  protected override taps = this.onTaps({
    btn_cancel: () => this.close(),
    btn_confirm: () => this.rename(),
  });

  private get cost(): ItemInfo {
    return { id: this.params.itemID ?? moduleSettings(ModuleID.User).data1, amount: 1 };
  }

  override refresh(): void {
    this.ui.edit_name.text = GameData.UserProxy.userInfo.name;
    this.showCost();
  }

  private showCost(): void {
    this.ui.lab_num.runs = price(this.cost);
    this.ui.lab_num.color = priceTone(this.cost);
  }

  private async rename(): Promise<void> {
    if (!canPay([this.cost], 'halvix_53')) return;
    if (await this.whileValid(GameData.UserProxy.rename(this.ui.edit_name.text))) this.close();
  }
}

import { on } from '../../core/hub';
import { ModuleID, moduleSettings } from '../../core/modules';
import { itemAndResourceIcon } from '../../core/paths';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, picture, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';
import { tones } from '../../widgets/roles';

const layout = dialog(
  'QVUIRename',
  { title: 'clan_91_title', width: 600 },
  {
    edit_name: input('rename_2', { width: 440 }),
    node_cost: row(
      {
        lab_cost: label('body', 'item_33'),
        img_card: picture('', { size: [48, 48] }),
        lab_num: label('number', 'item_34'),
      },
      { gap: 8 },
    ),
    node_buttons: buttons({
      btn_cancel: button('clan_94_button', { kind: 'secondary', width: 230 }),
      btn_confirm: button('clan_93_button', { width: 230 }),
    }),
  },
);

/** A new name for a card. */
export class QVRename extends view('UI_QVRename', layout) {
  protected override on = on({ ItemChange: () => this.showCost() });

  protected override taps = this.onTaps({
    btn_cancel: () => this.close(),
    btn_confirm: () => this.rename(),
  });

  private get card(): number {
    return this.params.itemID ?? moduleSettings(ModuleID.User).data1;
  }

  override refresh(): void {
    this.ui.edit_name.text = GameData.UserProxy.userInfo.name;
    this.ui.img_card.path = itemAndResourceIcon(this.card);
    this.showCost();
  }

  private showCost(): void {
    this.ui.lab_num.say('item_34', [1]);
    this.ui.lab_num.color = GameData.ItemProxy.hasEnoughItem(this.card, 1) ? tones.good : tones.bad;
  }

  private async rename(): Promise<void> {
    const { UserProxy, ItemProxy } = GameData;
    if (!ItemProxy.hasEnoughItem(this.card, 1)) ports.toast('halvix_53');
    else if (await this.whileHere(UserProxy.rename(this.ui.edit_name.text))) this.close();
  }
}

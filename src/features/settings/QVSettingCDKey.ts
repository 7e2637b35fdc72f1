/*
 * Sends the typed code to the server and shows the items that come back as rewards.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { runAfterClosing } from '../../parts/afterClosing';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';

const layout = dialog(
  'QVSettingCDKey',
  { title: 'setting_cdKey_title', width: 600 },
  {
    editbox: input('setting_cdKey_editbox_ph', { width: 480 }),
    confirmBtn: button('setting_cdKey_button', { width: 230 }),
  },
);

/** Redeems gift codes of the operators. */
export class QVSettingCDKey extends view('UI_CDKey', layout) {
  protected override taps = this.onTaps({ confirmBtn: () => this.redeem() });

  private async redeem(): Promise<void> {
    const package_type = GameData.SDKProxy.sdkType;
    const reply = await this.ask('C2S_USE_CGP', { package_type, cgp: this.ui.editbox.text });
    // Without a reply there is nothing to show, and the dialog keeps the typed text.
    if (!reply) return;
    const rewards = reply.items.map(({ id, num }) => ({ id, amount: num }));
    // A code can also raise the VIP level. The rewards then wait until that announcement is
    // closed, so the two don't cover each other.
    runAfterClosing('UI_VIPLevelUp', () => ports.open('UI_ActivityGetReward', { rewards }), this.scope);
  }
}

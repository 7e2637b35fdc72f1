/*
 * Shows the gift for linking an account, with a button to link it or, once the login is a linked
 * one, a button to claim. Linking leads to the account settings, which receive `changed` as their
 * backHandler. Claiming goes through BindAccountTaskProxy, and success replaces this dialog with
 * the one showing the rewards.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { isPlatform } from '../../game/loginTypes';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { button } from '../../widgets/button';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BindAccountTask: object;
  }
}

const layout = dialog(
  'QVUIaccounttask',
  { title: 'activity_122' },
  {
    grid_reward: itemGrid({ columns: 3, cell: 132 }),
    btn_bind: button('accounttask_2', { width: 320 }),
    btn_get: button('accounttask_1', { width: 320 }),
  },
);

export class BindAccountTask extends view('UI_BindAccountTask', layout) {
  protected override taps = this.onTaps({
    btn_bind: () => {
      if (isPlatform(GameData.LoginProxy.loginType)) return;
      ports.open('UI_SettingAccount', { backHandler: this.changed });
    },
    btn_get: () => this.claim(),
  });

  override refresh(): void {
    const { wasBind, rewards } = GameData.BindAccountTaskProxy;
    this.ui.grid_reward.show(rewards, { opensDetail: true, isPulsing: true });
    this.ui.btn_bind.active = !wasBind;
    this.ui.btn_get.active = wasBind;
  }

  private async claim(): Promise<void> {
    const { BindAccountTaskProxy } = GameData;
    // False if the gift is already taken, the login is not linked or the request fails. The dialog
    // then stays open.
    if (!(await BindAccountTaskProxy.requestGet())) return;
    ports.open('UI_ActivityGetReward', { rewards: BindAccountTaskProxy.rewards, desc: 'accounttask_3' });
    this.close();
  }
}

/*
 * Lets the player choose the platform for another login, after a warning. The entries are the same
 * ones the account dialog uses.
 */
import { GameData } from '../../core/services';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, label } from '../../widgets/build';
import { platformEntries, platforms } from './platforms';

const layout = dialog(
  'QVSettingSwitchAccount',
  { title: 'setting_27', width: 560 },
  {
    txt_warning: label('note', 'setting_26', { width: 460, lines: 2 }),
    node_ways: column(platformEntries, { gap: 12 }),
  },
);

/** Switches to another account by logging in to a platform. */
export class QVSettingSwitchAccount extends view('UI_SettingSwitchAccount', layout) {
  protected override taps = this.onTaps({
    btn_facebook: () => this.switchTo('btn_facebook'),
    btn_googleplay: () => this.switchTo('btn_googleplay'),
  });

  /**
   * The button's name is also the key in the platform table, which supplies the login type. The
   * dialog is closed before the login is switched.
   */
  private switchTo(platform: keyof typeof platforms): void {
    this.close();
    GameData.LoginProxy.switchLoginType(platforms[platform].type);
  }
}

/*
 * Shows the settings menu, a grid of entries that mostly open a further screen through the ports.
 * The layout names the entries, the tap table gives each its action, and the refresh decides which
 * of them are visible at the moment.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { grid, label } from '../../widgets/build';
import { entry } from './Entry';

const layout = dialog(
  'QVSetting',
  { title: 'setting_1_title' },
  {
    node_entries: grid(
      {
        btn_account: entry('person', 'setting_17'),
        btn_switchserver: entry('realm', 'setting_7'),
        btn_switchlocale: entry('language', 'setting_28'),
        btn_music: entry('sound', 'setting_30'),
        btn_chat: entry('chat', 'setting_39'),
        btn_cdkey: entry('gifts', 'setting_31'),
        btn_agreement: entry('scroll', 'setting_32'),
        btn_private: entry('lock', 'setting_33'),
        btn_contact: entry('letters', 'setting_6'),
        btn_facebook: entry('friends', 'Facebook'),
      },
      { columns: 2, gap: 16 },
    ),
    txt_version: label('note'),
  },
);

/**
 * Handlers are matched to entries by name, so a new entry needs both a part in the layout and a
 * line in this table.
 */
export class QVSetting extends view('UI_Setting', layout) {
  protected override taps = this.onTaps({
    btn_account: () => ports.open('UI_SettingAccount'),
    btn_switchserver: () => ports.open('UI_SERVERLISTNEW'),
    btn_switchlocale: () => ports.open('UI_SettingLanguage'),
    btn_music: () => ports.open('UI_SettingSoundeffects'),
    btn_chat: () => ports.open('UI_SettingChatOpen'),
    btn_cdkey: () => ports.open('UI_CDKey'),
    btn_agreement: () => ports.open('UI_SettingAgreement'),
    btn_private: () => ports.open('UI_SettingPrivate'),
    btn_contact: () => ports.open('UI_SettingContact'),
    // Handed to the native bridge instead of a port, and the result is not waited for.
    btn_facebook: () => void GameData.NativeBridgeProxy.send('openurl', { url: GameConfig.socialPageUrl }),
  });

  override refresh(): void {
    const { ui } = this;
    const { isInReview, localVersion } = GameData.AppProxy;
    // Both flags have to be set. If either is false, the gift code and the server switch stay
    // visible; both are set again on each refresh, so they can also come back.
    const isRestricted = GameConfig.isCheck && isInReview;
    ui.btn_cdkey.active = !isRestricted;
    ui.btn_switchserver.active = !isRestricted;
    ui.btn_facebook.active = GameConfig.socialPageUrl !== '';
    ui.txt_version.say('setting_11', [localVersion]);
  }
}

/*
 * Shows who is logged in, and offers to link the account to a platform or to switch to another
 * account. The login type and the kind of device decide which entries appear, and this is worked
 * out anew on each refresh. Taps go to the login service, except that an app first opens a dialog
 * to choose the platform.
 */
import { isDevice } from '../../core/device';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { isPlatform } from '../../game/loginTypes';
import { playerFigure } from '../../parts/PlayerFigure';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, group, label, row, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { entry } from './Entry';
import { platformEntries, platforms } from './platforms';

const width = 370;

const layout = dialog(
  'QVSettingAccount',
  { title: 'setting_18' },
  {
    node_role: row(
      {
        btn_avatar: group(
          {
            img_ground: skin('inset', fillParent),
            node_figure: clip(
              { MemberSmallBody: playerFigure('small', { width: 160, centerX: 0, top: 12 }) },
              { left: 4, right: 4, top: 4, bottom: 4, shape: { radius: 12 } },
            ),
          },
          { width: 176, height: 196 },
        ),
        node_words: column(
          {
            txt_name: label('heading', '', { width, lines: 2, align: 'start' }),
            node_id: row({ lab_roleid: label('note', 'setting_19'), txt_roleid: label('body') }, { gap: 12 }),
            node_server: row(
              { lab_server: label('note', 'setting_21'), txt_servername: label('body') },
              { gap: 12 },
            ),
          },
          { gap: 16, across: 'start' },
        ),
      },
      { gap: 24 },
    ),
    node_bind: column(
      {
        lab_bind: label('heading', 'setting_22'),
        txt_warning: label('note', 'setting_26', { width: 560, lines: 2 }),
      },
      { gap: 12 },
    ),
    node_ways: column(
      { ...platformEntries, btn_switch: entry('refresh', 'setting_25', { width: 420 }) },
      { gap: 12 },
    ),
  },
);

type Platform = keyof typeof platforms;
/**
 * The same keys name the buttons in the layout and the platforms in the table, so one name finds
 * both. A platform added to the table also needs a tap handler below.
 */
const names = Object.keys(platforms) as Platform[];

/** The player's account, and the platforms to which it can be linked. */
export class QVSettingAccount extends view('UI_SettingAccount', layout) {
  protected override taps = this.onTaps({
    btn_facebook: () => this.bind('btn_facebook'),
    btn_googleplay: () => this.bind('btn_googleplay'),
    // An app asks for the platform to log in with; elsewhere the player goes straight back to the
    // login.
    btn_switch: () => {
      if (isDevice('Native')) ports.open('UI_SettingSwitchAccount');
      else GameData.LoginProxy.back2Login();
    },
  });

  /**
   * Judged only by the login in use: a platform counts as bound while its type is the current
   * login type.
   */
  private isBound(platform: Platform): boolean {
    return GameData.LoginProxy.loginType === platforms[platform].type;
  }

  override refresh(): void {
    const { ui } = this;
    const { LoginProxy, UserProxy } = GameData;
    const { name, roleID } = UserProxy.userInfo;
    ui.MemberSmallBody.show();
    ui.txt_name.say('setting_20', [name]);
    ui.txt_roleid.text = String(roleID);
    ui.txt_servername.text = LoginProxy.home.serverName;

    // Linking is offered only in an app, and only while the login isn't a platform's. With login
    // type 8 an app shows both platforms, with Facebook's only Facebook as bound, and with type 9
    // neither.
    const isFree = isDevice('Native') && !isPlatform(LoginProxy.loginType);
    for (const each of names) {
      ui[each].active = isFree || this.isBound(each);
      ui[each].caption.say(this.isBound(each) ? 'setting_24' : 'setting_23', [platforms[each].name]);
    }
    // The heading and the warning make no sense without a platform below them, so they go when
    // both are hidden.
    ui.node_bind.active = names.some((each) => ui[each].active);
  }

  private bind(platform: Platform): void {
    const { type, name } = platforms[platform];
    // The entry of a bound platform stays visible and can be tapped, but it only repeats that it
    // is bound and starts no second linking.
    if (this.isBound(platform)) ports.toast('setting_24', [name]);
    else GameData.LoginProxy.bindAccount(type);
  }
}

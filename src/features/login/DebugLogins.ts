import { isDevice } from '../../core/device';
import { GameData } from '../../core/services';
import { LoginType, type Platform } from '../../game/loginTypes';
import { column, row } from '../../widgets/build';
import { button } from '../../widgets/button';
import { piece } from '../../widgets/piece';

const small = { small: true, width: 180 };

const layout = column(
  {
    btn_rgtest: button('', small),
    node_logins: row(
      { btn_loginwithfacebook: button('', small), btn_loginwithgoogleplay: button('', small) },
      { gap: 12 },
    ),
    node_binds: row(
      { btn_bindwithfacebook: button('', small), btn_bindwithgoogleplay: button('', small) },
      { gap: 12 },
    ),
  },
  { gap: 14, across: 'start' },
);

const { Facebook, GooglePlay, QRN } = LoginType;

/** Buttons to log in by any platform, or to bind a guest to one. Only in debug mode. */
export class DebugLogins extends piece(layout) {
  protected override taps = this.onTaps({
    btn_rgtest: () => void this.logIn(QRN),
    btn_loginwithfacebook: () => void this.logIn(Facebook),
    btn_loginwithgoogleplay: () => void this.logIn(GooglePlay),
    btn_bindwithfacebook: () => void GameData.LoginProxy.bindAccount(Facebook),
    btn_bindwithgoogleplay: () => void GameData.LoginProxy.bindAccount(GooglePlay),
  });

  override refresh(): void {
    const { ui } = this;
    ui.btn_rgtest.say('debug_29', ['QRN']);
    ui.btn_loginwithfacebook.say('debug_29', ['Facebook']);
    ui.btn_loginwithgoogleplay.say('debug_29', ['Google Play']);
    ui.btn_bindwithfacebook.say('setting_23', ['Facebook']);
    ui.btn_bindwithgoogleplay.say('setting_23', ['Google Play']);
    for (const ofApps of [ui.node_logins, ui.node_binds]) ofApps.active = isDevice('Native');
  }

  private async logIn(type: Platform): Promise<void> {
    if (await GameData.LoginProxy.logInByPlatform(type)) await GameData.LoginProxy.enter();
  }
}

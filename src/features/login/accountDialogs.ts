/*
 * Shows two dialogs, one to log in with an account and password, one to register. Both use the
 * same fields and the same check for empty input, and each closes itself after LoginProxy reports
 * success or when the player switches to the other. The login dialog fills its fields from the
 * remembered account and can send them without a tap if it was opened with autoLogin.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { EditBox } from '../../engine/editBox';
import { time } from '../../engine/time';
import { LoginType } from '../../game/loginTypes';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, label } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';
import { lastAccount } from './memory';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_LOGINDIALOG: { autoLogin?: boolean };
  }
}

const width = 480;
/**
 * Placed in both dialogs, so a change to a name or size here reaches both, and the input names
 * must match Fields.
 */
const fields = column(
  {
    lab_account: label('note', 'login_account', { width, align: 'start' }),
    input_account: input('login_2', { width, maxLength: 40, keyboard: 'email' }),
    lab_password: label('note', 'login_password', { width, align: 'start' }),
    input_password: input('login_3', { width, maxLength: 40, isPassword: true }),
  },
  { gap: 10 },
);

interface Fields {
  input_account: EditBox;
  input_password: EditBox;
}

/** Returns the input, or shows an alert and returns undefined if a field is empty. */
function readFields({
  input_account,
  input_password,
}: Fields): [account: string, password: string] | undefined {
  // The account is checked first, so two empty fields cause one alert, not two.
  if (!input_account.text) void ports.alert('error_local_3');
  else if (!input_password.text) void ports.alert('error_local_2');
  else return [input_account.text, input_password.text];
  return undefined;
}

const loginLayout = dialog(
  'QVLoginDialog',
  { title: 'login_login', width: 600 },
  {
    node_fields: fields,
    node_buttons: buttons({
      registBtn: button('login_1', { kind: 'secondary', width: 230 }),
      loginBtn: button('login_login', { width: 230 }),
    }),
  },
);

/** Logs in with an account. The fields contain the last one that this device knows. */
export class QVLoginDialog extends view('UI_LOGINDIALOG', loginLayout) {
  protected override taps = this.onTaps({
    loginBtn: () => void this.logIn(),
    registBtn: () => {
      ports.open('UI_REGISTDIALOG');
      this.close();
    },
  });

  override refresh(): void {
    const last = lastAccount();
    // Other kinds of account, or none, leave the fields untouched, and empty fields keep onOpened
    // from logging in.
    if (last?.type !== LoginType.AccountPwd) return;
    this.ui.input_account.text = last.name;
    this.ui.input_password.text = last.password;
  }

  protected override onOpened(): void {
    const { input_account, input_password } = this.ui;
    if (!this.params.autoLogin || !input_account.text || !input_password.text) return;
    // The fields are read when the delay ends, so changes made until then count.
    time.after(0.5, () => void this.logIn(), this.scope);
  }

  private async logIn(): Promise<void> {
    const account = readFields(this.ui);
    // Empty fields stop here before any request. After a failed login the dialog stays open with
    // its input.
    if (account && (await this.whileValid(GameData.LoginProxy.logInWithPassword(...account)))) this.close();
  }
}

const registrationLayout = dialog(
  'QVRegistDialog',
  { title: 'login_1', width: 600 },
  {
    node_fields: fields,
    node_buttons: buttons({
      backLoginBtn: button('login_4', { kind: 'secondary', width: 230 }),
      registBtn: button('login_5', { width: 230 }),
    }),
  },
);

export class QVRegistDialog extends view('UI_REGISTDIALOG', registrationLayout) {
  protected override taps = this.onTaps({
    registBtn: () => void this.register(),
    backLoginBtn: () => {
      // An empty object leaves autoLogin unset, so the remembered account is filled in but not
      // sent.
      ports.open('UI_LOGINDIALOG', {});
      this.close();
    },
  });

  private async register(): Promise<void> {
    const account = readFields(this.ui);
    if (account && (await this.whileValid(GameData.LoginProxy.register(...account)))) this.close();
  }
}

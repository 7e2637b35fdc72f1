/*
 * Asks the player something in a dialog and hands the answer back as a promise. Loading this
 * module fills in ports.alert, so callers need only ports. A button passes its answer to the
 * callback in the params and then closes the screen.
 */
import { type AlertOptions, ports } from '../../core/ports';
import { label } from '../../widgets/build';
import { button } from '../../widgets/button';
import { buttons, dialog } from '../frames';
import { view } from '../view';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Alert: AlertOptions & { content: string; answer?: (isConfirmed: boolean) => void };
  }
}

const layout = dialog(
  'Alert',
  { title: 'alert_1', width: 600, closes: false },
  {
    txt_content: label('body', '', { width: 500, lines: 0 }),
    txt_subcontent: label('note', '', { width: 500, lines: 0 }),
    node_buttons: buttons({
      btn_cancel: button('alert_2', { kind: 'secondary', width: 230 }),
      btn_confirm: button('alert_3', { width: 230 }),
    }),
  },
);

export class Alert extends view('UI_Alert', layout) {
  protected override taps = this.onTaps({
    btn_confirm: () => this.answer(true),
    btn_cancel: () => this.answer(false),
  });

  protected override get closesOnOutsideTap(): boolean {
    return false;
  }

  /**
   * Texts that the caller leaves out keep those of the layout. With only { confirm:
   * 'loading_retry' }, the note and the cancel button are hidden and one button remains. A cancel
   * that isn't a string shows that button with its usual text.
   */
  override refresh(): void {
    const { content, values, note, confirm, cancel } = this.params;
    this.ui.txt_content.say(content, values);
    this.ui.txt_subcontent.active = note !== undefined;
    if (note) this.ui.txt_subcontent.say(note);
    if (confirm) this.ui.btn_confirm.say(confirm);
    this.ui.btn_cancel.active = cancel !== undefined;
    if (typeof cancel === 'string') this.ui.btn_cancel.say(cancel);
  }

  /** Resolves the caller's promise if the alert closes without an answer. */
  protected override onDestroy(): void {
    super.onDestroy();
    // After a button this is a second call, which a promise ignores because it settles only once.
    // A callback given directly to UI_Alert gets both calls.
    this.params.answer?.(false);
  }

  /**
   * Answers before closing, since onDestroy answers false and the first answer counts.
   */
  private answer(isConfirmed: boolean): void {
    this.params.answer?.(isConfirmed);
    this.close();
  }
}

ports.alert = (content, options) =>
  new Promise((answer) => ports.open('UI_Alert', { ...options, content, answer }));

/*
 * Shows a text handed in by whoever opens the dialog, with one button that closes it and one that
 * starts the update check.
 */
import { GameData } from '../../../core/services';
import { buttons, dialog } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { label } from '../../../widgets/build';
import { button } from '../../../widgets/button';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_UpdateNotice: { content: string };
  }
}

const layout = dialog(
  'QVUIUpdateNotice',
  { title: 'hotupdate_6' },
  {
    txt_content: label('body', '', { width: 600, lines: 0 }),
    node_buttons: buttons({
      btn_ignore: button('hotupdate_8', { kind: 'secondary', width: 230 }),
      btn_update: button('hotupdate_7', { width: 230 }),
    }),
  },
);

/** Release notes of a newer client. */
export class QVUpdateNotice extends view('UI_UpdateNotice', layout) {
  protected override taps = this.onTaps({
    btn_ignore: () => this.close(),
    // The promise isn't awaited: `checkUpdate` shows its own messages, and a second tap while a
    // check runs gets the same promise instead of starting another download.
    btn_update: () => void GameData.HotUpdateProxy.checkUpdate(),
  });

  override refresh(): void {
    this.ui.txt_content.text = this.params.content;
  }
}

/*
 * Asks for a new alliance name, starting from the current one, and shows what the change costs.
 * Confirming hands the text to ClanManageProxy and closes the dialog on success. The length limit
 * and the price both come from allianceSettings.
 */
import { GameData } from '../../core/services';
import { itemAndResourceIcon } from '../../game/paths';
import { buttons, dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';
import { button } from '../../widgets/button';
import { input } from '../../widgets/input';
import { allianceSettings } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanRename: object;
  }
}

const layout = dialog(
  'QVClanRename',
  { title: 'clan_91_title', width: 600 },
  {
    input_name: input('clan_40', {
      width: 440,
      // A function, so the settings are read when the input asks for the values and not while this
      // module loads.
      values: () => ({ number: allianceSettings().maxNameLength }),
    }),
    lab_cost: label('body', '', { width: 500, lines: 2 }),
    node_buttons: buttons({
      btn_cancel: button('clan_94_button', { kind: 'secondary', width: 230 }),
      btn_confirm: button('clan_93_button', { width: 230 }),
    }),
  },
);

/** Renames the alliance. */
export class QVClanRename extends view('UI_QVClanRename', layout) {
  protected override taps = this.onTaps({
    btn_cancel: () => this.close(),
    btn_confirm: () => void this.rename(),
  });

  override start(): void {
    this.ui.input_name.text = GameData.ClanProxy.getMyClan().name;
    this.ui.lab_cost.say('clan_95', [itemAndResourceIcon('emoney'), allianceSettings().renamingPrice]);
  }

  private async rename(): Promise<void> {
    // A refused name leaves the dialog open with the typed text, ready for another try.
    if (await this.whileValid(GameData.ClanManageProxy.rename(this.ui.input_name.text))) this.close();
  }
}

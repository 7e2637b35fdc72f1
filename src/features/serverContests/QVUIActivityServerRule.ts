/*
 * Shows the module's help text in a dialog, with the name of the contest's ticket filled in.
 */
import { GameData } from '../../core/services';
import { ModuleID, moduleSettings } from '../../game/modules';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityServerRule: { id: number };
  }
}

const layout = dialog(
  'QVUIActivityServerRule',
  { title: 'help_1' },
  { lab_rule: label('body', '', { width: 600, lines: 0, align: 'start' }) },
);

export class QVUIActivityServerRule extends view('UI_ActivityServerRule', layout) {
  override refresh(): void {
    const ticket = GameData.ActivityServerProxy.getActivity(this.params.id)?.message.ticket_id ?? 0;
    const { help1 } = moduleSettings(ModuleID.ActivityServer);
    // A function as replacement inserts the name literally; in a plain string, signs such as `$&`
    // would be treated as patterns. Only the first `{0}` is replaced.
    this.ui.lab_rule.text = help1.replace('{0}', () => GameData.ItemProxy.getItemName(ticket));
  }
}

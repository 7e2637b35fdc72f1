/*
 * Tells the player how to earn a resource that is short, and leads to the right screen. The type
 * in the params selects an entry of ways, which gives the advice, the text of the button and its
 * target.
 */
import { ports } from '../../core/ports';
import { int, table, text } from '../../core/table';
import type { ResourceName } from '../../game/items';
import { label } from '../../widgets/build';
import { button } from '../../widgets/button';
import { dialog } from '../frames';
import type { UIID } from '../registry';
import { screens } from '../screens';
import { view } from '../view';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BOTTOMTIP: { type: ResourceName };
  }
}

const reminders = table('cfg_remind', { id: int, help1: text });

/** The screen where each resource can be earned. */
const ways: Partial<Record<ResourceName, { reminder: number; go: string; to: UIID }>> = {
  soldier: { reminder: 1, go: 'tiptishi_1', to: 'UI_Manage' },
  money: { reminder: 2, go: 'tiptishi_1', to: 'UI_Manage' },
  fame: { reminder: 3, go: 'tiptishi_5', to: 'UI_Chapter' },
};

const layout = dialog(
  'QVUIBottomTip',
  { title: 'tiptishi_2' },
  { lab_content: label('body', '', { width: 560, lines: 0 }), btn_go: button('', { width: 300 }) },
);

/** Shows where to get a missing resource. */
export class QVBottomTip extends view('UI_BOTTOMTIP', layout) {
  protected override taps = this.onTaps({
    btn_go: () => {
      // Closes that layer before opening the target, which would be closed too if it belonged
      // there.
      screens.closeLayer(['First']);
      if (this.source) ports.open(this.source.to);
      this.close();
    },
  });

  /**
   * Undefined for a resource that ways doesn't list, so its users check for that.
   */
  private get source() {
    return ways[this.params.type];
  }

  override refresh(): void {
    const way = this.source;
    // For money this is the help text of reminder 2. A missing way or table row gives an empty
    // text, and without a way the button is hidden as well.
    this.ui.lab_content.markup = (way && reminders.get(way.reminder)?.help1) ?? '';
    this.ui.btn_go.active = way !== undefined;
    if (way) this.ui.btn_go.say(way.go);
  }

  /**
   * Runs however the tip is closed, so these two screens go even if the player doesn't follow the
   * advice.
   */
  protected override onDestroy(): void {
    super.onDestroy();
    ports.close('UI_CheckPoint');
    ports.close('UI_ChapterDefeat');
  }
}

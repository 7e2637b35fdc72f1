/*
 * Ties three check boxes to the switches that `ChatProxy` keeps for the private, normal and world
 * channels. `start` passes each change of a box to the proxy, and `refresh` copies the proxy's
 * state back into the boxes. Both walk the pairs from `toggles`, so a channel added there works in
 * both directions.
 */
import { GameData } from '../../core/services';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column } from '../../widgets/build';
import { check } from '../../widgets/check';
import { ChatType } from './rules';

const layout = dialog(
  'QVUISettingChatOpen',
  { title: 'setting_39', width: 520 },
  {
    node_toggles: column(
      {
        toggle_private: check('setting_35'),
        toggle_normal: check('setting_36'),
        toggle_world: check('setting_37'),
      },
      { gap: 16, across: 'start' },
    ),
  },
);

/** Turns channels on and off. */
export class QVSettingChatOpen extends view('UI_SettingChatOpen', layout) {
  protected override changesWith = ['ChatSwitched'] as const;

  private get toggles() {
    const { toggle_private, toggle_normal, toggle_world } = this.ui;
    return [
      [ChatType.Private, toggle_private],
      [ChatType.Nomal, toggle_normal],
      [ChatType.World, toggle_world],
    ] as const;
  }

  override start(): void {
    for (const [channel, toggle] of this.toggles) {
      toggle.onChange = (isOn) => GameData.ChatProxy.setChatOpen(channel, isOn);
    }
  }

  /**
   * Reads the proxy rather than the last tap, so a box shows the state that is really stored.
   */
  override refresh(): void {
    for (const [channel, toggle] of this.toggles) toggle.isOn = GameData.ChatProxy.isOn(channel);
  }
}

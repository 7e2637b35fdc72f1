/*
 * Offers switches for music and sounds. The sound service holds the state: the switches are set
 * from it on refresh and report each change back to it.
 */
import { GameData } from '../../core/services';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column } from '../../widgets/build';
import { check } from '../../widgets/check';

const layout = dialog(
  'QVSettingSoundeffects',
  { title: 'setting_30', width: 480 },
  {
    node_toggles: column(
      { toggle_music: check('setting_9'), toggle_sound: check('setting_10') },
      { gap: 16, across: 'start' },
    ),
  },
);

export class QVSettingSoundeffects extends view('UI_SettingSoundeffects', layout) {
  override start(): void {
    this.ui.toggle_music.onChange = (isOn) => GameData.SoundProxy.toggleAudio(isOn);
    // The first argument is for music; leaving it undefined changes the sounds alone and keeps the
    // music as it was.
    this.ui.toggle_sound.onChange = (isOn) => GameData.SoundProxy.toggleAudio(undefined, isOn);
  }

  override refresh(): void {
    this.ui.toggle_music.isOn = GameData.SoundProxy.isMusicOpen;
    this.ui.toggle_sound.isOn = GameData.SoundProxy.isSoundOpen;
  }
}

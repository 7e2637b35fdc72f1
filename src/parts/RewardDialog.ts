import type { TextValues } from '../core/phrases';
import { GameData } from '../core/services';
import { audioID } from '../core/soundIds';
import type { ItemInfo } from '../game/items';
import { dialog } from '../ui/frames';
import { view } from '../ui/view';
import { label } from '../widgets/build';
import { halo } from '../widgets/halo';
import { itemGrid } from './itemGrid';

declare module '../core/ports' {
  interface ScreenParams {
    UI_ActivityGetReward: { rewards: readonly ItemInfo[]; desc?: string; values?: TextValues };
  }
}

const layout = dialog(
  'QVUIActivityGetReward',
  { title: 'activity_51', closes: false },
  {
    img_light: halo({ size: 1150, centerX: 0, centerY: 0 }),
    lab_desc: label('body', '', { width: 600, lines: 0 }),
    grid_reward: itemGrid({ columns: 3, cell: 148, names: 190 }),
  },
);

/** Shows rewards that the player has received. A tap anywhere closes it. */
export class RewardDialog extends view('UI_ActivityGetReward', layout) {
  override refresh(): void {
    const { rewards, desc = '', values } = this.params;
    this.ui.lab_desc.active = desc !== '';
    this.ui.lab_desc.say(desc, values);
    this.ui.grid_reward.show(rewards, { opensDetail: false });
  }

  override start(): void {
    this.closeOnAnyTap();
    this.ui.img_light.z = -1;
    this.ui.grid_reward.arrive();
    GameData.SoundProxy.playSound(audioID.get_activty_reward, this.scope);
  }
}

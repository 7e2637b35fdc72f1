import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { itemInfo } from '../../game/items';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import type { Find } from './ActivityGameProxy';
import { toolsOf } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityGameHitReward: { data: Find };
  }
}

const layout = dialog(
  'QVUIActivityGameHitReward',
  { title: 'activity_51', closes: false, width: 560, gap: 16 },
  {
    img_light: halo({ size: 900, centerX: 0, top: -280, z: -1 }),
    grid_reward: itemGrid({ columns: 1, cell: 130, names: 480 }),
    lab_score: label('heading'),
    lab_point: label('heading'),
  },
);

/** What a dig has brought. */
export class QVUIActivityGameHitReward extends view('UI_ActivityGameHitReward', layout) {
  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { id, item_id, reward_item_id, reward_item_num } = this.params.data;
    const number = toolsOf(id).find((tool) => tool.item_id === item_id)?.integral ?? 0;
    GameData.SoundProxy.playSound(audioID.get1, this.scope);
    ui.lab_score.say('activity_106', { number });
    ui.lab_point.say('activity_105', { number });
    ui.grid_reward.active = reward_item_id !== 0;
    ui.grid_reward.show(reward_item_id ? [itemInfo(reward_item_id, reward_item_num)] : []);
    ui.grid_reward.arrive();
    this.closeOnAnyTap();
  }
}

import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { itemInfo } from '../../game/items';
import { itemGrid } from '../../parts/itemGrid';
import { PointTiles } from '../../parts/PointTiles';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { picture } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { use } from '../../widgets/piece';
import type { Find } from './ActivityGameProxy';
import { lookOf } from './looks';
import { pointsOf, toolsOf } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityGameHitReward: { data: Find };
  }
}

const layout = dialog(
  'QVUIActivityGameHitReward',
  { title: 'activity_51', closes: false, width: 620, gap: 20, centerY: -110 },
  {
    img_light: halo({ size: 1000, centerX: 0, top: -420, z: -2 }),
    img_keeper: picture('', { size: [350, 562], centerX: 0, top: -318, z: -1 }),
    grid_reward: itemGrid({ columns: 1, cell: 144, names: 480 }),
    node_gains: use(PointTiles),
  },
);

/** The find of a dig, and its points. */
export class QVUIActivityGameHitReward extends view('UI_ActivityGameHitReward', layout) {
  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { id, item_id, reward_item_id, reward_item_num } = this.params.data;
    const number = toolsOf(id).find((tool) => tool.item_id === item_id)?.integral ?? 0;
    GameData.SoundProxy.playSound(audioID.get1, this.scope);
    ui.img_keeper.path = `scene/dig/${lookOf(id).place}/keeper`;
    ui.node_gains.show(['activity_106', { number }], ['activity_105', { number }], pointsOf(id));
    ui.grid_reward.active = reward_item_id !== 0;
    ui.grid_reward.show(reward_item_id ? [itemInfo(reward_item_id, reward_item_num)] : []);
    ui.grid_reward.arrive();
    this.closeOnAnyTap();
  }
}

import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { itemInfo } from '../../game/items';
import { itemAndResourceIcon } from '../../game/paths';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, row, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { whole } from '../../widgets/part';
import type { Find } from './ActivityGameProxy';
import { lookOf } from './looks';
import { pointsOf, toolsOf } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityGameHitReward: { data: Find };
  }
}

const word = { maxWidth: 176 } as const;
const place = { centerX: 0, centerY: 0, gap: 8 } as const;
const tile = { width: 244, height: 64 };

const layout = dialog(
  'QVUIActivityGameHitReward',
  { title: 'activity_51', closes: false, width: 560, gap: 20, centerY: -110 },
  {
    img_light: halo({ size: 1000, centerX: 0, top: -420, z: -2 }),
    img_keeper: picture('', { size: [350, 562], centerX: 0, top: -318, z: -1 }),
    grid_reward: itemGrid({ columns: 1, cell: 144, names: 480 }),
    node_gains: row(
      {
        node_score: group(
          {
            img_scoreGround: skin('inset', whole),
            node_scoreWords: row(
              {
                img_score: picture('icon/star', { size: [36, 36], tint: 0xc99336 }),
                lab_score: label('heading', '', word),
              },
              place,
            ),
          },
          tile,
        ),
        node_point: group(
          {
            img_pointGround: skin('inset', whole),
            node_pointWords: row(
              { img_point: picture('', { size: [40, 40] }), lab_point: label('heading', '', word) },
              place,
            ),
          },
          tile,
        ),
      },
      { gap: 12 },
    ),
  },
);

/** What a dig has brought, handed over by whoever keeps the place. */
export class QVUIActivityGameHitReward extends view('UI_ActivityGameHitReward', layout) {
  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { id, item_id, reward_item_id, reward_item_num } = this.params.data;
    const number = toolsOf(id).find((tool) => tool.item_id === item_id)?.integral ?? 0;
    GameData.SoundProxy.playSound(audioID.get1, this.scope);
    ui.img_keeper.path = `scene/dig/${lookOf(id).place}/keeper`;
    ui.img_point.path = itemAndResourceIcon(pointsOf(id));
    ui.lab_score.say('activity_106', { number });
    ui.lab_point.say('activity_105', { number });
    ui.grid_reward.active = reward_item_id !== 0;
    ui.grid_reward.show(reward_item_id ? [itemInfo(reward_item_id, reward_item_num)] : []);
    ui.grid_reward.arrive();
    this.closeOnAnyTap();
  }
}

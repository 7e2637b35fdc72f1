/*
 * Presents the items that a quick battle has brought. They come in ready through the parameters
 * and are just displayed, with a sound, until any tap closes the dialog.
 */
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import type { ItemInfo } from '../../game/items';
import { itemGrid } from '../../parts/itemGrid';
import { floating } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, skin, space } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ChapterQuickReward: { rewards: readonly ItemInfo[] };
  }
}

/**
 * The paper is anchored at its upper edge, y = 40, so further rows of rewards extend it downwards.
 * The title plate covers y from -22 to 58 (18 ± 40) and therefore stays across that edge.
 */
const layout = {
  ...floating('QVUIChapterQuickReward', {
    img_light: halo({ size: 1300, centerX: 0, centerY: 240 }),
    node_paper: column(
      {
        img_panel: skin('panelNoClose', fillParent),
        node_room: space(24),
        lab_desc: label('body', 'chapter_33', { width: 560, lines: 2 }),
        grid_reward: itemGrid({ columns: 4, cell: 112, names: 136 }),
      },
      { width: 640, gap: 24, padding: [32, 48], x: 0, y: 40, anchor: [0.5, 1] },
    ),
    img_cart: picture('scene/march/home', { centerX: 0, centerY: 262 }),
    node_title: group(
      {
        img_plate: skin('plate', fillParent),
        lab_title: label('title', 'activity_51', { centerX: 0, centerY: 0, width: 460 }),
      },
      { width: 680, height: 80, centerX: 0, centerY: 18 },
    ),
  }),
  isDialog: true,
};

/** Rewards of a quick battle. */
export class QVChapterQuickReward extends view('UI_ChapterQuickReward', layout) {
  protected override onLoad(): void {
    super.onLoad();
    // The grid needs its items before `arrive` can bring them in.
    this.ui.grid_reward.show(this.params.rewards);
    this.ui.grid_reward.arrive();
    this.closeOnAnyTap();
    GameData.SoundProxy.playSound(audioID.get_activty_reward, this.scope);
  }
}

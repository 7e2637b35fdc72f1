/*
 * Presents a finished boss with its portrait, its name, the contribution the final damage was
 * worth and one reward. Everything comes from `params`, so nothing is requested here: `onLoad`
 * looks the boss up by id and fills the widgets, while `start` only plays the success sound.
 */
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import type { ItemInfo } from '../../game/items';
import { itemGrid } from '../../parts/itemGrid';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, label, picture } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { bossPath } from './QVClanDungeonList';
import { contributionOf } from './rules';
import { bosses } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClanDungeonKill: { id: number; damage: number; reward: ItemInfo };
  }
}

const layout = dialog(
  'QVClanDungeonKill',
  { title: 'clandungeon_1_title', gap: 16, centerY: -150 },
  {
    img_light: halo({ size: 700, centerX: 0, top: -480, z: -2 }),
    node_boss: clip(
      { img_boss: picture('', { size: [392, 630], centerX: 0, top: 0 }) },
      { width: 392, height: 340, centerX: 0, top: -336, z: -1 },
    ),
    lab_name: label('name', '', { width: 600, lines: 2 }),
    lab_contribution: label('body', '', { width: 600 }),
    grid_reward: itemGrid({ columns: 4, cell: 128 }),
  },
);

/** Shown after the attack that killed a boss. */
export class QVClanDungeonKill extends view('UI_QVClanDungeonKill', layout) {
  override start(): void {
    GameData.SoundProxy.playSound(audioID.fight_success, this.scope);
  }

  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { id, damage, reward } = this.params;
    // The id must be one that `bosses` knows. The `!` merely satisfies the type checker; with
    // undefined, `bossPath` would throw as it takes `icon` out of its argument.
    const boss = bosses.get(id)!;
    ui.img_boss.path = bossPath(boss);
    ui.lab_name.say('clandungeon_2', { name: boss.name });
    ui.lab_contribution.say('clandungeon_3', { num: contributionOf(boss, damage) });
    // The grid takes a list of items, so the single reward is wrapped in an array.
    ui.grid_reward.show([reward]);
    this.closeOnAnyTap();
  }
}

/*
 * Shows the result screens for hits on Demon Queen monsters, fed by the hit that the caller passes
 * as a parameter. The damage dialog fills its texts straight from that hit. The reward screen
 * compares the killer with the player: an own kill shows gains and a possible drop, while
 * another's kill shows a caption and that player's name.
 */
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { hitDialog } from '../../parts/hitDialog';
import { itemGrid } from '../../parts/itemGrid';
import { PointTiles } from '../../parts/PointTiles';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { label, picture } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { use } from '../../widgets/piece';
import type { MonsterHit } from './DemonQueenProxy';
import { gainsOf, pictureOf } from './looks';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DemonQueenDamage: { hit: MonsterHit };
    UI_DemonQueenKillReward: { hit: MonsterHit };
  }
}

export const DemonQueenDamage = hitDialog('UI_DemonQueenDamage', {
  node: 'DemonQueenDamage',
  text: ({ hit: { monster, damage } }) => [
    'demonqueen_42',
    { 0: monster.kind.name, 1: damage, value: damage },
  ],
  gains: ({ hit: { points } }) => [
    ['demonqueen_44', [points]],
    ['demonqueen_43', [points]],
  ],
});

const layout = dialog(
  'DemonQueenKillReward',
  { title: 'dungeon_19', closes: false, width: 620, centerY: -130 },
  {
    img_light: halo({ size: 900, centerX: 0, top: -440, z: -2 }),
    img_monster: picture('', { size: [268, 430], centerX: 0, top: -396, z: -1 }),
    lab_caption: label('note', 'demonqueen_54', { width: 520 }),
    lab_told: label('item', '', { width: 520, lines: 0 }),
    node_gains: use(PointTiles),
    grid_reward: itemGrid({ columns: 1, cell: 112, names: 520 }),
  },
);

/** Shows the player's rewards for beating a monster, or who else has beaten it. */
export class DemonQueenKillReward extends view('UI_DemonQueenKillReward', layout) {
  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { monster } = this.params.hit;
    const { kind, killer, drop } = monster;
    // This flag selects one of two faces for the whole screen: told text, caption, gains and
    // reward grid all follow it.
    const isOurs = killer.id === GameData.UserProxy.userInfo.roleID;
    GameData.SoundProxy.playSound(audioID.fight_success, this.scope);
    // Not awaited: the screen draws from the hit alone and needs nothing from this reply.
    void GameData.DemonQueenProxy.requestLeft();
    ui.img_monster.path = pictureOf(kind);
    ui.lab_caption.active = !isOurs;
    if (isOurs) ui.lab_told.say('demonqueen_60', [kind.name]);
    else ui.lab_told.text = killer.name;
    ui.node_gains.active = isOurs;
    // A recorded gain stands for both numbers, so a gain of 30 shows as 30 and 30. Without one,
    // the two table values of the monster's kind are used.
    const [score, points] = gainsOf(monster);
    ui.node_gains.show(['demonqueen_44', [score]], ['demonqueen_43', [points]], 'demon_queen_integral');
    // Even an own kill can come without a drop, and a drop from another's kill stays hidden
    // although the grid is filled below.
    ui.grid_reward.active = isOurs && drop !== undefined;
    if (drop) ui.grid_reward.show([drop]);
    ui.grid_reward.arrive();
    this.closeOnAnyTap();
  }
}

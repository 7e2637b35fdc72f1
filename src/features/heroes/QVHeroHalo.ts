/*
 * Announces that a halo of one hero has risen a level. `refresh` reads the current level from the
 * proxy and compares its row with the row one level below, so the parameters needn't carry the old
 * or the new level. Both change lines are drawn from these two rows.
 */
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { haloIcon, heroPath } from '../../game/paths';
import { announcement } from '../../ui/announcement';
import { dialog } from '../../ui/frames';
import { group, label, picture } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { use } from '../../widgets/piece';
import { ChangeLine } from './ChangeLine';
import { attributesOf, bonusOf } from './haloWords';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_HeroHaloUp: { heroID: number; haloID: number };
  }
}

const layout = dialog(
  'QVUIHeroHalo',
  { title: 'halvix_15', closes: false },
  {
    node_hero: group(
      {
        img_light: halo({ size: 460, centerX: 0, centerY: 0 }),
        img_hero: picture('', { size: [280, 450], centerX: 0, top: 0 }),
        img_halo: picture('', { size: [120, 120], right: 60, bottom: 10 }),
      },
      { width: 608, height: 450 },
    ),
    lab_name: label('name'),
    line_level: use(ChangeLine),
    line_add: use(ChangeLine),
  },
);

/** Shows the new level of a halo. */
export class QVHeroHalo extends announcement('UI_HeroHaloUp', layout, { tapFrom: 0.5 }) {
  override start(): void {
    GameData.SoundProxy.playSound(audioID.lv_up, this.scope);
  }

  override refresh(): void {
    const { ui } = this;
    const { heroID, haloID } = this.params;
    const { HaloProxy, HeroProxy } = GameData;
    const level = HaloProxy.getLevel(heroID, haloID);
    const now = HaloProxy.getHaloLvTemplate(haloID, level);
    // The old level is taken to be one lower: at level 3, the rows for 3 and 2 are compared.
    // Several levels gained at once would still show as one.
    const old = HaloProxy.getHaloLvTemplate(haloID, level - 1);
    // At level 1 this needs a row for level 0. Without it, the dialog isn't filled.
    if (!now || !old) return;
    ui.img_hero.path = heroPath(HeroProxy.getHeroTemplate(heroID)?.icon ?? heroID);
    ui.img_halo.path = haloIcon(now.icon);
    ui.lab_name.text = now.name;
    const [before, after] = [old, now].map((row) => phrase('beauty_62', [bonusOf(row)]));
    // The attributes are named after the new row alone. If it yields none, a phrase without a name
    // introduces the two bonuses.
    const raised = attributesOf(now);
    ui.line_level.show(['heroList_5'], old.lv, now.lv);
    ui.line_add.show(raised === undefined ? ['halvix_79'] : ['halvix_64', [raised]], before!, after!);
  }
}

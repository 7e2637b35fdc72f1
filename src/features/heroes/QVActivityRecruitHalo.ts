/*
 * Announces the level that a halo has gained when another of its heroes joins. It compares two
 * rows of the halo table: the one for the number of these heroes that the player has now, and the
 * one for one hero fewer. `refresh` works everything out from `haloID` and the current heroes, so
 * it can run again at any time. The portraits show which of the heroes are still missing.
 */
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { setGrey } from '../../engine/grey';
import { heroPath } from '../../game/paths';
import { announcement } from '../../ui/announcement';
import { dialog } from '../../ui/frames';
import { clip, group, label, picture, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { several } from '../../widgets/several';
import { ChangeLine } from './ChangeLine';
import { attributesOf, bonusOf } from './haloWords';
import { haloLevel } from './tables';

const friend = group(
  {
    img_ground: skin('row', fillParent),
    node_figure: clip(
      { img_hero: picture('', { size: [200, 322], centerX: 0, top: 8 }) },
      { left: 4, right: 4, top: 4, bottom: 4, shape: { radius: 10 } },
    ),
  },
  { width: 114, height: 210 },
);

class Friend extends piece(friend) {
  show(heroID: number): void {
    const { HeroProxy } = GameData;
    // Without a template, the hero's ID itself selects the picture.
    this.ui.img_hero.path = heroPath(HeroProxy.getHeroTemplate(heroID)?.icon ?? heroID);
    // Heroes that the player doesn't have yet stay in the row, but in grey.
    setGrey(this.ui.img_hero, !HeroProxy.getHero(heroID));
  }
}

const layout = dialog(
  'QVUIActivityRecruitHalo',
  { title: '', closes: false },
  {
    img_light: halo({ size: 900, centerX: 0, top: -220, z: -1 }),
    node_friends: several(Friend, { gap: 8, name: 'friend' }),
    lab_members: label('note'),
    line_level: use(ChangeLine),
    line_add: use(ChangeLine),
  },
);

/** Shows the new level of a group's halo after another of its heroes has joined. */
export class QVActivityRecruitHalo extends announcement('UI_ActivityRecruiyHalo', layout, { tapFrom: 0.5 }) {
  protected override changesWith = ['S2C_HEROS_RET'] as const;

  override start(): void {
    GameData.SoundProxy.playSound(audioID.lv_up, this.scope);
  }

  override refresh(): void {
    const { ui } = this;
    const { haloID } = this.params;
    const friends = haloLevel(haloID)?.hero_id ?? [];
    const here = friends.filter((id) => GameData.HeroProxy.getHero(id)).length;
    const now = haloLevel(haloID, here);
    // With three heroes present, the rows for 3 and 2 are compared. With none present, the count
    // stays at 0 and both rows are the same.
    const old = haloLevel(haloID, Math.max(0, here - 1));
    // Both rows are needed for the comparison. If one is missing, the title and the portraits
    // aren't filled either.
    if (!now || !old) return;
    ui.lab_title.text = now.name;
    ui.node_friends.show(friends, (cell, id) => cell.show(id));
    ui.lab_members.say('halvix_66', [here, friends.length]);
    const [before, after] = [old, now].map((row) => phrase('beauty_62', [bonusOf(row)]));
    const raised = attributesOf(now);
    ui.line_level.show(['heroList_5'], old.lv, now.lv);
    ui.line_add.show(raised === undefined ? ['halvix_79'] : ['halvix_64', [raised]], before!, after!);
  }
}

import { heroPath } from '../../core/paths';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, group, label, picture, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { whole } from '../../widgets/part';
import { piece } from '../../widgets/piece';

const cellLayout = group(
  {
    img_row: skin('row', whole),
    node_hero: clip(
      { img_hero: picture('', { size: [224, 360], centerX: 0, top: 2 }) },
      { left: 6, right: 6, top: 6, height: 170, shape: { radius: 10 } },
    ),
    lab_exp: label('smallNumber', '', { width: 180, centerX: 0, bottom: 12 }),
  },
  { width: 192, height: 220 },
);

class Gained extends piece(cellLayout) {
  show(heroID: number, gain: string, amount: number): void {
    this.ui.img_hero.path = heroPath(GameData.HeroProxy.getHeroTemplate(heroID)?.icon ?? heroID);
    if (gain === 'bookExp') this.ui.lab_exp.say('itemUse_8', { bookExp: amount });
    else this.ui.lab_exp.say('itemUse_9', { skillExp: amount });
  }
}

const layout = dialog(
  'QVUIHeroQuick',
  { title: 'heroList_3' },
  {
    lab_num: label('body', '', { width: 600 }),
    list_hero: list(Gained, { columns: 3, gap: 12, padding: 6, width: 616, height: 690 }),
  },
);

/** What each hero has gained by an item for all of them. A tap anywhere closes it. */
export class QVHeroQuick extends view('UI_HeroQuick', layout) {
  override start(): void {
    this.closeOnAnyTap();
    GameData.SoundProxy.playSound(audioID.get_activty_reward, this.scope);
  }

  override refresh(): void {
    const { data, itemID } = this.params;
    this.ui.lab_num.say('itemUse_7', { name: GameData.ItemProxy.getItemName(itemID), num: data.count });
    const gains = [...new Map(data.gains.map((gain) => [gain.target, gain])).values()];
    this.ui.list_hero.show(gains, (cell, { target, gain, amount }) => cell.show(target, gain, amount));
  }
}

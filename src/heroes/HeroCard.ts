import { formatRewardResourceNum } from '../core/numbers';
import { heroAvatar, heroNameBg, peerageLvPath } from '../core/paths';
import { clip, group, label, picture, skin } from '../widgets/build';
import { piece } from '../widgets/piece';
import type { HeroInfo } from './HeroInfo';
import { HeroListType } from './HeroProxy';

const layout = group(
  {
    img_frame: skin('card-1', { left: 0, right: 0, top: 0, bottom: 0 }),
    node_portrait: clip(
      {
        img_bg: picture('', { left: 0, right: 0, top: 0, bottom: 0 }),
        img_avatar: picture('', { size: [224, 280], top: 6, centerX: 0 }),
        img_nameBg: picture('', { left: 0, right: 0, bottom: 0, height: 44 }),
        lab_value: label('smallNumberOnLacquer', '', { width: 196, bottom: 4, centerX: 0 }),
        lab_name: label('itemOnColor', '', { width: 196, centerX: 0 }),
      },
      { left: 4, right: 4, top: 4, bottom: 4, shape: { radius: 11 } },
    ),
    node_level: group(
      {
        img_level: skin('levelTag-1', { left: 0, right: 0, top: 0, bottom: 0 }),
        lab_Lv: label('smallNumberOnLacquer', '', { centerX: 0, centerY: 0 }),
      },
      { left: -4, top: 10, height: 32 },
    ),
    img_exile: picture('image/vamdo/hero/hero.plist/exile', { right: 10, top: 12, hidden: true }),
    img_new: picture('image/vamdo/common/common.plist/new', { right: -6, top: -6, hidden: true }),
  },
  { width: 216, height: 306 },
);

/** A hero as a card: portrait and name on the colours of the peerage, and the value a list is sorted by. */
export class HeroCard extends piece(layout) {
  setItem(hero: HeroInfo, value: HeroListType = HeroListType.ID, canBeExiled = true): void {
    const { ui } = this;
    ui.img_bg.path = peerageLvPath(hero.peerageLv);
    ui.img_nameBg.path = heroNameBg(hero.peerageLv);
    ui.img_avatar.path = heroAvatar(hero.template?.icon ?? hero.heroID);
    ui.lab_name.text = hero.template?.name ?? '';
    ui.lab_Lv.text = `Lv ${hero.heroLv}`;
    ui.node_level.width = ui.lab_Lv.width + 32;
    ui.img_exile.active = canBeExiled && hero.isExile !== 0;
    this.showValue(hero, value);
  }

  private showValue(hero: HeroInfo, value: HeroListType): void {
    const { lab_value, lab_name, img_nameBg } = this.ui;
    const hasValue = value === HeroListType.Addition || value === HeroListType.Attribute;
    if (value === HeroListType.Addition)
      lab_value.say('heroList_9', [formatRewardResourceNum(hero.aptitude)]);
    if (value === HeroListType.Attribute)
      lab_value.say('heroList_8', [formatRewardResourceNum(hero.attribute)]);
    lab_value.active = hasValue;
    img_nameBg.height = hasValue ? 70 : 44;
    lab_name.pin({ bottom: hasValue ? 32 : 5, centerX: 0 });
  }
}

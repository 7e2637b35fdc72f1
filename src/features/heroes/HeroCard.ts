/*
 * Draws a hero as a card whose frame, level tag and backgrounds follow one peerage. The layout
 * holds the fixed parts, and `setItem` fills in the rest from the hero and an optional look. Each
 * call sets both the shown and the hidden state of the optional parts, so a card can be given
 * another hero without keeping marks of the previous one.
 */
import type { TextValues } from '../../core/phrases';
import { heroAvatar, heroNameBg, peerageLvPath } from '../../game/paths';
import { badge } from '../../widgets/badge';
import { cutout, group, label, picture, skin } from '../../widgets/build';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { HeroInfo } from './HeroInfo';

const layout = group(
  {
    node_portrait: cutout(
      {
        img_bg: picture('', fillParent),
        img_avatar: picture('', { size: [224, 280], top: 6, centerX: 0 }),
        img_nameBg: picture('', { left: 0, right: 0, bottom: 0, height: 44 }),
        lab_value: label('smallNumberOnLacquer', '', { width: 196, bottom: 4, centerX: 0 }),
        lab_name: label('itemOnColor', '', { width: 196, centerX: 0 }),
      },
      { left: 4, right: 4, top: 4, bottom: 4, shape: { radius: 11 } },
    ),
    img_frame: skin('cardFrame-1', fillParent),
    node_level: group(
      {
        img_level: skin('levelTag-1', fillParent),
        lab_Lv: label('smallNumberOnLacquer', '', { centerX: 0, centerY: 0 }),
      },
      { left: -4, top: 10, height: 32 },
    ),
    img_exile: picture('image/vamdo/hero/hero.plist/exile', { right: 10, top: 12, hidden: true }),
    img_new: picture('image/vamdo/common/common.plist/new', { right: 8, top: 8, hidden: true }),
    badge: badge([], undefined, { look: 'dot' }),
  },
  { width: 216, height: 306 },
);

interface CardLook {
  /** A line below the name. */
  value?: readonly [phrase: string, values: TextValues];
  /** The peerage that sets the colors, if not the hero's own. */
  peerage?: number;
  isNew?: boolean;
  /** Shows when the hero can be improved. */
  hasBadge?: boolean;
}

/** A hero as a card: portrait, name and level in the colors of the peerage. */
export class HeroCard extends piece(layout) {
  /**
   * The hero's own peerage applies only if the look leaves it undefined; a peerage of 0 is used as
   * given.
   */
  setItem(hero: HeroInfo, { value, peerage = hero.peerageLv, isNew, hasBadge }: CardLook = {}): void {
    const { ui } = this;
    ui.img_frame.path = `skin/cardFrame-${peerage}`;
    ui.img_level.path = `skin/levelTag-${peerage}`;
    ui.img_bg.path = peerageLvPath(peerage);
    ui.img_nameBg.path = heroNameBg(peerage);
    ui.img_avatar.path = heroAvatar(hero.template?.icon ?? hero.heroID);
    ui.lab_name.text = hero.template?.name ?? '';
    ui.lab_Lv.say('bookUpgrade_6', [hero.heroLv]);
    // Must follow the level text, since the tag is sized to it: a label 40 wide gives a tag of 72.
    ui.node_level.width = ui.lab_Lv.width + 32;
    ui.img_exile.active = hero.isExile !== 0;
    ui.img_new.active = isNew ?? false;
    // An empty list leaves the badge with no reminder to watch.
    ui.badge.watch(hasBadge ? 'HeroAttributeUp' : [], { heroID: hero.heroID });
    ui.lab_value.active = value !== undefined;
    if (value) ui.lab_value.say(...value);
    // With a value line, the band grows from 44 to 70 and the name moves up from 5 to 32, which
    // leaves room for the value at the bottom.
    ui.img_nameBg.height = value ? 70 : 44;
    ui.lab_name.pin({ bottom: value ? 32 : 5, centerX: 0 });
  }
}

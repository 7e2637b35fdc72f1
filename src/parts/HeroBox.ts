/*
 * Fills a reward box from one id that may belong to a hero or a beauty. `setItem` searches the
 * hero table first and the beauty table second, and the outcome picks the portrait and the screen
 * that a tap opens. An id found in neither leaves the box as it was and logs a warning.
 */
import { language } from '../core/language';
import { ports } from '../core/ports';
import { int, raw, table, text } from '../core/table';
import { beautyHead, heroAvatar } from '../game/paths';
import { cutout, group, label, picture, skin } from '../widgets/build';
import { halo } from '../widgets/halo';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';

const heroes = table('cfg_hero', { hero_id: int, name: text, icon: raw });
const beauties = table('cfg_beauty', { beauty_id: int, name: text, icon: raw });

const layout = group(
  {
    reminder: halo({ size: 190, centerX: 0, centerY: 0, hidden: true }),
    img_ground: skin('cell-5', fillParent),
    img_mask: cutout(
      { img_beauty: picture('', { size: [112, 140], top: 0, centerX: 0 }) },
      { left: 3, right: 3, top: 3, bottom: 3, shape: { radius: 11 } },
    ),
    img_frame: skin('frame-5', fillParent),
    lab_number: label('overPicture', '', { bottom: 0, centerX: 0, width: 106 }),
  },
  { width: 112, height: 112 },
);

/** Small enough for the names of adjacent boxes. */
const nameSizes = { ar_SD: 24, zh_CN: 24, en_US: 20 };

/** A hero or a beauty among rewards. A tap shows details. */
export class HeroBox extends piece(layout) {
  setItem(id: number, showEffect = false, hideName = false): void {
    const { ui } = this;
    const hero = heroes.get(id);
    // If both tables hold the id, the hero wins. Later choices test `hero`, since `person` doesn't
    // tell which table matched.
    const person = hero ?? beauties.get(id);
    if (!person) {
      console.warn(`Unknown hero or beauty ${id}`);
      return;
    }
    ui.img_beauty.path = hero ? heroAvatar(hero.icon) : beautyHead(person.icon);
    ui.lab_number.runs = [hideName ? { text: '1' } : { text: person.name, size: nameSizes[language.locale] }];
    ui.lab_number.align = hideName ? 'end' : 'center';
    // The name overlaps the lower edge, to leave the face visible.
    ui.lab_number.width = hideName ? 106 : 132;
    // A name gets a width of 132, 10 beyond each side of the 112 wide box, and hangs 14 below it,
    // while the plain 1 stays inside. Both cases are set in full, because the box can be filled
    // again.
    ui.lab_number.pin({ centerX: 0, bottom: hideName ? 0 : -14 });
    ui.reminder.active = showEffect;
    this.onTap = () => ports.open(hero ? 'UI_ShareHero' : 'UI_ShareBeauty', { id });
  }
}

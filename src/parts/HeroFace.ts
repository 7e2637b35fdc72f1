/*
 * Draws a small square portrait whose background and frame both follow the hero's `peerageLv`,
 * with an optional mark of choice. `show` sets each of these on every call, so one face can be
 * reused for another hero.
 */
import type { HeroInfo } from '../features/heroes/HeroInfo';
import { heroAvatar, peerageLvPath } from '../game/paths';
import { chosenMark, cutout, group, picture, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';

const layout = group(
  {
    node_face: cutout(
      {
        img_bg: picture('', { size: [96, 120], top: 0, centerX: 0 }),
        img_avatar: picture('', { size: [96, 120], top: 2, centerX: 0 }),
      },
      { left: 3, right: 3, top: 3, bottom: 3, shape: { radius: 10 } },
    ),
    img_frame: skin('frame-1', fillParent),
    img_chosen: chosenMark,
  },
  { width: 96, height: 96 },
);

/** A small portrait of a hero. */
export class HeroFace extends piece(layout) {
  show(hero: Pick<HeroInfo, 'heroID' | 'peerageLv' | 'template'>, isChosen = false): void {
    this.ui.img_bg.path = peerageLvPath(hero.peerageLv);
    // The hero's id serves as the icon if there is no template or the template has no icon.
    this.ui.img_avatar.path = heroAvatar(hero.template?.icon ?? hero.heroID);
    this.ui.img_frame.path = `skin/frame-${hero.peerageLv}`;
    this.ui.img_chosen.active = isChosen;
  }
}

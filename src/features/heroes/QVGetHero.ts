/*
 * Presents a hero with picture, name and books, as a short staged entrance. `start` hides the
 * picture and the name plate, then brings them in one after the other with sound. `refresh` fills
 * in the content separately and doesn't touch the staging. It reads the hero's template rather
 * than the player's own hero, so the picture, the name and the books don't depend on the hero
 * being in the player's list.
 */
import { hub } from '../../core/hub';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { time } from '../../engine/time';
import { heroPath } from '../../game/paths';
import { BookCell } from '../../parts/BookCell';
import { ShareType, shareButton } from '../../parts/share';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, column, label, picture, row, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { appear, stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';

const layout = scene('QVUIGetHero', {
  img_room: picture('scene/room/study', { top: 0, centerX: 0 }),
  img_light: halo({ size: 900, centerX: 0, top: -40 }),
  node_figure: clip(
    { img_hero: picture('', { size: [560, 900], centerX: 0, top: 150 }) },
    { left: 0, right: 0, top: 40, bottom: 480 },
  ),
  node_name: column(
    {
      img_plate: skin('namePlate', fillParent),
      lab_name: label('title'),
      lab_addition: label('plate'),
    },
    { centerX: 0, bottom: 500, padding: [40, 12], gap: 2 },
  ),
  img_paper: skin('sheet', { left: 0, right: 0, bottom: 0, height: 492 }),
  list_book: list(BookCell, {
    columns: 2,
    gap: 12,
    padding: 12,
    left: 0,
    right: 0,
    bottom: 116,
    height: 364,
    fadesInto: 'sheet',
  }),
  node_act: row(
    { btn_share: shareButton, btn_close: button('share_24', { width: 260 }) },
    { gap: 20, centerX: 0, bottom: 24 },
  ),
});

/** Presents a new hero and the hero's books. */
export class QVGetHero extends view('UI_GetHero', layout) {
  protected override taps = this.onTaps({
    // The view closes from the callback that is handed to `share`, not directly on the tap.
    btn_share: () => GameData.ShareProxy.share(ShareType.hero, () => this.close()),
  });

  override start(): void {
    const { img_hero: hero, node_name: name } = this.ui;
    // Both have to be invisible from the start. Otherwise they would stand there fully drawn until
    // their clips begin, after 0.15 and 0.5 seconds.
    hero.opacity = 0;
    name.opacity = 0;
    // The delays belong to the scope of the view, as does the sound below.
    time.after(0.15, () => void play(hero, appear), this.scope);
    time.after(0.5, () => void play(name, stamp), this.scope);
    GameData.SoundProxy.playSound(audioID.get_hero, this.scope);
    // Tells listeners on the hub which hero is being presented.
    hub.send('OnGetHeroShow', this.params.heroID);
  }

  override refresh(): void {
    const { ui } = this;
    const { heroID } = this.params;
    const { HeroProxy } = GameData;
    const hero = HeroProxy.getHeroTemplate(heroID);
    ui.img_hero.path = heroPath(hero?.icon ?? heroID);
    // Without a template, the name and the list of books stay empty, and the picture falls back to
    // the hero's ID.
    ui.lab_name.text = hero?.name ?? '';
    ui.lab_addition.say('halvix_17', { addition: HeroProxy.getBookStars(heroID) });
    ui.list_book.show(hero?.book_id ?? [], (cell, id) => cell.show(id, 1));
  }
}

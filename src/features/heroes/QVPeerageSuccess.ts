/*
 * Compares a hero before and after a promotion: two cards, the level and book limits of both
 * ranks, and the book experience granted. The earlier state isn't passed in but derived from the
 * hero's current rank minus one, so the rank has to be raised before this screen opens, as
 * TrainingProxy.promote does. On start, the screen closes the promotion dialog and plays a sound;
 * refresh fills in the content.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { peeragePath } from '../../game/paths';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { halo } from '../../widgets/halo';
import { use } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { ChangeLine } from './ChangeLine';
import { HeroCard } from './HeroCard';
import { peerages } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_PEERAGESUCCESS: { heroID: number };
  }
}

const layout = dialog(
  'QVUIPeerageSuccess',
  { title: 'peerageSuc_1' },
  {
    node_heroes: group(
      {
        img_light: halo({ size: 360, centerX: 156, centerY: 0 }),
        node_cards: row(
          {
            node_before: column({ card_before: use(HeroCard), img_before: picture() }, { gap: 10 }),
            img_arrow: skin('becomes', { size: [48, 48] }),
            node_after: column({ card_after: use(HeroCard), img_after: picture() }, { gap: 10 }),
          },
          { gap: 24, centerX: 0, centerY: 0 },
        ),
      },
      { width: 608, height: 380 },
    ),
    line_level: use(ChangeLine),
    line_book: use(ChangeLine),
    node_gift: row(
      { lab_giftTxt: label('body', 'peerageSuc_5'), lab_gift: label('heading', '', { color: tones.good }) },
      { gap: 14 },
    ),
  },
);

/** A hero before and after a promotion. */
export class QVPeerageSuccess extends view('UI_PEERAGESUCCESS', layout) {
  override start(): void {
    ports.close('UI_HEROPEERAGEUP');
    GameData.SoundProxy.playSound(audioID.lv_up, this.scope);
  }

  override refresh(): void {
    const { ui } = this;
    const hero = GameData.HeroProxy.getHero(this.params.heroID);
    const now = peerages.get(hero?.peerageLv ?? 0);
    // A hero now at rank 2 is compared with the row of rank 1. Without a hero or a row for either
    // rank, the content stays unfilled.
    const old = peerages.get((hero?.peerageLv ?? 0) - 1);
    if (!hero || !now || !old) return;
    // Both cards get the same, already promoted hero, so the earlier rank has to be passed
    // explicitly.
    ui.card_before.setItem(hero, { peerage: old.peerage_id });
    ui.card_after.setItem(hero);
    ui.img_before.path = peeragePath(old.peerage_id);
    ui.img_after.path = peeragePath(now.peerage_id);
    ui.line_level.show(['peerageSuc_3'], old.hero_lv_max, now.hero_lv_max);
    ui.line_book.show(['peerageSuc_4'], old.book_lv_max, now.book_lv_max);
    // The grant belongs to the rank that was left, the same row from which promote takes it.
    ui.lab_gift.say('peerageSuc_7', { bookExp: old.book_exp });
    ui.node_gift.active = old.book_exp > 0;
  }
}

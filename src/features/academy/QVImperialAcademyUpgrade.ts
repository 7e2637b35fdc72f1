/*
 * Draws a shelf of readings in order and lets the player pay experience for the next one. Each
 * refresh takes exp and lv from ImperialAcademyProxy and passes the readings to their cells, which
 * compare their own level with the same record to look finished, next or locked. The screen
 * remembers the last level it showed, so it can tell a new reading from a mere change of
 * experience. After a new reading it stamps that book first and scrolls to the following one
 * later.
 */
import { formatItemNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { time } from '../../engine/time';
import { bookItemPath } from '../../game/paths';
import { popup } from '../../ui/frames';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { stamp } from '../../widgets/clips';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import { tones } from '../../widgets/roles';
import { readings } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ImperialAcademyUpgrade: object;
  }
}

const line = { width: 282, align: 'start' } as const;

/**
 * node_next, img_done and node_lock share the space on the right. ShelfCell.show turns on one of
 * them for each reading, so a new state must keep the three conditions exclusive.
 */
const shelf = group(
  {
    img_shelf: picture('scene/library/shelf', fillParent),
    img_light: halo({ size: 168, left: 2, top: -8, hidden: true }),
    img_book: picture('', { size: [124, 124], left: 22, top: 26 }),
    node_words: column(
      {
        lab_lv: label('smallNumberOnLacquer', '', line),
        lab_name: label('heading', '', { ...line, lines: 2, color: '#FFF9C8' }),
        lab_description: label('note', 'imperialacademy_41', { ...line, color: '#81F401' }),
      },
      { left: 158, top: 16, height: 128, gap: 2, across: 'start', along: 'center' },
    ),
    node_next: column(
      {
        node_exp: row(
          {
            img_exp: picture('scene/library/merit', { size: [36, 36] }),
            lab_exp: label('overPicture'),
          },
          { gap: 6 },
        ),
        btn_upgrade: button('imperialacademy_37', { small: true, width: 168 }),
      },
      { right: 14, top: 26, gap: 10 },
    ),
    node_dot: group(
      { badge: badge([], undefined, { look: 'dot' }) },
      { right: 14, top: 72, width: 10, height: 10 },
    ),
    img_done: picture('scene/library/done', { size: [104, 104], right: 44, top: 20, upright: true }),
    node_lock: column(
      { img_lock: skin('lock', { size: [56, 56] }), lab_lock: label('noteOnLacquer', 'imperialacademy_36') },
      { right: 14, top: 28, width: 168, gap: 4 },
    ),
  },
  { width: 632, height: 168 },
);

type Reading = (typeof readings.all)[number];

/** A book, with the price if it is the next one. */
class ShelfCell extends piece(shelf) {
  /**
   * Sets every part that depends on progress in both directions, because refresh calls it again on
   * cells that have already been drawn. With read = 3, level 3 shows as done, level 4 is next and
   * level 5 is locked.
   */
  show({ lv, book_id, national_academy_exp: price }: Reading): void {
    const { ui } = this;
    const { ImperialAcademyProxy } = GameData;
    // Until a record exists, both values count as 0, so the reading of level 1 is shown as the
    // next one.
    const { exp = 0, lv: read = 0 } = ImperialAcademyProxy.record ?? {};
    const isNext = lv === read + 1;
    const isLocked = lv > read + 1;
    // The proxy's canRead knows nothing of this cell, so it counts only together with isNext;
    // otherwise other cells would turn their badge on too.
    const canRead = isNext && ImperialAcademyProxy.canRead;
    const book = GameData.BookProxy.getBookTemplate(book_id);
    ui.img_shelf.path = `scene/library/${isNext ? 'shelfLit' : 'shelf'}`;
    ui.img_light.active = isNext;
    // A book without a template still gets a picture, that of type 1, and an empty name.
    ui.img_book.path = bookItemPath(book?.type ?? 1);
    ui.img_book.opacity = isLocked ? 120 : 255;
    ui.lab_lv.say('imperialacademy_40', [lv]);
    ui.lab_name.text = book?.book_name ?? '';
    ui.lab_name.color = isLocked ? '#C9B79A' : '#FFF9C8';
    ui.lab_description.color = isLocked ? '#C9B79A' : '#81F401';
    ui.node_next.active = isNext;
    ui.lab_exp.say('imperialacademy_39', [exp, price].map(formatItemNum));
    ui.lab_exp.color = canRead ? '#81F401' : tones.badOnLacquer;
    ui.btn_upgrade.enable(canRead, 'error_server_3955');
    ui.btn_upgrade.onTap = () => void ImperialAcademyProxy.requestUpgrade();
    ui.badge.show(Number(canRead));
    ui.img_done.active = lv <= read;
    ui.node_lock.active = isLocked;
  }
}

const layout = popup('QVUIImperialAcademyUpgrade', {
  node_library: group(
    {
      img_case: picture('scene/library/bookcase', { left: 0, right: 0, top: 320, bottom: 0 }),
      list_book: list(ShelfCell, { left: 36, right: 36, top: 330, bottom: 36 }),
      img_top: picture('scene/library/top', { centerX: 0, top: 0 }),
      node_exp: row(
        {
          img_plate: skin('plate', fillParent),
          lab_expCaption: label('title', 'imperialacademy_35'),
          lab_ownExp: label('title'),
        },
        { centerX: 0, top: 256, padding: [64, 16], gap: 12 },
      ),
      btn_close: pictureButton('skin/close', { right: -2, top: 262 }),
    },
    { width: 704, height: 1120, centerX: 0, centerY: 0 },
  ),
});

const scrollDuration = 1;
/** In seconds. Shows a book that was just read before scrolling to the next one. */
const scrollDelay = 1.4;

/** The academy's books, which are read in order and strengthen all heroes. */
export class QVImperialAcademyUpgrade extends view('UI_ImperialAcademyUpgrade', layout) {
  protected override readonly changesWith = ['S2C_HANLIN_RET', 'HanLinBookUp'] as const;

  /**
   * Level at the last refresh. It stays undefined until the first one, which keeps the opening of
   * the screen from being celebrated as a new reading.
   */
  private read: number | undefined;

  override refresh(): void {
    const { list_book, lab_ownExp } = this.ui;
    const { exp = 0, lv = 0 } = GameData.ImperialAcademyProxy.record ?? {};
    lab_ownExp.text = formatItemNum(exp);
    list_book.show(readings.all, (cell, reading) => cell.show(reading));
    const hasRead = this.read !== undefined && lv > this.read;
    // The texts and cells above are already up to date here. Leaving now keeps a change of
    // experience alone from pulling the list away from where the player has scrolled.
    if (lv === this.read) return;
    this.read = lv;
    // lv counts the finished readings, so as an index it points at the next one: after 3 readings,
    // index 3 is the fourth. The limit keeps the last book in view once all are read.
    const turn = () => list_book.scrollToIndex(Math.min(lv, readings.all.length - 1), scrollDuration);
    if (hasRead) this.celebrate(lv - 1);
    // On the first refresh there is nothing to celebrate, so the list goes to the current book
    // with a delay of 0.
    time.after(hasRead ? scrollDelay : 0, turn, this.scope);
  }

  /**
   * Expects the index of the finished reading, one less than the level reached. Without a cell for
   * it the effects are skipped, while refresh still scrolls.
   */
  private celebrate(index: number): void {
    const cell = this.ui.list_book.cellAt(index);
    if (!cell) return;
    GameData.SoundProxy.playSound(audioID.get1, this.scope);
    void play(cell.ui.img_done, stamp);
    ports.flyTexts([['imperialacademy_41']], cell);
  }
}

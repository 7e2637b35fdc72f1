/*
 * Shows a book as a row with picture, level, name, aptitude and stars. The layout declares the
 * parts, and show fills them from the book's template.
 */
import { GameData } from '../core/services';
import { bookItemPath } from '../game/paths';
import { badge } from '../widgets/badge';
import { column, group, label, picture, skin } from '../widgets/build';
import { fillParent } from '../widgets/part';
import { piece } from '../widgets/piece';
import { stars } from '../widgets/stars';

const layout = group(
  {
    img_row: skin('row', fillParent),
    img_book: picture('', { size: [72, 72], left: 8, top: 12 }),
    lab_lv: label('smallNumber', '', { left: 4, bottom: 8, width: 78 }),
    node_words: column(
      {
        lab_name: label('item', '', { width: 216, lines: 2, align: 'start' }),
        lab_aptitude: label('note', '', { width: 216, align: 'start' }),
        node_stars: stars(18),
      },
      { left: 98, centerY: 0, across: 'start' },
    ),
    badge: badge(),
  },
  { width: 334, height: 124 },
);

/** Phrases for a book's aptitude, by attribute. */
const aptitudes: Record<number, string> = { 1: 'halvix_46', 2: 'halvix_47', 3: 'halvix_48', 4: 'halvix_49' };

/** A book with its aptitude at a level. */
export class BookCell extends piece(layout) {
  show(bookID: number, level: number): void {
    const book = GameData.BookProxy.getBookTemplate(bookID);
    // An unknown book leaves the cell as it was, including the content of a previous book.
    if (!book) return;
    const { ui } = this;
    ui.img_book.path = bookItemPath(book.type);
    ui.lab_name.say('halvix_58', [book.book_name]);
    ui.lab_lv.say('halvix_75', [level]);
    // The aptitude grows with stars and level: 5 stars at level 3 give 15. A type outside 1 to 4
    // has no entry in the table and gets the empty fallback.
    ui.lab_aptitude.say(aptitudes[book.type] ?? '', { num: book.star * level });
    ui.node_stars.show(book.star);
  }
}

/*
 * Shows one hero's books in two columns below a line with their summed addition. `refresh` reads
 * the hero chosen by `heroID`, so that must be set first. It then binds each cell to a badge and
 * to the upgrade screen for the same hero and book.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { BookCell } from '../../../parts/BookCell';
import { group, label } from '../../../widgets/build';
import { list } from '../../../widgets/list';
import { piece } from '../../../widgets/piece';

const layout = group(
  {
    lab_addition: label('body', '', { left: 24, top: 0, align: 'start' }),
    list_book: list(BookCell, { columns: 2, gap: 12, padding: 10, left: 0, right: 0, top: 32, bottom: 0 }),
  },
  { width: 720, height: 380 },
);

export class BooksPanel extends piece(layout) {
  heroID = 0;

  override refresh(): void {
    const { HeroProxy, BookProxy } = GameData;
    const hero = HeroProxy.getHero(this.heroID);
    // An unknown hero leaves the earlier content in place.
    if (!hero) return;
    const books = hero.template?.book_id ?? [];
    const academy = HeroProxy.bonuses.academyLevel;
    // A book without an entry in the hero's map counts as level 1, not 0.
    const level = (id: number) => hero.bookDic.get(id) ?? 1;
    const star = (id: number) => BookProxy.getBookTemplate(id)?.star ?? 0;
    const addition = books.reduce((sum, id) => sum + star(id) * level(id) + academy(id), 0);
    this.ui.lab_addition.say('halvix_17', { addition });
    this.ui.list_book.show(books, (cell, bookID) => {
      cell.show(bookID, level(bookID) + academy(bookID));
      cell.ui.badge.watch('BookLvUp1', { heroID: hero.heroID, bookID });
      cell.onTap = () => ports.open('UI_BOOKUPGRADE', { heroID: hero.heroID, bookID });
    });
  }
}

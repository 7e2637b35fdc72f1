/*
 * Works out how a hero's books can be raised, checks whether the hero can afford it, and carries
 * out the attempt with the server. `getStudies` builds the options from the cost table, and
 * callers pass one of them back to `canUpBook` or `study`. The heroes themselves belong to
 * `HeroProxy`; this service changes their book levels and experience in place and then announces
 * it, which also refreshes the reminders registered at the start.
 */
import { ask } from '../../core/ask';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import type { ItemInfo } from '../../game/items';
import { StudyWay } from './rules';
import { bookCosts, bookTemplates, peerages } from './tables';

declare module '../../core/services' {
  interface Services {
    BookProxy: BookProxy;
  }
}

/** A way to raise a book, for an item or the hero's own book experience. */
export interface Study {
  readonly way: StudyWay;
  readonly cost: ItemInfo;
  /** In ten thousandths. */
  readonly probability: number;
}

export class BookProxy extends Service {
  override start(): void {
    const { ReminderProxy, HeroProxy } = GameData;
    const changes = ['S2C_HEROS_RET', 'HeroAttributeChange'] as const;
    // Reminders look only at studies paid with experience, so a book that could be raised just
    // with items doesn't count.
    const canStudy = (heroID: number, bookID: number) =>
      this.getStudies(bookID).some(
        (study) => study.way === StudyWay.Experience && this.canUpBook(heroID, bookID, study),
      );
    ReminderProxy.registerCommand('BookLvUp1', ({ heroID, bookID }) => canStudy(heroID, bookID), changes);
    ReminderProxy.registerCommand(
      'BookLvUp2',
      ({ heroID }) =>
        HeroProxy.getHeroTemplate(heroID)?.book_id.filter((id) => canStudy(heroID, id)).length ?? 0,
      changes,
    );
  }

  getBookTemplate(bookID: number) {
    return bookTemplates.get(bookID);
  }

  /** Returns the ways to raise a book: the first item, experience and, for most books, a second item. */
  getStudies(bookID: number): Study[] {
    const book = bookTemplates.get(bookID);
    // An unknown book has no type to match, so it ends up with no studies.
    const costs = bookCosts.with('star', book?.star ?? 0).find(({ type }) => type === book?.type);
    if (!costs) return [];
    const [first, second] = costs.items;
    return [
      ...(first ? [{ way: StudyWay.FirstItem, ...first }] : []),
      {
        way: StudyWay.Experience,
        cost: { id: 'book_exp', amount: costs.book_exp },
        probability: 10_000,
      },
      ...(second ? [{ way: StudyWay.SecondItem, ...second }] : []),
    ];
  }

  isMaxBookLv(heroID: number, bookID: number): boolean {
    const hero = GameData.HeroProxy.getHero(heroID);
    // The cap depends on the hero's peerage. Without a matching row it is 0, which makes every
    // book count as complete.
    const cap = peerages.get(hero?.peerageLv ?? 0)?.book_lv_max ?? 0;
    return (hero?.bookDic.get(bookID) ?? 0) >= cap;
  }

  /** Returns how much there is of the item or experience that a study costs. */
  getHeld(heroID: number, { way, cost }: Study): number {
    return way === StudyWay.Experience
      ? (GameData.HeroProxy.getHero(heroID)?.bookExp ?? 0)
      : GameData.ItemProxy.getItemCount(cost.id);
  }

  canUpBook(heroID: number, bookID: number, study: Study): boolean {
    return !this.isMaxBookLv(heroID, bookID) && this.getHeld(heroID, study) >= study.cost.amount;
  }

  /** Tries to raise a book. Returns whether it succeeded, or undefined if it wasn't tried. */
  async study(heroID: number, bookID: number, study: Study): Promise<boolean | undefined> {
    const { HeroProxy } = GameData;
    const isExperience = study.way === StudyWay.Experience;
    if (!this.canUpBook(heroID, bookID, study)) {
      ports.toast(isExperience ? 'bookUpgrade_3' : 'halvix_53');
      return undefined;
    }
    // The request names the book by its zero-based position in the template's list, not by its id.
    const index = HeroProxy.getHeroTemplate(heroID)!.book_id.indexOf(bookID);
    const reply = await ask(
      'C2S_HERO_BOOK_LVUP_REQ',
      { hero_id: heroID, book_idx: index, lvup_type: study.way },
      { reload: () => HeroProxy.requestInfos() },
    );
    // Looked up after the wait, because a roster that arrives meanwhile replaces the `HeroInfo`
    // objects.
    const hero = HeroProxy.getHero(heroID);
    if (!reply || !hero) return undefined;
    // Experience is spent whether or not the attempt succeeds. Item costs aren't deducted here.
    if (isExperience) hero.bookExp -= study.cost.amount;
    if (reply.succ) {
      // A book without an entry counts as level 1, so its first success stores 2. Setting the
      // level also discards the cached strength, before listeners read it.
      hero.bookDic.set(bookID, (hero.bookDic.get(bookID) ?? 1) + 1);
      hub.send('BookLevelUp');
    }
    hub.send('HeroAttributeChange', heroID);
    return reply.succ;
  }
}

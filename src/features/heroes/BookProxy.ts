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
  /** Attempts without a reply. Their costs are already spent here. */
  private readonly attempts = new Set<{ heroID: number; bookID: number; study: Study }>();

  override start(): void {
    const { ReminderProxy, HeroProxy } = GameData;
    const changes = ['S2C_HEROS_RET', 'HeroAttributeChange'] as const;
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

  /** Whether the hero's rank allows no more levels, also after `gained` more. */
  isMaxBookLv(heroID: number, bookID: number, gained = 0): boolean {
    const hero = GameData.HeroProxy.getHero(heroID);
    const cap = peerages.get(hero?.peerageLv ?? 0)?.book_lv_max ?? 0;
    return (hero?.bookDic.get(bookID) ?? 0) + gained >= cap;
  }

  /** Returns how much is left of the item or experience that a study costs. */
  getHeld(heroID: number, { way, cost }: Study): number {
    const isExperience = way === StudyWay.Experience;
    let held = isExperience
      ? (GameData.HeroProxy.getHero(heroID)?.bookExp ?? 0)
      : GameData.ItemProxy.getItemCount(cost.id);
    for (const { heroID: other, study } of this.attempts) {
      if (study.cost.id === cost.id && (!isExperience || other === heroID)) held -= study.cost.amount;
    }
    return Math.max(0, held);
  }

  canUpBook(heroID: number, bookID: number, study: Study): boolean {
    return !this.isMaxBookLv(heroID, bookID) && this.getHeld(heroID, study) >= study.cost.amount;
  }

  /** Whether the pending attempts, if all succeed, take the book to its highest level. */
  private isNearMax(heroID: number, bookID: number): boolean {
    const pending = [...this.attempts].filter((each) => each.heroID === heroID && each.bookID === bookID);
    return pending.length > 0 && this.isMaxBookLv(heroID, bookID, pending.length);
  }

  /**
   * Tries to raise a book, without waiting for earlier attempts. Returns whether it succeeded, or undefined if it
   * wasn't tried.
   */
  async study(heroID: number, bookID: number, study: Study): Promise<boolean | undefined> {
    const { HeroProxy } = GameData;
    const isExperience = study.way === StudyWay.Experience;
    if (this.isNearMax(heroID, bookID)) return undefined;
    if (!this.canUpBook(heroID, bookID, study)) {
      ports.toast(isExperience ? 'bookUpgrade_3' : 'halvix_53');
      return undefined;
    }
    const index = HeroProxy.getHeroTemplate(heroID)!.book_id.indexOf(bookID);
    const attempt = { heroID, bookID, study };
    this.attempts.add(attempt);
    const reply = await ask(
      'C2S_HERO_BOOK_LVUP_REQ',
      { hero_id: heroID, book_idx: index, lvup_type: study.way },
      { isQuiet: true, reload: () => HeroProxy.requestInfos() },
    );
    this.attempts.delete(attempt);
    const hero = HeroProxy.getHero(heroID);
    if (!reply || !hero) return undefined;
    if (isExperience) hero.bookExp -= study.cost.amount;
    if (reply.succ) {
      hero.bookDic.set(bookID, (hero.bookDic.get(bookID) ?? 1) + 1);
      hub.send('BookLevelUp');
    }
    hub.send('HeroAttributeChange', heroID);
    return reply.succ;
  }
}

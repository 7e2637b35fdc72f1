import { ask } from '../../core/ask';
import { hub } from '../../core/hub';
import type { ItemInfo } from '../../core/items';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { StudyWay } from './rules';
import { bookCosts, bookTemplates, peerages } from './tables';

declare module '../../core/services' {
  interface Services {
    BookProxy: BookProxy;
  }
}

/** A way to raise a book. The experience is the hero's own. */
export interface Study {
  readonly way: StudyWay;
  readonly cost: ItemInfo;
  /** The chance in ten thousand. */
  readonly probability: number;
}

/** Lets heroes study their books. */
export class BookProxy extends Service {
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

  getBookTemplate(bookId: number) {
    return bookTemplates.get(bookId);
  }

  /** The ways to raise a book: the first item, experience, and for most books a second item. */
  getStudies(bookId: number): Study[] {
    const book = bookTemplates.get(bookId);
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

  isMaxBookLv(heroId: number, bookId: number): boolean {
    const hero = GameData.HeroProxy.getHero(heroId);
    const cap = peerages.get(hero?.peerageLv ?? 0)?.book_lv_max ?? 0;
    return (hero?.bookDic.get(bookId) ?? 0) >= cap;
  }

  /** How much a hero has of what a study costs. */
  getHeld(heroId: number, { way, cost }: Study): number {
    return way === StudyWay.Experience
      ? (GameData.HeroProxy.getHero(heroId)?.bookExp ?? 0)
      : GameData.ItemProxy.getItemCount(cost.id);
  }

  canUpBook(heroId: number, bookId: number, study: Study): boolean {
    return !this.isMaxBookLv(heroId, bookId) && this.getHeld(heroId, study) >= study.cost.amount;
  }

  /** Tries to raise a book. It gives whether that has succeeded, and nothing when it wasn't tried. */
  async study(heroId: number, bookId: number, study: Study): Promise<boolean | undefined> {
    const { HeroProxy } = GameData;
    const isExperience = study.way === StudyWay.Experience;
    if (!this.canUpBook(heroId, bookId, study)) {
      ports.toast(isExperience ? 'bookUpgrade_3' : 'halvix_53');
      return undefined;
    }
    const index = HeroProxy.getHeroTemplate(heroId)!.book_id.indexOf(bookId);
    const reply = await ask(
      'C2S_HERO_BOOK_LVUP_REQ',
      { hero_id: heroId, book_idx: index, lvup_type: study.way },
      { reload: () => HeroProxy.requestInfos() },
    );
    const hero = HeroProxy.getHero(heroId);
    if (!reply || !hero) return undefined;
    if (isExperience) hero.bookExp -= study.cost.amount;
    if (reply.succ) {
      hero.bookDic.set(bookId, (hero.bookDic.get(bookId) ?? 1) + 1);
      hub.send('BookLevelUp');
    }
    hub.send('HeroAttributeChange', heroId);
    return reply.succ;
  }
}

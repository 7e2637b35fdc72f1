/*
 * Lets the player try to raise the level of one book of a hero, with a chance of failure. Each row
 * shows the cost and chance of one way and passes its tap to `attempt`, which waits for the
 * result, draws the new state and then plays the effect of success or failure. `refresh` fills the
 * whole dialog from the proxies and gives the rows their handlers anew. `isPlaying` connects the
 * two halves: it is set after a result and cleared by a timer.
 */
import { formatItemNum } from '../../core/numbers';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { time } from '../../engine/time';
import { bookItemPath, heroAvatar } from '../../game/paths';
import { itemBox } from '../../parts/itemBox';
import { flyTexts } from '../../ui/feedback/FlyText';
import { dialog } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { shake, shine } from '../../widgets/clips';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import { stars } from '../../widgets/stars';
import type { Study } from './BookProxy';
import { StudyWay } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_BOOKUPGRADE: { heroID: number; bookID: number };
  }
}

const studyLayout = group(
  {
    img_row: skin('row', fillParent),
    box_item: itemBox(90, { left: 14, centerY: 0 }),
    lab_cost: label('item', '', { left: 122, top: 13, width: 316, align: 'start' }),
    lab_chance: label('note', '', { left: 122, top: 50, width: 316, align: 'start' }),
    bar_chance: progress({ kind: 'ours', height: 14, left: 124, bottom: 15, width: 300 }),
    btn_up: button('halvix_11', { kind: 'secondary', small: true, width: 140, right: 16, centerY: 0 }),
  },
  { width: 608, height: 126 },
);

/** One way to raise the book, with its cost and chance. */
class StudyRow extends piece(studyLayout) {
  /**
   * Fills the row for one way of studying. The row doesn't study by itself: a tap calls `attempt`,
   * which the dialog supplies.
   */
  show(heroID: number, bookID: number, study: Study, attempt: () => void): void {
    const { BookProxy, ItemProxy } = GameData;
    const { ui } = this;
    const { cost, probability, way } = study;
    const isMax = BookProxy.isMaxBookLv(heroID, bookID);
    // Experience has a phrase of its own as its name, and its box opens no item detail. The other
    // ways take their name from the item that they cost.
    const name = way === StudyWay.Experience ? phrase('resource_book_exp') : ItemProxy.getItemName(cost.id);
    const held = formatItemNum(BookProxy.getHeld(heroID, study));
    ui.box_item.setItem({ id: cost.id }, { opensDetail: way !== StudyWay.Experience });
    // Reads like "Name (12/5)" for 12 held and a cost of 5. At the highest level, "MAX" takes the
    // place of the cost.
    ui.lab_cost.text = `${name} (${held}/${isMax ? 'MAX' : formatItemNum(cost.amount)})`;
    // The state of the button also decides the color of the cost, so this line has to come before
    // the color is set.
    ui.btn_up.isReady = BookProxy.canUpBook(heroID, bookID, study);
    ui.lab_cost.color = ui.btn_up.isReady ? tones.good : tones.bad;
    // The chance is counted in ten-thousandths. A probability of 2500 is shown as 25 and fills a
    // quarter of the bar.
    ui.lab_chance.say('bookUpgrade_2', { PR: probability / 100 });
    ui.bar_chance.show(probability, 10_000);
    ui.btn_up.active = !isMax;
    ui.btn_up.onTap = attempt;
  }
}

const layout = dialog(
  'QVUIBookUpgrade',
  { title: 'bookUpgrade_1', centerY: -118 },
  {
    img_reader: picture('', { size: [224, 280], centerX: 0, top: -272, z: -1 }),
    img_piles: picture('study/piles', { centerX: 0, top: -294, z: -2 }),
    node_book: group(
      {
        img_inset: skin('inset', fillParent),
        img_light: picture('skin/halo', { size: [220, 220], left: -24, centerY: 0, opacity: 0 }),
        img_book: picture('', { size: [128, 128], left: 22, centerY: 0 }),
        lab_name: label('item', '', { left: 172, top: 18, width: 420, align: 'start' }),
        node_stars: stars(24, { left: 172, top: 58 }),
        lab_now: label('body', '', { left: 172, top: 92, width: 420, align: 'start' }),
        lab_next: label('body', '', { left: 172, top: 124, width: 420, align: 'start', color: tones.good }),
        lab_academy: label('note', '', { left: 172, top: 156, width: 420, align: 'start' }),
      },
      { width: 608, height: 200 },
    ),
    list_cost: column(
      { study_0: use(StudyRow), study_1: use(StudyRow), study_2: use(StudyRow) },
      { gap: 12 },
    ),
  },
);

/** Phrases by the attribute that a book raises. */
const bookPhrases: Record<number, { now: string; next: string; gained: string }> = {
  1: { now: 'halvix_38', next: 'halvix_42', gained: 'bookUp_1' },
  2: { now: 'halvix_39', next: 'halvix_43', gained: 'bookUp_2' },
  3: { now: 'halvix_40', next: 'halvix_44', gained: 'bookUp_3' },
  4: { now: 'halvix_41', next: 'halvix_45', gained: 'bookUp_4' },
};

/** From the middle of the hero's picture. Rising texts cover no label here. */
const textOffset = { y: -84 };

/** Raises a book of a hero, in one of two or three ways. */
export class QVBookUpgrade extends view('UI_BOOKUPGRADE', layout) {
  /** True during the effect of an attempt. Taps are ignored then. */
  private isPlaying = false;

  protected override changesWith = ['S2C_HEROS_RET', 'ItemChange'] as const;

  private get book() {
    return GameData.BookProxy.getBookTemplate(this.params.bookID);
  }

  /**
   * Makes one attempt and shows its outcome. The result can be true, false or undefined, and only
   * the first two have an effect to play.
   */
  private async attempt(study: Study): Promise<void> {
    if (this.isPlaying) return;
    const { heroID, bookID } = this.params;
    const { BookProxy } = GameData;
    const isLearned = await this.whileValid(BookProxy.study(heroID, bookID, study));
    // Undefined is neither success nor failure. It has to be told apart from false, or a failure
    // would be shown for it.
    if (isLearned === undefined) return;
    // Without enough for another attempt, taps show at once what is missing.
    this.isPlaying = BookProxy.canUpBook(heroID, bookID, study);
    // The labels are updated before the effect starts, so the texts rise over the new level and
    // the new amounts.
    this.refresh();
    this.showOutcome(isLearned);
  }

  private showOutcome(isLearned: boolean): void {
    const { img_light: light, img_reader: from } = this.ui;
    // If the book has no template, the effect still plays, as for a book of type 1 with one star.
    const { type = 1, star = 1 } = this.book ?? {};
    const flight = { from, offset: textOffset, isMute: true };
    GameData.SoundProxy.playSound(isLearned ? audioID.bookLvUp : audioID.up_fail, this.scope);
    if (isLearned) {
      play(light, shine);
      // A level adds one point per star, so there is one text per star: a book with three stars
      // sends up three texts, 0.3 seconds apart.
      const gains = Array.from({ length: star }, () => [bookPhrases[type]!.gained] as const);
      void flyTexts(gains, { ...flight, seconds: 0.8, distance: 120, interval: 0.3 });
    } else {
      play(from, shake);
      void flyTexts([['bookUpgrade_8']], { ...flight, seconds: 0.6, distance: 50 });
    }
    // Ends the pause that `attempt` began. It runs by time alone, 1 second after a success and 0.6
    // after a failure, and doesn't wait for the clip or the texts.
    const stop = () => {
      this.isPlaying = false;
    };
    time.after(isLearned ? 1 : 0.6, stop, this.scope);
  }

  override refresh(): void {
    const { book, ui } = this;
    const { heroID, bookID } = this.params;
    const { BookProxy, HeroProxy } = GameData;
    if (!book) return;
    const hero = HeroProxy.getHero(heroID);
    // A hero without an entry for this book, or a hero that isn't found, counts as having the book
    // at level 1.
    const level = hero?.bookDic.get(bookID) ?? 1;
    const academy = HeroProxy.bonuses.academyLevel(bookID);
    const isMax = BookProxy.isMaxBookLv(heroID, bookID);
    // The type must be one of the keys 1 to 4 of `bookPhrases`. Another type would throw here,
    // before anything is drawn.
    const { now, next } = bookPhrases[book.type]!;
    ui.img_reader.path = heroAvatar(hero?.template?.icon ?? heroID);
    ui.img_book.path = bookItemPath(book.type);
    ui.node_stars.show(book.star);
    ui.lab_name.say('bookUpgrade_4', { name: book.book_name, lv: level });
    // Stars multiply the sum of the book's level and the academy's. With 3 stars, level 5 and
    // academy level 2, this line shows 3 × 7 = 21 and the next one 3 × 8 = 24. At the highest
    // level, a phrase replaces the second number.
    ui.lab_now.say(now, { num: book.star * (level + academy) });
    ui.lab_next.say(next, { num: isMax ? phrase('halvix_31') : book.star * (level + 1 + academy) });
    ui.lab_academy.say('bookUpgrade_7', [academy]);
    const studies = BookProxy.getStudies(bookID);
    // There are three fixed rows. With two ways to study, the third has no entry and is hidden.
    for (const [at, row] of [ui.study_0, ui.study_1, ui.study_2].entries()) {
      const study = studies[at];
      row.active = study !== undefined;
      // The handler keeps the study that this row shows, so a tap attempts exactly that way. It is
      // replaced at each refresh together with the row's content.
      if (study) row.show(heroID, bookID, study, () => void this.attempt(study));
    }
  }
}

/*
 * Builds the screen on which the heroes of one event are looked through and recruited. The groups
 * at the top describe its parts, and refresh fills them from the services and from the index of
 * the chosen hero. Arrows and seats change that index through choose, which refreshes the screen.
 * The recruit button hands the event and the candidate to ActivityRecruitProxy, and the screen
 * shows the result once the heroes or items have changed.
 */
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { fade, run } from '../../engine/motion';
import type { Activity } from '../../game/activities/Activity';
import { heroAvatar, heroPath, imgFilePath } from '../../game/paths';
import { datesOf } from '../../parts/activityList';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, fillColor, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { countdown } from '../../widgets/countdown';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';
import type { Candidate } from './tables';

/**
 * Adds the screen to the shared list of parameters, so that the compiler knows the type of
 * params.id below. It has no effect at run time.
 */
declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityRecruit: { id: number };
  }
}

/**
 * The width is what the list leaves in node_books: 336 less 21 on both sides. The height has to
 * equal bookHeight, which the length of the divider is based on.
 */
const book = group(
  {
    img_line: skin('line', { left: 0, right: 0, bottom: 0, height: 2 }),
    lab_book: label('note', '', { left: 8, centerY: 0, width: 212, lines: 2, align: 'start' }),
    lab_star: label('heading', '', { right: 6, centerY: 0, maxWidth: 56, align: 'end' }),
  },
  { width: 294, height: 62 },
);

class BookRow extends piece(book) {
  show(bookID: number): void {
    // A book that isn't in the table shows an empty name and 0 stars.
    const { book_name = '', star = 0 } = GameData.BookProxy.getBookTemplate(bookID) ?? {};
    this.ui.lab_book.text = book_name;
    this.ui.lab_star.say('common_6', [star]);
  }
}

/**
 * As high as list_hero, which has a single row. The light is larger than the seat and reaches 40
 * above it.
 */
const seat = group(
  {
    img_light: halo({ size: 210, centerX: 0, top: -40, hidden: true }),
    img_ground: picture('', { size: [128, 128], centerX: 0, top: 0 }),
    node_face: clip(
      { img_avatar: picture('', { size: [116, 145], centerX: 0, top: 4 }) },
      { centerX: 0, top: 6, width: 116, height: 116, shape: { radius: 12 } },
    ),
    img_cup: picture('scene/recruit/cup', { centerX: 0, bottom: 0 }),
  },
  { width: 148, height: 156 },
);

const frame = (isChosen: boolean) =>
  imgFilePath(`vamdo/activity/activity_1.plist/${isChosen ? 'qtdl_an' : 'qtdl_an_over'}`);

class Seat extends piece(seat) {
  show({ hero_id }: Candidate, isChosen: boolean): void {
    const { ui } = this;
    ui.img_light.active = isChosen;
    ui.img_ground.path = frame(isChosen);
    // The hero's id serves as the icon if there is no template.
    ui.img_avatar.path = heroAvatar(GameData.HeroProxy.getHeroTemplate(hero_id)?.icon ?? hero_id);
  }
}

/**
 * The recruit button has no text of its own: node_cost lies over it as its caption. lab_recruited
 * takes the same place at the bottom, so refresh must show either the first two or the label.
 */
const layout = fullScreen(
  'QVUIActivityRecruit',
  { title: '', background: 0x2a0b0a },
  {
    img_pavilion: picture('', { centerX: 0, top: 104 }),
    img_light: halo({ size: 800, centerX: -140, top: 90, opacity: 150 }),
    img_role: picture('', { size: [543, 873], centerX: -146, top: 166 }),
    img_table: picture('', { centerX: 0, top: 104, upright: true }),
    node_time: group(
      {
        img_time: fillColor(0x2a0b0a, { ...fillParent, alpha: 0.86 }),
        lab_date: label('noteOnLacquer', '', { left: 24, centerY: 0, maxWidth: 410, align: 'start' }),
        lab_countdown: countdown('noteOnLacquer', {
          phrase: 'activity_110',
          pattern: 'h:mm:ss',
          right: 24,
          centerY: 0,
          maxWidth: 250,
          align: 'end',
        }),
      },
      { left: 0, right: 0, top: 104, height: 48 },
    ),
    node_books: group(
      {
        img_sheet: skin('paper', { left: 8, right: 8, top: 20, bottom: 20 }),
        img_rod: picture('task/rod', { left: 0, right: 0, top: 0, height: 44 }),
        img_foot: picture('task/rod', { left: 0, right: 0, bottom: 0, height: 44 }),
        lab_name: label('name', '', { centerX: 0, top: 56, width: 250 }),
        lab_qual: label('heading', '', { centerX: 0, top: 98, width: 250 }),
        list_book: list(BookRow, { left: 21, right: 21, top: 146, bottom: 50 }),
        img_divider: fillColor(0xcdb07a, { right: 84, top: 146, width: 2, height: 388 }),
      },
      { right: 16, top: 216, width: 336, height: 584 },
    ),
    list_hero: list(Seat, { rows: 1, left: 52, right: 52, top: 946, height: 156, gap: 8 }),
    btn_prev: pictureButton('skin/arrowBack', { left: -4, top: 984 }),
    btn_next: pictureButton('skin/arrow', { right: -4, top: 984 }),
    btn_recruit: button('', { centerX: 0, bottom: 38, width: 400 }),
    node_cost: row(
      { img_token: picture('', { size: [64, 64] }), lab_cost: label('numberOnLacquer') },
      { centerX: 0, bottom: 40, height: 76, gap: 14 },
    ),
    lab_recruited: label('title', 'activity_112', { centerX: 0, bottom: 54, hidden: true }),
  },
);

/** Number of seats that fit side by side. */
const seats = 4;
/**
 * Must match the height of the book group.
 */
const bookHeight = 62;

/** Shows one hero at a time, with the books and the price. */
export class QVActivityRecruit extends view('UI_ActivityRecruit', layout) {
  protected override changesWith = ['ActivityChange', 'S2C_HEROS_RET', 'ItemChange'] as const;
  protected override taps = this.onTaps({
    btn_prev: () => this.choose(this.chosen - 1),
    btn_next: () => this.choose(this.chosen + 1),
    btn_recruit: () => void this.recruit(),
  });
  /**
   * Index into candidates. choose accepts an index only if there is a candidate for it, so it
   * needs no other range check.
   */
  private chosen = 0;

  private get event(): Activity | undefined {
    // Undefined if the event can't be found. It is looked up on each use, so the screen doesn't
    // hold on to an outdated event.
    return GameData.ActivityRecruitProxy.getActivity(this.params.id);
  }

  private get candidates(): readonly Candidate[] {
    return this.event ? GameData.ActivityRecruitProxy.candidatesOf(this.event) : [];
  }

  private choose(index: number): void {
    // This also stops the arrows at both ends: index -1, or 5 in a group of five, has no
    // candidate, so nothing happens and the choice doesn't wrap around.
    if (index === this.chosen || !this.candidates[index]) return;
    this.chosen = index;
    const { img_role, list_hero } = this.ui;
    // Hidden before refresh changes the picture, so the new hero fades in and the old one doesn't
    // flash up.
    img_role.opacity = 0;
    run(img_role.scope, fade(img_role, 0.2, 255));
    this.refresh();
    // Comes after refresh, which has filled the list for the new choice.
    list_hero.scrollToIndex(index, 0.5, true);
  }

  private recruit(): unknown {
    const candidate = this.candidates[this.chosen];
    // Gives undefined without an event or a candidate, otherwise the promise of the purchase. The
    // tap handler ignores either.
    return this.event && candidate && GameData.ActivityRecruitProxy.recruit(this.event, candidate);
  }

  override refresh(): void {
    const { ui, event, candidates } = this;
    const candidate = candidates[this.chosen];
    // Without an event or a candidate, the screen keeps what it showed last.
    if (!event || !candidate) return;
    const { HeroProxy, ItemProxy } = GameData;
    ui.lab_title.text = event.info.name;
    ui.img_pavilion.path = `scene/recruit/${event.id}`;
    ui.img_table.path = `scene/recruit/${event.id}/table`;
    ui.lab_date.say('activity_109', datesOf(event, phrase('common_9')));
    ui.lab_countdown.show(event.endTime);
    ui.list_hero.show(candidates, (cell, each, index) => {
      cell.show(each, index === this.chosen);
      // Set again on each refresh, so that a tap always means the index which the cell shows now.
      cell.onTap = () => this.choose(index);
    });
    // Four candidates fit side by side, so the arrows appear from the fifth on.
    ui.btn_prev.active = ui.btn_next.active = candidates.length > seats;

    const { hero_id, cost } = candidate;
    const hero = HeroProxy.getHeroTemplate(hero_id);
    // A hero without a template has no books: the list is empty and the divider gets a height of
    // 0.
    const books = hero?.book_id ?? [];
    ui.img_role.path = heroPath(hero?.icon ?? hero_id);
    ui.lab_name.text = hero?.name ?? '';
    ui.lab_qual.say('activity_111', [HeroProxy.getBookStars(hero_id)]);
    ui.list_book.show(books, (cell, id) => cell.show(id));
    // Three books give 186. Seven would give 434, which is cut to 388, the height of the list: 584
    // less 146 above and 50 below.
    ui.img_divider.height = Math.min(388, books.length * bookHeight);

    const isHere = HeroProxy.getHero(hero_id) !== undefined;
    // Button and price go together. They are hidden once the player has the hero, however it was
    // obtained.
    ui.btn_recruit.active = ui.node_cost.active = !isHere;
    ui.lab_recruited.active = isHere;
    ui.img_token.path = imgFilePath(`vamdo/activity/activity_heroicon.plist/${cost.id}`);
    // Shows the amount owned next to the price, so it has to follow ItemChange as well.
    ui.lab_cost.say('halvix_66', [ItemProxy.getItemCount(cost.id), cost.amount]);
  }
}

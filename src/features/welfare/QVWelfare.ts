/*
 * Shows a strip of tabs with one page below it, taken from the entries that features add to
 * `welfarePages`. `onLoad` filters and sorts them into `rows`, and `choose` then switches pages
 * for the first display, the tabs and the arrows alike. `chosen` is an index into `rows`, and
 * `refresh` redraws the tabs and arrows from these two fields. `tabOffset` lives outside the
 * class, so it survives closing the screen.
 */
import { on } from '../../core/hub';
import { sortBy } from '../../core/sort';
import { imgFilePath } from '../../game/paths';
import { type WelfarePage, welfarePages } from '../../parts/welfarePages';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import { clip, group, label, picture, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { pages } from '../../widgets/pages';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';

declare module '../../core/ports' {
  interface ScreenParams {
    /** One of `WelfareViewMode`; defaults to the first page. */
    UI_Welfare: { viewMode?: number };
  }
}

const tab = group(
  {
    img_chosen: skin('tabActive', { ...fillParent, hidden: true }),
    img_shine: halo({ size: 140, centerX: 0, top: -22, opacity: 130, hidden: true }),
    img_tab: picture('', { size: [76, 76], centerX: 0, top: 8 }),
    lab_tab: label('noteOnLacquer', '', { centerX: 0, bottom: 6, width: 108, lines: 2 }),
    badge: badge([], undefined, { right: 2, top: 0 }),
  },
  { width: 130, height: 148 },
);

class WelfareTab extends piece(tab) {
  show({ tab, tabValues, picture, badge }: WelfarePage, isChosen: boolean): void {
    const { ui } = this;
    ui.img_tab.path = imgFilePath(`vamdo/welfare/${picture}`);
    ui.lab_tab.say(tab, tabValues);
    ui.img_chosen.active = isChosen;
    ui.img_shine.active = isChosen;
    ui.badge.watch(badge ? badge.type : [], badge?.params);
    this.tapSound = 'toggle';
  }
}

const layout = fullScreen(
  'QVWelfare',
  { title: 'welfare_23', background: 0x2a0b0a },
  {
    node_page: pages({ left: 0, right: 0, top: 262, bottom: 0 }),
    node_strip: clip({ img_strip: skin('bar', fillParent) }, { left: 0, right: 0, top: 104, height: 160 }),
    list_tab: list(WelfareTab, { rows: 1, left: 35, right: 35, top: 108, height: 148 }),
    btn_prev: pictureButton('skin/arrowBack', { left: -10, top: 152 }),
    btn_next: pictureButton('skin/arrow', { right: -10, top: 152 }),
  },
);

/** Scroll position of the tabs, restored after a visit to the packs. */
let tabOffset = 0;

/** Gifts and daily rewards, with a page for each. */
export class QVWelfare extends view('UI_Welfare', layout) {
  /**
   * Filled once in `onLoad`. `chosen` and the tap handlers hold positions in it, so reordering it
   * later would make them point to other pages.
   */
  private rows: WelfarePage[] = [];
  private chosen = 0;

  protected override on = on({
    OnViewOpened: (id) => {
      if (id !== 'UI_Recharge') return;
      // Read before `close`, while the list still has its position.
      tabOffset = this.ui.list_tab.offset.x;
      this.close('forward');
    },
  });
  protected override taps = this.onTaps({
    btn_prev: () => this.choose(this.chosen - 1),
    btn_next: () => this.choose(this.chosen + 1),
  });

  /** The order of the pages is fixed while the screen is open. */
  protected override onLoad(): void {
    super.onLoad();
    // An entry without `isOffered` is always included.
    const offered = welfarePages.filter(({ isOffered }) => isOffered?.() ?? true);
    // Entries without `order` count as 0, and equal orders are settled by `viewMode`, so the
    // result doesn't depend on which feature registered first.
    this.rows = sortBy(
      offered,
      ({ order }) => order?.() ?? 0,
      ({ viewMode }) => viewMode,
    );
    const asked = this.rows.findIndex(({ viewMode }) => viewMode === this.params.viewMode);
    // Fills the list before it is scrolled; `chosen` is still 0 here and `choose` corrects it.
    this.refresh();
    // The old position is restored just for a caller that asked for an offered page. Otherwise
    // `asked` is -1, and the next line turns that into the first page.
    if (asked >= 0) this.ui.list_tab.scrollTo({ x: tabOffset });
    this.choose(Math.max(0, asked), 0);
  }

  private choose(at: number, seconds = 0.5): void {
    const page = this.rows[at];
    // Covers positions outside the list, such as -1 from the back arrow, and an empty `rows`.
    if (!page) return;
    // Has to be set before `refresh`, which highlights the tab at `chosen`.
    this.chosen = at;
    page.show(this.ui.node_page);
    this.ui.lab_title.say(page.title);
    this.refresh();
    this.ui.list_tab.scrollToIndex(at, seconds, true);
  }

  override refresh(): void {
    const { btn_prev, btn_next, list_tab } = this.ui;
    list_tab.show(this.rows, (cell, page, at) => {
      cell.show(page, at === this.chosen);
      cell.onTap = () => this.choose(at);
    });
    btn_prev.active = this.chosen > 0;
    // With three pages, position 0 shows the next arrow alone, 1 shows both and 2 shows the
    // previous arrow alone. With no pages the comparison is 0 < -1, so both stay hidden.
    btn_next.active = this.chosen < this.rows.length - 1;
  }
}

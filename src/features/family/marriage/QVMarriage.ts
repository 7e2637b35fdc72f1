/*
 * Shows the grown children in two tabs, single and married, with the selected child on a stage
 * above the list. Everything is redrawn by refresh, which takes sorted lists from MarriageProxy
 * and decides which widgets are active. It runs on the proxy's events, on a change of tab or
 * selection, and when a check made every second finds a changed status. The selection is kept as a
 * position for each tab, not as a child.
 */
import { language } from '../../../core/language';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { clamp } from '../../../engine/geometry';
import { time } from '../../../engine/time';
import { ModuleID } from '../../../game/modules';
import { footer, fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { badged } from '../../../widgets/badge';
import { clip, label, picture, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { list } from '../../../widgets/list';
import { use } from '../../../widgets/piece';
import { tabs } from '../../../widgets/tabs';
import { ChildAdultMarriageStatus as Status } from '../rules';
import type { ChildAdultInfo } from './adults';
import { CoupleStage } from './CoupleStage';
import { MarriedCell, UnmarriedCell } from './cells';
import { SingleStage } from './SingleStage';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_Marriage: object;
  }
}

const ground = { left: 0, right: 0, bottom: 0 };
/**
 * Both lists occupy this same area, and refresh activates one at a time. It ends at 112 + 262 =
 * 374, inside the paper, which reaches from 100 to 388 and covers the lowest 8 of the stage that
 * begins at 380.
 */
const window = { left: 0, right: 0, bottom: 112, height: 262 };

/**
 * btn_start and btn_end lie on the same spot in the footer, so refresh must not activate both at
 * once.
 */
const layout = fullScreen(
  'QVMarriage',
  { title: 'marriage_5', help: ModuleID.Marriage },
  {
    node_stage: clip(
      {
        img_tree: picture('scene/wishtree', { centerX: 0, bottom: 0 }),
        node_unmarried: use(SingleStage, ground),
        node_married: use(CoupleStage, ground),
      },
      { left: 0, right: 0, top: 104, bottom: 380 },
    ),
    tab_married: tabs(['marriage_34', 'marriage_33'], { top: 120, centerX: 0 }),
    img_paper: skin('sheet', { left: 0, right: 0, bottom: 100, height: 288 }),
    list_unmarried: list(UnmarriedCell, { columns: 2, gap: 16, padding: 18, ...window }),
    list_married: list(MarriedCell, { columns: 1, gap: 14, padding: 18, ...window }),
    lab_none: label('body', 'marriage_58', { centerX: 0, bottom: 230 }),
    node_actions: footer({
      btn_history: button('marriage_35', { kind: 'quiet', left: 20, top: 20, width: 168 }),
      btn_request: badged(
        button('marriage_30', { kind: 'secondary', left: 204, top: 20, width: 178 }),
        'MarriageProposalFromOthers',
      ),
      btn_start: button('marriage_28', { right: 20, top: 20, width: 300 }),
      btn_end: button('marriage_27', { right: 20, top: 20, width: 300 }),
    }),
  },
);

/** The marriage hall: the grown children, single and married. */
export class QVMarriage extends view('UI_Marriage', layout) {
  /** Selected index in each of the two lists. */
  private readonly chosen: [number, number] = [0, 0];
  /** The status of all children when they were last drawn. Proposals expire without an event. */
  private states = '';

  /**
   * These events cover changes that the proxy reports; the timer in onLoad covers the rest.
   */
  protected override changesWith = ['ChildChange', 'ChildAdultNumChange', 'ChildBecomeMarried'] as const;

  protected override taps = this.onTaps({
    btn_history: () => ports.open('UI_MarriageProposalHistory'),
    btn_request: () => ports.open('UI_MarriageProposalFromOthers'),
    // With an empty list there is no selected child, and the tap does nothing.
    btn_start: () =>
      this.adult && ports.open('UI_MarriageMethodSelection', { child_id: this.adult.child_id }),
    btn_end: () => void this.endProposal(),
  });

  protected override onLoad(): void {
    super.onLoad();
    // Keeps the moon behind the single child, who is on the other side in RTL languages.
    this.ui.img_tree.isFlipped = language.isRtl;
    this.ui.tab_married.onSelect = () => this.refresh();
    // Compares one short string each second and redraws only on a difference, so an idle hall
    // isn't rebuilt all the time.
    time.every(1, () => this.states !== this.statesNow && this.refresh(), this.scope);
  }

  protected override onOpened(): void {
    // enterHall goes on to test whether UI_Marriage is open and otherwise presents only urgent
    // weddings, so it is called once this screen has opened and not while it loads.
    GameData.MarriageProxy.enterHall();
  }

  private get tab(): 0 | 1 {
    return this.ui.tab_married.selected === 0 ? 0 : 1;
  }

  /**
   * Fetched and sorted anew at each access, which is why refresh reads it once and works with that
   * array.
   */
  private get adults(): ChildAdultInfo[] {
    const { MarriageProxy } = GameData;
    return this.tab === 0 ? MarriageProxy.getUnmarriedChildInfos() : MarriageProxy.getMarriedChildInfos();
  }

  private get adult(): ChildAdultInfo | undefined {
    return this.adults[this.chosen[this.tab]];
  }

  /**
   * Joins the statuses of all children, whichever tab is selected. A child added or removed
   * changes the string as well.
   */
  private get statesNow(): string {
    return [...GameData.MarriageProxy.childInfoDic.values()].map(({ status }) => status).join();
  }

  override refresh(): void {
    const { ui, adults, tab } = this;
    const isUnmarried = tab === 0;
    // Stored at the start of each drawing, so a redraw caused by an event isn't repeated by the
    // next tick of the timer.
    this.states = this.statesNow;
    // Keeps the position inside a list that has shrunk: with position 2 and only two children
    // left, the limit is 1 and the second child is selected. For an empty list Math.max turns -1
    // into 0, and the child looked up next is undefined.
    this.chosen[tab] = clamp(this.chosen[tab], 0, Math.max(0, adults.length - 1));
    const adult = adults[this.chosen[tab]];
    ui.node_unmarried.active = isUnmarried && adult !== undefined;
    ui.node_married.active = !isUnmarried && adult !== undefined;
    if (adult) (isUnmarried ? ui.node_unmarried : ui.node_married).show(adult);
    ui.list_unmarried.active = isUnmarried;
    ui.list_married.active = !isUnmarried;
    const list = isUnmarried ? ui.list_unmarried : ui.list_married;
    // The marker and the tap handler belong to a position, so both are set again with each
    // drawing, after the order may have changed.
    list.show(adults, (cell: UnmarriedCell | MarriedCell, each, index) => {
      cell.show(each, index === this.chosen[tab]);
      cell.onTap = () => this.choose(index);
    });
    ui.lab_none.active = adults.length === 0;
    ui.btn_request.active = isUnmarried;
    // A single child can start a proposal. Any other state in this tab, whether the proposal is
    // still under way or already over, offers to end it instead. Married children get neither
    // button.
    ui.btn_start.active = isUnmarried && adult?.status === Status.Single;
    ui.btn_end.active = isUnmarried && adult !== undefined && adult.status !== Status.Single;
  }

  private choose(index: number): void {
    // Tapping the selected child again neither redraws nor scrolls.
    if (index === this.chosen[this.tab]) return;
    this.chosen[this.tab] = index;
    this.refresh();
    const list = this.tab === 0 ? this.ui.list_unmarried : this.ui.list_married;
    list.scrollToIndex(index, 0.4, true);
  }

  private async endProposal(): Promise<void> {
    if (!(await this.whileValid(ports.alert('marriage_26', { cancel: true })))) return;
    // The child is looked up only after the question has been answered, as the lists may have
    // changed meanwhile. The proxy checks the status once more and sends nothing for a child who
    // is single or married by then.
    if (this.adult) void GameData.MarriageProxy.endProposal(this.adult.child_id);
  }
}

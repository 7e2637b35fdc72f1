/*
 * Runs the screen on which a child is picked by its seat and taught. `seat` is the central state:
 * `child` is looked up from it on each access, and `refresh` passes the result to the stage, the
 * lessons and the name plate before drawing the seats. Taps on the quick buttons only send
 * requests. Their outcome comes back as a server message, which `showResults` turns into texts and
 * sound.
 */
import { on } from '../../../core/hub';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { audioID } from '../../../core/soundIds';
import type { Node } from '../../../engine/node';
import { time } from '../../../engine/time';
import { itemInfo } from '../../../game/items';
import { MiracleType } from '../../../game/miracleTypes';
import { ModuleID } from '../../../game/modules';
import type { ChildrenTrainResult } from '../../../net/protocol/messages';
import { canPay } from '../../../parts/cost';
import { flyTexts } from '../../../ui/feedback/FlyText';
import { fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { label, skin } from '../../../widgets/build';
import { button } from '../../../widgets/button';
import { list } from '../../../widgets/list';
import { use } from '../../../widgets/piece';
import { childSettings, powerBottle } from '../rules';
import type { ChildInfo } from './ChildInfo';
import { ChildStage } from './ChildStage';
import { LessonPanel } from './LessonPanel';
import { NamePlate } from './NamePlate';
import { SeatCell } from './SeatCell';
import { getChildDialogAudio } from './voices';

/**
 * Merges this screen's parameters into the shared `ScreenParams` type. The id is optional, as
 * `onLoad` can choose a child itself.
 */
declare module '../../../core/ports' {
  interface ScreenParams {
    UI_Child: { child_id?: number };
  }
}

/**
 * Both buttons for all children get this same place, so `refresh` must never show them together.
 */
const forAll = { kind: 'secondary', left: 24, bottom: 30, width: 288 } as const;
const newsColor = '#FED10F';
const miracleBottom = 690;

const layout = fullScreen(
  'QVChild',
  { title: 'child_4', help: ModuleID.Child },
  {
    node_stage: use(ChildStage, { left: 0, right: 0, top: 104, bottom: 412 }),
    list_seat: list(SeatCell, { rows: 1, gap: 4, padding: 12, left: 0, right: 0, bottom: 410, height: 252 }),
    node_name: use(NamePlate, { centerX: 0, bottom: 622 }),
    img_band: skin('footer', { left: 0, right: 0, bottom: 364, height: 46 }),
    img_paper: skin('sheet', { left: 0, right: 0, bottom: 0, height: 364 }),
    lab_seats: label('plate', '', { left: 24, bottom: 370, align: 'start' }),
    lab_quickHint: label('noteOnLacquer', 'child_73', {
      right: 24,
      bottom: 372,
      align: 'end',
      maxWidth: 420,
    }),
    node_details: use(LessonPanel, { left: 0, right: 0, bottom: 0 }),
    btn_quickfoster: button('child_19', forAll),
    btn_quickrecover: button('child_49', forAll),
  },
);

/** The nursery: all children, and the lessons of the selected one. */
export class QVChild extends view('UI_Child', layout) {
  /**
   * An index into the seats, not a child's id. The same seat can later hold another child or none,
   * so compare ids through `isChosen` where a certain child is meant.
   */
  private seat = 0;
  /** The power of all children when they were last drawn. It refills without an event. */
  private powers = '';

  protected override changesWith = [
    'ChildInit',
    'ChildNumChange',
    'ChildChange',
    'BeautyChange',
    'ItemChange',
    'LocaleChange',
  ] as const;

  /**
   * Results are shown only for code 0. A new level makes the stage react only if it belongs to the
   * selected child, and a change in the number of adults moves the selection back to the first
   * seat.
   */
  protected override on = on({
    S2C_CHILDREN_TRAIN_TRAIN: ({ code, result }) => code === 0 && this.showResults(result),
    ChildLvChange: (id) => {
      if (!this.isChosen(id)) return;
      this.ui.node_stage.flashLight();
      this.ui.node_stage.talk();
    },
    ChildAdultNumChange: () => this.choose(0),
  });

  protected override taps = this.onTaps({
    btn_quickfoster: () => void GameData.ChildProxy.requestQuickFoster(),
    btn_quickrecover: () => void GameData.ChildProxy.requestQuickRecover(),
  });

  /**
   * Undefined while a free seat is selected, so callers must handle an empty stage.
   */
  private get child(): ChildInfo | undefined {
    return GameData.ChildProxy.getChildInfoBySlotIndex(this.seat);
  }

  private isChosen(childId: number): boolean {
    return this.child?.child_id === childId;
  }

  protected override onLoad(): void {
    super.onLoad();
    const { ChildProxy, SoundProxy } = GameData;
    const wish = ChildProxy.getIndexByChildId(this.params.child_id ?? 0);
    const eager = ChildProxy.getChildInfos().findIndex(({ canFoster }) => canFoster);
    // A requested child wins, then the first one that can be fostered. Either search gives a
    // negative index if it finds nothing: wish 2 gives seat 2, wish -1 with eager 1 gives seat 1,
    // and two misses give seat 0.
    this.seat = Math.max(0, wish < 0 ? eager : wish);
    this.refresh();
    // Comes after `refresh`, which is what gives the list its seats.
    this.ui.list_seat.scrollToIndex(this.seat, 0, true);
    if (this.child) SoundProxy.playSound(getChildDialogAudio(this.child), this.scope);
    // Compares once a second but draws only on a difference. `refresh` stores the new powers, so
    // one refill causes one redraw.
    time.every(1, () => this.powers !== this.powersNow && this.refresh(), this.scope);
  }

  /**
   * Joins the powers in seat order, such as "3,0,2", so that a single string comparison covers all
   * children.
   */
  private get powersNow(): string {
    return GameData.ChildProxy.getChildInfos()
      .map(({ power }) => power)
      .join();
  }

  private choose(seat: number): void {
    this.seat = seat;
    this.refresh();
    this.ui.list_seat.scrollToIndex(seat, 0.4, true);
  }

  override refresh(): void {
    const { ui, child } = this;
    const { ChildProxy } = GameData;
    // Stored on each redraw, whatever caused it, so the timer doesn't repeat a drawing that is
    // already up to date.
    this.powers = this.powersNow;
    ui.node_stage.show(child);
    ui.node_details.active = child !== undefined;
    ui.node_name.active = child !== undefined;
    if (child) {
      // The child's picture on the stage is handed over as the figure from which the gains rise.
      ui.node_details.show(child, ui.node_stage.ui.img_child);
      ui.node_name.show(child);
    }
    this.showSeats();
    const { pupils, ownSeatNum } = ChildProxy;
    const isOpen = ownSeatNum >= childSettings.seatsForAll;
    // One pupil with power left is enough for fostering: powers 0, 0, 2 show the foster button,
    // and 0, 0, 0 the recover button. Without pupils neither appears, which is why recovery also
    // checks the length.
    const isAwake = pupils.some(({ power }) => power > 0);
    ui.lab_quickHint.active = !isOpen;
    ui.btn_quickfoster.active = isOpen && isAwake;
    ui.btn_quickrecover.active = isOpen && pupils.length > 0 && !isAwake;
    ui.btn_quickrecover.isReady = canPay([itemInfo(powerBottle, 1)]);
  }

  private showSeats(): void {
    const { ChildProxy } = GameData;
    const children = ChildProxy.getChildInfos();
    const { ownSeatNum, maxSeatNum } = ChildProxy;
    this.ui.lab_seats.say('child_18', [children.length, ownSeatNum]);
    // Adds one seat beyond the owned ones as an offer, up to the maximum. Owning 3 of 6 gives 4
    // cells, the last one for sale; owning 6 of 6 gives 6 and no offer.
    const seats = Array.from({ length: Math.min(maxSeatNum, ownSeatNum + 1) }, (_, seat) => seat);
    this.ui.list_seat.show(seats, (cell, seat) => {
      const child = children[seat];
      const isChosen = seat === this.seat;
      if (seat >= ownSeatNum) cell.showOffer();
      else if (child) cell.showChild(child, isChosen);
      else cell.showFree(isChosen);
      // Set anew on each drawing, because the handler holds the seat and the number of owned seats
      // from that drawing. An owned seat is selected even if it's free; the offered one requests a
      // new seat.
      cell.onTap = () => (seat < ownSeatNum ? this.choose(seat) : void ChildProxy.requestAddSeat());
    });
  }

  /** Shows new levels and miracles after lessons. */
  private showResults(results: readonly ChildrenTrainResult[]): void {
    const { ChildProxy, SoundProxy } = GameData;
    // Opens first: the texts keep clear of it.
    if (results.some(({ miracle_times }) => miracle_times > 0)) {
      ports.open('UI_Miracle', { type: MiracleType.Child, bottom: miracleBottom });
    }
    // Collected over all results, so the sound plays once however many children rise.
    let hasRisen = false;
    for (const { child_id } of results) {
      // Relies on `willLevelUp` still being set when the results arrive. An unknown child counts
      // as not rising.
      const rises = ChildProxy.getChildInfo(child_id)?.willLevelUp ?? false;
      hasRisen ||= rises;
      const seat = ChildProxy.getIndexByChildId(child_id);
      // False unless the whole cell is in view, so no text starts from a seat that is scrolled
      // away or cut off.
      const cell = this.ui.list_seat.isWhollyVisible(seat) && this.ui.list_seat.cellAt(seat);
      const isChosen = this.isChosen(child_id);
      // A lone result for the selected child gets no text at its seat. With several results it
      // does, and if it rises, a second text starts from the large picture.
      if (cell && (results.length > 1 || !isChosen)) this.fly(rises ? 'child_58' : 'child_64', cell, -50);
      if (rises && isChosen) this.fly('child_58', this.ui.node_stage.ui.img_child, -100);
    }
    if (hasRisen) SoundProxy.playSound(audioID.up_success, this.scope);
  }

  private fly(phrase: string, from: Node, y: number): void {
    void flyTexts([[phrase]], { from, offset: { y }, color: newsColor, isMute: true }, 'UI_ChildFlyText');
  }
}

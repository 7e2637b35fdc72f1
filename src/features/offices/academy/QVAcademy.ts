/*
 * Shows the academy's seats and lets the player buy seats, send heroes to study and collect their
 * gains. Everything on screen is derived in refresh(), which runs every second and after each
 * academy reply. Collecting clears the seats in AcademyProxy at once, so the screen remembers the
 * heroes in `leaving` until their gains have been shown. Choosing heroes is left to two picker
 * screens.
 */
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { time } from '../../../engine/time';
import { itemInfo } from '../../../game/items';
import { price } from '../../../parts/cost';
import { footer, fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { label, row, skin } from '../../../widgets/build';
import { button, pictureButton } from '../../../widgets/button';
import { list } from '../../../widgets/list';
import { fillParent } from '../../../widgets/part';
import type { AcademySeatInfo } from './AcademyProxy';
import { Seat } from './Seat';
import { studySettings } from './tables';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_Academy: object;
    UI_AcademySelectHero: { seat_id: number };
  }
}

/**
 * The buttons to study and to finish lie in the same place, so refresh() must never show both.
 */
const layout = fullScreen(
  'QVAcademy',
  { title: 'city_3', background: 'scene/academy' },
  {
    list_seats: list(Seat, { columns: 3, gap: 6, padding: 34, left: 0, right: 0, top: 356, bottom: 112 }),
    node_seats: footer({
      lab_seats: label('numberOnLacquer', '', { left: 28, centerY: 0, maxWidth: 260, align: 'start' }),
      btn_addSeat: pictureButton('skin/sideIcon', { sign: 'plus', left: 300, centerY: 0 }),
      lab_price: label('noteOnLacquer', '', { left: 378, centerY: 0, align: 'start' }),
      btn_studyAll: button('academy_27', { right: 24, centerY: 0, width: 250, hidden: true }),
      btn_finishAll: button('academy_26', { right: 24, centerY: 0, width: 250, hidden: true }),
    }),
    node_tip: row(
      { img_tip: skin('toast', fillParent), lab_tip: label('noteOnLacquer', '', { maxWidth: 620 }) },
      { centerX: 0, bottom: 124, padding: [20, 8], hidden: true },
    ),
  },
);

/** In seconds. A miracle multiplies it, since its gains are shown one after the other. */
const leaveSeconds = 1.8;
/**
 * Seconds between the gains of one seat and the next when several are collected together.
 */
const leaveInterval = 0.5;

export class QVAcademy extends view('UI_Academy', layout) {
  /** Heroes that have finished but are still shown, by seat id. */
  private readonly leaving = new Map<number, number>();

  protected override changesWith = [
    'S2C_ACADEMY_RET',
    'S2C_ACADEMY_OPENSEAT_RET',
    'S2C_ACADEMY_STUDY_RET',
  ] as const;
  protected override taps = this.onTaps({
    btn_addSeat: () => {
      if (this.leaving.size === 0) void GameData.AcademyProxy.requestAcademyOpenSeat();
    },
    btn_studyAll: () => ports.open('UI_AcademyQuickSelectHero'),
    btn_finishAll: () => this.finishAll(),
  });

  override start(): void {
    // Makes the remaining time count down, and lets a seat turn to finished when its time is up,
    // without any message from the server.
    time.every(1, () => this.refresh(), this.scope);
  }

  override refresh(): void {
    const { ui } = this;
    const { AcademyProxy } = GameData;
    const { ownSeatNum, maxSeatNum, requireSeatNumForQuickClaim, freeSeats, finishedSeats } = AcademyProxy;
    const seats = AcademyProxy.getSeatInfos();
    // Fills the list up with undefined for seats not bought yet: 3 seats out of 10 give 7 empty
    // places. Taking the larger number keeps owned seats visible even if the cost table is
    // shorter.
    const places = Array.from({ length: Math.max(maxSeatNum, seats.length) }, (_, at) => seats[at]);
    ui.list_seats.show(places, (cell, seat) => {
      cell.show(seat, seat && this.leaving.get(seat.seat_id));
      // A place without a seat gets undefined, which removes any handler left on the cell.
      cell.onTap = seat && (() => this.choose(seat));
    });
    // Seats in use, then seats owned: 5 seats with 1 free are shown as 4 and 5.
    ui.lab_seats.say('academy_1', [ownSeatNum - freeSeats.length, ownSeatNum]);
    ui.lab_tip.say('academy_4', [requireSeatNumForQuickClaim]);
    ui.node_tip.active = !AcademyProxy.isQuickClaimOpen();
    ui.btn_addSeat.active = ownSeatNum < maxSeatNum;
    const cost = AcademyProxy.getAddSeatCost();
    ui.lab_price.active = cost !== undefined && !AcademyProxy.isQuickClaimOpen();
    if (cost !== undefined) ui.lab_price.runs = price(itemInfo('emoney', cost));
    // Collecting goes before assigning. With nothing finished and no free seat the finish button
    // still shows, and a tap on it only brings a message.
    const canFinish = finishedSeats.length > 0 || freeSeats.length === 0;
    ui.btn_finishAll.active = AcademyProxy.isQuickClaimOpen() && canFinish;
    ui.btn_studyAll.active = AcademyProxy.isQuickClaimOpen() && !canFinish;
  }

  private choose(seat: AcademySeatInfo): void {
    // AcademyProxy already counts this seat as free, so without this check a tap would open the
    // hero picker while the old hero is still shown.
    if (this.leaving.has(seat.seat_id)) return;
    if (seat.canFinish) this.finish([seat]);
    else if (seat.isStudying) ports.toast('academy_8');
    else ports.open('UI_AcademySelectHero', { seat_id: seat.seat_id });
  }

  private finishAll(): void {
    // Waits until every hero from the last round has left, so a quick second tap has no effect.
    if (this.leaving.size > 0) return;
    const { finishedSeats } = GameData.AcademyProxy;
    if (finishedSeats.length === 0) ports.toast('academy_3');
    else this.finish(finishedSeats);
  }

  private finish(seats: readonly AcademySeatInfo[]): void {
    // Has to happen before finishStudies(), which sets hero_id to 0 on these same objects.
    for (const { seat_id, hero_id } of seats) this.leaving.set(seat_id, hero_id);
    const times = GameData.AcademyProxy.finishStudies(seats);
    for (const [at, { seat_id }] of seats.entries()) {
      // Staggers the seats: the first starts at once, the third after 1 second.
      time.after(leaveInterval * at, () => this.showGains(seat_id, times[at]!), this.scope);
    }
    this.refresh();
  }

  /** Shows the gains above the seat, once per multiple of a miracle. */
  private showGains(seat: number, times: number): void {
    const { bookExp, skillExp } = studySettings();
    const gains = [['academy_16', [bookExp]] as const, ['academy_17', [skillExp]] as const];
    // Relies on seat ids running from 1 without gaps, so that seat 1 is the cell at index 0.
    const cell = this.ui.list_seats.cellAt(seat - 1);
    // Repeats the pair of gains, so times 2 gives four texts. flat() removes just one level, which
    // leaves each text together with its values.
    if (cell) ports.flyTexts(Array(times).fill(gains).flat(), cell);
    const leave = () => {
      this.leaving.delete(seat);
      this.refresh();
    };
    // The hero stays for 1.8 seconds at times 1 and for 3.6 at times 2. After that the refresh
    // shows the seat as free.
    time.after(leaveSeconds * times, leave, this.scope);
  }
}

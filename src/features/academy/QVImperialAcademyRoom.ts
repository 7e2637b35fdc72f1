/*
 * Shows one room with its seats, notices and closing time, and lets the player sit down, challenge
 * a reader or use shields. Room data lives in the proxy: reloadRoom asks for it, and refresh and
 * showReaders draw what is stored there. Both ways to a seat, sit and argue, send the same request
 * and then reload the room. Once the room has closed or the player has been driven out, goHome
 * shows the study result and returns to the list.
 */
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { setDisabled } from '../../engine/grey';
import { time } from '../../engine/time';
import { ModuleID } from '../../game/modules';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { group, label, picture, skin } from '../../widgets/build';
import { pictureButton } from '../../widgets/button';
import { countdown } from '../../widgets/countdown';
import { list } from '../../widgets/list';
import { fillParent, type Place } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { NoticeItem } from './NoticeItem';
import { hostSeat, rateOf } from './rules';
import { Chair, Reader } from './Seat';
import { academySettings } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ImperialAcademyRoom: { id: number };
  }
}

/**
 * Captions sit at the top of the plate and numbers at the bottom, in columns of equal width, so a
 * fact and its number align when they get the same centerX.
 */
const fact = (caption: string, where: Place) =>
  label('noteOnLacquer', caption, { top: 8, width: 210, ...where });
const number = (where: Place) => label('numberOnLacquer', '', { bottom: 4, width: 210, ...where });

const layout = fullScreen(
  'QVUIImperialAcademyRoom',
  { title: 'imperialacademy_24', background: 'scene/academy/room', help: ModuleID.ImperialAcademy },
  {
    seat_up: use(Chair, { centerX: 0, top: 456 }),
    seat_left: use(Chair, { centerX: -236, top: 596 }),
    seat_right: use(Chair, { centerX: 236, top: 596 }),
    img_table: picture('scene/academy/table', { centerX: 0, top: 660 }),
    item_up: use(Reader, { centerX: 0, top: 330, hidden: true }),
    item_left: use(Reader, { centerX: -236, top: 468, hidden: true }),
    item_right: use(Reader, { centerX: 236, top: 468, hidden: true }),
    seat_down: use(Chair, { centerX: 0, top: 822 }),
    item_down: use(Reader, { centerX: 0, top: 700, hidden: true }),
    node_facts: group(
      {
        img_facts: skin('namePlate', fillParent),
        lab_income: fact('imperialacademy_8', { centerX: -226 }),
        lab_exp: number({ centerX: -226 }),
        lab_end: fact('imperialacademy_25', { centerX: 0 }),
        lab_time: countdown('numberOnLacquer', { bottom: 4, width: 210, centerX: 0 }),
        lab_room: fact('imperialacademy_26', { centerX: 226 }),
        lab_id: number({ centerX: 226 }),
      },
      { left: 12, right: 12, top: 114, height: 78 },
    ),
    img_paper: skin('sheet', { left: 0, right: 0, top: 1046, bottom: 0 }),
    list_notice: list(NoticeItem, {
      left: 24,
      width: 540,
      top: 1060,
      bottom: 50,
      measured: true,
      startsAtEnd: true,
      gap: 8,
      padding: 4,
    }),
    lab_more: label('note', 'imperialacademy_28', { left: 28, bottom: 12, align: 'start', maxWidth: 520 }),
    node_protect: group(
      {
        img_cell: skin('cell-3', fillParent),
        btn_shield: pictureButton('image/vamdo/items/106090', { centerX: 0, centerY: 0 }),
      },
      { right: 24, bottom: 74, width: 116, height: 116 },
    ),
  },
);

/** Groups of lines in `quarrels`. */
const quarrelGroups = { won: 100001, lost: 100002, lostToEqual: 100003 } as const;

/** A room with four seats. Readers can be challenged for theirs. */
export class QVImperialAcademyRoom extends view('UI_ImperialAcademyRoom', layout) {
  /**
   * Ordered by seat index: up is 0, right 1, left 2 and down 3. The index is also what the server
   * gets when the player takes a seat, so this order must match the server's, and the readers
   * below must follow it too.
   */
  private readonly chairs = [this.ui.seat_up, this.ui.seat_right, this.ui.seat_left, this.ui.seat_down];
  private readonly readers = [this.ui.item_up, this.ui.item_right, this.ui.item_left, this.ui.item_down];
  /**
   * Never reset, since leaving ends with closing the screen. It keeps a second trigger, such as a
   * closed room right after being driven out, from showing the list twice.
   */
  private isLeaving = false;

  protected override readonly changesWith = [
    'S2C_HANLIN_TEAM_DETAILS_RET',
    'S2C_HANLIN_RET',
    'S2C_HANLIN_SHIELD_RET',
    'ItemChange',
  ] as const;
  protected override on = on({ S2C_HANLIN_KILLED: () => void this.goHome() });
  protected override taps = this.onTaps({
    // What using the shields does is registered by the proxy, which also limits their number to
    // those that still help.
    btn_shield: () => ports.open('UI_BatchUse', { id: academySettings().shield }),
  });

  override start(): void {
    const { ui } = this;
    for (const [seat, chair] of this.chairs.entries()) {
      // The handlers are set once, because the chairs stay while the readers change. They pass the
      // seat index and look up the room when tapped.
      chair.ui.btn_free.onTap = () => void this.sit(seat);
      this.readers[seat]!.onTap = () => this.challenge(seat);
    }
    ui.lab_time.onEnd = () => void this.reloadRoom();
    // Redraws the readers between replies, because what they show can depend on the time that has
    // passed.
    time.every(1, () => this.showReaders(), this.scope);
    void this.reloadRoom();
  }

  private get room() {
    // Undefined until the first details have arrived, so the methods that draw have to cope with a
    // missing room.
    return GameData.ImperialAcademyProxy.getRoom(this.params.id);
  }

  /** Refetches the room, and leaves it if it has closed. */
  private async reloadRoom(): Promise<void> {
    const room = await this.whileValid(GameData.ImperialAcademyProxy.requestTeamDetail(this.params.id));
    // A closed room comes back with an empty list of seats. A failed request gives undefined
    // instead, which isn't 0, so the player stays.
    if (room?.seats.length === 0) await this.goHome();
  }

  private async goHome(): Promise<void> {
    const { ImperialAcademyProxy } = GameData;
    if (this.isLeaving) return;
    this.isLeaving = true;
    // Must come before the result is shown: the reply is what tells the proxy about a finished
    // study. Without it, the player could get the plain message below in place of the result.
    await this.whileValid(ImperialAcademyProxy.requestSelfInfo());
    if (!(await this.whileValid(ImperialAcademyProxy.showStudyResult()))) ports.toast('imperialacademy_27');
    ports.open('UI_ImperialAcademy');
    this.close('forward');
  }

  override refresh(): void {
    const { ui, room } = this;
    const host = room?.seats[hostSeat];
    this.showReaders();
    // Set before the early return, so the shield is also disabled while the room is unknown. It
    // stays disabled for hosts and for visitors without a seat.
    setDisabled(ui.node_protect, !GameData.ImperialAcademyProxy.canProtect);
    if (!room || !host) return;
    ui.lab_exp.say('imperialacademy_9', [rateOf(host.lv)]);
    // The host's start counts as the start of the room, so the closing time is derived from the
    // host's seat.
    ui.lab_time.show(GameData.ImperialAcademyProxy.endOf(host));
    // The host's id serves as the room number, as it is what others type to find the room.
    ui.lab_id.text = String(host.rid);
    ui.list_notice.show(room.notices, (cell, notice, at) => cell.show(notice, at));
  }

  private showReaders(): void {
    const seats = this.room?.seats ?? [];
    const host = seats[hostSeat];
    if (!host) return;
    const end = GameData.ImperialAcademyProxy.endOf(host);
    for (const [at, seat] of seats.entries()) {
      // Closing time and host level are passed to each reader, as they apply to the whole room.
      // The index relies on there being no more seats than the four chairs.
      this.readers[at]!.show(seat, at, host.lv, end);
      // An id of 0 marks a free seat, which gets the button and the light.
      this.chairs[at]!.ui.btn_free.active = seat.rid === 0;
      this.chairs[at]!.ui.img_light.active = seat.rid === 0;
    }
  }

  private async sit(seat: number): Promise<void> {
    const { ImperialAcademyProxy } = GameData;
    const result = await this.whileValid(ImperialAcademyProxy.requestJoinTeam(this.params.id, seat));
    // Reloads after a failure too, since the seats on display may be outdated. It isn't awaited,
    // so the offer of shields below doesn't have to wait for it.
    void this.reloadRoom();
    // The check needs the new record and the host's seat. The host is already in the stored room,
    // so the details from before the request are enough.
    if (result === 'seated' && ImperialAcademyProxy.canProtect) {
      ports.open('UI_BatchUse', { id: academySettings().shield });
    }
  }

  private challenge(seat: number): void {
    const { record } = GameData.ImperialAcademyProxy;
    // The order decides which message appears: the host's seat is refused first, even for players
    // who have a room. Without a record nothing happens, as it isn't known whether the player is
    // free to challenge.
    if (seat === hostSeat) ports.toast('imperialacademy_33');
    else if (record?.team_id) ports.toast('error_server_3950');
    else if (record) void this.argue(seat);
  }

  private async argue(seat: number): Promise<void> {
    const { ImperialAcademyProxy, UserProxy } = GameData;
    const result = await this.whileValid(ImperialAcademyProxy.requestJoinTeam(this.params.id, seat));
    void this.reloadRoom();
    // A lost duel is an accepted reply and goes on to the scene. Undefined means that there was no
    // duel to show.
    if (!result) return;
    const isWin = result === 'seated';
    const isEqual = ImperialAcademyProxy.opponent?.lv === UserProxy.userInfo.lv;
    // Equal levels matter just for a defeat. A level 5 player who loses to level 5 gets
    // lostToEqual, but one who wins gets won like any other winner.
    const talkGroup = isWin ? quarrelGroups.won : isEqual ? quarrelGroups.lostToEqual : quarrelGroups.lost;
    // The id here is the index of the seat, not the id of the room.
    ports.open('UI_ImperialAcademyPK', { id: seat, isWin, talkGroup });
  }
}

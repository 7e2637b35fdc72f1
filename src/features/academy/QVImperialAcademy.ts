/*
 * Lists the open rooms page by page and leads to the dialogs for joining, creating and reading.
 * Before it opens, prepare loads the player's state and sends a player who already has a room
 * there instead. Then start fetches the rooms, and refresh draws the current page from the proxy,
 * which holds both the rooms and the end of the rest. The screen itself keeps just the page
 * number, and closes once the player has created a room or taken a seat.
 */
import { on } from '../../core/hub';
import { type CommonParams, ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { type MotionHandle, repeat, run, sequence, tint } from '../../engine/motion';
import { ModuleID } from '../../game/modules';
import { barImgPath } from '../../game/paths';
import type { HanlinTeam } from '../../net/protocol/messages';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badged } from '../../widgets/badge';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { countdown } from '../../widgets/countdown';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece } from '../../widgets/piece';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ImperialAcademy: object;
  }
}

const room = group(
  {
    img_room: picture('', { centerX: 0, top: 6 }),
    node_time: row(
      {
        img_time: skin('pill', fillParent),
        img_clock: picture('icon/clock', { size: [24, 24], tint: 0xf9e3a4 }),
        lab_time: countdown('smallNumberOnLacquer'),
      },
      { right: 26, top: 14, gap: 6, padding: [12, 3] },
    ),
    node_host: column(
      {
        img_host: skin('namePlate', fillParent),
        lab_name: label('plate', '', { width: 300 }),
        lab_lv: label('noteOnLacquer', '', { width: 250 }),
      },
      { centerX: 0, top: 166, padding: [14, 4] },
    ),
  },
  { width: 360, height: 262 },
);

const dark = 0x7d7d7d;
const bright = 0xffffff;

/** An open room with its host and remaining time. */
class RoomCell extends piece(room) {
  private glow: MotionHandle | undefined;

  show({ id, name, lv, begin_time }: HanlinTeam, place: number): void {
    const { ui } = this;
    const { ImperialAcademyProxy, LevelProxy } = GameData;
    // The picture depends on the position within the page, not on the room: places 0 to 5 use
    // pictures 1 to 6, so a room's picture can change when the list does.
    ui.img_room.path = `scene/campus/${place + 1}`;
    ui.lab_name.text = name;
    ui.lab_lv.text = LevelProxy.getLvConfig(lv).name;
    // Set anew on each show, so that the countdown removes the room displayed now. The removal
    // refetches the list, and its reply redraws this screen.
    ui.lab_time.onEnd = () => ImperialAcademyProxy.removeRoom(id);
    ui.lab_time.show(ImperialAcademyProxy.endOf({ begin_time }));
    this.onTap = () => ports.open('UI_ImperialAcademyRoom', { id });
  }

  /** The window's light pulses while pressed. */
  protected override pressed(isDown: boolean): void {
    const { img_room } = this.ui;
    // A pulse that is still running would compete with the new one for the same tint. It can also
    // stop halfway between the two colours, which is why a release sets the bright one explicitly.
    this.glow?.stop();
    if (isDown)
      this.glow = run(this.scope, repeat(sequence(tint(img_room, 1, dark), tint(img_room, 1, bright))));
    else img_room.tint = bright;
  }
}

const page = group(
  {
    img_page: picture('', { centerX: 0, centerY: 0 }),
    lab_page: label('smallNumber', '', { centerX: 0, centerY: 0 }),
  },
  { width: 60, height: 60 },
);

class PageCell extends piece(page) {
  show(index: number, isChosen: boolean): void {
    this.ui.img_page.path = barImgPath(isChosen ? 'yhfy_wxz_over' : 'yhfy_wxz');
    this.ui.lab_page.text = String(index + 1);
    this.ui.lab_page.color = isChosen ? '#FFF3D6' : '#2A1D18';
  }
}

const layout = fullScreen(
  'QVUIImperialAcademy',
  { title: 'imperialacademy_1', background: 'scene/campus', help: ModuleID.ImperialAcademy },
  {
    img_late: picture('scene/campus/late', { centerX: 0, top: 1170 }),
    list_room: list(RoomCell, { columns: 2, left: 0, right: 0, top: 306, height: 786 }),
    node_cool: row(
      {
        img_cool: skin('namePlate', fillParent),
        lab_cool: countdown('noteOnLacquer', { phrase: 'imperialacademy_47', width: 320, lines: 2 }),
      },
      { centerX: 0, top: 196, padding: [20, 8], hidden: true },
    ),
    node_page: row(
      {
        btn_left: pictureButton('skin/back'),
        list_page: list(PageCell, { rows: 1, gap: 8, width: 332, height: 60 }),
        btn_right: pictureButton('skin/back', { flipped: true }),
      },
      { centerX: 0, top: 1098, gap: 16, hidden: true },
    ),
    node_footer: footer({
      btn_book: badged(
        button('imperialacademy_21', { kind: 'quiet', left: 20, centerY: 0, width: 216 }),
        'ImperialAcademyBookBtn',
      ),
      btn_join: button('imperialacademy_3', { kind: 'secondary', centerX: 0, centerY: 0, width: 216 }),
      btn_create: button('imperialacademy_2', { right: 20, centerY: 0, width: 216 }),
    }),
  },
);

/** The open rooms, as lit windows of the academy at night. */
export class QVImperialAcademy extends view('UI_ImperialAcademy', layout) {
  private page = 0;

  /** Opens the player's current room instead, if there is one. */
  static async prepare(params?: CommonParams): Promise<boolean> {
    const { ImperialAcademyProxy } = GameData;
    const isLoaded = await ImperialAcademyProxy.requestSelfInfo();
    // Read after the request, since the reply's handler in the proxy is what replaces the record.
    // Reading it earlier would use the room from the previous state.
    const id = ImperialAcademyProxy.record?.team_id ?? 0;
    if (isLoaded && id) ports.open('UI_ImperialAcademyRoom', { ...params, id });
    // A failed request gives undefined and keeps the screen closed, as does a room id, for which
    // the room has been opened instead. A loaded state without a room lets this screen open.
    return isLoaded !== undefined && !id;
  }

  /**
   * The first reply changes the rooms and the page count, the second the rest time after a lost
   * seat.
   */
  protected override readonly changesWith = ['S2C_HANLIN_TEAM_RET', 'S2C_HANLIN_RET'] as const;
  protected override on = on({
    S2C_HANLIN_CREATE_TEAM_RET: ({ code }) => code === 0 && this.close('forward'),
    S2C_HANLIN_SIT_RET: ({ code }) => code === 0 && this.close('forward'),
  });
  protected override taps = this.onTaps({
    btn_left: () => this.showPage(this.page - 1),
    btn_right: () => this.showPage(this.page + 1),
    btn_book: () => ports.open('UI_ImperialAcademyUpgrade'),
    btn_join: () => ports.open('UI_ImperialAcademyJoin'),
    btn_create: () => ports.open('UI_ImperialAcademyCreate'),
  });

  override start(): void {
    // Asks for up to 120 rooms at once, 20 pages of 6, so turning pages needs no further request.
    void GameData.ImperialAcademyProxy.requestPageInfo();
    // The rest ends by the clock and without a message from the server, so the countdown has to
    // report it. Otherwise the notice about the rest would stay until the next reply.
    this.ui.lab_cool.onEnd = this.changed;
  }

  protected override onOpened(): void {
    void GameData.ImperialAcademyProxy.showStudyResult();
  }

  private showPage(page: number): void {
    // The arrows pass their target unchecked, so the range is kept here. With 13 rooms there are 3
    // pages, and from page 2 the right arrow asks for page 3 and nothing happens.
    if (page === this.page || page < 0 || page >= GameData.ImperialAcademyProxy.pageCount) return;
    this.page = page;
    this.refresh();
  }

  override refresh(): void {
    const { ui } = this;
    const { pageCount, restsUntil } = GameData.ImperialAcademyProxy;
    const rooms = GameData.ImperialAcademyProxy.getTeamListInfo(this.page);
    ui.list_room.show(rooms, (cell, room, at) => cell.show(room, at));
    ui.node_page.active = pageCount > 1;
    // Yields the page indexes from 0, so a count of 3 gives 0, 1 and 2, while PageCell displays
    // them as 1, 2 and 3.
    ui.list_page.show([...Array(pageCount).keys()], (cell, page) => {
      cell.show(page, page === this.page);
      cell.onTap = () => this.showPage(page);
    });
    ui.list_page.scrollToIndex(this.page, 0.2, true);
    // The value is 0 both for a player who hasn't lost a seat and once the rest is over, so either
    // case hides the row.
    ui.node_cool.active = restsUntil > 0;
    ui.lab_cool.show(restsUntil);
  }
}

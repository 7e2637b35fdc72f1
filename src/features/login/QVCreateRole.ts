/*
 * Lets a new player choose a face and a name, creates the role on the server, and then moves on to
 * the loading screen. The selected tab decides which faces are offered, and each choice goes
 * through choose, which keeps the list and the large figure in step with memberId. The name is
 * typed or fetched from the server. Confirming runs two requests in order, and the next screen
 * opens only after both succeed. If the connection closes, the choices survive in a module
 * variable until the screen loads again.
 */
import { pickRandom } from '../../core/chance';
import { on } from '../../core/hub';
import { language } from '../../core/language';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { clamp } from '../../engine/geometry';
import { stage } from '../../engine/stage';
import { MemberFace } from '../../parts/MemberFace';
import { playerFigure } from '../../parts/PlayerFigure';
import { scene } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, picture, row, skin } from '../../widgets/build';
import { button, pictureButton } from '../../widgets/button';
import { input } from '../../widgets/input';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { tabs } from '../../widgets/tabs';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_CREATEROLE: object;
  }
}

/** Sex ids in the tables, by tab. */
const sexes = [1, 2];
/** Group of the faces that new roles can choose. */
const starterFaces = 1;
const firstGift = 310130;
/** Height taken by the title and the sheet. The figure can use the rest. */
const reservedHeight = 480;

/**
 * The height of 800 in node_body is also the divisor in scaleFigure, so the two must change
 * together.
 */
const layout = scene('QVCreateRole', {
  img_bg: picture('scene/create', { centerX: 0, centerY: 0 }),
  node_body: group(
    { MemberBody: playerFigure('large', { width: 270, centerX: 0, bottom: 0 }) },
    { width: 300, height: 800, anchor: [0.5, 0], centerX: 0, bottom: 336 },
  ),
  node_title: group(
    {
      img_title: skin('plate', fillParent),
      lab_title: label('title', 'createrole_cjjs', { centerX: 0, centerY: 0 }),
    },
    { width: 400, height: 76, top: 24, centerX: 0 },
  ),
  lab_hint: label('captionOverPicture', 'createrole_3', { top: 108, centerX: 0 }),
  node_sheet: column(
    {
      img_sheet: skin('sheet', fillParent),
      tab_type: tabs(['createrole_boy', 'createrole_girl'], { width: 420 }),
      list_member: list(MemberFace, { rows: 1, gap: 12, padding: 24, width: 720, height: 164 }),
      node_name: row(
        {
          input_name: input('rename_2', { width: 400, maxLength: 18 }),
          btn_random: pictureButton('skin/sideIcon', { sign: 'dice' }),
        },
        { gap: 16 },
      ),
      btn_ok: button('createrole_2', { width: 320 }),
    },
    { gap: 14, padding: [0, 24], left: 0, right: 0, bottom: 0 },
  ),
});

/** Choices restored after a lost connection. */
let draft: { tab: number; memberId: number; name: string } | undefined;

export class QVCreateRole extends view('UI_CREATEROLE', layout) {
  /**
   * Zero means that no face has been shown yet; choose then shows the figure directly instead of
   * sliding it.
   */
  private memberId = 0;
  private isCreated = false;

  protected override taps = this.onTaps({
    btn_random: () => void this.requestName(),
    btn_ok: () => void this.confirm(),
  });

  protected override on = on({
    ConnectClosed: () => {
      if (ports.isOpen('UI_MAINCITYLOADING')) return;
      const { tab_type, input_name } = this.ui;
      // Kept in the module rather than in a field, so that a later instance can read it in onLoad.
      draft = { tab: tab_type.selected, memberId: this.memberId, name: input_name.text };
      GameData.LoginProxy.back2Login();
      void ports.alert('createrole_7');
    },
  });

  protected override onLoad(): void {
    super.onLoad();
    stage.onResize(() => this.scaleFigure(), this.scope);
    this.scaleFigure();
    this.ui.tab_type.onSelect = () => this.showFaces();
    const { tab = 0, memberId, name } = draft ?? {};
    // Used once: a later visit without a lost connection starts with the first tab, a random face
    // and a new name.
    draft = undefined;
    this.ui.tab_type.select(tab);
    this.showFaces(memberId);
    if (name) this.ui.input_name.text = name;
    else void this.requestName();
  }

  private scaleFigure(): void {
    // At a stage height of 1400 this gives (1400 - 480) / 800 = 1.15. Up to 1280 the scale stays
    // at 1, and from 1520 at 1.3.
    this.ui.node_body.scale = clamp((stage.height - reservedHeight) / 800, 1, 1.3);
  }

  /** Shows the faces of the selected tab, and selects one of them. */
  private showFaces(memberId = pickRandom(this.faces) ?? 0): void {
    // Fills the list as well, so it must run before the scroll.
    this.choose(memberId);
    this.ui.list_member.scrollToIndex(this.faces.indexOf(memberId));
  }

  private get faces(): number[] {
    const sex = sexes[this.ui.tab_type.selected] ?? 1;
    return GameData.ItemProxy.getHeadItemGroupOfSex(starterFaces, sex).map((face) => face.face_id);
  }

  private choose(memberId: number): void {
    const before = this.memberId;
    if (memberId === before) return;
    // Set before the list is shown, because its callback compares each id with this field to mark
    // the chosen cell.
    this.memberId = memberId;
    this.ui.list_member.show(this.faces, (cell, id) =>
      cell.show({ memberId: id, isOffered: true }, id === this.memberId, () => this.choose(id)),
    );
    // A larger id slides with 1 and a smaller one with -1: from 3 to 5 gives 1, from 5 to 3 gives
    // -1.
    const look = { memberId, isOffered: true };
    if (before === 0) this.ui.MemberBody.show(look);
    else this.ui.MemberBody.slideTo(look, memberId > before ? 1 : -1);
  }

  private async requestName(): Promise<void> {
    const reply = await this.ask('C2S_NEW_RANDOM_NAME', { lan: language.code });
    if (reply) this.ui.input_name.text = reply.name;
  }

  private async confirm(): Promise<void> {
    GameData.StatisticProxy.track('3007', 'sure_role');
    // A retry after a failed second request must not create the role again.
    this.isCreated ||= await this.whileValid(
      GameData.UserProxy.selectMember(this.memberId, this.ui.input_name.text),
    );
    if (this.isCreated && (await this.ask('C2S_SELECT_PET', { item_id: firstGift }))) {
      ports.open('UI_MAINCITYLOADING');
    }
  }
}

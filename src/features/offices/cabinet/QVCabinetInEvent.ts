/*
 * Shows one matter of the cabinet: a grid of seats, or in the award phase a ranking of the
 * rewarded places. `prepare` requests the matter's detail, `start` sets up the speaking figure and
 * its text, and `refresh` redraws what depends on the proxy's data. The methods read the matter
 * through `info`, which looks it up afresh, so seats taken by others appear at the next redraw.
 * Tapping a free seat leads to the dispatch screen, while opening in the award phase also tries to
 * claim the reward.
 */
import { phrase } from '../../../core/phrases';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { sortBy } from '../../../core/sort';
import { time } from '../../../engine/time';
import { playerFigure } from '../../../parts/PlayerFigure';
import { fullScreen } from '../../../ui/frames';
import { view } from '../../../ui/view';
import { bubble } from '../../../widgets/bubble';
import { clip, column, group, label, picture } from '../../../widgets/build';
import { pictureButton } from '../../../widgets/button';
import { halo } from '../../../widgets/halo';
import { list } from '../../../widgets/list';
import { typewriter } from '../../../widgets/typewriter';
import type { CabinetEventStatusInfo } from './CabinetProxy';
import { CouncilRank } from './CouncilRank';
import { kindFlag, kindShortName } from './looks';
import { seatsPerMatter } from './rules';
import { columns, Seat } from './Seat';

declare module '../../../core/ports' {
  interface ScreenParams {
    /**
     * `pos` is the seat's position within the matter, counted from 0.
     */
    UI_CabinetDispatch: { event_id: number; pos: number };
    UI_CabinetRewardPreview: { event_id: number };
    UI_CabinetRewardSuccess: { event_id: number };
  }
}

/**
 * Shared by both lists, so the ranking covers exactly the area of the seats.
 */
const content = { left: 0, right: 0, top: 504, bottom: 0 };

const layout = fullScreen(
  'QVCabinetInEvent',
  { title: 'city_15', background: 'scene/assembly' },
  {
    node_court: clip(
      { MemberBody: playerFigure('large', { width: 290, centerX: 0, top: -6 }) },
      { centerX: 0, top: 200, width: 320, height: 240 },
    ),
    img_desk: picture('scene/assembly/desk', { centerX: 0, top: 416 }),
    node_talk: bubble(
      { lab_talk: typewriter('body', { width: 610, lines: 0, interval: 0.03 }) },
      { centerX: 0, top: 114, padding: [28, 10] },
    ),
    node_needs: column(
      {
        img_kind: picture('', { size: [70, 82] }),
        lab_needs: label('captionOverPicture', '', { maxWidth: 200 }),
      },
      { x: -250, top: 272, gap: 4 },
    ),
    node_preview: group(
      {
        img_shine: halo({ size: 190, centerX: 0, centerY: -10 }),
        btn_reward: pictureButton('image/vamdo/items/11', { centerX: 0, top: 0, foot: 36 }),
        lab_preview: label('captionOverPicture', 'cabinet_22', { centerX: 0, bottom: 0, maxWidth: 200 }),
      },
      { x: 250, top: 268, width: 120, height: 120 },
    ),
    list_seat: list(Seat, { columns, gap: 4, padding: 14, ...content }),
    list_rank: list(CouncilRank, {
      gap: 12,
      padding: 14,
      empty: 'cabinet_58',
      emptyRole: 'noteOnLacquer',
      ...content,
      hidden: true,
    }),
  },
);

const sovereign = { memberId: 3005, lv: 1, titleId: 103001 };
const bobbing = { height: 12, seconds: 1.2 };

/** A matter of the day: its seats during dispatch, its ranking in the award phase. */
export class QVCabinetInEvent extends view('UI_CabinetInEvent', layout) {
  static prepare({ event_id }: { event_id: number }): Promise<boolean> {
    return GameData.CabinetProxy.requestEventDetail(event_id);
  }

  /** Set on opening: the screen doesn't follow a change of phase. */
  private readonly isAward = GameData.CabinetProxy.now.phase === 'award';
  /**
   * Written by the `info` getter alone, so it's undefined until a first lookup succeeds.
   */
  private known: CabinetEventStatusInfo | undefined;

  protected override changesWith = ['S2C_NEIGE_GET_EVENT_DATA', 'S2C_NEIGE_DISPATCH'] as const;
  protected override taps = this.onTaps({
    btn_reward: () => ports.open('UI_CabinetRewardPreview', { event_id: this.params.event_id }),
  });

  /** Falls back to the last known matter, since a new day replaces the list. */
  private get info(): CabinetEventStatusInfo {
    this.known = GameData.CabinetProxy.getEventStatusInfo(this.params.event_id) ?? this.known;
    // The assertion needs this lookup or an earlier one to have found the matter.
    return this.known!;
  }

  override start(): void {
    const { event, own } = this.info;
    const { lab_talk } = this.ui;
    this.ui.MemberBody.show(sovereign);
    if (this.isAward) lab_talk.say('cabinet_37');
    else lab_talk.text = event.description;
    // Comes after the text is set, whichever of the two branches has set it.
    lab_talk.type();
    // `own` exists once the player has a seat here; its position is also its index in the list,
    // since cells are built in order of position.
    if (own) this.ui.list_seat.scrollToIndex(own.pos, 1, true);
  }

  protected override onOpened(): void {
    if (this.isAward) void this.claim();
  }

  /**
   * Has three outcomes. A claimable reward is requested and, if paid, shown on the success screen.
   * A player who sent heroes but got no reward sees a toast with the number of rewarded places.
   * Nothing happens if no heroes were sent, or if a reward exists but can't be claimed.
   */
  private async claim(): Promise<void> {
    const { event_id } = this.params;
    const { CabinetProxy } = GameData;
    const { info } = this;
    if (info.canClaim) {
      const isPaid = await this.whileValid(CabinetProxy.requestGetReward(info));
      if (isPaid) ports.open('UI_CabinetRewardSuccess', { event_id });
    } else if (info.is_dispatch && !info.reward) {
      ports.toast('cabinet_65', [CabinetProxy.getMaxRewardNum(event_id)]);
    }
  }

  /**
   * Fills just the list that is active. Both flags are set each time, so exactly one of the two
   * lists is visible.
   */
  override refresh(): void {
    const { ui, info } = this;
    const kind = info.event.attribute_type;
    ui.img_kind.path = kindFlag(kind);
    ui.lab_needs.say('cabinet_57', [phrase(kindShortName(kind))]);
    ui.list_seat.active = !this.isAward;
    ui.list_rank.active = this.isAward;
    if (this.isAward) this.showRanking();
    else this.showSeats();
  }

  private showSeats(): void {
    const { info } = this;
    // Built from positions rather than from players, since free seats need a cell too. With 30
    // seats this gives 0 to 29.
    const positions = Array.from({ length: seatsPerMatter() }, (_, position) => position);
    this.ui.list_seat.show(positions, (cell, position) => {
      const player = info.players.find(({ pos }) => pos === position);
      // Once the player has sent heroes, no seat is offered any more and the arrows disappear.
      cell.show(position, player, !info.is_dispatch);
      // Taken seats get a handler too: `choose` decides by the state at the time of the tap, not
      // by what was drawn.
      cell.onTap = () => this.choose(position);
    });
  }

  private showRanking(): void {
    const { info } = this;
    // Sorting has to come before the cut, so that the best places remain. With fewer players than
    // rewards, `slice` keeps them all.
    const ranked = sortBy(info.players, ({ rank }) => rank);
    const most = GameData.CabinetProxy.getMaxRewardNum(info.event_id);
    this.ui.list_rank.show(ranked.slice(0, most), (cell, player, at) => cell.show(info, player, at));
  }

  override readonly isThrottled = true;

  /** Moves all arrows in sync. */
  override update(): boolean {
    // No arrow is visible in these cases: the award phase hides the seats, and after a dispatch no
    // seat is offered.
    if (this.isAward || this.info.is_dispatch) return false;
    // The absolute sine makes one hop per `seconds`: the lift is 0 at time 0, 12 at 0.6 and 0
    // again at 1.2.
    const height = bobbing.height * Math.abs(Math.sin((time.now * Math.PI) / bobbing.seconds));
    for (const seat of this.ui.list_seat.cells) seat.liftArrow(height);
    return true;
  }

  /**
   * The order decides which message is seen: a player who has sent heroes gets `cabinet_59` even
   * on a taken seat, and a full matter is reported before a taken seat. `checkOpen` is asked last,
   * just before the dispatch screen opens.
   */
  private choose(pos: number): void {
    const { event_id, is_dispatch, idle_seat, players } = this.info;
    if (is_dispatch) ports.toast('cabinet_59');
    else if (idle_seat <= 0) ports.toast('cabinet_54');
    else if (players.some((player) => player.pos === pos)) ports.toast('cabinet_63');
    else if (GameData.CabinetProxy.checkOpen()) ports.open('UI_CabinetDispatch', { event_id, pos });
  }
}

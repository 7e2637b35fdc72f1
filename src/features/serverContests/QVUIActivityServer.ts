/*
 * Shows one contest, either as a duel of two servers with a ranking of players, or with tabs that
 * switch between servers and players. The screen keeps no contest data: `refresh` reads everything
 * from ActivityServerProxy and hands it to the `show` methods, so it can run at any time and as
 * often as needed. It runs on changes of activities or items and when a tab is chosen. Rankings
 * are expected to be loaded before the screen opens; until then scores read 0 and the list of
 * players is empty.
 */
import { formatResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { play } from '../../engine/clips';
import { clamp } from '../../engine/geometry';
import { parallel, quadOut, run, to } from '../../engine/motion';
import type { Activity } from '../../game/activities/Activity';
import { ActivityRewardState } from '../../game/activities/ClaimBook';
import { activityGround } from '../../game/paths';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { openProfile, rankedList } from '../../parts/rankedList';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import { clip, column, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { stamp } from '../../widgets/clips';
import { countdown } from '../../widgets/countdown';
import { fillParent, type Place } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tabs } from '../../widgets/tabs';
import type { Standing } from './ActivityServerProxy';
import { openInner } from './rankings';
import { ActivityServerType, typeOf } from './rules';
import { nameOf, serverName } from './words';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityServer: { id: number };
  }
}

const side = column(
  {
    img_side: skin('row', fillParent),
    lab_server: label('name', '', { maxWidth: 212 }),
    lab_score: label('number', '', { maxWidth: 212 }),
  },
  { width: 240, padding: [12, 14], gap: 4 },
);

/**
 * One server's name and score in a duel; the same plate serves both sides and differs only in its
 * background.
 */
class SidePlate extends piece(side) {
  show({ server, score }: Standing, isOwn: boolean): void {
    this.ui.img_side.path = isOwn ? 'skin/rowOwn' : 'skin/row';
    this.ui.lab_server.say(...serverName(server));
    this.ui.lab_score.text = formatResourceNum(score);
  }
}

/**
 * The stage starts at 104 and ends at 104 + 290 = 394, above the tabs at 416. The tabs end at 476,
 * just before the lists at 486.
 */
const stageHeight = 290;
const footerHeight = 112;
/**
 * The bottom is only a starting value; `refresh` replaces it once the height of the base is known.
 */
const listPlace: Place = { left: 50, right: 50, top: 486, bottom: 306 };
const scoreOf = ({ data: [score = 0] }: GlobalRankObj) => formatResourceNum(score);

const layout = fullScreen(
  'QVUIActivityServer',
  { title: '' },
  {
    node_stage: clip(
      { img_bg: picture('', { centerX: 0, top: -4 }) },
      { left: 0, right: 0, top: 104, height: stageHeight },
    ),
    node_duel: group(
      {
        node_own: use(SidePlate, { left: 16, bottom: 26 }),
        node_other: use(SidePlate, { right: 16, bottom: 26 }),
        img_versus: group(
          {
            img_disc: picture('skin/menuDiscActive', { size: [84, 84], centerX: 0, centerY: 0 }),
            img_swords: picture('icon/fight', { size: [52, 52], tint: 0xfff3d6, centerX: 0, centerY: 0 }),
          },
          { width: 84, height: 84, centerX: 0, bottom: 8 },
        ),
        img_winner: picture('scene/stage/first', { hidden: true }),
        bar_other: progress({ kind: 'foe', left: 16, right: 16, bottom: -14 }),
        img_lead: skin('barFill-ours', { left: 16, bottom: -14, height: 28 }),
      },
      { left: 0, right: 0, top: 104, height: stageHeight },
    ),
    tab_rank: tabs(['activity_131', 'activity_86'], { left: 50, right: 50, top: 416, height: 60 }),
    lab_people: label('heading', 'activity_146', { centerX: 0, top: 428, width: 600 }),
    list_people: rankedList<GlobalRankObj>(
      {
        places: 'activity_15',
        empty: 'activity_77',
        isBlueSecond: true,
        columns: [
          { title: 'activity_16', content: ({ name }) => name },
          { title: 'activity_131', content: ({ server_id }) => serverName(server_id) },
          { title: 'activity_89', as: 'number', content: scoreOf },
        ],
        // Compares role ids, not names, to mark the player's own row.
        isOwn: ({ id }) => id === GameData.UserProxy.userInfo.roleID,
      },
      listPlace,
    ),
    list_server: rankedList<Standing>(
      {
        places: 'activity_15',
        empty: 'activity_77',
        isBlueSecond: true,
        columns: [
          { title: 'activity_131', content: ({ server }) => serverName(server) },
          { title: 'activity_89', as: 'number', content: ({ score }) => formatResourceNum(score) },
        ],
        isOwn: ({ server }) => server === GameData.UserProxy.userInfo.serverID,
      },
      listPlace,
    ),
    node_base: column(
      {
        node_own_line: group(
          {
            img_own: skin('bar', fillParent),
            lab_ownPlace: label('plate', '', { left: 28, centerY: 6, maxWidth: 90, align: 'start' }),
            lab_ownName: label('plate', '', {
              left: 130,
              centerY: 6,
              maxWidth: 282,
              lines: 2,
              height: 56,
              align: 'start',
            }),
            lab_ownScore: label('noteOnLacquer', '', {
              right: 28,
              centerY: 6,
              maxWidth: 270,
              align: 'end',
            }),
          },
          { width: 720, height: 70 },
        ),
        node_tip: column(
          {
            img_tip: skin('strip', fillParent),
            lab_tip: label('body', '', { width: 670, lines: 2, height: 56 }),
            lab_running: countdown('note', { phrase: 'activity_72', pattern: 'h:mm:ss', width: 670 }),
            lab_closing: countdown('note', { phrase: 'activity_73', pattern: 'h:mm:ss', width: 670 }),
          },
          { width: 720, padding: [0, 16], gap: 4 },
        ),
      },
      { centerX: 0, bottom: footerHeight },
    ),
    node_foot: footer({
      btn_rule: button('help_1', { kind: 'secondary', left: 24, bottom: 18, width: 324 }),
      btn_reward: button('activity_147', { right: 24, bottom: 18, width: 324 }),
      badge: badge([], undefined, { right: 16, top: 10 }),
    }),
  },
);

/**
 * Distance from the middle of the screen to the middle of a plate. At a width of 720 a plate is
 * centred at 16 + 240 / 2 = 136, which is 224 from 360. It must change along with the plates'
 * width or margin.
 */
const winnerAt = 224;

/** A contest between servers, with its rankings. */
export class QVUIActivityServer extends view('UI_ActivityServer', layout) {
  /**
   * ItemChange matters because the hint about a missing ticket depends on the item count.
   */
  protected override changesWith = ['ActivityChange', 'ItemChange'] as const;
  protected override taps = this.onTaps({
    btn_reward: () => ports.open('UI_ActivityServerDetail', { id: this.params.id }),
    btn_rule: () => ports.open('UI_ActivityServerRule', { id: this.params.id }),
  });

  private get isDuel(): boolean {
    return typeOf(this.params.id) === ActivityServerType.Both;
  }

  protected override onLoad(): void {
    super.onLoad();
    const { ui } = this;
    const { id } = this.params;
    // Tab 0 lists servers and tab 1 players, so the screen starts with players. The handler is set
    // only afterwards, as this first choice needs no refresh of its own.
    ui.tab_rank.select(1);
    ui.tab_rank.onSelect = () => this.refresh();
    ui.list_people.onTap = (row) => openProfile(row.id);
    // `requestMore` decides itself whether a further page exists, and its ActivityChange brings
    // the new rows back through `refresh`.
    ui.list_people.onFurther = (held) => void GameData.ActivityServerProxy.requestMore(id, held);
    ui.list_server.onTap = ({ server }) => void openInner(id, server);
  }

  protected override onOpened(): void {
    const { node_own, node_other, img_versus } = this.ui;
    if (!this.isDuel) return;
    // The layout's positions are kept as the targets of the slide before the plates are moved
    // away.
    const [left, right] = [node_own.x, node_other.x];
    // 330 is more than a plate's width and margin together (240 + 16 = 256), so each plate starts
    // wholly outside the screen.
    node_own.x -= 330;
    node_other.x += 330;
    img_versus.opacity = 0;
    // The swords stay transparent until both plates have arrived, then get their stamp.
    run(
      this.scope,
      parallel(to(node_own, 0.35, { x: left }, quadOut), to(node_other, 0.35, { x: right }, quadOut)),
    ).then(() => void play(img_versus, stamp));
  }

  /** Stamps the rosette onto the winner's side. */
  private markWinner(isOwnVictory: boolean): void {
    const { img_winner } = this.ui;
    img_winner.pin({ centerX: isOwnVictory ? -winnerAt : winnerAt, bottom: 122 });
    // `refresh` may call this many times. The position is set each time, but the stamp and its
    // sound play only when the rosette first appears.
    if (img_winner.active) return;
    img_winner.active = true;
    void play(img_winner, stamp);
    GameData.SoundProxy.playSound(audioID.seal, this.scope);
  }

  override refresh(): void {
    const { ui, isDuel } = this;
    const { id } = this.params;
    const { ActivityServerProxy } = GameData;
    const contest = ActivityServerProxy.getActivity(id);
    // With an unknown contest the screen stays as it is.
    if (!contest) return;
    const { personal, team } = contest;
    const standings = ActivityServerProxy.standingsOf(id);
    const own = standings.find(({ server }) => server === ActivityServerProxy.ownServer);
    // Being over is not enough: the team's claim must also have left `inProcess`. Until then
    // neither the rosette nor the winner's name is shown.
    const isDecided = !personal.isAvailable && team.claims.getState(0) !== ActivityRewardState.inProcess;

    ui.lab_title.text = personal.info.name;
    ui.img_bg.path = activityGround(personal.info.icon_bg);
    // Capped at 1, so the badge tells whether something waits, not how much.
    ui.badge.show(Math.min(1, contest.reminderCnt));
    ui.node_duel.active = ui.lab_people.active = isDuel;
    ui.tab_rank.active = !isDuel;
    // `own` is undefined if the home server does not take part; the plates are then left unfilled.
    if (isDuel && own) {
      const other = standings.find((each) => each !== own);
      this.showDuel(own, other);
      // The rosette goes by the team's place, not by comparing the two scores.
      if (isDecided) this.markWinner(team.place === 1);
    }
    // In a duel the tabs are hidden and their selection is ignored, so the players are always
    // listed.
    const showsServers = !isDuel && ui.tab_rank.selected === 0;
    ui.list_people.active = !showsServers;
    ui.list_server.active = showsServers;
    if (showsServers) this.showServers(standings, own, personal);
    else this.showPeople(personal);
    // Must come before the lists are pinned, since it shows and hides lines of the base and so
    // changes its height.
    this.showTimes(personal, isDecided, standings[0]);
    // The lists end above the base, whose height depends on its texts.
    const places = { ...listPlace, bottom: footerHeight + ui.node_base.height + 8 };
    // With a base 150 high, both lists end 112 + 150 + 8 = 270 above the bottom edge.
    for (const list of [ui.list_people, ui.list_server]) list.pin(places);
  }

  private showDuel(own: Standing, other: Standing | undefined): void {
    const { ui } = this;
    ui.node_own.show(own, true);
    // Without an opponent the right plate keeps its earlier content, and the score counts as 0
    // below.
    if (other) ui.node_other.show(other, false);
    const sum = own.score + (other?.score ?? 0);
    // Scores of 300 and 100 give 0.75. The limits keep a strip of each colour visible even at 300
    // to 0, which gives 0.95, and two scores of 0 give an even 0.5 instead of a division by zero.
    const lead = sum > 0 ? clamp(own.score / sum, 0.05, 0.95) : 0.5;
    // The opponent's bar is filled completely, and the own bar covers its left part: with a width
    // of 688 and a share of 0.75, that is 516.
    ui.bar_other.show(1, 1, 0);
    ui.img_lead.width = ui.bar_other.width * lead;
  }

  private showServers(standings: readonly Standing[], own: Standing | undefined, { info }: Activity): void {
    const { ui } = this;
    ui.list_server.show(standings);
    ui.lab_ownName.say(...serverName(GameData.ActivityServerProxy.ownServer));
    // The place is the position in the list: index 2 gives 3. A missing own server has index -1,
    // which gives 0 and so the text for no exact place.
    this.showOwnResult(standings.indexOf(own!) + 1, own?.score ?? 0, info);
  }

  private showPeople({ ranking, place, progress, info }: Activity): void {
    const { ui } = this;
    ui.list_people.show(ranking?.objs ?? []);
    ui.lab_ownName.text = GameData.UserProxy.userInfo.name;
    // Place and score come from the contest itself, so they are right even when the player's row
    // is not among the loaded pages.
    this.showOwnResult(place, progress, info);
  }

  private showOwnResult(place: number, score: number, { description }: Activity['info']): void {
    const { lab_ownPlace, lab_ownScore } = this.ui;
    // Place 0 stands for no known place and is shown as 999+.
    lab_ownPlace.text = String(place || '999+');
    lab_ownScore.say('activity_44', { type: description, number: formatResourceNum(score) });
  }

  /** Shows how long the contest or its gifts remain, and who needs a ticket or has won. */
  private showTimes(
    { id, isAvailable, isShow, endTime, closeTime }: Activity,
    isDecided: boolean,
    winner: Standing | undefined,
  ): void {
    const { lab_tip, lab_running, lab_closing } = this.ui;
    // While the contest runs, the line appears only to players without a ticket; afterwards only
    // once the result is decided. The text below is set in either case, even if the line is
    // hidden.
    lab_tip.active = isAvailable ? !GameData.ActivityServerProxy.hasTicket(id) : isDecided;
    if (isAvailable) lab_tip.say('activity_115');
    else if (!isShow) lab_tip.say('activity_76');
    else lab_tip.say('activity_114', { winner: nameOf(winner?.server ?? 0) });
    // At most one countdown is visible: to the end while the contest runs, then to the closing
    // time while it is still shown. After that both are hidden.
    lab_running.active = isAvailable;
    lab_closing.active = isShow && !isAvailable;
    if (isAvailable) lab_running.show(endTime);
    else lab_closing.show(closeTime);
  }
}

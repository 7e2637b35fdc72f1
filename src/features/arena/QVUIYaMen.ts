import { formatDuration } from '../../core/clock';
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { audioID } from '../../core/soundIds';
import { moveBy, repeat, run, sequence } from '../../engine/motion';
import { time } from '../../engine/time';
import { ModuleID } from '../../game/modules';
import { heroPath } from '../../game/paths';
import type { GlobalYamenNotice } from '../../net/protocol/messages';
import { titleTag } from '../../parts/TitleTag';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import { bubble } from '../../widgets/bubble';
import { clip, column, group, label, picture, row, skin } from '../../widgets/build';
import { button, heldPicture, pictureButton } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { tapArea } from '../../widgets/tapArea';
import { NoticeCell, newsOf } from './NoticeCell';
import { FightType } from './rules';
import { arenaSettings } from './tables';
import { YaMenStatus } from './YaMenProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_YaMen: object;
  }
}

const words = { width: 540, lines: 0 };

const newsEdges = { left: 0, right: 0, bottom: 114, height: 146 };

const layout = fullScreen(
  'QVYaMen',
  { title: 'yamen_121', background: 0x2a0b0a, help: ModuleID.YaMen },
  {
    node_stage: clip(
      {
        node_hall: group(
          {
            img_hall: picture('scene/yamen/hall', fillParent),
            img_light: halo({ size: 800, centerX: 0, top: 246, opacity: 150 }),
            img_hero: heldPicture('', { centerX: 0, top: 402 }),
            btn_visit: heldPicture('scene/yamen/grudges', { centerX: -238, top: 862, foot: 50 }),
            btn_rank: heldPicture('scene/yamen/board', { centerX: 238, top: 798, foot: 70 }),
            node_visit: row(
              {
                img_visit: skin('namePlate', fillParent),
                lab_visit: label('plate', 'yamen_122'),
                txt_newRead: badge([], undefined, { look: 'number', right: -24, top: -14 }),
              },
              { centerX: -238, top: 1082, padding: [18, 3] },
            ),
            node_rank: row(
              { img_rank: skin('namePlate', fillParent), lab_rank: label('plate', 'yamen_123') },
              { centerX: 238, top: 1082, padding: [18, 3] },
            ),
            node_leave: row(
              { img_leave: skin('namePlate', fillParent), lab_leave: label('plate', 'yamen_157') },
              { centerX: 0, top: 1082, padding: [18, 3] },
            ),
            lab_limit: label('captionOverPicture', 'yamen_126', { centerX: 226, top: 1124, width: 240 }),
            node_talk: bubble(
              {
                lab_ready: label('story', '', words),
                lab_fighting: label('story', '', words),
                lab_resting: label('story', '', words),
                lab_freeUsed: label('story', 'yamen_51', words),
                lab_dayDone: label('story', 'yamen_151', words),
                lab_left: label('body', '', words),
                btn_talk: tapArea(fillParent),
              },
              { x: 0, y: 480, anchor: [0.5, 0], padding: [32, 18], gap: 4 },
            ),
          },
          { centerX: 0, centerY: -148, width: 720, height: 1700 },
        ),
      },
      { left: 0, right: 0, top: 104, bottom: 260 },
    ),
    img_paper: skin('sheet', { left: 0, right: 0, bottom: 0, height: 260 }),
    node_news: group(
      {
        node_newest: column(
          {
            node_worn: titleTag(),
            lab_name: label('item', '', { maxWidth: 560, align: 'start' }),
            lab_newest: label('body', '', { width: 560, lines: 2, align: 'start' }),
          },
          { left: 28, centerY: 0, gap: 8, across: 'start' },
        ),
        btn_more: pictureButton('skin/sideIcon', { right: 28, centerY: 0 }),
        node_more: column(
          {
            img_more1: skin('arrow', { width: 16, height: 24, angle: 90 }),
            img_more2: skin('arrow', { width: 16, height: 24, angle: 90 }),
          },
          { right: 50, centerY: -2, gap: -6 },
        ),
      },
      newsEdges,
    ),
    img_line: skin('line', { left: 28, right: 28, bottom: 112, height: 2 }),
    node_last: group(
      {
        lab_last: label('note', 'yamen_124', { left: 0, top: 8, align: 'start' }),
        lab_lastName: label('heading', '', { left: 0, bottom: 4, align: 'start', maxWidth: 400 }),
        btn_last: button('yamen_125', { kind: 'secondary', right: 0, centerY: 0, width: 220 }),
      },
      { left: 28, right: 28, bottom: 18, height: 80 },
    ),
    node_notice: group(
      {
        img_notice: skin('strip', fillParent),
        list_notice: list(NoticeCell, {
          ...fillParent,
          measured: true,
          gap: 12,
          padding: 24,
          empty: 'activity_77',
        }),
      },
      { left: 16, right: 16, top: 124, bottom: 276, hidden: true },
    ),
  },
);

/** Variants with a growing number of dots, one per second. */
const fightingPhrases = ['yamen_13', 'yamen_14', 'yamen_12'];
const revengePhrases = ['yamen_113', 'yamen_114', 'yamen_112'];
const restingPhrases = ['yamen_47', 'yamen_48', 'yamen_49'];

/** The hall of the yamen: the waiting hero, visits and notices. */
export class QVUIYaMen extends view('UI_YaMen', layout) {
  private seconds = 0;

  static async prepare(): Promise<boolean> {
    return (await GameData.YaMenProxy.requestRecord()) !== undefined;
  }

  protected override readonly changesWith = [
    'S2C_YAMEN_ITEM_FIGHT_RET',
    'S2C_YAMEN_HUNT_READY_RET',
    'S2C_YAMEN_REVENGE_READY_RET',
    'S2C_YAMEN_NOTICE_SYN',
    'S2C_YAMEN_NOTICE_RET',
    'NEW_DAY_COME',
    'OnViewClosed',
  ] as const;
  protected override on = on({
    S2C_YAMEN_RET: () => this.handleRecord(),
    S2C_YAMEN_HUNT_READY_RET: ({ code }) => code === 0 && this.hideNotices(),
    S2C_YAMEN_REVENGE_READY_RET: ({ code }) => code === 0 && this.hideNotices(),
  });

  protected override taps = this.onTaps({
    img_hero: () => this.openSeries(),
    btn_talk: () => this.answer(),
    btn_visit: () => ports.open('UI_YaMenVisit'),
    btn_rank: () => void this.showRanking(),
    btn_more: () => {
      this.ui.node_notice.active = !this.ui.node_notice.active;
    },
    btn_last: () => this.challenge(GameData.GrudgeProxy.lastChallenge),
  });

  override start(): void {
    const { node_more } = this.ui;
    GameData.SoundProxy.playSound(audioID.weiwu, this.scope);
    run(this.scope, repeat(sequence(moveBy(node_more, 0.4, 0, 10), moveBy(node_more, 0.4, 0, -10))));
    time.every(1, () => this.count(), this.scope);
  }

  protected override onOpened(): void {
    this.handleRecord();
  }

  private hideNotices(): void {
    this.ui.node_notice.active = false;
  }

  private handleRecord(): void {
    this.refresh();
    if (GameData.YaMenProxy.status === YaMenStatus.NoHero && !this.isCovered) ports.toast('yamen_2');
    this.offerCards();
  }

  /** Whether a series is shown on top. */
  private get isCovered(): boolean {
    return ports.isOpen('UI_YaMenBattleSel') || ports.isOpen('UI_YaMenBattle');
  }

  /** Shows cards that the player hasn't drawn yet. */
  private offerCards(): void {
    const { record } = GameData.YaMenProxy;
    if (!record?.is_combo_reward || this.isCovered || ports.isOpen('UI_YaMenToast')) return;
    ports.open('UI_YaMenToast', { isWin: true, battleType: record.fight_type });
  }

  override refresh(): void {
    this.showHall();
    this.showNews();
  }

  private showHall(): void {
    const { ui } = this;
    const { YaMenProxy, GrudgeProxy, HeroProxy } = GameData;
    const { status } = YaMenProxy;
    const isReady = status === YaMenStatus.Ready;
    const isHeroShown = isReady || status === YaMenStatus.Fighting;
    const hero = HeroProxy.getHeroTemplate(YaMenProxy.heroID);
    ui.img_hero.active = isHeroShown;
    ui.img_hero.picture.path = isHeroShown && hero ? heroPath(hero.icon) : '';
    ui.node_talk.active = status !== YaMenStatus.NoData && status !== YaMenStatus.NoHero;
    ui.lab_ready.active = isReady;
    ui.lab_ready.say('yamen_9', { name: hero?.name ?? '' });
    ui.lab_fighting.active = status === YaMenStatus.Fighting;
    ui.lab_resting.active = status === YaMenStatus.Resting;
    ui.lab_freeUsed.active = status === YaMenStatus.FreeUsed;
    ui.lab_dayDone.active = status === YaMenStatus.DayDone;
    ui.lab_left.active = status === YaMenStatus.Resting || status === YaMenStatus.FreeUsed;
    ui.node_leave.active = isReady;
    if (status === YaMenStatus.FreeUsed) {
      const max = Math.max(0, YaMenProxy.candidates.length - arenaSettings().freePlays);
      ui.lab_left.say('yamen_52', { count: YaMenProxy.tokensLeft, max });
    }
    this.seconds = 2;
    this.showDots();
    ui.txt_newRead.show(GrudgeProxy.unreadVisits);
  }

  private count(): void {
    this.seconds++;
    this.showDots();
  }

  private showDots(): void {
    const { lab_fighting, lab_resting, lab_left } = this.ui;
    const { YaMenProxy } = GameData;
    const at = this.seconds % 3;
    const isRevenge = YaMenProxy.record?.fight_type === FightType.Revenge;
    if (lab_fighting.active) lab_fighting.say((isRevenge ? revengePhrases : fightingPhrases)[at]!);
    if (!lab_resting.active) return;
    lab_resting.say(restingPhrases[at]!);
    lab_left.say('yamen_50', { num: formatDuration(Math.ceil(YaMenProxy.leftTime / 1000) * 1000) });
  }

  private showNews(): void {
    const { ui } = this;
    const { notices, lastChallenge } = GameData.GrudgeProxy;
    const [newest] = notices;
    ui.node_worn.show(newest?.attack_title_id ?? 0);
    ui.node_newest.active = newest !== undefined;
    if (newest) {
      ui.lab_name.say('yamen_4', { name: newest.attack_name, id: newest.attack_rid });
      ui.lab_newest.say(...newsOf(newest));
    }
    ui.node_last.active = lastChallenge !== undefined;
    ui.img_line.active = ui.node_last.active;
    ui.node_news.pin({ ...newsEdges, bottom: lastChallenge ? newsEdges.bottom : newsEdges.bottom / 2 });
    ui.lab_lastName.text = lastChallenge?.attack_name ?? '';
    ui.list_notice.show(notices, (cell, notice) => cell.show(notice, () => this.challenge(notice)));
  }

  private openSeries(): void {
    const { YaMenProxy } = GameData;
    if (YaMenProxy.isFighting) ports.open('UI_YaMenBattleSel');
    else if (YaMenProxy.enemy.heroes === 0 || !YaMenProxy.record?.enemy_ready_hero.length)
      ports.toast('yamen_106');
    else ports.open('UI_YaMenBtReady');
  }

  private answer(): void {
    const { YaMenProxy, GrudgeProxy } = GameData;
    const { status } = YaMenProxy;
    if (status === YaMenStatus.FreeUsed) void GrudgeProxy.useYamenToken();
    else if (status === YaMenStatus.Ready || status === YaMenStatus.Fighting) this.openSeries();
  }

  private challenge(notice: GlobalYamenNotice | undefined): void {
    if (GameData.YaMenProxy.isFighting) ports.toast('yamen_89');
    else if (notice) ports.open('UI_YaMenZdList', { type: 2, player_data: notice });
  }

  private async showRanking(): Promise<void> {
    const ranking = await this.whileValid(GameData.RankingProxy.requestRanking(0));
    if (ranking) ports.open('UI_YaMenRank', { rankData: ranking.objs, userMyInfo: ranking.self_rank + 1 });
  }
}

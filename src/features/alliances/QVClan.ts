/*
 * Builds the alliance's main screen and links it to the screens around it. prepare checks that
 * there is an alliance, start asks for fresh data, onOpened clears away the screens that led here,
 * and refresh redraws everything from GameData. The lower panel has two faces, notice and menu:
 * mode says which one refresh shows, and toggleMenu flips it in the middle of an animation.
 * Requests don't draw their own replies; a later refresh reads the proxies again.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { call, moveBy, quadIn, quadOut, run, sequence, wait } from '../../engine/motion';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { badge } from '../../widgets/badge';
import { bubble } from '../../widgets/bubble';
import { column, grid, group, label, picture, row, skin } from '../../widgets/build';
import { button, heldPicture, pictureButton } from '../../widgets/button';
import { halo } from '../../widgets/halo';
import { fillParent } from '../../widgets/part';
import { use } from '../../widgets/piece';
import { progress } from '../../widgets/progress';
import { tones } from '../../widgets/roles';
import { tapArea } from '../../widgets/tapArea';
import { Fact } from './Fact';
import { NewsSheet, NewsStrip, newsStripHeight } from './NewsBoard';
import { rankWord } from './rules';

/** Content of the lower panel. */
export const ClanViewMode = { Annoucement: 0, Menu: 1 } as const;
/**
 * Shares its name with the constant and resolves to 0 | 1, so a new mode needs adding to the
 * constant alone.
 */
type ClanViewMode = (typeof ClanViewMode)[keyof typeof ClanViewMode];

/**
 * Registers the screen's parameters with ports, which types calls such as ports.open('UI_QVClan',
 * { tip: 'create' }). Both fields are optional, so the hall can also be opened without choosing a
 * mode.
 */
declare module '../../core/ports' {
  interface ScreenParams {
    UI_QVClan: {
      viewMode?: ClanViewMode;
      /** Celebration to show after opening. */
      tip?: 'create';
    };
  }
}

/** A menu entry. The whole picture is the button. */
const menuEntry = (name: string, phrase: string) =>
  tapArea(
    { width: 164, height: 170 },
    {
      [`img_${name}`]: picture(`scene/clan/menu/${name}`, { centerX: 0, top: 0 }),
      [`lab_${name}`]: label('item', phrase, { centerX: 0, top: 104, width: 160, lines: 2 }),
    },
  );

/**
 * Height of the lower panel, and also the distance toggleMenu lowers it. The two must stay equal
 * for the panel to sink exactly out of its place.
 */
const panel = 360;
/**
 * Height of the chat bar. The panel stands on it, so its upper edge lies at 92 + 360 = 452 from
 * the bottom.
 */
const chat = 92;
/**
 * First free position under the news strip: 104 + 108 + 4 = 216. The name board and the recharge
 * entry start here, the news sheet 8 lower at 224.
 */
const belowNews = 104 + newsStripHeight + 4;

const layout = fullScreen(
  'QVClan',
  { title: 'clan_25_title', background: 'scene/clan/hall' },
  {
    img_kettle: picture('scene/clan/kettle', { left: -96, bottom: panel + chat - 46 }),
    img_role: heldPicture('scene/clan/steward', { centerX: 0, bottom: 42 }),
    node_talk: bubble(
      { lab_talk: label('body', '', { width: 196, lines: 0, align: 'start' }) },
      { right: 14, bottom: 700, padding: [20, 16], tail: -90 },
    ),
    node_clan: column(
      {
        img_board: skin('namePlate', fillParent),
        node_name: row(
          { lab_name: label('title', '', { maxWidth: 300 }), lab_lv: label('numberOnLacquer') },
          { gap: 14 },
        ),
        node_exp: row(
          {
            lab_exp: label('noteOnLacquer', 'clan_131', { maxWidth: 170 }),
            bar_exp: progress({ width: 240, numbers: (exp, limit) => (limit ? `${exp}/${limit}` : 'max') }),
          },
          { gap: 14 },
        ),
      },
      { centerX: 0, top: belowNews, padding: [26, 12], gap: 4 },
    ),
    btn_recharge: tapArea(
      { left: 4, top: belowNews, width: 128, height: 126 },
      {
        img_light: halo({ size: 190, centerX: 0, centerY: -18 }),
        img_side: picture('skin/sideIcon', { centerX: 0, top: 6 }),
        img_gift: picture('image/vamdo/clan/lm_cfkq', { size: [54, 54], centerX: 0, top: 10 }),
        node_sign: column(
          {
            img_sign: skin('signPlate', { left: 0, right: 0, top: 0, bottom: -3 }),
            lab_recharge: label('sign', 'activityclan_17', { maxWidth: 100, lines: 2 }),
          },
          { centerX: 0, top: 70, padding: [8, 2] },
        ),
        badge_recharge: badge([], undefined, { right: 24, top: 0 }),
      },
    ),
    node_panel: group(
      {
        img_paper: skin('sheet', fillParent),
        node_notice: group(
          {
            lab_heading: label('name', 'clan_130', { left: 28, top: 22, align: 'start', maxWidth: 430 }),
            btn_info: button('clan_77_button', {
              small: true,
              kind: 'secondary',
              right: 24,
              top: 18,
              width: 216,
            }),
            node_words: group(
              {
                lab_notice: label('story', '', {
                  left: 0,
                  centerY: 0,
                  width: 664,
                  lines: 3,
                  align: 'start',
                  mayBeCut: true,
                }),
              },
              { left: 28, right: 28, top: 86, height: 108 },
            ),
            img_line: skin('line', { left: 28, right: 28, top: 204, height: 2 }),
            node_rank: use(Fact, { left: 28, top: 220 }),
            node_contribution: use(Fact, { left: 28, top: 264 }),
            node_id: use(Fact, { left: 28, top: 308 }),
            node_members: use(Fact, { left: 372, top: 220 }),
            node_wealth: use(Fact, { left: 372, top: 264 }),
          },
          fillParent,
        ),
        node_menu: group(
          {
            grid_menu: grid(
              {
                btn_build: menuEntry('build', 'clanCreate_5'),
                btn_raid: menuEntry('raid', 'clandungeon_5_title'),
                btn_shop: menuEntry('shop', 'clan_133'),
                btn_member: menuEntry('members', 'clan_134'),
                btn_rank: menuEntry('rank', 'dungeon_4'),
                btn_monuments: menuEntry('monuments', 'clan_135'),
                btn_contest: menuEntry('contest', 'clan_106_button'),
                btn_manage: menuEntry('manage', 'clan_76_title'),
              },
              { columns: 4, gap: 4, centerX: 0, top: 16 },
            ),
            btn_closeMenu: pictureButton('skin/close', { right: 14, top: -40 }),
          },
          { ...fillParent, hidden: true },
        ),
      },
      { left: 0, right: 0, bottom: chat, height: panel },
    ),
    node_chat: group(
      {
        img_chat: skin('footer', fillParent),
        img_icon: picture('icon/chat', { size: [44, 44], tint: 0xf6dc94, left: 24, centerY: 0 }),
        node_said: column(
          {
            lab_who: label('itemOnColor', '', { maxWidth: 580, color: tones.proudOnLacquer }),
            lab_chat: label('noteOnLacquer', '', { width: 600, align: 'start', mayBeCut: true }),
          },
          { left: 88, centerY: 0, across: 'start' },
        ),
        btn_chat: tapArea(fillParent),
      },
      { left: 0, right: 0, bottom: 0, height: chat },
    ),
    node_news: use(NewsSheet, { left: 16, right: 16, top: belowNews + 8, bottom: 108, hidden: true }),
    img_strip: skin('well', { left: -6, right: -6, top: 102, height: newsStripHeight + 2 }),
    node_newest: use(NewsStrip, { left: 0, right: 0, top: 104, height: newsStripHeight }),
  },
);

/** `ChatType.Family`. */
const allianceChannel = 1;

/** Screens that lead here; closed on arrival. */
const entryScreens = ['UI_QVClanEnter', 'UI_QVClanCreate', 'UI_QVClanSearch', 'UI_QVClanRanking'] as const;

/** The alliance's hall. */
export class QVClan extends view('UI_QVClan', layout) {
  /**
   * Decides which face refresh shows. After start it changes just once per toggleMenu run, while
   * the panel is lowered.
   */
  private mode: ClanViewMode = ClanViewMode.Annoucement;
  /**
   * True from the tap until the steward is back, about 1.2 s. It blocks further toggles and keeps
   * the bubble hidden, even if a refresh happens in between.
   */
  private isAnimating = false;

  /** Opens `UI_QVClanEnter` instead if the player has no alliance. */
  static async prepare(): Promise<boolean> {
    // A clanID of 0 means no alliance. It is read after the resync has finished, so that an
    // outdated id doesn't decide. The isOpen check avoids opening the entry screen a second time.
    const { ClanProxy } = GameData;
    await ClanProxy.resync();
    if (ClanProxy.clanID !== 0) return true;
    if (!ports.isOpen('UI_QVClanEnter')) ports.open('UI_QVClanEnter');
    return false;
  }

  /**
   * These cover what refresh reads: ItemChange the personal_contribution count, ClanRaidChange the
   * steward's words, ActivityChange the recharge entry, and ChatChange the line in the chat bar. A
   * new data source in refresh needs its event here as well.
   */
  protected override readonly changesWith = [
    'ClanChange',
    'ClanRaidChange',
    'ItemChange',
    'ActivityChange',
    'ChatChange',
    'BlackChange',
  ] as const;

  /**
   * Keys are node names from the layout, so renaming a node means renaming its key. The steward
   * and the close button share one handler, which lets the steward close the menu as well as open
   * it.
   */
  protected override taps = this.onTaps({
    img_role: () => this.toggleMenu(),
    btn_closeMenu: () => this.toggleMenu(),
    btn_info: () => void this.showInfo(),
    btn_build: () => ports.open('UI_QVClanDayCreate'),
    btn_raid: () => ports.open('UI_QVClanDungeonList'),
    btn_shop: () => ports.open('UI_ClanShop'),
    btn_member: () => void this.showMembers(),
    btn_rank: () => void this.showRanking(),
    btn_monuments: () => ports.toast('common_1'),
    btn_contest: () => ports.toast('common_1'),
    btn_manage: () => ports.open('UI_QVClanManager'),
    btn_recharge: () => this.openRecharge(),
    btn_chat: () => ports.open('UI_Chat', { type: allianceChannel }),
    node_newest: () => this.toggleNews(),
  });

  /**
   * Without a viewMode the hall starts on the notice. None of the requests is awaited, so the
   * screen can be drawn at once with what the proxies already hold.
   */
  override start(): void {
    const { ClanProxy, ClanDungeonProxy } = GameData;
    this.mode = this.params?.viewMode ?? ClanViewMode.Annoucement;
    // Must be set before the list can ask for older entries at its end; the sheet itself doesn't
    // know where news comes from.
    this.ui.node_news.onOlder = () => ClanProxy.news.requestOlder();
    ClanProxy.news.requestNewest();
    void ClanDungeonProxy.requestInfos(true);
  }

  protected override onOpened(): void {
    // The entry screens stay until the hall has opened. UI_QVClanCreate relies on this: after
    // founding it opens the hall and doesn't close itself.
    for (const id of entryScreens) if (ports.isOpen(id)) ports.close(id);
    // Comes after the closing loop, so the celebration opens once the entry screens have been told
    // to close.
    if (this.params?.tip) ports.open('UI_QVClanLvUp', { type: this.params.tip });
  }

  /**
   * Safe to repeat at any moment: it derives every node from mode and the proxies and keeps
   * nothing of its own. toggleMenu also calls it directly to swap the panel's contents.
   */
  override refresh(): void {
    const { ui } = this;
    const { ClanProxy } = GameData;
    const clan = ClanProxy.getMyClan();
    const isMenu = this.mode === ClanViewMode.Menu;
    ui.node_notice.active = !isMenu;
    ui.node_menu.active = isMenu;
    ui.btn_manage.active = ClanProxy.may('manage');
    ui.lab_name.text = clan.name;
    ui.lab_lv.say('bookUpgrade_6', [clan.lv]);
    ui.bar_exp.show(clan.expLimit ? clan.exp : 1, clan.expLimit || 1);
    // The members' own notice is set as plain text; an empty one is replaced by the phrase
    // clanTip_8.
    if (clan.notice) ui.lab_notice.text = clan.notice;
    else ui.lab_notice.say('clanTip_8');
    ui.node_rank.show('crown', ['clan_92', { type: rankWord(ClanProxy.getMyMemberType()) }]);
    ui.node_contribution.show('heart', [
      'clanshop_2',
      [GameData.ItemProxy.getItemCount('personal_contribution')],
    ]);
    ui.node_id.show('seal', ['clan_107', { id: clan.id }]);
    ui.node_members.show('friends', ['clan_104', { cur: clan.memberNumber, all: clan.memberLimit }]);
    ui.node_wealth.show('coin', ['clan_100', { money: clan.wealth }]);
    this.showNews();
    this.showChat();
    this.showRecharge();
    this.updateTalk();
  }

  /**
   * With no news, news[0] is undefined and the strip hides its texts. The strip also needs the
   * sheet's isOpen, so both are updated together.
   */
  private showNews(): void {
    const { node_news, node_newest } = this.ui;
    const news = GameData.ClanProxy.news.all;
    node_newest.show(news[0], node_news.isOpen);
    node_news.show(news);
  }

  /**
   * Without any message the name is hidden and emptied, and the phrase chat_11 takes the place of
   * the message. A message is passed on as runs instead of plain text.
   */
  private showChat(): void {
    const { lab_who, lab_chat } = this.ui;
    const { ChatProxy } = GameData;
    ChatProxy.openAlliance();
    const newest = ChatProxy.getNewest(allianceChannel);
    lab_who.active = newest !== undefined;
    lab_who.text = newest?.name ?? '';
    if (newest) lab_chat.runs = newest.runs;
    else lab_chat.say('chat_11');
  }

  /**
   * toggle flips isOpen immediately, before its slide ends, so the strip can be redrawn right
   * after it. In the opposite order the strip would show the previous state.
   */
  private toggleNews(): void {
    this.ui.node_news.toggle();
    this.showNews();
  }

  /**
   * During a raid the bubble appears in both modes, with clandungeon_41. Otherwise it appears
   * beside the notice alone, with clandungeon_42. While the steward is moving it is hidden in
   * either case.
   */
  private updateTalk(): void {
    const isRaiding = GameData.ClanDungeonProxy.isRaiding;
    this.ui.node_talk.active = !this.isAnimating && (isRaiding || this.mode === ClanViewMode.Annoucement);
    this.ui.lab_talk.say(isRaiding ? 'clandungeon_41' : 'clandungeon_42');
  }

  /** Switches the panel between notice and menu. The steward is away meanwhile. */
  private toggleMenu(): void {
    // A second run would flip mode back and move both nodes while the first is still under way.
    if (this.isAnimating) return;
    this.isAnimating = true;
    this.updateTalk();
    const { img_role: steward, node_panel: paper } = this.ui;
    // The steward leaves for 0.3 s, stays away for 0.6 s and returns in 0.3 s: 1.2 s in all. The
    // moves of -540 and 540 cancel out, so he ends where he began.
    run(
      this.scope,
      sequence(moveBy(steward, 0.3, -540, 0, quadIn), wait(0.6), moveBy(steward, 0.3, 540, 0, quadOut)),
    );
    // Timed to match the steward: 0.3 s waiting, 0.3 s down, 0.3 s up and 0.3 s waiting also make
    // 1.2 s. Lowered by 360, the panel's upper edge falls from 452 to 92, level with the top of
    // the chat bar.
    run(
      this.scope,
      wait(0.3),
      moveBy(paper, 0.3, 0, -panel, quadIn),
      call(() => {
        // Happens at 0.6 s, with the panel fully lowered. mode has to change before refresh, which
        // reads it to choose the visible face.
        this.mode = this.mode === ClanViewMode.Menu ? ClanViewMode.Annoucement : ClanViewMode.Menu;
        this.refresh();
      }),
      moveBy(paper, 0.3, 0, panel, quadOut),
      wait(0.3),
      call(() => {
        // The flag must be cleared first, or updateTalk would keep the bubble hidden.
        this.isAnimating = false;
        this.updateTalk();
      }),
    );
  }

  /**
   * The entry needs both the setting and a shown event. Comparing with true turns a missing event
   * into false, and Number makes the badge count 0 or 1.
   */
  private showRecharge(): void {
    const { event, hasNews } = GameData.ActivityClanTimeProxy;
    this.ui.btn_recharge.active = GameConfig.EnableRecharge && event?.isShow === true;
    this.ui.badge_recharge.show(Number(hasNews));
  }

  /**
   * The event may have ended since the last drawing, so it is checked again on the tap. The final
   * showRecharge then hides the button if the event is gone.
   */
  private openRecharge(): void {
    if (GameData.ActivityClanTimeProxy.event?.isShow) ports.open('UI_QVActivityClanTimeReward');
    else ports.toast('activity_76');
    this.showRecharge();
  }

  /**
   * The member screen opens after the request has succeeded; a falsy result leaves the player in
   * the hall.
   */
  private async showMembers(): Promise<void> {
    if (await this.whileValid(GameData.ClanProxy.requestMembers())) ports.open('UI_QVClanMember');
  }

  /**
   * Loads the members first, as showMembers does, then passes the player's own clanID, read after
   * the reply.
   */
  private async showInfo(): Promise<void> {
    if (await this.whileValid(GameData.ClanProxy.requestMembers())) {
      ports.open('UI_QVClanInfo', { id: GameData.ClanProxy.clanID });
    }
  }

  private async showRanking(): Promise<void> {
    if (await this.whileValid(GameData.ClanJoinProxy.requestRanking())) ports.open('UI_QVClanRanking');
  }
}

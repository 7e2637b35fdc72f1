/*
 * Shows three leaderboards in one area, with the player's own standing and the worship button in
 * the footer. A tab's index selects both the list and the ranking type, so tabs, `lists` and
 * `types` must keep the same order. Lists and footer are filled from the cache of `RankingProxy`,
 * not from the replies themselves: `choose` swaps and fills the list, then `refresh` writes the
 * footer and the badges. A successful worship opens the scene in which the leader answers.
 */
import { on } from '../../core/hub';
import { formatRewardResourceNum } from '../../core/numbers';
import { phrase, type Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { openProfile, rankedList, rankOf } from '../../parts/rankedList';
import { footer, fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { bubble } from '../../widgets/bubble';
import { column, group, label, picture, skin } from '../../widgets/build';
import { button } from '../../widgets/button';
import { fillParent } from '../../widgets/part';
import { tabs } from '../../widgets/tabs';
import { RankingType } from './RankingProxy';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_Ranking: object;
  }
}

const progressColor = '#EEFF2A';
const chapterOf = (progress: number): Text =>
  GameData.ChapterProxy.getPlayerCurChapterName(progress, progressColor);

/**
 * The heading also decides the style: under `ranking_5` the value is a chapter name, so it is set
 * as a note instead of a number. `isHidden` is for the lists that are not shown first, as all of
 * them fill the same group.
 */
const board = (heading: string, format: (value: number) => string | number | Text, isHidden = false) =>
  rankedList<GlobalRankObj>(
    {
      places: 'ranking_1',
      columns: [
        { title: 'ranking_2', content: ({ name }) => name },
        { title: 'ranking_3', as: 'note', content: rankOf },
        {
          title: heading,
          as: heading === 'ranking_5' ? 'note' : 'number',
          // The first number in `data` is the ranked value; an empty array counts as 0.
          content: ({ data: [value = 0] }) => format(value),
        },
      ],
      isOwn: ({ id }) => id === GameData.UserProxy.userInfo.roleID,
      rowWidth: 620,
    },
    { ...fillParent, hidden: isHidden },
  );

const twoLines = { lines: 2, height: 56, align: 'start' } as const;

/**
 * `img_fade` starts at the same 268 from the bottom as `node_normal`, so it covers the lower edge
 * of the lists.
 */
const layout = fullScreen(
  'QVRank',
  { title: 'ranking_24', background: 'scene/ranking/gate' },
  {
    tab_type: tabs(['ranking_22', 'ranking_23'], { centerX: 0, top: 230, width: 440 }),
    tab_rankType: tabs(['ranking_13', 'ranking_14', 'ranking_15'], { centerX: 0, top: 312, width: 620 }),
    node_normal: group(
      {
        list_nomalFighting: board('ranking_4', formatRewardResourceNum),
        list_nomalChapter: board('ranking_5', chapterOf, true),
        list_nomalIntimacy: board('ranking_6', (value) => value, true),
      },
      { left: 50, right: 50, top: 386, bottom: 268 },
    ),
    img_fade: skin('paperFade', { left: 44, right: 44, bottom: 268, height: 40 }),
    img_readers: picture('scene/ranking/readers', { centerX: 0, bottom: 90 }),
    node_tip: bubble(
      { lab_tip: label('body', '', { width: 370, lines: 2 }) },
      { tail: 30, centerX: 0, bottom: 186, padding: [20, 8] },
    ),
    node_ownGrade: footer({
      node_place: column(
        {
          lab_ranking: label('title', '', { maxWidth: 256 }),
          lab_type: label('noteOnLacquer', '', { width: 256, ...twoLines }),
        },
        { left: 24, centerY: 0, across: 'start' },
      ),
      node_player: column(
        {
          lab_name: label('noteOnLacquer', '', { width: 212, ...twoLines }),
          lab_lv: label('noteOnLacquer', '', { width: 212, ...twoLines }),
        },
        { left: 292, centerY: 0, across: 'start' },
      ),
      btn_worship: button('ranking_25', { right: 24, bottom: 18, width: 184 }),
    }),
  },
);

/**
 * Same order as the labels of `tab_rankType` and as `lists`. A new ranking has to be added to all
 * three.
 */
const types = [RankingType.Fighting, RankingType.Chapter, RankingType.Intimacy] as const;
const unranked = '10000+';

/** Leaderboards for strength, progress and intimacy. */
export class QVRanking extends view('UI_Ranking', layout) {
  private readonly lists = [
    this.ui.list_nomalFighting,
    this.ui.list_nomalChapter,
    this.ui.list_nomalIntimacy,
  ];

  /**
   * Loads the ranking that `start` shows first, and gives false if that fails. The cache may hold
   * just the leader until then, since `RankingProxy` asks for a single place when the main scene
   * loads.
   */
  static async prepare(): Promise<boolean> {
    return (await GameData.RankingProxy.requestRanking(RankingType.Fighting)) !== undefined;
  }

  /**
   * These messages alter what `refresh` reads: the own place, the worships counted, or the day
   * they count for.
   */
  protected override readonly changesWith = [
    'S2C_RANK_RET',
    'S2C_RANK_WORSHIP_RET',
    'S2C_RANK_DATA_RET',
    'NEW_DAY_COME',
  ] as const;
  /**
   * Only a reply for the selected tab refills the list and scrolls it to the top. `choose` reads
   * the cache, so `RankingProxy` must have stored the reply before this runs.
   */
  protected override on = on({
    S2C_RANK_RET: ({ rank_type }) => rank_type === this.type && this.choose(this.ui.tab_rankType.selected),
  });
  protected override taps = this.onTaps({ btn_worship: () => void this.worship() });

  override start(): void {
    const { RankingProxy, ItemProxy } = GameData;
    const { ui } = this;
    ui.tab_type.enable(1, false, 'system_1');
    ui.tab_rankType.onSelect = (index) => this.choose(index);
    ui.lab_tip.say('ranking_19', [ItemProxy.getItemName(RankingProxy.worshipReward)]);
    for (const list of this.lists) list.onTap = ({ id }) => openProfile(id);
    // The first type is left out because `prepare` has loaded it. These replies fill the cache for
    // the other tabs and their badges.
    for (const type of types.slice(1)) void RankingProxy.requestRanking(type, { isQuiet: true });
    this.choose(0);
  }

  private get type() {
    return types[this.ui.tab_rankType.selected] ?? RankingType.Fighting;
  }

  /**
   * `index` picks the list but `type` picks the data, so the tab must already be selected when
   * this is called. With index 1, `list_nomalChapter` is shown with the ranking for
   * `RankingType.Chapter`. A ranking that is not cached gives an empty list.
   */
  private choose(index: number): void {
    for (const [at, list] of this.lists.entries()) list.active = at === index;
    const list = this.lists[index]!;
    list.show(GameData.RankingProxy.getRanking(this.type)?.objs ?? []);
    list.rows.scrollTo({ y: 0 });
    this.refresh();
  }

  override refresh(): void {
    const { ui, type } = this;
    const { RankingProxy, UserProxy, LevelProxy } = GameData;
    const grade = RankingProxy.getOwnGrade(type);
    // The own entry counts only with a place of 0 or more. Without it, name and level come from
    // `userInfo` and the place reads `unranked`; with it, grade 0 is shown as 1.
    const own = grade >= 0 ? RankingProxy.getOwnGradeData(type) : undefined;
    const { name, lv } = own ?? UserProxy.userInfo;
    ui.lab_name.say('ranking_7', [name]);
    ui.lab_ranking.say('ranking_8', [own ? grade + 1 : unranked]);
    ui.lab_lv.say('ranking_9', [LevelProxy.getLvConfig(lv).name]);
    ui.lab_type.say(...this.rankedValue(own?.data[0] ?? 0));
    ui.btn_worship.enable(RankingProxy.canWorship(type));
    for (const [at, each] of types.entries()) {
      // Every tab gets its badge, 1 or 0, and not just the selected one, because worship is
      // counted per ranking.
      ui.tab_rankType.badge(at).show(Number(RankingProxy.canWorship(each)));
    }
  }

  /** The value by which players are ranked. Falls back to the player's current one. */
  private rankedValue(value: number): Text {
    // `||` makes 0 count as no value, so a player without an entry sees the current strength,
    // intimacy or progress instead of 0. Chapter needs no test of its own and is the last return.
    const { UserProxy, ChapterProxy, BeautyProxy } = GameData;
    if (this.type === RankingType.Fighting) {
      return ['ranking_10', [formatRewardResourceNum(value || UserProxy.userInfo.battlevalue)]];
    }
    if (this.type === RankingType.Intimacy) {
      return ['ranking_12', [value || BeautyProxy.getTotalIntimacy()]];
    }
    return ['ranking_11', [phrase(...chapterOf(value || ChapterProxy.progress))]];
  }

  private async worship(): Promise<void> {
    const { RankingProxy } = GameData;
    // The type is read before the wait, so changing tabs meanwhile does not change which ranking
    // is worshipped. A failed request gives undefined and no scene opens.
    const data = await this.whileValid(RankingProxy.requestWorship(this.type));
    if (data) ports.open('UI_RankingWorship', { data });
  }
}

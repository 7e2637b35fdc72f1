/*
 * Builds the reward screen with its three tabs, and the two ranking dialogs that it opens. The
 * selected tab decides everything: the first two choose a contest, whose tiers and standing are
 * read from DemonQueenProxy, and the third shows the drops by kind of monster. A change of the
 * activity or of the event calls for a refresh, which reads the proxy again, so no contest data is
 * stored here. Both dialogs are made from one description that differs by contest.
 */
import { phrase, type Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Activity } from '../../game/activities/Activity';
import { type Side, sides } from '../../game/activities/TwoContests';
import { itemInfo } from '../../game/items';
import { showBriefStanding, standingParts, TierRow } from '../../parts/contestScreen';
import { itemGrid } from '../../parts/itemGrid';
import { rankedDialog } from '../../parts/rankedDialog';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { column, group, label, skin } from '../../widgets/build';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { piece, use } from '../../widgets/piece';
import { tabs } from '../../widgets/tabs';
import { MonsterFace } from './MonsterFace';
import { dropsOf, type MonsterKind, monsters } from './tables';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_DemonQueenClanRank: object;
    UI_DemonQueenPersonalRank: object;
    UI_DemonQueenReward: object;
  }
}

const kill = group(
  {
    img_row: skin('row', fillParent),
    node_face: use(MonsterFace, { left: 14, top: 20 }),
    lab_name: label('heading', '', { left: 6, top: 146, width: 132, lines: 3, height: 70 }),
    node_gifts: column(
      {
        lab_fixed: label('note', 'demonqueen_35'),
        list_fixed: itemGrid({ columns: 5, cell: 92 }),
        lab_random: label('note', 'demonqueen_36'),
        list_random: itemGrid({ columns: 5, cell: 92 }),
      },
      { left: 144, top: 20, gap: 8, across: 'start' },
    ),
  },
  { width: 672, height: 220 },
);

/** Item number of the contests' score. */
const score = 25;

/** Rewards for beating a demon or opening a chest. */
class KillRow extends piece(kill) {
  /**
   * Fills a row for one kind and then fits its height to the gifts, so the height must be set
   * last, after both grids have their items.
   */
  show(kind: MonsterKind): void {
    const { ui } = this;
    ui.node_face.show(kind);
    ui.lab_name.text = kind.name;
    const fixed = [
      itemInfo(score, kind.accumulate_score),
      itemInfo('demon_queen_integral', kind.accumulate_integral),
    ].filter(({ amount }) => amount > 0);
    // Without fixed rewards the heading is hidden together with its grid, and the random drops are
    // left alone in the column.
    for (const node of [ui.lab_fixed, ui.list_fixed]) node.active = fixed.length > 0;
    ui.list_fixed.show(fixed, { opensDetail: true });
    const drops = dropsOf(kind).map(({ item }) => item);
    ui.list_random.show(drops, { opensDetail: true });
    // The gifts start 20 from the top and get 20 below, hence 40. Gifts 260 high make a row of
    // 300; gifts 150 high would make 190, so the minimum of 220 applies.
    this.height = Math.max(220, ui.node_gifts.height + 40);
  }
}

/**
 * Shared by both lists, since they take turns in the same place. Only the bottom differs: the
 * tiers leave 226 for the player's standing, while the drops reach down to the edge.
 */
const listPlace = { left: 24, right: 24, top: 196, gap: 12, padding: 12, measured: true } as const;

const layout = fullScreen(
  'DemonQueenReward',
  { title: 'activity_84' },
  {
    tab_reward: tabs(['activity_86', 'activity_87', 'demonqueen_41'], {
      left: 24,
      right: 24,
      top: 122,
      height: 60,
    }),
    list_tier: list(TierRow, { ...listPlace, bottom: 226 }),
    list_kill: list(KillRow, { ...listPlace, bottom: 0, hidden: true }),
    ...standingParts,
  },
);

const rankings = { personal: 'UI_DemonQueenPersonalRank', team: 'UI_DemonQueenClanRank' } as const;

/**
 * Undefined in two cases: the drops tab is selected, or the server hasn't sent the event yet.
 */
const contestOf = (name: Side | undefined): Activity | undefined =>
  name && GameData.DemonQueenProxy.contests?.[name];

/** Rewards of both contests by place, and the drops of all monsters. */
export class DemonQueenReward extends view('UI_DemonQueenReward', layout) {
  protected override changesWith = ['ActivityChange', 'DemonQueenChange'] as const;
  protected override taps = this.onTaps({
    btn_get: () => void contestOf(this.chosen)?.requestGet(),
    btn_rank: () => void this.showRanking(),
  });

  protected override onLoad(): void {
    super.onLoad();
    const { tab_reward, list_kill, list_tier } = this.ui;
    // Filled once, because the drops come from the tables and not from the event; refresh only
    // shows or hides this list.
    list_kill.show(monsters.all, (cell, kind) => cell.show(kind));
    tab_reward.onSelect = () => {
      this.refresh();
      // Both contests use the same list, so without this the second would open at the first one's
      // scroll position.
      list_tier.scrollTo({ y: 0 });
    };
  }

  /** Undefined while the drops are shown. */
  private get chosen(): Side | undefined {
    // The tab's position is the index into `sides`, so the first two captions must keep that
    // order. Tab 2 lies past the end and gives undefined.
    return sides[this.ui.tab_reward.selected];
  }

  override refresh(): void {
    const { ui, chosen } = this;
    const contest = contestOf(chosen);
    // Depends on the contest and not on the tab: on a contest tab before the event has arrived,
    // neither the tiers nor the drops are visible.
    for (const node of [ui.list_tier, ui.node_own, ui.node_foot]) node.active = contest !== undefined;
    ui.list_kill.active = chosen === undefined;
    if (!contest) return;
    ui.list_tier.show(contest.tiers, (cell, tier, index) => cell.show(tier, index));
    showBriefStanding(ui, contest);
  }

  private async showRanking(): Promise<void> {
    // Read before waiting, so switching tabs during the request can't open the other contest's
    // dialog. The dialog opens only once the ranking has been loaded.
    const { chosen } = this;
    const contest = contestOf(chosen);
    if (chosen && contest && (await this.whileValid(contest.requestRank()))) ports.open(rankings[chosen]);
  }
}

/**
 * Describes what both dialogs have in common. Rows and the player's own lines are functions,
 * because this runs when the module loads, long before there is a contest to read.
 */
const rankingOf = (name: Side, title: string) =>
  ({
    title,
    places: 'activity_15',
    columns: [
      {
        title: name === 'personal' ? 'activity_16' : 'activity_42',
        content: (each: { name: string }) => each.name,
      },
      {
        title: 'activity_89',
        as: 'number',
        // An entry without a score is shown as 0.
        content: (each: { data: readonly number[] }) => String(each.data[0] ?? 0),
      },
    ],
    empty: 'activity_77',
    rows: () => contestOf(name)?.ranking?.objs ?? [],
    own: (): Text[] => {
      const { userInfo } = GameData.UserProxy;
      const contest = contestOf(name);
      // Without an alliance there is no name, and `||` below replaces a missing or empty one by a
      // phrase.
      const called = name === 'personal' ? userInfo.name : GameData.ClanProxy.getMyClan()?.name;
      return [
        ['activity_17', { name: called || phrase('activity_74') }],
        ['activity_129', { number: contest?.progress ?? 0 }],
        ['activity_19', { number: contest?.place || '9999+' }],
      ];
    },
  }) as const;

export const DemonQueenPersonalRank = rankedDialog('UI_DemonQueenPersonalRank', {
  node: 'DemonQueenPersonalRank',
  ...rankingOf('personal', 'activity_90'),
  player: (row) => row,
});

export const DemonQueenClanRank = rankedDialog('UI_DemonQueenClanRank', {
  node: 'DemonQueenClanRank',
  ...rankingOf('team', 'activity_91'),
  isOfGroups: true,
  // The rows are alliances here, so the player's own row is found by the guild id and not by the
  // role id.
  isOwn: ({ id }) => id === GameData.UserProxy.userInfo.guildID,
});

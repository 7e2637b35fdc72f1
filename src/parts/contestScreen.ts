/*
 * Builds the screen of a ranked contest from an `Activity`: gifts by tier, the player's standing
 * and the button for the final gift. `contestScreen` joins a layout with a class whose `refresh`
 * looks the activity up again and hands it to the tier rows and to `showStanding`. The standing's
 * parts and functions are exported, so other layouts that include `standingParts` can use them.
 * The two variants run `showStanding` first and then override part of what it set, so they replace
 * that call instead of preceding it.
 */
import { phrase, type Text } from '../core/phrases';
import { GameData } from '../core/services';
import type { Activity } from '../game/activities/Activity';
import { ActivityRewardState } from '../game/activities/ClaimBook';
import type { Tier } from '../game/activities/tiers';
import type { ItemInfo } from '../game/items';
import { activityGround } from '../game/paths';
import { footer, fullScreen } from '../ui/frames';
import { type View, view } from '../ui/view';
import { badge } from '../widgets/badge';
import { clip, column, group, label, picture, row, skin } from '../widgets/build';
import { button } from '../widgets/button';
import { countdown } from '../widgets/countdown';
import { halo } from '../widgets/halo';
import { list } from '../widgets/list';
import { fillParent, type Named } from '../widgets/part';
import { piece } from '../widgets/piece';
import { datesOf } from './activityList';
import { itemGrid } from './itemGrid';

/**
 * Shared by both grids and `padLines`, which must agree for the last line to come out full: 7
 * gifts give 10 cells, the last 3 undefined, and no gifts give no cells.
 */
const columns = 5;
const rosettes = ['first', 'second', 'third'];

/** Fills the last line with empty cells. */
const padLines = (gifts: readonly ItemInfo[] = []): (ItemInfo | undefined)[] =>
  Array.from({ length: Math.ceil(gifts.length / columns) * columns }, (_, at) => gifts[at]);

const tierLayout = group(
  {
    img_row: skin('row', fillParent),
    img_light: halo({ size: 190, left: -24, top: -34, hidden: true }),
    img_place: picture('scene/stage/other', { size: [82, 88], left: 30, top: 12 }),
    lab_place: label('heading', '', { left: 6, top: 100, width: 132, lines: 2, height: 64 }),
    node_gifts: column(
      {
        lab_chief: label('note', 'clan_4', { hidden: true }),
        list_reward: itemGrid({ columns, cell: 92 }),
        lab_members: label('note', 'clan_7', { hidden: true }),
        list_members: itemGrid({ columns, cell: 92 }),
      },
      { left: 144, top: 20, gap: 8, across: 'start' },
    ),
  },
  { width: 672, height: 136 },
);

/** The gifts of a tier. Its height depends on them. */
export class TierRow extends piece(tierLayout) {
  /**
   * Sets each changing property for both outcomes, so a row can be shown again with another tier
   * and keeps nothing from the last one.
   */
  show({ limit, from, gifts }: Tier, index: number, name?: Text): void {
    const { ui } = this;
    // The second list is optional. Undefined hides its grid and both headings, while an empty list
    // would leave them visible.
    const [own, members] = gifts;
    ui.img_row.path = index === 0 ? 'skin/rowOwn' : 'skin/row';
    ui.img_light.active = index === 0;
    // Positions 0 to 2 have their own picture; from 3 on the lookup is undefined and falls back to
    // `other`.
    ui.img_place.path = `scene/stage/${rosettes[index] ?? 'other'}`;
    // A given name replaces the range of places. Without one, a tier from 4 to 10 shows both
    // numbers, and a tier whose ends are equal uses the phrase for a single place.
    if (name) ui.lab_place.say(...name);
    else ui.lab_place.say(from === limit ? 'activity_66' : 'activity_67', { min: from, max: limit });
    ui.list_reward.show(padLines(own), { opensDetail: true });
    for (const node of [ui.lab_chief, ui.lab_members, ui.list_members]) node.active = members !== undefined;
    ui.list_members.show(padLines(members), { opensDetail: true });
    // Must come last, because it reads heights that depend on the texts and gifts set above. The
    // taller side wins: a label of 64 and gifts of 200 give max(170, 240) = 240.
    this.height = Math.max(106 + ui.lab_place.height, ui.node_gifts.height + 40);
  }
}

/** The player's place, and the gift at the end. */
export const standingParts = {
  node_own: group(
    {
      img_own: skin('strip', fillParent),
      lab_ranking: label('name', '', { left: 28, centerY: 20, maxWidth: 356, align: 'start' }),
      lab_end: label('heading', 'activity_76', { right: 28, centerY: 20, maxWidth: 220, align: 'end' }),
      lab_countdown: countdown('body', {
        pattern: 'h:mm:ss',
        right: 28,
        centerY: 20,
        maxWidth: 296,
        align: 'end',
      }),
      lab_state: label('body', '', { left: 28, centerY: -22, maxWidth: 620, align: 'start' }),
      lab_claimTime: countdown('body', {
        pattern: 'h:mm:ss',
        left: 28,
        centerY: -22,
        maxWidth: 620,
        align: 'start',
      }),
    },
    { left: 0, right: 0, bottom: 112, height: 110 },
  ),
  node_foot: footer({
    btn_rank: button('activity_55', { kind: 'secondary', left: 24, bottom: 18, width: 324 }),
    btn_get: button('activity_65', { right: 24, bottom: 18, width: 324 }),
    badge: badge([], undefined, { right: 16, top: 10 }),
  }),
};

type Standing = View<Named<typeof standingParts>>['ui'];

/**
 * Labels share positions here: `lab_countdown` and `lab_end` on the right of the first line,
 * `lab_claimTime` and `lab_state` on the second. The conditions below keep each pair from being
 * visible together.
 */
export function showStanding(ui: Standing, contest: Activity): void {
  const { place, isAvailable, closeTime, endTime } = contest;
  const state = contest.claims.getState(0);
  const canGet = contest.reminderCnt > 0;
  const isTaken = state === ActivityRewardState.got;
  // After leaving the alliance, the player has no place, but keeps the gift.
  const hasWon = place > 0 || canGet || isTaken;
  // True only between the end of the contest and the claim. Once the gift is taken, both this and
  // the condition for `lab_state` are false, which leaves the second line empty.
  const isDue = !isAvailable && hasWon && !isTaken;
  // A place of 0 means unranked and is shown as 9999+.
  ui.lab_ranking.say('activity_62', { rank: place || '9999+' });
  ui.lab_countdown.active = isAvailable;
  ui.lab_countdown.show(endTime, 'activity_143');
  ui.lab_end.active = !isAvailable;
  ui.lab_claimTime.active = isDue;
  ui.lab_claimTime.show(closeTime, 'activity_64');
  ui.lab_state.active = isAvailable || !hasWon;
  ui.lab_state.say(isAvailable ? 'activity_63' : 'activity_21');

  ui.btn_get.say(isTaken ? 'activity_10' : 'activity_65');
  ui.btn_get.enable(canGet, contest.obstacleTo(0));
  ui.badge.show(Number(canGet));
}

/** The same, with the time left and the state in one line. */
export function showBriefStanding(ui: Standing, contest: Activity): void {
  showStanding(ui, contest);
  ui.lab_countdown.active = false;
  ui.lab_end.active = false;
  // After the end, the second line stays as `showStanding` left it. Before it, the countdown to
  // `endTime` takes the place of the state.
  if (!contest.isAvailable) return;
  ui.lab_state.active = false;
  ui.lab_claimTime.active = true;
  ui.lab_claimTime.show(contest.endTime, 'activity_4');
}

/** The same, with the time left also after the end: in the second line if it is free, otherwise at the side. */
export function showTimedStanding(ui: Standing, contest: Activity): void {
  showStanding(ui, contest);
  const { isAvailable, nextTime } = contest;
  ui.lab_end.active = false;
  // Reads what `showStanding` has just decided, so it can't move above that call. With a gift due,
  // the second line already holds a countdown and is reused; otherwise the state may be there, and
  // the time goes to the side.
  const timeLeft = ui.lab_claimTime.active ? ui.lab_claimTime : ui.lab_countdown;
  timeLeft.active = true;
  timeLeft.show(nextTime, isAvailable ? 'activity_72' : 'activity_73');
  if (contest.claims.getState(0) !== ActivityRewardState.got) return;
  // `showStanding` hides this label when the contest is over and the gift taken, so it has to be
  // switched on again.
  ui.lab_state.active = true;
  ui.lab_state.say('activity_75');
}

interface ContestSettings {
  node: string;
  /** Phrase for the number of places with gifts, `{limit}`. */
  limit: string;
  /** Opens the ranked list, which has loaded by then. */
  openRanking: (contest: Activity) => unknown;
}

/**
 * Declaration merging gives both screens typed parameters; `id` is the activity's.
 */
declare module '../core/ports' {
  interface ScreenParams {
    UI_ActivityPersonalDetail: { id: number };
    UI_ActivityClanDetail: { id: number };
  }
}

/**
 * The list fits between its neighbours: the banner ends at 496 + 146 = 642 and the list starts at
 * 648, while the standing reaches 112 + 110 = 222 from the bottom and the list stops at 226.
 */
const layoutOf = (node: string) =>
  fullScreen(
    node,
    { title: '' },
    {
      node_stage: clip(
        { img_bg: picture('', { centerX: 0, top: -36 }) },
        { left: 0, right: 0, top: 104, height: 420 },
      ),
      list_tier: list(TierRow, {
        left: 24,
        right: 24,
        top: 648,
        bottom: 226,
        gap: 12,
        padding: 20,
        measured: true,
      }),
      node_banner: group(
        {
          img_banner: skin('bar', fillParent),
          lab_great: label('title', 'activity_54', { centerX: 0, top: 2, width: 660 }),
          lab_desc: label('noteOnLacquer', '', { left: 28, top: 50, maxWidth: 420, align: 'start' }),
          lab_limit: label('noteOnLacquer', '', { right: 28, top: 50, maxWidth: 230, align: 'end' }),
          lab_time: label('noteOnLacquer', '', { centerX: 0, top: 80, width: 660 }),
          node_receive: row(
            { img_receive: skin('plateSmall', fillParent), lab_receive: label('plate', 'activity_51') },
            { centerX: 0, bottom: -26, height: 52, padding: [56, 0] },
          ),
        },
        { left: 0, right: 0, top: 496, height: 146 },
      ),
      ...standingParts,
    },
  );

/** Creates the screen of a contest: the gifts by place, the player's place, and the gift at the end. */
export function contestScreen<K extends 'UI_ActivityPersonalDetail' | 'UI_ActivityClanDetail'>(
  uiId: K,
  { node, limit, openRanking }: ContestSettings,
) {
  return class ContestScreen extends view(uiId, layoutOf(node)) {
    protected override changesWith = ['ActivityChange'] as const;
    protected override taps = this.onTaps({
      btn_get: () => void this.contest?.requestGet(),
      btn_rank: () => void this.showRanking(),
    });

    private get contest(): Activity | undefined {
      // The cast is needed because TypeScript can't resolve the parameters of a generic `K`,
      // though both possible screens have an `id`.
      return GameData.ActivityBaseProxy.getActivity((this.params as { id: number }).id);
    }

    private async showRanking(): Promise<void> {
      const { contest } = this;
      // Keeps the contest from before the request, so the list opens for the one whose ranking was
      // loaded, and only if the request succeeded.
      if (contest && (await this.whileValid(contest.requestRank()))) openRanking(contest);
    }

    override refresh(): void {
      const { ui, contest } = this;
      // Without the activity, the screen keeps what it showed before.
      if (!contest) return;
      const { info, tiers } = contest;
      ui.img_bg.path = activityGround(info.icon_bg);
      ui.lab_title.text = info.name;
      ui.lab_desc.say('activity_56', { desc: info.description1 });
      // Takes the last tier's limit as the number of places, which relies on tiers in ascending
      // order: 1, 2, 3 and 4 to 10 give 10. Without tiers it is 0.
      ui.lab_limit.say(limit, { limit: tiers.at(-1)?.limit ?? 0 });
      ui.lab_time.say('activity_59', datesOf(contest, phrase('common_10')));
      ui.list_tier.show(tiers, (cell, tier, index) => cell.show(tier, index));

      showStanding(ui, contest);
    }
  };
}

/*
 * Shows the top-up activities behind tabs, with the texts, countdown and reward tiers of the
 * chosen one. What is on display passes through refresh, which drops activities that aren't shown,
 * settles which one is chosen and then fills the widgets. Picking a tab only stores an id and
 * refreshes. Tabs and activities are matched by position in rechargeActivities, so the tab
 * captions in the layout must keep the same order.
 */
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { formatResourceNum } from '../../core/numbers';
import { phrase, type Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { storage } from '../../core/storage';
import type { Activity } from '../../game/activities/Activity';
import type { Tier } from '../../game/activities/tiers';
import { activityGround } from '../../game/paths';
import { datesOf } from '../../parts/activityList';
import { GiftRow } from '../../parts/GiftRow';
import { topUp } from '../../parts/topUp';
import { fullScreen } from '../../ui/frames';
import { view } from '../../ui/view';
import { clip, group, label, picture, row, skin } from '../../widgets/build';
import { countdown } from '../../widgets/countdown';
import { list } from '../../widgets/list';
import { fillParent } from '../../widgets/part';
import { tabs } from '../../widgets/tabs';
import { rechargeActivities } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityRechageReward: object;
  }
}

/**
 * The same array under a wider type: indexOf on the literal tuple would not accept a plain number
 * such as an activity's id.
 */
const ids: readonly number[] = rechargeActivities;

const layout = fullScreen(
  'QVUIActivityRechageReward',
  { title: 'activity_141' },
  {
    node_bg: clip(
      { img_bg: picture('', { left: 0, top: 0, size: [680, 206] }) },
      { left: 20, right: 20, top: 192, height: 206, shape: { radius: 14 } },
    ),
    tab_type: tabs(['activityrechage_11', 'activityrechage_12', 'activityrechage_13'], {
      left: 20,
      top: 124,
      width: 680,
    }),
    node_about: group(
      {
        img_about: skin('row', fillParent),
        lab_describe: label('body', '', { left: 18, top: 12, width: 420, lines: 3, align: 'start' }),
        lab_activityTime: label('smallNumber', '', { left: 18, bottom: 38, maxWidth: 420, align: 'start' }),
        node_remaining: row(
          {
            lab_remaining: label('note', 'activity_139'),
            lab_remainingTime: countdown('smallNumber', { pattern: 'h:mm:ss' }),
          },
          { left: 18, bottom: 12, gap: 8 },
        ),
      },
      { left: 34, top: 202, width: 456, height: 186 },
    ),
    lab_rate: label('note', 'activity_140', { centerX: 0, top: 410, width: 660 }),
    lab_tip: label('note', 'activity_142', { centerX: 0, top: 440, width: 660 }),
    list_reward: list(GiftRow, {
      left: 48,
      right: 48,
      top: 480,
      bottom: 0,
      gap: 12,
      padding: 12,
      measured: true,
    }),
  },
);

/** Titles of the tiers, by activity. */
const titles: Record<number, string> = {
  1001: 'activityrechage_1',
  1002: 'activityrechage_6',
  1003: 'activityrechage_10',
};

/** Rewards for top-ups: of a day, of the whole event, and by number of days. */
export class QVUIActivityRechageReward extends view('UI_ActivityRechageReward', layout) {
  /**
   * A new day can end the activity on display, so it matters here as much as a change of the
   * activities themselves.
   */
  protected override changesWith = ['ActivityChange', 'NEW_DAY_COME'] as const;
  /**
   * Id of the activity on display. The initial 0 matches none, so the first refresh picks the
   * first running one.
   */
  private chosen = 0;

  protected override onLoad(): void {
    super.onLoad();
    const { tab_type } = this.ui;
    // The id has to be stored before refresh, which reads it. The list then returns to its top,
    // because the scroll position belonged to another activity's tiers.
    tab_type.onSelect = (index) => {
      this.chosen = rechargeActivities[index]!;
      this.refresh();
      this.ui.list_reward.scrollTo({ y: 0 });
    };
    for (const [at, activityID] of rechargeActivities.entries()) {
      tab_type.badge(at).watch('RehageReward', { activityID });
    }
    // The menu's badge compares this time with today, so it must be stored before ActivityChange
    // is sent; otherwise the badge would be worked out from the old time.
    storage.ofRole.set('ActivityRechargeOpenTime', clock.now());
    hub.send('ActivityChange');
  }

  /** Shows only running activities, and closes when there are none left. */
  override refresh(): void {
    const { ui } = this;
    const { ActivityBaseProxy } = GameData;
    // Keeps the order of rechargeActivities and leaves out activities that are missing or not
    // shown.
    const running = rechargeActivities.flatMap((id) => {
      const activity = ActivityBaseProxy.getActivity(id);
      return activity?.isShow ? [activity] : [];
    });
    // Keeps the player's choice while it is still running. With 1002 chosen and only 1001 and 1003
    // left, it falls back to 1001.
    const activity = running.find(({ id }) => id === this.chosen) ?? running[0];
    if (!activity) {
      this.close();
      return;
    }
    for (const each of running) each.isOld = false;
    this.chosen = activity.id;
    // Goes through all ids, not just the running ones, so that the tabs of ended activities are
    // hidden again.
    for (const [at, id] of rechargeActivities.entries()) {
      ui.tab_type.showTab(
        at,
        running.some((each) => each.id === id),
      );
    }
    ui.tab_type.select(ids.indexOf(activity.id));
    this.showActivity(activity);
  }

  private showActivity(activity: Activity): void {
    const { ui } = this;
    ui.img_bg.path = activityGround(activity.info.icon);
    ui.lab_describe.text = activity.info.description;
    ui.lab_activityTime.say('activity_125', datesOf(activity, phrase('activity_124')));
    ui.lab_remainingTime.show(activity.endTime);
    ui.lab_tip.active = activity.id === 1001;
    ui.list_reward.show(activity.tiers, (cell, tier) => this.showTier(cell, activity, tier));
  }

  /**
   * Fills one row. Only the first gift set of a tier is used, and a tier without one gives an
   * empty list.
   */
  private showTier(cell: GiftRow, activity: Activity, { limit, gifts: [items = []] }: Tier): void {
    const { id, progress, claims } = activity;
    // Activity 1003 has a note phrase of its own; the other two share one.
    const isOfDays = id === 1003;
    const numbers = [progress, limit].map(formatResourceNum);
    const note: Text = [isOfDays ? 'activityrechage_9' : 'activityrechage_5', numbers];
    cell.show({
      title: [titles[id]!, [formatResourceNum(limit)]],
      note,
      progress,
      limit,
      caption: id === 1002 ? 'activityrechage_7' : undefined,
      items: id === 1002 ? items.slice(0, 1) : items,
      state: claims.getState(limit),
      go: topUp,
      // The tier's limit is the key of the claim, the same one that getState takes for the row's
      // state.
      claim: () => void activity.requestGet(limit, cell),
    });
  }
}

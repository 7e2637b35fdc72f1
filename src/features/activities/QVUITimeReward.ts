/*
 * Lists the time-limited activities and opens the detail screen of the chosen one by its id. A new
 * day clears the list.
 */
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { activityList } from '../../parts/activityList';
import { isRecharge } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_TimeReward: object;
  }
}

export class QVUITimeReward extends activityList('UI_TimeReward', {
  node: 'QVUITimeReward',
  title: 'activity_1',
  note: 'activity_2',
  empty: 'activity_77',
  words: { running: 'activity_143', closing: 'activity_144', over: 'activity_22', dates: 'activity_5' },
  // Top-up activities are left out because UI_ActivityRechageReward shows them; the main menu
  // applies the same filter to its icon and badge.
  activities: () => GameData.TimeRewardProxy.listed.filter(({ id }) => !isRecharge(id)),
  open: ({ id }) => ports.open('UI_TimeRewardDetail', { id }),
}) {
  /** Replaces finished activities. */
  protected override on = on({ NEW_DAY_COME: () => this.clear() });
}

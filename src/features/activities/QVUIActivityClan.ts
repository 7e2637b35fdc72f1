/*
 * Lists the alliance contests that ActivityClanProxy offers and opens the details of a chosen one.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { activityList } from '../../parts/activityList';
import { contestWords } from './words';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityClan: object;
  }
}

export const QVUIActivityClan = activityList('UI_ActivityClan', {
  node: 'QVUIActivityClan',
  title: 'activity_38',
  note: 'activity_37',
  empty: 'activity_77',
  words: contestWords,
  activities: () => GameData.ActivityClanProxy.listed,
  async open(contest) {
    // The ranking is requested first; if that yields nothing, the detail screen stays closed.
    if (await contest.requestRank()) ports.open('UI_ActivityClanDetail', { id: contest.id });
  },
});

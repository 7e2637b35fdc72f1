/*
 * Sets up the list screen for the contests that ActivityProxy lists. Choosing one first requests
 * its ranking, then leads to its detail screen.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { activityList } from '../../parts/activityList';
import { contestWords } from './words';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityPersonal: object;
  }
}

export const QVUIActivityPersonal = activityList('UI_ActivityPersonal', {
  node: 'QVUIActivityPersonal',
  title: 'activity_39',
  note: 'activity_37',
  empty: 'activity_77',
  words: contestWords,
  activities: () => GameData.ActivityProxy.listed,
  async open(contest) {
    // A falsy result from the request leaves the player on the list.
    if (await contest.requestRank()) ports.open('UI_ActivityPersonalDetail', { id: contest.id });
  },
});

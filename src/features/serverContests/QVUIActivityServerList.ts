/*
 * Adds a home menu row for each kind of server contest and defines the list that the row opens.
 * Rows and list both draw on `listed`, so a row disappears when its list would be empty. The list
 * works with the personal side of each contest, and choosing an entry loads the rankings before
 * the contest's screen opens.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { imgFilePath } from '../../game/paths';
import { activityRows } from '../../parts/ActivityMenu';
import { activityList } from '../../parts/activityList';
import { ActivityServerType } from './rules';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityServerList: { type: ActivityServerType };
  }
}

const kinds = [
  { type: ActivityServerType.Both, title: 'activity_33', icon: 'activity.plist/jf_hdrk' },
  { type: ActivityServerType.Multi, title: 'activity_34', icon: 'kfzb_hdrk' },
] as const;

for (const [at, { type, title, icon }] of kinds.entries()) {
  // Orders 2 and 3, following the order of `kinds`.
  activityRows.home.push({
    order: 2 + at,
    sign() {
      const contests = GameData.ActivityServerProxy.listed(type);
      if (contests.length === 0) return undefined;
      return {
        title: [title],
        icon: imgFilePath(`vamdo/activity/${icon}`),
        badge: contests.reduce((sum, { reminderCnt }) => sum + reminderCnt, 0),
        open: () => ports.open('UI_ActivityServerList', { type }),
      };
    },
  });
}

export const QVUIActivityServerList = activityList('UI_ActivityServerList', {
  node: 'QVUIActivityServerList',
  // The `!` relies on `kinds` having an entry for every type the list is opened with.
  title: ({ type }) => kinds.find((kind) => kind.type === type)!.title,
  note: 'activity_37',
  empty: 'activity_77',
  words: { running: 'activity_72', closing: 'activity_73', over: 'activity_76', dates: 'activity_138' },
  activities: ({ type }) => GameData.ActivityServerProxy.listed(type).map(({ personal }) => personal),
  // Looks up the whole contest by id, because the row holds only its personal side.
  count: ({ id }) => GameData.ActivityServerProxy.getActivity(id)?.reminderCnt ?? 0,
  async open({ id }) {
    // If either ranking fails to load, the contest's screen stays closed.
    if (await GameData.ActivityServerProxy.requestRanks(id)) ports.open('UI_ActivityServer', { id });
  },
});

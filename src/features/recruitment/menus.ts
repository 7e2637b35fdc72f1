/*
 * Adds a home menu row for each recruitment event; a row is worked out when `sign` is called, so
 * it shows only while its activity is present with `isShow` set.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { activitySign } from '../../game/paths';
import { activityRows } from '../../parts/ActivityMenu';

/** Short titles for the menu, which has less room than the event's name needs. */
const signs = [
  { id: 61_001, title: 'activity_134', icon: 'tfyt' },
  { id: 61_002, title: 'activity_135', icon: 'njk' },
  { id: 61_003, title: 'activity_136', icon: 'jf' },
];

for (const [at, { id, title, icon }] of signs.entries()) {
  // Orders run 10, 11, 12, following the order of `signs`.
  activityRows.home.push({
    order: 10 + at,
    sign: () =>
      GameData.ActivityRecruitProxy.getActivity(id)?.isShow
        ? {
            title: [title],
            icon: activitySign(icon),
            open: () => ports.open('UI_ActivityRecruit', { id }),
          }
        : undefined,
  });
}

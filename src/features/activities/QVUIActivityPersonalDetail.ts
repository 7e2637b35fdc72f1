/*
 * Configures the shared contest screen for personal contests and passes the contest's id on to its
 * ranking dialog.
 */
import { ports } from '../../core/ports';
import { contestScreen } from '../../parts/contestScreen';

export const QVUIActivityPersonalDetail = contestScreen('UI_ActivityPersonalDetail', {
  node: 'QVUIActivityPersonalDetail',
  limit: 'activity_57',
  openRanking: ({ id }) => ports.open('UI_ActivityPersonalRank', { id }),
});

/*
 * Shows one alliance contest and leads to its ranking.
 */
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { contestScreen } from '../../parts/contestScreen';

export const QVUIActivityClanDetail = contestScreen('UI_ActivityClanDetail', {
  node: 'QVUIActivityClanDetail',
  limit: 'activity_58',
  async openRanking({ id }) {
    const hasMembers = GameData.UserProxy.userInfo.guildID > 0;
    // Members are loaded beforehand, as the ranking reads them from the proxy. Players without an
    // alliance skip this step.
    if (hasMembers && !(await GameData.ActivityClanProxy.requestMembers(id))) return;
    ports.open('UI_ActivityClanRank', { id });
  },
});

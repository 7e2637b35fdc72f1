import { contestService } from '../../core/activities/contestService';
import { GameData } from '../../core/services';
import { clanTiers } from './tables';

declare module '../../core/services' {
  interface Services {
    ActivityClanProxy: ActivityClanProxy;
  }
}

/** Contests between alliances. */
export class ActivityClanProxy extends contestService({
  family: 'LEAGUE_RANK_ACTIVITY',
  tiers: clanTiers,
  congratulation: 'activity_128',
  self: () => GameData.UserProxy.userInfo.guildID,
  hasWon: ({ told }) => told.reward_rank > 0,
}) {}

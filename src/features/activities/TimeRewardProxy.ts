/*
 * Serves the time-limited activities, whose tiers are claimed by progress, through the shared
 * timed service.
 */
import { GameData } from '../../core/services';
import { timedService } from '../../game/activities/timedService';
import { timeRewardTiers } from './tables';

declare module '../../core/services' {
  interface Services {
    TimeRewardProxy: TimeRewardProxy;
  }
}

/** Tiered rewards for what players do within a few days. */
export class TimeRewardProxy extends timedService({
  family: 'PERSONAL_REWARD_ACTIVITY',
  tiers: timeRewardTiers,
  claimBy: 'progress',
}) {
  override start(): void {
    super.start();
    // ComposeProxy looks up activity ends through this function, which finds ActivityBaseProxy at
    // each call.
    GameData.ComposeProxy.activityEnd = (ids) => GameData.ActivityBaseProxy.endOf(ids);
  }
}

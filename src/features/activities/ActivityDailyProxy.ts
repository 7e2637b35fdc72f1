/*
 * Sets up the shared timed service for daily targets: its tiers are claimed by progress, and
 * isDaily marks them as belonging to one day.
 */
import { timedService } from '../../game/activities/timedService';
import { dailyTiers } from './tables';

declare module '../../core/services' {
  interface Services {
    ActivityDailyProxy: ActivityDailyProxy;
  }
}

/** Rewards for the top-ups of a day. */
export class ActivityDailyProxy extends timedService({
  family: 'DAILY_TARGET_ACTIVITY',
  tiers: dailyTiers,
  claimBy: 'progress',
  isDaily: true,
}) {}

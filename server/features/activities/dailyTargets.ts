/*
 * Declares a single daily activity with threshold tiers, 14 days and no claim days.
 */
import { dailyTiers } from '../../../src/features/activities/tables';
import { timedFamily } from '../../activities';

export default timedFamily({
  family: 'DAILY_TARGET_ACTIVITY',
  tiers: dailyTiers,
  wins: 'threshold',
  isDaily: true,
  rounds: [{ ids: [1001], days: 14, claimDays: 0 }],
});

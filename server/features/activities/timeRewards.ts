/*
 * Declares personal activities won by reaching thresholds, split into five rounds. Each round has
 * its own ids and lengths, so short and long ones are set separately; only the 14-day round lacks
 * claim days.
 */
import { timeRewardTiers } from '../../../src/features/activities/tables';
import { timedFamily } from '../../activities';

export default timedFamily({
  family: 'PERSONAL_REWARD_ACTIVITY',
  tiers: timeRewardTiers,
  wins: 'threshold',
  rounds: [
    // One activity for raising heroes runs every day.
    { ids: [51008, 51005], days: 2, claimDays: 1 },
    { ids: [51012, 51011, 51013, 51023, 51014], days: 2, claimDays: 1 },
    { ids: [51002, 51009, 51003, 51010, 51004, 51001], days: 3, claimDays: 1 },
    {
      ids: [51006, 51017, 51015, 51020, 51016, 51021, 51007, 51018, 51024, 51022, 51019],
      days: 3,
      claimDays: 1,
    },
    { ids: [1002, 1003], days: 14, claimDays: 0 },
  ],
});

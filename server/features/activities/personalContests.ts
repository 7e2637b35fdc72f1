/*
 * Declares eight personal contests in one round, decided by place, with 3 claim days.
 */
import { personalTiers } from '../../../src/features/activities/tables';
import { timedFamily } from '../../activities';

export default timedFamily({
  family: 'PERSONAL_RANK_ACTIVITY',
  tiers: personalTiers,
  wins: 'place',
  rounds: [{ ids: [10001, 11004, 10002, 11001, 11005, 10003, 11003, 11002], days: 3, claimDays: 3 }],
});

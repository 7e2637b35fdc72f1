/*
 * Sells heroes during a timed event. The player's open run decides which set of candidates is on
 * offer, and a chosen hero must belong to it.
 */
import { candidates } from '../../../src/features/recruitment/tables';
import { openRun, type TimedFamily, timedFamily } from '../../activities';
import { codes, refuse } from '../../refusal';
import { grantHero } from '../heroes/heroes';

const isHere = 2105;

const events: TimedFamily = {
  family: 'HERO_RECRUIT_ACTIVITY',
  tiers: () => [],
  wins: 'threshold',
  hasOneSet: true,
  rounds: [{ ids: [61_001, 61_002, 61_003], days: 5, claimDays: 0, every: 14, from: 7 }],
};

export default timedFamily(events, {
  handlers: {
    C2S_HERO_RECRUIT_ACTIVITY_BUY(player, { id, hero_id }) {
      const { set } = openRun(events, player, id);
      const candidate =
        candidates.with('combo_data_id', set).find((each) => each.hero_id === hero_id) ??
        refuse(codes.wrongAmount);
      // Checked before paying, so asking again for a hero already owned costs nothing.
      if (player.state.heroes.has(hero_id)) refuse(isHere);
      player.pay(candidate.cost);
      grantHero(player, hero_id);
      return { id, hero_id };
    },
  },
});

/*
 * Sets up the ranked contests between alliances, with 3 days and 3 claim days, and lists what each
 * member contributed to a team.
 */
import { clanTiers } from '../../../src/features/activities/tables';
import { contributions, teamsOf, timedFamily } from '../../activities';
import { codes, refuse } from '../../refusal';

export default timedFamily(
  {
    family: 'LEAGUE_RANK_ACTIVITY',
    tiers: clanTiers,
    wins: 'alliancePlace',
    rounds: [{ ids: [20001, 20002, 20003, 21001], days: 3, claimDays: 3 }],
  },
  {
    handlers: {
      C2S_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS({ world }, { id, league_id }) {
        const run = world.shared.runs.get(id) ?? refuse(codes.wrongAmount);
        // A league_id without a team gives an empty member list, whereas an activity id without a
        // run is refused.
        const team = teamsOf(run, world).find((each) => each.id === league_id);
        return {
          id,
          league_id,
          member_progress: (team ? contributions(run, team) : []).map(({ rid, value, since }) => ({
            rid,
            name: world.people.get(rid)?.name ?? '',
            progress: value,
            update_time: since,
          })),
        };
      },
    },
  },
);

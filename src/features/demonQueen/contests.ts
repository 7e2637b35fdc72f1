/*
 * Tells the shared contest code where the event message keeps each contest's progress and claimed
 * rewards, and how to rank and claim. DemonQueenProxy passes its own `reload`, which runs when a
 * claim goes wrong.
 */
import { ask } from '../../core/ask';
import { GameData } from '../../core/services';
import { askRanking } from '../../game/activities/askRanking';
import { isGiftOf, type TwoSettings } from '../../game/activities/TwoContests';
import type { Messages } from '../../net/protocol/messages';
import { allianceTiers, personalTiers } from './rules';

export type EventMessage = NonNullable<Messages['S2C_DEMON_QUEEN_ACTIVITY_GET']['activity']>;

/** The contests for players and for alliances. `reload` refetches the state. */
export const contestsOf = (reload: () => void): TwoSettings<EventMessage> => ({
  personal: {
    tiers: () => personalTiers,
    progress: (message) => message.personal_progress,
    isTaken: (message) => message.got_personal_reward,
    congratulation: 'activity_52',
    // The last argument says whose place to look for: the player here, the alliance in the team
    // contest.
    rank: (contest, isQuiet) => askRanking(contest, 59, isQuiet, GameData.UserProxy.userInfo.roleID),
  },
  team: {
    tiers: () => allianceTiers,
    progress: (message) => message.league_progress,
    isTaken: (message) => message.got_league_reward,
    congratulation: 'activity_128',
    rank: (contest, isQuiet) => askRanking(contest, 60, isQuiet, GameData.UserProxy.userInfo.guildID),
  },
  // The reply must match the type, so claims for both contests can be under way together without
  // taking each other's reply.
  claim: (_, type) =>
    ask('C2S_DEMON_QUEEN_ACTIVITY_GET_REWARD', { type }, { matches: isGiftOf(type), reload }),
});

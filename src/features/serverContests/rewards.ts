/*
 * Sets up the reward screen that ranks a contest twice, for the player and for the player's
 * server. The callbacks look up the contest by id and turn side, tier and place into phrase keys,
 * or undefined where there is nothing to add.
 */
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { showTimedStanding } from '../../parts/contestScreen';
import { twoContestScreen } from '../../parts/twoContestScreen';
import { ActivityServerType, typeOf } from './rules';

const isDuel = (id: number) => typeOf(id) === ActivityServerType.Both;

/** Rewards for players, and for their servers. */
export const QVUIActivityServerDetail = twoContestScreen('UI_ActivityServerDetail', {
  node: 'QVUIActivityServerDetail',
  names: ['activity_86', 'activity_131'],
  event: (id) => GameData.ActivityServerProxy.getActivity(id),
  title: ({ personal }) => personal.info.name,
  other: { caption: 'help_1', tap: ({ id }) => ports.open('UI_ActivityServerRule', { id }) },
  showStanding: showTimedStanding,
  // Only server tiers of a duel are named here: limit 1 takes the key that also stands for place
  // 1.
  tierName: ({ id }, side, { limit }) =>
    side === 'team' && isDuel(id) ? [limit === 1 ? 'activity_119' : 'activity_118'] : undefined,
  place({ id, team }, side) {
    if (side === 'personal' || team.place === 0) return undefined;
    // A duel words its place until the team reward is available; afterwards the number is shown.
    if (!isDuel(id) || team.isAvailable) return ['activity_149', [team.place]];
    return ['activity_148', [phrase(team.place === 1 ? 'activity_119' : 'activity_118')]];
  },
  state: ({ id }, side) =>
    side === 'personal' && !GameData.ActivityServerProxy.hasTicket(id) ? ['activity_117'] : undefined,
});

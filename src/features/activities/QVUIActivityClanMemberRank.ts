/*
 * Shows how much each member of one alliance has contributed to a contest. The data comes complete
 * with the parameters, because ActivityClanProxy stores only the lists of the player's own
 * alliance.
 */
import { formatResourceNum } from '../../core/numbers';
import type { Messages } from '../../net/protocol/messages';
import { rankedDialog } from '../../parts/rankedDialog';
import { type Member, sortMembers } from './ActivityClanProxy';
import { measureOf } from './standings';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityClanMemberRank: {
      data: Messages['S2C_LEAGUE_RANK_ACTIVITY_MEMBER_PROGRESS'];
      id: number;
      /** Name of the alliance. */
      name: string;
    };
  }
}

export const QVUIActivityClanMemberRank = rankedDialog('UI_ActivityClanMemberRank', {
  node: 'QVUIActivityClanMemberRank',
  title: 'activity_46',
  places: 'activity_15',
  empty: 'activity_77',
  columns: [
    { title: 'activity_47', content: ({ name }: Member) => name },
    { title: 'activity_14', as: 'number', content: ({ progress }) => formatResourceNum(progress) },
  ],
  // The message is not sorted on arrival here, so the order by progress is made for display.
  rows: ({ data }) => sortMembers(data.member_progress),
  // The alliance's total is added up from its members: 300, 200 and 50 give 550. An empty list
  // gives 0.
  own: ({ data, id, name }) => [
    ['activity_48', { name }],
    [
      'activity_49',
      {
        type: measureOf(id),
        number: formatResourceNum(data.member_progress.reduce((sum, { progress }) => sum + progress, 0)),
      },
    ],
  ],
  player: ({ rid }) => ({ id: rid }),
});

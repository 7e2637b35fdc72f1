import { phrase, type Text } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { Side } from '../../game/activities/TwoContests';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { showBriefStanding } from '../../parts/contestScreen';
import { rankedDialog } from '../../parts/rankedDialog';
import { twoContestScreen } from '../../parts/twoContestScreen';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityGamePersonalRank: { id: number };
    UI_ActivityGameClanRank: { id: number };
  }
}

const rankings = { personal: 'UI_ActivityGamePersonalRank', team: 'UI_ActivityGameClanRank' } as const;

/** Rewards of both contests of a dig, by place. */
export const QVUIActivityGameReward = twoContestScreen('UI_ActivityGameReward', {
  node: 'QVUIActivityGameReward',
  names: ['activity_86', 'activity_87'],
  event: (id) => GameData.ActivityGameProxy.getActivity(id),
  title: () => ['activity_84'],
  showStanding: showBriefStanding,
  other: {
    caption: 'activity_55',
    async tap(event, side) {
      if (await event[side].requestRank()) ports.open(rankings[side], { id: event.id });
    },
  },
});

const rankingOf = (side: Side, title: string) =>
  ({
    title,
    places: 'activity_15',
    columns: [
      {
        title: side === 'personal' ? 'activity_16' : 'activity_42',
        content: ({ name }: GlobalRankObj) => name,
      },
      {
        title: 'activity_89',
        as: 'number',
        content: ({ data: [score = 0] }: GlobalRankObj) => String(score),
      },
    ],
    empty: 'activity_77',
    isBlueSecond: true,
    rows: ({ id }: { id: number }) => GameData.ActivityGameProxy.getActivity(id)?.[side].ranking?.objs ?? [],
    own: ({ id }: { id: number }): Text[] => {
      const { name, guildName } = GameData.UserProxy.userInfo;
      const contest = GameData.ActivityGameProxy.getActivity(id)?.[side];
      return [
        ['activity_17', { name: (side === 'personal' ? name : guildName) || phrase('activity_74') }],
        ['activity_129', { number: contest?.progress ?? 0 }],
        ['activity_19', { number: contest?.place || '9999+' }],
      ];
    },
  }) as const;

export const QVUIActivityGamePersonalRank = rankedDialog('UI_ActivityGamePersonalRank', {
  node: 'QVUIActivityGamePersonalRank',
  ...rankingOf('personal', 'activity_90'),
  player: (row) => row,
});

export const QVUIActivityGameClanRank = rankedDialog('UI_ActivityGameClanRank', {
  node: 'QVUIActivityGameClanRank',
  ...rankingOf('team', 'activity_91'),
  isOfGroups: true,
  isOwn: ({ id }) => id === GameData.UserProxy.userInfo.guildID,
});

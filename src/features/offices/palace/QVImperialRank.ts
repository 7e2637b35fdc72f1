/*
 * Configures the shared ranked dialog for the popularity ranking, with rows passed in by the
 * opener and the player's own name, place and popularity read below them.
 */
import { phrase } from '../../../core/phrases';
import { GameData } from '../../../core/services';
import type { GlobalRankObj } from '../../../net/protocol/messages';
import { rankedDialog } from '../../../parts/rankedDialog';

declare module '../../../core/ports' {
  interface ScreenParams {
    UI_ImperialRank: { rankData: readonly GlobalRankObj[]; userMyInfo: number };
  }
}

export const QVImperialRank = rankedDialog('UI_ImperialRank', {
  node: 'QVImperialRank',
  title: 'yamen_72',
  empty: 'yamen_74',
  columns: [
    { title: 'marriage_52', share: 1.4, content: ({ name }: GlobalRankObj) => name },
    {
      title: 'Imperial_22',
      as: 'note',
      content: () => ['chat_6', { num: GameData.UserProxy.userInfo.serverID }] as const,
    },
    { title: 'Imperial_23', as: 'number', content: ({ data }) => data[0] ?? 0 },
  ],
  rows: ({ rankData }) => rankData,
  // userMyInfo counts from 1. Places 1 to 100 are shown as numbers, and anything else, such as 0
  // or 101, becomes the phrase yamen_76.
  own: ({ userMyInfo }) => [
    ['yamen_78', { name: GameData.UserProxy.userInfo.name }],
    ['yamen_77', { name: userMyInfo >= 1 && userMyInfo <= 100 ? userMyInfo : phrase('yamen_76') }],
    ['Imperial_2', { num: GameData.ImperialProxy.hot }],
  ],
  player: (row) => row,
});

/*
 * Configures a ranked dialog for the yamen scores: the columns and rows come from rankData, the
 * player's own lines from userMyInfo and GameData.
 */
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { rankedDialog } from '../../parts/rankedDialog';
import { rankOf } from '../../parts/rankedList';

declare module '../../core/ports' {
  interface ScreenParams {
    /** The ranking, and the player's own place from 1; 0 for none. */
    UI_YaMenRank: { rankData: readonly GlobalRankObj[]; userMyInfo: number };
  }
}

/**
 * Own places beyond this are shown as a phrase instead of a number.
 */
const listed = 100;

/** Players with the highest scores at the yamen. */
export const QVYaMenRank = rankedDialog('UI_YaMenRank', {
  node: 'QVYaMenRank',
  title: 'yamen_72',
  empty: 'yamen_74',
  numberFrom: 3,
  columns: [
    { title: 'marriage_52', content: ({ name }: GlobalRankObj) => name },
    { title: 'yamen_73', as: 'note', content: rankOf },
    { title: 'yamen_75', as: 'number', content: ({ data: [score = 0] }) => score },
  ],
  rows: ({ rankData }) => rankData,
  // Place 57 is shown as 57, while 0 and 101 both give the phrase. The score comes from the
  // player's own record, not from the ranking, and is 0 without a record.
  own: ({ userMyInfo: place }) => [
    ['yamen_78', { name: GameData.UserProxy.userInfo.name }],
    ['yamen_77', { name: place > 0 && place <= listed ? place : phrase('yamen_76') }],
    ['yamen_79', { name: GameData.YaMenProxy.record?.scores ?? 0 }],
  ],
  player: (row) => row,
});

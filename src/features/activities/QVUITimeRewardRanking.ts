/*
 * Sets up the ranking dialog of a time-limited activity, with formatted scores in its second
 * column. It reads the ranking already stored on the activity and requests nothing itself, so the
 * caller has to load it first.
 */
import { formatResourceNum } from '../../core/numbers';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { rankedDialog } from '../../parts/rankedDialog';
import { measureOf, ownLines, rankingOf } from './standings';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_TimeRewardRanking: { id: number };
  }
}

export const QVUITimeRewardRanking = rankedDialog('UI_TimeRewardRanking', {
  node: 'QVUITimeRewardRanking',
  title: 'activity_14',
  note: ({ id }) => [measureOf(id)],
  places: 'activity_15',
  empty: 'activity_77',
  isBlueSecond: true,
  columns: [
    { title: 'activity_16', content: ({ name }: GlobalRankObj) => name },
    { title: 'activity_14', as: 'number', content: ({ data: [value = 0] }) => formatResourceNum(value) },
  ],
  rows: ({ id }) => rankingOf(id),
  // '999+' replaces a place of 0.
  own: ({ id }) => ownLines(id, '999+'),
  player: (row) => row,
});

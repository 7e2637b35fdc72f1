/*
 * Sets up the ranking dialog of a personal contest. The id in its params is all it gets; the rows,
 * the player's own lines and the note are looked up from the activity by that id.
 */
import type { GlobalRankObj } from '../../net/protocol/messages';
import { rankedDialog } from '../../parts/rankedDialog';
import { measureOf, ownLines, rankingOf, reachedBy } from './standings';

declare module '../../core/ports' {
  interface ScreenParams {
    UI_ActivityPersonalRank: { id: number };
  }
}

export const QVUIActivityPersonalRank = rankedDialog('UI_ActivityPersonalRank', {
  node: 'QVUIActivityPersonalRank',
  title: 'activity_41',
  note: ({ id }) => [measureOf(id)],
  places: 'activity_15',
  empty: 'activity_77',
  isBlueSecond: true,
  columns: [
    { title: 'activity_16', content: ({ name }: GlobalRankObj) => name },
    { title: 'activity_14', as: 'note', content: reachedBy },
  ],
  rows: ({ id }) => rankingOf(id),
  // A place of 0 or an activity that can't be found shows as '9999+'.
  own: ({ id }) => ownLines(id, '9999+'),
  player: (row) => row,
});

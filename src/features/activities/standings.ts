import { formatResourceNum } from '../../core/numbers';
import { phrase, type Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { rankTypes } from '../../game/activities/rankTypes';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { campaignContest } from './rules';

const placeColor = '#EEFF2A';

const activityOf = (id: number) => GameData.ActivityBaseProxy.getActivity(id);

/** Returns the last ranking loaded for an activity. */
export const rankingOf = (id: number): GlobalRankObj[] =>
  sortBy(
    activityOf(id)?.ranking?.objs ?? [],
    descending(({ data: [value = 0] }) => value),
  );

/** Formats a score. In the campaign's contest it is a place on the map. */
const valueIn = (id: number, value: number): Text | string =>
  id === campaignContest && value > 0
    ? GameData.ChapterProxy.getPlayerCurChapterName(value, placeColor)
    : formatResourceNum(value);

export const reachedBy = ({ rank_type, data: [value = 0] }: GlobalRankObj): Text | string =>
  valueIn(rank_type === rankTypes.get(campaignContest) ? campaignContest : 0, value);

/** Describes what an activity counts. */
export const measureOf = (id: number): string => activityOf(id)?.info.description ?? '';

/** Returns the player's lines below a ranking. `unplaced` replaces a missing place. */
export function ownLines(id: number, unplaced: string): Text[] {
  const { ranking, place = 0 } = activityOf(id) ?? {};
  const own = ranking?.self_obj;
  const value = valueIn(id, own?.data[0] ?? 0);
  return [
    ['activity_17', { name: own?.name || GameData.UserProxy.userInfo.name }],
    ['activity_18', { type: measureOf(id), number: typeof value === 'string' ? value : phrase(...value) }],
    ['activity_19', { number: place || unplaced }],
  ];
}

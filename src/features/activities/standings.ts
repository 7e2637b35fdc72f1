import { formatResourceNum } from '../../core/numbers';
import { phrase, type Text } from '../../core/phrases';
import { GameData } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { rankTypes } from '../../game/activities/rankTypes';
import type { GlobalRankObj } from '../../net/protocol/messages';
import { campaignContest } from './rules';

const far = '#EEFF2A';

const activityOf = (id: number) => GameData.ActivityBaseProxy.getActivity(id);

/** Who stands on the ranked list of an activity, as it was last told. */
export const rankingOf = (id: number): GlobalRankObj[] =>
  sortBy(
    activityOf(id)?.ranking?.objs ?? [],
    descending(({ data: [value = 0] }) => value),
  );

/** What somebody has reached. On the campaign's list that is a place on the map. */
const valueIn = (id: number, value: number): Text | string =>
  id === campaignContest && value > 0
    ? GameData.ChapterProxy.getPlayerCurChapterName(value, far)
    : formatResourceNum(value);

export const reachedBy = ({ rank_type, data: [value = 0] }: GlobalRankObj): Text | string =>
  valueIn(rank_type === rankTypes.get(campaignContest) ? campaignContest : 0, value);

/** What an activity is about. */
export const measureOf = (id: number): string => activityOf(id)?.info.description ?? '';

/** The player's own lines below a ranked list; `unplaced` stands for no place. */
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

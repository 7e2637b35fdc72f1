import { hub } from '../../core/hub';
import { GameData } from '../../core/services';
import type { Activity, ActivityMessage } from './Activity';

/** Loads the ranked list of a contest and the player's place. Returns false on failure. */
export async function askRanking<T extends ActivityMessage>(
  contest: Activity<T>,
  type: number,
  isQuiet: boolean,
  self?: number,
): Promise<boolean> {
  const ranking = await GameData.RankingProxy.requestRanking(type, { isQuiet, self });
  if (!ranking) return false;
  contest.ranking = ranking;
  contest.place = ranking.self_rank + 1;
  hub.send('ActivityChange');
  return true;
}

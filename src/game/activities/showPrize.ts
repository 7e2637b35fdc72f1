import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { type Tier, tierOfPlace } from './tiers';

/** Shows the gifts for a final place. `congratulation` is a phrase with `{rank}`. */
export function showPrize(tiers: readonly Tier[], rank: number, group: number, congratulation: string): void {
  const tier = tierOfPlace(tiers, rank) ?? tiers.at(-1);
  // The gift may include a title.
  GameData.TitleProxy.requestInfos();
  ports.open('UI_ActivityGetReward', {
    rewards: tier?.gifts[group] ?? [],
    desc: congratulation,
    values: { rank },
  });
}

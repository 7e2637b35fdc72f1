import { GameData } from '../core/services';
import { type Entrance, goTo } from '../parts/entrances';

/** Leads into a feature, or says what it takes to open it. */
export function enter({ feature, target }: Entrance): void {
  if (!feature || GameData.FeatureUnlockProxy.hasUnlocked(feature, true)) goTo(target);
}

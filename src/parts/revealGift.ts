import { hub } from '../core/hub';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import type { Node } from '../engine/node';
import type { Gift } from '../game/gift';

const byGift = 1;

/** Shows a gift: first the hero and the beauty who come with it, then its items. */
export function revealGift({ hero_id = 0, beauty_id = 0, rewards = [] }: Partial<Gift>, from?: Node): void {
  const flyRest = () => ports.flyItems(rewards, from?.isValid ? from : undefined);
  const meetBeauty = () => {
    if (beauty_id) hub.send('GetNewBeauty', beauty_id, { next: flyRest, way: byGift });
    else flyRest();
  };
  // A known hero isn't introduced again, and would never call `next`; 0 calls it at once.
  const isKnown = GameData.HeroProxy.getHero(hero_id) !== undefined;
  hub.send('GetNewHero', isKnown ? 0 : hero_id, { next: meetBeauty, way: byGift });
}

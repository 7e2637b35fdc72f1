import { hub } from '../core/hub';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import type { Node } from '../engine/node';
import type { Gift } from '../game/gift';

const byGift = 1;

/** Hands over a gift: whom it brings is met first, then the rest flies up. */
export function revealGift({ hero_id = 0, beauty_id = 0, rewards = [] }: Partial<Gift>, from?: Node): void {
  const flyRest = () => ports.flyItems(rewards, from?.isValid ? from : undefined);
  const meetBeauty = () => {
    if (beauty_id) hub.send('GetNewBeauty', beauty_id, { next: flyRest, way: byGift });
    else flyRest();
  };
  // Nobody is met twice, and what follows a meeting must not wait for it.
  const isKnown = GameData.HeroProxy.getHero(hero_id) !== undefined;
  hub.send('GetNewHero', isKnown ? 0 : hero_id, { next: meetBeauty, way: byGift });
}

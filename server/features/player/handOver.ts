import type { Gift } from '../../../src/game/gift';
import type { Player } from '../../player';
import { grantBeauty } from '../beauties/beauties';
import { grantHero } from '../heroes/heroes';

/** Grants the items of a gift, and its hero or beauty. */
export function handOver(player: Player, { hero_id, beauty_id, rewards }: Gift): void {
  player.give(...rewards);
  if (hero_id) grantHero(player, hero_id);
  if (beauty_id) grantBeauty(player, beauty_id);
}

/*
 * Grants a fixed set of heroes and then writes their levels straight into the player's state,
 * without requests to level up.
 */
import { grantHero } from '../server/features/heroes/heroes';
import type { Player } from '../server/player';

const levels = new Map([
  [900001, 12],
  [900002, 25],
  [900003, 8],
  [900004, 16],
  [900005, 5],
  [900025, 7],
  [900026, 30],
  [900027, 3],
  [900029, 18],
  [900030, 40],
  [900031, 1],
  [900032, 1],
  [900047, 60],
  [900058, 1],
]);

/** Gives a player 14 heroes at various levels. */
export function gatherCourt(player: Player): void {
  for (const [id, lv] of levels) {
    grantHero(player, id);
    // The hero must be in the state after the grant, otherwise this throws.
    player.state.heroes.get(id)!.lv = lv;
  }
}

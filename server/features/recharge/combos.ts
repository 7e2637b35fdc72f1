import { day } from '../../../src/core/spans';
import { combos } from '../../../src/features/recharge/tables';
import type { Player } from '../../player';
import type { World } from '../../world';

const daysPerCombo = 7;

/** The combos alternate weekly. */
export function runningCombos(world: World): { combo_id: number; expire_ts: number }[] {
  const ids = [...new Set(combos.all.map(({ combo_id }) => combo_id))];
  if (ids.length === 0) return [];
  const turn = Math.floor(world.day / daysPerCombo);
  const midnight = world.next('00:00') - day;
  return [
    {
      combo_id: ids[turn % ids.length]!,
      expire_ts: midnight + ((turn + 1) * daysPerCombo - world.day) * day,
    },
  ];
}

/**
 * Whether the player can buy the product today. Products of a combo are limited, and only sold while it runs.
 */
export function hasLeft({ state, world }: Player, productId: number): boolean {
  const offers = combos.with('product_id', productId);
  if (offers.length === 0) return true;
  const running = runningCombos(world).map(({ combo_id }) => combo_id);
  const offer = offers.find(({ combo_id }) => running.includes(combo_id));
  return offer !== undefined && (state.recharge.today.get(productId) ?? 0) < offer.limit_buy;
}

import { secondWind } from '../src/game/items';
import type { Player } from './player';
import { codes, refuse } from './refusal';
import type { World } from './world';

/** Time of a hero's last fight against a boss today, and of its revival; 0 if there was none. */
interface Times {
  fought: number;
  revived: number;
}

/**
 * Today's attacks on a boss: the times by hero, or just the ids of the heroes that must rest and of those
 * revived. Worlds are saved with both.
 */
export type HeroAttacks = Map<number, Times> | { fought: Set<number>; revived: Set<number> };

function timesOf(heroId: number, attacks: HeroAttacks): Times {
  if (attacks instanceof Map) return attacks.get(heroId) ?? { fought: 0, revived: 0 };
  // Only the order of the times matters.
  return { fought: attacks.fought.has(heroId) ? 2 : 0, revived: attacks.revived.has(heroId) ? 1 : 0 };
}

function save(heroId: number, times: Times, attacks: HeroAttacks): void {
  if (attacks instanceof Map) attacks.set(heroId, times);
  else if (times.fought > times.revived) attacks.fought.add(heroId);
  else {
    attacks.fought.delete(heroId);
    attacks.revived.add(heroId);
  }
}

/** Records an attack. Each hero can fight once a day, and once more after a revival. */
export function attackWith(
  heroId: number,
  attacks: HeroAttacks,
  { now }: World,
  code: number = codes.wrongAmount,
): void {
  const { fought, revived } = timesOf(heroId, attacks);
  if (fought > revived) refuse(code);
  save(heroId, { fought: Math.max(now, revived + 1), revived }, attacks);
}

/** Revives a hero that has fought, for an item. */
export function revive(
  player: Player,
  heroId: number,
  attacks: HeroAttacks,
  item = secondWind,
  code: number = codes.wrongAmount,
): void {
  const { fought, revived } = timesOf(heroId, attacks);
  if (fought === 0 || revived > 0) refuse(code);
  player.pay({ id: item, amount: 1 });
  save(heroId, { fought, revived: Math.max(player.world.now, fought + 1) }, attacks);
}

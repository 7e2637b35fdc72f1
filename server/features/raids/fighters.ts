import type { HeroLevel, Person } from '../../people';
import type { World } from '../../world';
import { fightingOf, heroesOf } from '../heroes/strength';

/** Cached by the bot's list of heroes, which is replaced daily. */
const cache = new WeakMap<readonly HeroLevel[], number[]>();

/** Strength of each of a bot's heroes in a fight, in ascending order. */
export function fightersOf(who: Person, world: World): readonly number[] {
  let fighters = cache.get(who.heroes);
  if (!fighters) {
    fighters = heroesOf(who, world)
      .map((hero) => fightingOf(who, hero, world))
      .sort((a, b) => a - b);
    cache.set(who.heroes, fighters);
  }
  return fighters;
}

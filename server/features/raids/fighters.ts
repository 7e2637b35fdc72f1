import type { HeroLevel, Person } from '../../people';
import type { World } from '../../world';
import { fightingOf, heroesOf } from '../heroes/strength';

/** What the heroes of the others are worth, by the list of them: each day there is a new one. */
const known = new WeakMap<readonly HeroLevel[], number[]>();

/** What each hero of one of the others is worth in a fight, the weakest first. */
export function fightersOf(who: Person, world: World): readonly number[] {
  let fighters = known.get(who.heroes);
  if (!fighters) {
    fighters = heroesOf(who, world)
      .map((hero) => fightingOf(who, hero, world))
      .sort((a, b) => a - b);
    known.set(who.heroes, fighters);
  }
  return fighters;
}

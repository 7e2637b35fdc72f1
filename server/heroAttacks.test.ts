/*
 * Runs one sequence of fights and revivals against both saved forms of the attacks, which must
 * refuse alike.
 */
import { expect, it } from 'vitest';
import { secondWind } from '../src/game/items';
import { refusal } from '../test/refusal';
import { attackWith, type HeroAttacks, revive } from './heroAttacks';
import { openWorld } from './play';
import { codes } from './refusal';

it.each<[string, HeroAttacks]>([
  ['times', new Map()],
  ['ids', { fought: new Set(), revived: new Set() }],
])('lets a hero fight once, and once more after a revival, if a world has saved %s', (_, attacks) => {
  // The clock stands still, so in the map only the `+ 1` in `attackWith` and `revive` orders the
  // times: fight at t, revival at t + 1, second fight at t + 2.
  const { world } = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} }).game;
  const player = world.newPlayer(1, 1);
  const attack = () => refusal(() => attackWith(7, attacks, world));
  const reviveHero = () => refusal(() => revive(player, 7, attacks));
  expect([reviveHero(), attack(), attack()]).toEqual([codes.wrongAmount, undefined, codes.wrongAmount]);
  // Now only the item is missing. Payment comes before saving, so this failure doesn't use up the
  // revival.
  expect(reviveHero()).toBe(codes.notEnough);
  player.give({ id: secondWind, amount: 5 });
  const results = [reviveHero(), reviveHero(), attack(), attack(), reviveHero()];
  expect(results.map((code) => code === undefined)).toEqual([true, false, true, false, false]);
  expect(player.count(secondWind)).toBe(4);
});

/*
 * Checks how VIP level and experience move together, and which gifts count as collected.
 */
import { expect, it } from 'vitest';
import { openWorld } from '../../play';
import { grantVipLevel, raiseVip } from './vip';

it('raises the level by gifts and experience, and never lowers it', () => {
  const { game } = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} });
  const player = game.world.newPlayer(1, 1);
  // All steps share one player, so each result builds on the one before.
  const after = (raise: Parameters<typeof raiseVip>[1]) => {
    raiseVip(player, raise);
    return [player.person.vip, player.state.vip.exp];
  };
  expect(after({ exp: 59_999 })).toEqual([0, 59_999]);
  expect(after({ level: 6 })).toEqual([6, 59_999]);
  // One more point reaches 60,000 and jumps from level 6 to 9.
  expect(after({ exp: 1 })).toEqual([9, 60_000]);
  expect(after({ level: 3 })).toEqual([9, 60_000]);
  expect(after({ level: 10 })).toEqual([10, 300_000]);
  // 99 is cut to the highest level, 12.
  expect(after({ level: 99 })).toEqual([12, 1_000_000]);
});

it('grants a level without its gifts, and keeps those already earned', () => {
  const { game } = openWorld({ now: () => Date.UTC(2026, 4, 12), after: () => () => {} });
  const player = game.world.newPlayer(1, 1);
  raiseVip(player, { level: 3 });
  grantVipLevel(player, 10);
  // Levels 1 to 3 are absent, so their gifts can still be collected.
  expect([...player.state.vip.gifts]).toEqual([4, 5, 6, 7, 8, 9, 10]);
});

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../test/world';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { MiracleType } from '../../game/miracleTypes';
import { screens } from '../../ui/screens';

let world: TestWorld;

beforeEach(async () => {
  world = await TestWorld.enter();
});
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

const draw = (type: MiracleType, random: number) => {
  vi.spyOn(Math, 'random').mockReturnValue(random);
  return GameData.MiracleProxy.causeMiracle(type, true);
};

it('grants the first miracle for a hero every day, others by chance, within the daily limit', () => {
  GameData.UserProxy.userInfo.vipLevel = 2;
  expect([draw(MiracleType.Hero, 0.99), draw(MiracleType.Hero, 0.99), draw(MiracleType.Hero, 0.15)]).toEqual([
    true,
    false,
    true,
  ]);
  expect(draw(MiracleType.Hero, 0)).toBe(false);
  expect([draw(MiracleType.Manager, 0.16), draw(MiracleType.Manager, 0.1)]).toEqual([false, true]);
  hub.send('NEW_DAY_COME');
  expect(draw(MiracleType.Hero, 0.99)).toBe(true);
  expect([0, 1, 2, 3, 4, 12, 99].map((vip) => GameData.MiracleProxy.getLimit(vip))).toEqual([
    1, 1, 2, 2, 3, 3, 1,
  ]);
});

it('shows what a miracle has multiplied, and closes by itself', async () => {
  ports.open('UI_Miracle', { type: MiracleType.Hero, times: 2 });
  await world.step(0.5);
  expect(world.texts).toContain('Levels gained: 6!');
  await world.step(2);
  expect(screens.isOpen('UI_Miracle')).toBe(false);
});

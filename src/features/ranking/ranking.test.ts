/*
 * Plays through worship on the ranking screen in a simulated world: a refusal, a success, and the
 * next day. The steps build on each other, since each badge count depends on the worships before
 * it.
 */
import { afterEach, expect, it } from 'vitest';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { screens } from '../../ui/screens';
import type { QVRanking } from './QVRanking';
import type { QVRankingWorship } from './QVRankingWorship';

/**
 * Set by `open` and ended after each test.
 */
let world: TestWorld;
afterEach(() => world.end());

const badge = () => GameData.ReminderProxy.getReminderCount('Ranking');

async function open(): Promise<QVRanking> {
  world = await TestWorld.enter();
  ports.open('UI_Ranking');
  await world.step(0.5);
  return screens.get('UI_Ranking') as QVRanking;
}

it('allows one worship a day per list, and a retry after a refusal', async () => {
  const view = await open();
  const { btn_worship, tab_rankType } = view.ui;
  const gems = world.player.count('emoney');
  expect(badge()).toBe(3);

  // Affects one request only: the second tap below succeeds without the fault being lifted.
  world.server.faults.refuse('C2S_RANK_WORSHIP_REQ', 2009);
  await world.tap(btn_worship);
  await world.step(0.5);
  expect([badge(), btn_worship.isEnabled, screens.isOpen('UI_RankingWorship')]).toEqual([3, true, false]);

  await world.tap(btn_worship);
  await world.step(0.5);
  const scene = screens.get('UI_RankingWorship') as QVRankingWorship;
  expect(world.texts).toContain(scene.params.data.name);
  expect(world.player.count('emoney')).toBeGreaterThan(gems);
  // Longer than the delay before the leader speaks, so the first tap completes the text and the
  // second closes the scene.
  await world.step(1);
  await world.tap(scene);
  expect(scene.ui.lab_shout.isTyping).toBe(false);
  await world.tap(scene);
  await world.step(0.5);
  expect([screens.isOpen('UI_RankingWorship'), btn_worship.isEnabled, badge()]).toEqual([false, false, 2]);

  // The second list has its own count and can still be worshipped.
  await world.tap(tab_rankType.tabs[1]!);
  expect(btn_worship.isEnabled).toBe(true);
  await world.tap(tab_rankType.tabs[0]!);
  // A full day in seconds, 86,400, after which all three lists count again.
  world.jump(24 * 3600);
  await world.step(6);
  expect([btn_worship.isEnabled, badge()]).toEqual([true, 3]);
});

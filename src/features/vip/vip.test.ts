/*
 * Plays the VIP features through a whole test world: `raiseVip` changes the player on the server
 * side, and the tests then look at the client's proxies, screens and texts. A fresh world is
 * entered before each test and ended after it. Messages, replies and animations need time to run,
 * so expectations follow a `world.step`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { raiseVip } from '../../../server/features/vip/vip';
import { gatherCourt } from '../../../test/court';
import { TestWorld } from '../../../test/world';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { vipPage } from '../../game/welfare';
import { screens } from '../../ui/screens';
import type { QVWelfare } from '../welfare/QVWelfare';
import type { QVVip } from './QVVip';

let world: TestWorld;

beforeEach(async () => {
  world = await TestWorld.enter({ player: gatherCourt });
});
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

it('announces a new level with its privileges before other dialogs, for at least a second', async () => {
  // Another dialog is already open, so the announcement has to come up in spite of it.
  ports.open('UI_Setting');
  await world.step(0.5);
  const changes = vi.fn();
  hub.on('VipChange', changes, world.scope);
  raiseVip(world.player, { level: 5 });
  // Keeps the card younger than a second at the first tap, which must not close it. After another
  // half second the second tap comes late enough.
  await world.step(0.8);
  expect(changes).toHaveBeenCalledWith(5, 0);
  const { userInfo } = GameData.UserProxy;
  expect([userInfo.vipLevel, GameData.VipProxy.getVipInfo()?.son_probability]).toEqual([5, 1800]);
  expect(world.texts.join('|')).toContain('Chance of a child|18%|Visit Stamina|8|Greeting Stamina|8');
  const card = screens.get('UI_VIPLevelUp')!;
  await world.tap(card.wrapper);
  await world.step(0.5);
  expect(screens.isOpen('UI_VIPLevelUp')).toBe(true);
  await world.tap(card.wrapper);
  await world.step(0.5);
  expect(screens.isOpen('UI_VIPLevelUp')).toBe(false);
  // Experience alone: the event still arrives, with 5 as both new and old level, but no card
  // opens.
  raiseVip(world.player, { exp: 10 });
  await world.step(0.5);
  expect(changes).toHaveBeenLastCalledWith(5, 5);
  expect(screens.isOpen('UI_VIPLevelUp')).toBe(false);
});

it('grants a gift once, even if the player already has its hero', async () => {
  const { ItemProxy, ReminderProxy, UserProxy, VipProxy } = GameData;
  const toast = vi.spyOn(ports, 'toast');
  // Replaced by an empty function, so the test records the call without running the animation.
  const fly = vi.spyOn(ports, 'flyItems').mockImplementation(() => {});
  const collect = async () => {
    void VipProxy.requestCollectGift(2);
    await world.step(0.3);
  };
  raiseVip(world.player, { level: 2 });
  await world.step(0.2);
  const waiting = () => ReminderProxy.getReminderCount('WelfareVip', { vipLevel: 2 });
  // The reminder counts the gift although rank 1 is too low for it: `canCollect` looks at the VIP
  // level, and the rank is checked on request.
  expect([UserProxy.userInfo.lv, waiting()]).toEqual([1, 1]);
  await collect();
  expect(toast).toHaveBeenCalledWith('welfare_22', [GameData.LevelProxy.getLvConfig(2).name]);

  // The rank is raised on both sides, because the client refuses by its own copy before it asks
  // the server.
  world.player.person.lv = 2;
  UserProxy.userInfo.lv = 2;
  const { hero_id: hero, rewards } = VipProxy.getVipInfo(2)!;
  expect(GameData.HeroProxy.getHero(hero)).toBeDefined();
  const before = rewards.map(({ id }) => ItemProxy.getItemCount(id));
  await collect();
  expect(fly).toHaveBeenCalledWith(rewards, undefined);
  expect(rewards.map(({ id }) => ItemProxy.getItemCount(id))).toEqual(
    rewards.map(({ amount }, at) => before[at]! + amount),
  );
  expect([VipProxy.isVipGifted(2), waiting()]).toEqual([true, 0]);
  // The client sends this request again, as `requestCollectGift` doesn't look at the record; the
  // refusal comes with the reply, so nothing flies a second time.
  await collect();
  expect(fly).toHaveBeenCalledOnce();
});

it('shows the next reachable level on the pages of levels without experience', async () => {
  // The player has VIP 0 here, and page 4 names VIP 9, the first level whose experience is still
  // missing.
  ports.open('UI_Welfare', { viewMode: vipPage(4) });
  await world.step(1);
  expect(world.texts.join()).toContain('VIP Exp needed to reach VIP9: 60000');
});

it('lists all gifts in the welfare screen, with their missing conditions', async () => {
  raiseVip(world.player, { level: 8 });
  world.player.person.lv = 1;
  await world.step(2);
  ports.close('UI_VIPLevelUp');
  ports.open('UI_Welfare', { viewMode: vipPage(9) });
  await world.step(1);
  const hall = screens.get('UI_Welfare') as unknown as QVWelfare;
  // Looked up anew on each call, since moving to another level may put a different page in place.
  const page = () => (hall.ui.node_page.current as QVVip).ui;
  const buttons = () =>
    [page().btn_recharge, page().btn_collect, page().btn_collected].map(({ active }) => active);
  // The flags stand for recharge, collect and collected, in this order.
  expect([buttons(), page().lab_tip.text]).toEqual([
    [true, false, false],
    expect.stringContaining('VIP Exp needed to reach VIP9: 60000'),
  ]);
  // Goes from page 9 to page 8, which VIP 8 has reached. The hint then speaks of the rank alone.
  await world.tap(hall.ui.btn_prev);
  expect([buttons(), page().lab_tip.text]).toEqual([
    [false, true, false],
    expect.not.stringContaining('Exp'),
  ]);
  world.player.person.lv = 2;
  GameData.UserProxy.userInfo.lv = 2;
  await world.tap(page().btn_collect);
  await world.step(1);
  expect([world.player.state.vip.gifts.has(8), GameData.VipProxy.isVipGifted(8)]).toEqual([true, true]);
  expect(buttons()).toEqual([false, false, true]);
});

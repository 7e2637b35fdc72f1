import { afterEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../../test/world';
import { ports } from '../../../core/ports';
import { GameData } from '../../../core/services';
import { itemInfo } from '../../../game/items';
import { screens } from '../../../ui/screens';
import type { QVAffair } from './QVAffair';
import { petitionReward } from './rules';
import { affairRewards } from './tables';

let world: TestWorld;
afterEach(() => {
  vi.restoreAllMocks();
  world.end();
});

async function enter(...items: [id: number, amount: number][]): Promise<QVAffair> {
  world = await TestWorld.enter({
    player: (player) => {
      player.state.affairs.petition = 5;
      player.give(...items.map(([id, amount]) => itemInfo(id, amount)));
    },
  });
  const view = (await screens.open('UI_Affair')) as QVAffair;
  await world.step(0.5);
  return view;
}

it('pays by rank and attributes; petitions of one kind pay the same', async () => {
  await enter();
  const rank5 = affairRewards.get(5)!;
  const means = { brains: 40_000, politics: 10_000, charm: 0 };
  const pays = (petition: number) => petitionReward(petition, rank5, means);
  expect([2, 5, 8, 12].map(pays)).toEqual([
    itemInfo(101006, 1),
    itemInfo('money', 25_000),
    itemInfo('rice', 10_000),
    itemInfo('soldier', 5000),
  ]);
  expect([14, 17, 116].map(pays)).toEqual([2, 5, 8].map(pays));
});

it('answers all petitions, then adds some with an item', async () => {
  const view = await enter([106007, 1]);
  const { AffairProxy, UserProxy } = GameData;
  const { money } = UserProxy.userInfo;
  const [{ amount }] = AffairProxy.rewards;
  await world.tap(view.ui.btn_answer1);
  // Taps are ignored while a petitioner leaves; the reward is shown before the next one enters.
  await world.tap(view.ui.btn_answer2);
  await world.step(0.8);
  expect([view.ui.node_question.active, screens.isOpen('UI_FlyItem')]).toEqual([false, true]);
  await world.step(2);
  expect([UserProxy.userInfo.money, UserProxy.userInfo.exp, AffairProxy.times]).toEqual([
    money + amount,
    0,
    2,
  ]);

  world.server.faults.refuse('C2S_AFFAIRS_COLLECT', 1);
  await world.tap(view.ui.btn_answer2);
  await world.step(0.8);
  expect(screens.isOpen('UI_FlyItem')).toBe(false);
  await world.step(1.2);
  expect([UserProxy.userInfo.exp, AffairProxy.times]).toEqual([0, 2]);

  for (const button of [view.ui.btn_answer2, view.ui.btn_answer2]) {
    await world.tap(button);
    await world.step(2);
  }
  expect([UserProxy.userInfo.exp, world.player.count('exp'), AffairProxy.times]).toEqual([2, 2, 0]);
  expect(world.texts).toContain('The desk is clear and the tea still warm.');

  GameData.ItemProxy.special.get(106007)!.use(1, {});
  await world.step(2);
  expect([AffairProxy.times, view.ui.node_question.active]).toEqual([1, true]);
});

it('shows no reward for an answer that was lost with the connection', async () => {
  const view = await enter();
  const { money } = GameData.UserProxy.userInfo;
  vi.spyOn(ports, 'send').mockImplementationOnce(() => {
    world.server.drop();
    return true;
  });
  await world.tap(view.ui.btn_answer1);
  for (let n = 0; n < 60; n++) {
    await world.step(0.2);
    expect(screens.isOpen('UI_FlyItem')).toBe(false);
  }
  expect(GameData.UserProxy.userInfo.money).toBe(money);
  await world.tap(view.ui.btn_answer1);
  await world.step(0.8);
  expect(screens.isOpen('UI_FlyItem')).toBe(true);
});

it('keeps a petition that was refilled while the player chose an amount of items', async () => {
  await enter([106007, 9]);
  const { AffairProxy, ItemProxy } = GameData;
  for (let n = 0; n < 3; n++) {
    AffairProxy.answer(true);
    await world.step(0.5);
  }
  const { world: court } = world.server;
  court.moveClock(AffairProxy.untilNext / 1000 + 1);
  court.pushAll('S2C_AUTH', court.calendar);
  await world.step(0.5);
  ItemProxy.special.get(106007)!.use(3, {});
  await world.step(0.5);
  expect(AffairProxy.times).toBe(4);
});

it('repeats no recent petition, except for the goose', async () => {
  await enter();
  const { player, server } = world;
  player.state.affairs = { petition: 9, waiting: { value: 30, since: 0 } };
  const cases = Array.from({ length: 10 }, () => {
    server.handle(player, 'C2S_AFFAIRS_COLLECT', { type: 0 });
    return player.state.affairs.petition;
  });
  expect([cases.indexOf(121), new Set([9, ...cases]).size]).toEqual([3, 11]);
});

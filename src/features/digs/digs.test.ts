import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { command } from '../../../server/console';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';
import { pointsOf } from './rules';

const id = 62_001;
const guidebook = 106_164;
const pearl = 106_165;
let world: TestWorld;

beforeEach(async () => {
  world = await TestWorld.enter({
    player(player) {
      player.person.name = 'Rowan Vale';
    },
  });
  command(world.server, `event ${id}`);
  await world.step(0.5);
});
afterEach(() => world.end());

const node = (screen: UIID, name: string) =>
  [...screens.get(screen)!.tree()].find((each) => each.name === name)!;
const give = (item: number, amount: number) => command(world.server, `give ${item} ${amount}`);

it('shows the find of every tool that was used, however fast the player taps', async () => {
  give(guidebook, 3);
  give(pearl, 1);
  ports.open('UI_ActivityGame', { id });
  await world.step(1);
  const found: number[] = [];
  for (let tap = 0; tap < 10; tap++) {
    for (let quick = 0; quick < 3; quick++)
      await world.tap(node('UI_ActivityGame', 'btn_use')).catch(() => {});
    await world.step(3);
    const hit = screens.get('UI_ActivityGameHitReward');
    if (!hit) continue;
    found.push((hit.params as unknown as { data: { item_id: number } }).data.item_id);
    ports.close('UI_ActivityGameHitReward');
    await world.step(0.5);
  }
  // The simplest tool is used first.
  expect(found).toEqual([guidebook, guidebook, guidebook, pearl]);
  expect(GameData.ItemProxy.getItemCount(pointsOf(id))).toBe(15);
  expect(GameData.ActivityGameProxy.getActivity(id)).toMatchObject({
    personal: { progress: 15, place: 1 },
    team: { progress: 0, place: 0 },
  });
});

it('continues after a refused dig or a lost reply', async () => {
  give(guidebook, 2);
  ports.open('UI_ActivityGame', { id });
  await world.step(1);
  world.server.faults.refuse('C2S_WABAOZANG_ACTIVITY_USE_ITEM', 2009);
  await world.tap(node('UI_ActivityGame', 'btn_use'));
  await world.step(1);
  expect(GameData.ItemProxy.getItemCount(guidebook)).toBe(2);
  world.server.faults.never('C2S_WABAOZANG_ACTIVITY_USE_ITEM');
  await world.tap(node('UI_ActivityGame', 'btn_use'));
  await world.step(16);
  expect(GameData.ItemProxy.getItemCount(guidebook)).toBe(1);
  expect(GameData.ActivityGameProxy.getActivity(id)!.personal.progress).toBe(3);
});

it('returns the points when an exchange is refused', async () => {
  give(pointsOf(id), 100);
  await world.step(0.2);
  world.server.faults.refuse('C2S_BUY_REQ', 3901);
  expect(GameData.ActivityGameProxy.exchange(id, 106_042)).toBe(true);
  expect(GameData.ItemProxy.getItemCount(pointsOf(id))).toBe(40);
  await world.step(2);
  expect(GameData.ItemProxy.getItemCount(pointsOf(id))).toBe(100);
});

it('rewards the members at the end of the event, even if they leave the alliance later', async () => {
  const { player, server } = world;
  const { alliances } = server.world.shared;
  const join = (allianceId: number) => {
    for (const { members } of alliances.values()) {
      if (members.includes(player.rid)) members.splice(members.indexOf(player.rid), 1);
    }
    player.person.allianceId = allianceId;
    alliances.get(allianceId)?.members.push(player.rid);
  };
  const state = async () => {
    await world.reload();
    await world.step(1);
    const { team } = GameData.ActivityGameProxy.getActivity(id)!;
    return [team.place, team.reminderCnt];
  };
  const [own, other] = [...alliances.keys()];
  give(guidebook, 1);
  join(own!);
  void GameData.ActivityGameProxy.dig(id, guidebook);
  await world.step(0.5);
  server.world.moveClock(5 * 86_400);
  join(0);
  expect(await state()).toEqual([1, 1]);
  join(other!);
  expect(await state()).toEqual([1, 1]);
  void GameData.ActivityGameProxy.getActivity(id)!.team.requestGet();
  await world.step(1);
  expect(world.texts).toContain('Congratulations, you got 1 place in your alliance.');
});

it('ends with every screen open: first the digging, then the claims', async () => {
  give(guidebook, 2);
  void GameData.ActivityGameProxy.dig(id, guidebook);
  await world.step(0.5);
  const errors = vi.spyOn(console, 'error');
  ports.open('UI_ActivityGameEnter', { id });
  const above = [
    'UI_ActivityGame',
    'UI_ActivityGameReward',
    'UI_ActivityGamePersonalRank',
    'UI_ActivityGameClanRank',
    'UI_ActivityGameExchange',
  ] as const;
  for (const screen of above) ports.open(screen, { id });
  ports.open('UI_ActivityGameShop', { id, hasGo: true });
  await world.step(1);
  const pass = async (days: number) => {
    world.jump(days * 86_400);
    await world.step(1);
  };
  const { personal } = GameData.ActivityGameProxy.getActivity(id)!;
  await pass(5);
  expect([personal.isAvailable, personal.isShow, personal.place, personal.reminderCnt]).toEqual([
    false,
    true,
    1,
    1,
  ]);
  for (const screen of [...above, 'UI_ActivityGameShop'] as const) ports.close(screen);
  await world.step(1);
  expect(world.texts).toContain('The event is finished.');
  const toast = vi.spyOn(ports, 'toast');
  expect(GameData.ActivityGameProxy.buyTool(id, guidebook)).toBe(false);
  expect(toast).toHaveBeenCalledWith('activity_76');

  // A reload restores the reward, which can be claimed once.
  await world.reload();
  await world.step(1);
  const again = GameData.ActivityGameProxy.getActivity(id)!.personal;
  expect(again.reminderCnt).toBe(1);
  void again.requestGet();
  await world.step(1);
  expect(world.texts).toContain('Congratulations! You got 1 place.');
  await pass(2);
  expect([again.isShow, again.reminderCnt]).toEqual([false, 0]);

  // The same dig can run again.
  command(world.server, `event ${id}`);
  await world.step(0.5);
  void GameData.ActivityGameProxy.dig(id, guidebook);
  await world.step(0.5);
  await pass(5);
  expect(again.reminderCnt).toBe(1);
  expect(errors).not.toHaveBeenCalled();
});

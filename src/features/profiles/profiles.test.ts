/*
 * Checks player profiles against a simulated world: how requests are shared and repeated, whether
 * profile values agree with the rankings, and when the dialog opens and shows its buttons. Each
 * test enters its own world and moves its time with world.step, so replies and screens appear only
 * after a step.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TestWorld } from '../../../test/world';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { screens } from '../../ui/screens';
import type { QVPlayerMessage } from './QVPlayerMessage';

let world: TestWorld;
const rid = 100_070;

beforeEach(async () => {
  world = await TestWorld.enter();
});
afterEach(() => {
  // Undoes the spy on ports.send, which would otherwise go on recording calls in the next test.
  vi.restoreAllMocks();
  world.end();
});

it('sends one request for parallel callers, and another one after a minute', async () => {
  const send = vi.spyOn(ports, 'send');
  const names: (string | undefined)[] = [];
  const load = () => void GameData.PlayerProxy.getDetails(rid).then((player) => names.push(player?.name));
  load();
  load();
  await world.step(0.2);
  // The third call comes 59.2 seconds after the first and still causes no request. The fourth
  // comes after 61.4 seconds and does.
  await world.step(59);
  load();
  await world.step(0.2);
  expect(send.mock.calls.filter(([name]) => name === 'C2S_MESSAGE_ROLE_REQ')).toHaveLength(1);
  await world.step(2);
  load();
  await world.step(0.2);
  expect(send.mock.calls.filter(([name]) => name === 'C2S_MESSAGE_ROLE_REQ')).toHaveLength(2);
  // Two parallel calls and two later ones make four answers, including those that needed no
  // request.
  expect(names).toEqual(Array(4).fill(world.server.world.people.get(rid)!.name));
});

it('shows the same values as the rankings', async () => {
  void GameData.PlayerProxy.getDetails(rid);
  await world.step(0.2);
  void GameData.RankingProxy.requestRanking(5, { self: rid });
  await world.step(0.2);
  const power = GameData.RankingProxy.getOwnGradeData(5)?.data[0];
  const player = GameData.PlayerProxy.getPlayer(rid)!;
  expect(player.battlevalue).toBe(power);
  void GameData.RankingProxy.requestRanking(6, { self: rid });
  await world.step(0.2);
  const fights = GameData.RankingProxy.getOwnGradeData(6)?.data[0] ?? 0;
  // A chapter spans 41 fights: 40 fights give chapter 1, 41 give chapter 2.
  expect(player.chapter).toBe(Math.floor(fights / 41) + 1);
});

it('shows buttons only in profiles of others', async () => {
  const shown = async (params: { playerID: number; showBtn?: boolean }) => {
    ports.open('UI_PlayerMessage', params);
    await world.step(1);
    const { ui } = screens.get('UI_PlayerMessage') as unknown as QVPlayerMessage;
    const names = [ui.btn_block, ui.btn_report, ui.btn_chat].filter((button) => button.isLive);
    return names.map(({ name }) => name);
  };
  const close = async () => {
    ports.close('UI_PlayerMessage');
    await world.step(1);
  };
  const block = vi.fn(() => true);
  // The action has to exist before the dialog opens, since refresh shows the block button only
  // then. Its true also makes the dialog close after the tap below.
  GameData.PlayerProxy.actions.block = block;
  expect(await shown({ playerID: GameData.UserProxy.userInfo.roleID })).toEqual([]);
  await close();
  expect(await shown({ playerID: rid, showBtn: true })).toEqual([]);
  await close();
  expect(await shown({ playerID: rid })).toEqual(['btn_block', 'btn_report', 'btn_chat']);
  await world.tap((screens.get('UI_PlayerMessage') as unknown as QVPlayerMessage).ui.btn_block);
  await world.step(1);
  expect(block).toHaveBeenCalledWith(expect.objectContaining({ rid }));
  expect(screens.isOpen('UI_PlayerMessage')).toBe(false);
});

it("doesn't open for an unknown player", async () => {
  ports.open('UI_PlayerMessage', { playerID: 7 });
  await world.step(1);
  expect(screens.isOpen('UI_PlayerMessage')).toBe(false);
});

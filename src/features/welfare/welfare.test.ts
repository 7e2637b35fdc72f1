/*
 * Tests the welfare features through their real screens and proxies against the simulated server
 * of `TestWorld`. Each test enters a new world, acts by taps or direct calls, and advances time
 * with `step` or `jump` so that replies, timers and midnight can take effect.
 * `world.server.faults` makes chosen requests fail, repeat or arrive late. Several tests compare
 * the server's state with the client's, since the two are counted separately.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { replyFromApp } from '../../../test/app';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { storage } from '../../core/storage';
import { screens } from '../../ui/screens';
import { shell } from '../startup/shell';
import type { BindAccountTask } from './BindAccountTask';
import type { QVInvite } from './QVInvite';
import type { QVSign } from './QVSign';
import type { QVUIsevenday } from './QVUIsevenday';
import type { QVWelfare } from './QVWelfare';

let world: TestWorld;
beforeEach(async () => {
  world = await TestWorld.enter({
    player: ({ world: court, person }) =>
      court.people.set(person.rid, Object.assign(person, { memberId: 1001 })),
  });
});
afterEach(() => {
  world.end();
  // `GameConfig` is shared by all tests, so a native setting would carry over into the next one.
  GameConfig.isNative = false;
});

/**
 * Returns the page now shown in the welfare screen. The type is the caller's claim and isn't
 * checked, so the screen must already be open on the matching page.
 */
const page = <T>() => (screens.get('UI_Welfare') as unknown as QVWelfare).ui.node_page.current as T;

it('signs in once a day, even if midnight passes while the book is open', async () => {
  // Replaces the animation and counts the gifts at the same time.
  const fly = vi.spyOn(ports, 'flyItems').mockImplementation(() => {});
  ports.open('UI_Welfare', { viewMode: 2 });
  await world.step(1);
  const { list_sign } = page<QVSign>().ui;
  // A function, so that each call reads the cells anew: a pair of taken and today for each of the
  // first three entries.
  const titles = () =>
    list_sign.cells.slice(0, 3).map(({ ui }) => [ui.img_taken.active, ui.img_today.active]);
  // With no sign-ins yet, today's entry is the first, so a tap on the second must not reach the
  // server's count.
  await world.tap(list_sign.cellAt(1)!);
  expect(world.player.state.signs.count).toBe(0);
  // After a refusal no gift may fly and `day` must stay 0, which leaves the entry open for the
  // next attempt.
  world.server.faults.refuse('C2S_DAILY_SIGN_REWARD', 4220);
  await world.tap(list_sign.cellAt(0)!);
  await world.step(0.5);
  expect([fly.mock.calls.length, GameData.SignProxy.day]).toEqual([0, 0]);
  // Even when the request is doubled, the gift may fly once and the sign-in may count once.
  // `hasSign` makes the proxy skip a second success.
  world.server.faults.twice('C2S_DAILY_SIGN_REWARD');
  await world.tap(list_sign.cellAt(0)!);
  await world.step(0.5);
  expect(fly).toHaveBeenCalledOnce();
  expect(titles()).toEqual([
    [true, false],
    [false, false],
    [false, false],
  ]);
  expect(GameData.ReminderProxy.getReminderCount('WelfareSignin')).toBe(0);
  const untilMidnight = world.server.world.next('00:00') - world.server.world.now;
  // The difference is in milliseconds and `jump` takes seconds. The extra second lands safely past
  // midnight.
  world.jump(untilMidnight / 1000 + 1);
  await world.step(2);
  // The book was never closed, so this shows that the open page moves on to the second entry by
  // itself.
  expect(titles()[1]).toEqual([false, true]);
  await world.tap(list_sign.cellAt(1)!);
  await world.step(0.5);
  expect([world.player.state.signs.count, GameData.SignProxy.day]).toEqual([2, 2]);
});

it("allows the new day's sign-in if midnight passes before the reply", async () => {
  const { world: court, faults } = world.server;
  // Stops one second before midnight, so that the request goes out on the old day and the delayed
  // reply comes on the new one.
  world.jump((court.next('00:00') - court.now) / 1000 - 1);
  await world.step(0.2);
  faults.late('C2S_DAILY_SIGN_REWARD', 3);
  void GameData.SignProxy.requestGift(1);
  await world.step(5);
  // The reply alone would stamp the sign-in with the new day and block it. `requestGift` notices
  // that midnight has changed and refetches, which restores the server's time: one sign-in, none
  // of it today.
  expect([GameData.SignProxy.day, GameData.SignProxy.hasSign()]).toEqual([1, false]);
});

it('opens on the first unclaimed gift of the seven days', async () => {
  vi.spyOn(ports, 'flyItems').mockImplementation(() => {});
  // The server's own count and the pushed status both have to say 2, or the claim and the
  // comparison at the end would start from different days.
  world.player.state.quests.ever.set('loginDays', 2);
  world.player.push('S2C_SEVEN_DAY_REWARD_STATUS', { code: 0, got_day: [], login_day: 2 });
  await world.step(0.1);
  ports.open('UI_SevenDay');
  await world.step(1);
  const { ui } = screens.get('UI_SevenDay') as unknown as QVUIsevenday;
  world.server.faults.twice('C2S_GET_SEVEN_DAY_REWARD');
  await world.tap(ui.btn_get);
  await world.step(0.5);
  // Day 1 stays selected after its claim, so the grey button replaces the active one. The caption
  // is off because it belongs to day 3, the day after `openDay`.
  expect([ui.btn_get.active, ui.btn_grey.active, ui.lab_tomorrow.active]).toEqual([false, true, false]);
  expect(GameData.SevenDayProxy.got_day).toEqual([1]);
  // Index 2 is day 3, one day ahead: not yet claimable, but announced by the caption.
  await world.tap(ui.list_day.cells[2]!);
  expect([ui.btn_get.active, ui.lab_tomorrow.active]).toEqual([false, true]);
  ports.close('UI_SevenDay');
  await world.step(0.5);
  ports.open('UI_SevenDay');
  await world.step(1);
  // `onLoad` runs again for the new screen and picks day 2, now the first unclaimed one.
  expect((screens.get('UI_SevenDay') as unknown as QVUIsevenday).ui.lab_which.text).toBe('No.2 day');

  // Three days in seconds. The client's `openDay` must keep up with the server's count.
  world.jump(3 * 24 * 3600);
  await world.step(1);
  expect(GameData.SevenDayProxy.openDay).toBe(world.player.state.quests.ever.get('loginDays'));
});

it('opens boxes for points, and claims a missed welcome reward again', async () => {
  const fly = vi.spyOn(ports, 'flyItems').mockImplementation(() => {});
  const toast = vi.spyOn(ports, 'toast');
  const { InviteProxy } = GameData;
  // Set on the server as well as pushed to the client, because the server has to agree when a box
  // is opened.
  world.player.state.invitations.points = 12;
  world.player.push('S2C_INVITE_DATA_CHANGE_NOTIFY', { invite_num: 3, invite_point: 12 });
  ports.open('UI_Welfare', { viewMode: 6 });
  await world.step(1);
  expect(GameData.ReminderProxy.getReminderCount('Invite')).toBe(2);
  await world.tap(page<QVInvite>().ui.node_track.find('box1')!);
  await world.step(0.5);
  // Opening one box gives one gift and lowers the reminder from 2 to 1.
  expect([fly.mock.calls.length, GameData.ReminderProxy.getReminderCount('Invite')]).toEqual([1, 1]);

  // The player's own code must be recognised in lower case too, and gets a different message from
  // the unknown code that follows.
  await InviteProxy.requestBind(InviteProxy.myCode.toLowerCase());
  expect(toast).toHaveBeenLastCalledWith('invite_23');
  void InviteProxy.requestBind('JC0000');
  await world.step(0.5);
  expect(toast).toHaveBeenLastCalledWith('invite_14');

  // Needs someone other than the player, as the player's own code is turned down above.
  const host = [...world.server.world.people.values()].find(
    ({ serverId, rid }) => serverId === 1 && rid !== world.player.rid,
  )!;
  // Lets the binding succeed but not its reward, which is the state that the reload has to repair.
  world.server.faults.refuse('C2S_INVITE_GET_REWARD', 1);
  // The code is `JC` and the `rid` in base 36: a `rid` of 1000 gives `JCrs`.
  void InviteProxy.requestBind(`JC${host.rid.toString(36)}`);
  await world.step(0.5);
  expect([InviteProxy.bindCode !== '', world.player.state.invitations.taken.size]).toEqual([true, 0]);
  await world.reload();
  await world.step(0.5);
  // 2 is `InviteRewardType.acceptance`, claimed after the reload without any action by the player.
  expect(world.player.state.invitations.taken).toEqual(new Set([2]));
  // The game is still loading.
  expect(screens.isOpen('UI_ActivityGetReward')).toBe(false);
  storage.ofRole.set('FirstLoginTime', clock.now());
  ports.open('UI_MAINSCENE');
  await world.step(2);
  ports.close('UI_Notice');
  await world.step(1);
  expect(screens.isOpen('UI_ActivityGetReward')).toBe(true);
});

it('shares through the app, and reports success to the server', async () => {
  Object.assign(GameConfig, { isNative: true });
  vi.stubGlobal('navigator', { userAgent: 'Android' });
  const sent: string[] = [];
  const { post } = shell;
  // `push` returns the new length, so the comparison is true and the replacement reports success
  // while it records the key.
  shell.post = (key) => sent.push(key) > 0;
  const answer = (data: object) => replyFromApp('ShareContent', data);
  const next = vi.fn();
  GameData.UserProxy.userInfo.name = 'Ann & Bo';
  // The second argument supplies an origin in case the link is relative. `searchParams` decodes
  // the name, so this fails if the `&` was left unencoded.
  expect(new URL(GameData.ShareProxy.linkFor(4), 'http://court').searchParams.get('name')).toBe('Ann & Bo');

  void GameData.ShareProxy.share(4, next);
  // Sent after `share` has begun, since the answer is for a request that is already waiting.
  answer({ result: true, version: '1.2' });
  // Longer than the timeout of 1 second, so an update offer that wasn't stopped would have
  // appeared by now.
  await world.step(1.2);
  expect([GameData.InviteProxy.shareTimes, next.mock.calls.length]).toEqual([1, 1]);
  const alert = vi.spyOn(ports, 'alert').mockResolvedValue(true);
  void GameData.ShareProxy.share(4, next);
  // Without a result and a version the share isn't reported, so `shareTimes` stays 1. `next` still
  // runs a second time, and the timer brings up the alert.
  answer({});
  await world.step(1.2);
  expect([GameData.InviteProxy.shareTimes, next.mock.calls.length, alert.mock.calls.length]).toEqual([
    1, 2, 1,
  ]);
  expect(sent).toContain('launchAppDetail');

  // A browser has no app to update.
  shell.post = post;
  GameConfig.isNative = false;
  void GameData.ShareProxy.share(4);
  await world.step(1.2);
  // Still the one call from the empty answer above; the browser share adds none.
  expect(alert).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});

it('shares in browsers on Windows through the SDK of the social network', () => {
  Object.assign(GameConfig, { banShare: false, socialAppId: '7' });
  vi.stubGlobal('navigator', { userAgent: 'Windows NT' });
  const before = vi.fn();
  // Just enough of a document for `loadSdk`: no script with its id exists yet, and the created
  // element is a plain object whose fields can be compared.
  const page = { getElementById: () => null, createElement: () => ({}), querySelector: () => ({ before }) };
  vi.stubGlobal('document', page);
  GameData.ShareProxy.start();
  expect(before).toHaveBeenCalledWith({ id: 'facebook-jssdk', src: GameConfig.socialSdkUrl });
  const sdk = { init: vi.fn(), ui: vi.fn() };
  vi.stubGlobal('FB', sdk);
  // Plays the part of the loaded SDK, which would make this call itself. `FB` has to be in place
  // first, because the callback uses it.
  globalThis.fbAsyncInit?.();
  void GameData.ShareProxy.share(4);
  expect(sdk.init).toHaveBeenCalledWith(expect.objectContaining({ appId: '7' }));
  expect(sdk.ui).toHaveBeenCalledWith({ method: 'feed', link: expect.stringContaining('/share?sharekey=') });
  // Assigned directly by `loadSdk`, so `unstubAllGlobals` wouldn't remove it.
  globalThis.fbAsyncInit = undefined;
  vi.unstubAllGlobals();
});

it("rewards a linked account once, after the server's confirmation", async () => {
  const { BindAccountTaskProxy, LoginProxy } = GameData;
  expect(await BindAccountTaskProxy.requestGet()).toBe(false);
  const loginType = vi.spyOn(LoginProxy, 'loginType', 'get').mockReturnValue(9);
  expect(BindAccountTaskProxy.isOffered).toBe(false);
  loginType.mockReturnValue(8);
  expect(BindAccountTaskProxy.isOffered).toBe(true);
  ports.open('UI_BindAccountTask');
  await world.step(1);
  const { ui } = screens.get('UI_BindAccountTask') as unknown as BindAccountTask;
  await world.tap(ui.btn_bind);
  await world.step(0.5);
  // Changes the login type as if an account had been linked in the settings window, without
  // creating that account on the server.
  loginType.mockReturnValue(7);
  ports.close('UI_SettingAccount');
  await world.step(0.5);
  await world.tap(ui.btn_get);
  await world.step(0.5);
  // The server can't confirm the link yet, so the reward must be neither marked as received nor
  // shown.
  expect([BindAccountTaskProxy.got, screens.isOpen('UI_ActivityGetReward')]).toEqual([false, false]);
  const account = { uid: 1, name: 'ann', type: 7, boundTo: 0, createdAt: 0, secret: undefined };
  // Now the server knows an account of the same type, and the same button succeeds.
  world.server.world.shared.accounts.set('7/ann', account);
  await world.tap(ui.btn_get);
  await world.step(1);
  expect([BindAccountTaskProxy.isOver, screens.isOpen('UI_ActivityGetReward')]).toEqual([true, true]);
  expect(screens.isOpen('UI_BindAccountTask')).toBe(false);
});

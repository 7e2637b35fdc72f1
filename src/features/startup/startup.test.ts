/*
 * Plays the startup from the first picture to the main scene in a simulated world, where the
 * server, the gate and the app can lose, refuse or delay their answers. Each test gets a new world
 * with minimal views and services, enough to see which screen opens and what is reported. Tests
 * replace members of shared objects such as shell and loader. The cleanup puts back `post`, `load`
 * and the spies, while tests that change loader.game or the gate's address restore them
 * themselves.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bundles } from '../../../server/data';
import { replyFromApp } from '../../../test/app';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { loader } from '../../core/loader';
import { ports } from '../../core/ports';
import { GameData, initialRequests, Service } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { time } from '../../engine/time';
import { gate } from '../../net/gate';
import { copyToClipBoard } from '../../ui/clipboard';
import type { Alert } from '../../ui/feedback/Alert';
import { floating } from '../../ui/frames';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { type AppPage, shell, useApp } from './shell';

class Login extends view('UI_LOGIN', floating('QVLogin', {})) {}
class Main extends view('UI_MAINSCENE', floating('Canvas', {})) {}
class LoginProxy extends Service {
  home = { serverID: 7 };
  admittedBy = 'Rain Hall';
  initServerArea = async () => {};
  exitGame = vi.fn();
}

class UserProxy extends Service {
  /**
   * The last test relies on these values: the emoji must disappear while the Korean letter stays,
   * and 1999 milliseconds must become 1 second.
   */
  userInfo = { roleID: 1001, name: '문 Wen😀', createTime: 1999, lv: 4, emoney: 30, vipLevel: 2 };
  strength = {};
}

let world: TestWorld;
/**
 * Kept from before the first test, since restoreAllMocks() undoes spies but not plain assignments.
 */
const { post } = shell;
const { load } = loader;

beforeEach(async () => {
  world = await TestWorld.enter({ also: [{ Login, Main, LoginProxy, UserProxy }] });
});
afterEach(() => {
  vi.restoreAllMocks();
  shell.post = post;
  Object.assign(loader, { load });
  world.end();
});

/** Steps until the condition holds. Returns the seconds. */
async function until(isSo: () => boolean, limit = 30): Promise<number> {
  let passed = 0;
  // Counts simulated time, one frame of 1/60 second per step, so a wait of 0.8 seconds takes about
  // 48 steps. The limit is simulated time as well.
  for (; !isSo(); passed += 1 / 60) {
    if (passed > limit) throw new Error(`timed out; visible texts: ${world.texts}`);
    await world.step();
  }
  return passed;
}

const recordRequests = () => {
  // The spy still passes requests on to the server. The returned function reads the calls anew
  // each time, without the heartbeats, which don't belong to the loading.
  const handle = vi.spyOn(world.server, 'handle');
  return () => handle.mock.calls.map(([, name]) => name).filter((name) => name !== 'C2S_HEARTBEAT');
};

it('sends one initial request per frame, and opens the main scene after all replies', async () => {
  const requests = recordRequests();
  ports.open('UI_MAINCITYLOADING');
  await until(() => requests().length === 1);
  // One request is out already, so 27 more frames bring the count to 28.
  await world.step(27 / 60);
  expect(requests()).toHaveLength(28);
  expect(await until(() => world.texts.includes('100%'))).toBeLessThan(0.6);
  // Compared as sets, because the screen sends the required requests first and so changes the
  // order.
  expect(new Set(requests())).toEqual(new Set(initialRequests().map(([name]) => name)));
  // This is finishDelay. The precision of 1 allows a difference of less than 0.05 seconds, which
  // is three frames.
  expect(await until(() => screens.get('UI_MAINSCENE') !== undefined)).toBeCloseTo(0.8, 1);
});

it('resumes missing requests after a reconnect, and sends none before', async () => {
  const requests = recordRequests();
  // One required and one optional request stay unanswered, so both kinds must be repeated after
  // the reconnect.
  world.server.faults.never('C2S_ROLE_ITEMS');
  world.server.faults.never('C2S_TITLE_INFO');
  ports.open('UI_MAINCITYLOADING');
  await until(() => world.texts.includes('50%'));
  const before = requests();
  world.server.drop();
  await world.step(1);
  // The queue still holds requests at 50%, so this fails if update() goes on sending while
  // disconnected.
  expect(requests()).toEqual(before);

  await until(() => screens.get('UI_MAINSCENE') !== undefined);
  const after = requests().slice(before.length);
  expect(after).toEqual(expect.arrayContaining(['C2S_ROLE_ITEMS', 'C2S_TITLE_INFO']));
  // Products aren't part of the initial requests, but are refetched after a reconnect.
  const all = [...initialRequests().map(([name]) => name), 'C2S_PRODUCT'];
  // Sets ignore repeats: what counts is that each request was sent at least once, before or after
  // the drop.
  expect(new Set([...before, ...after])).toEqual(new Set(all));
});

it("continues after a tap if the app hasn't reported the player's return", async () => {
  ports.open('UI_MAINCITYLOADING');
  await until(() => world.texts.includes('40%'));
  // The matching event for the player's return is left out on purpose, so the connection stays
  // down during the next 20 seconds.
  hub.send('EnterBackground');
  world.server.drop();
  await world.step(20);
  expect(screens.isOpen('UI_MAINSCENE')).toBe(false);
  // The tap runs the screen's onTouch handler, which calls link.resume().
  await world.tap(screens.get('UI_MAINCITYLOADING')!);
  await until(() => screens.get('UI_MAINSCENE') !== undefined);
});

it('never opens the main scene after the player has returned to the login', async () => {
  ports.open('UI_MAINCITYLOADING');
  // At 100% the timer for the main scene is already running, so the failure below has to cancel
  // it.
  await until(() => world.texts.includes('100%'));
  hub.send('GameLoginFailed');
  // Longer than the 0.8 seconds of the timer, which would have fired by now.
  await world.step(1);
  expect(screens.isOpen('UI_MAINSCENE')).toBe(false);
});

it.each([
  { lost: 'C2S_HEROS_REQ', isNeeded: true },
  { lost: 'C2S_MAIL', isNeeded: false },
] as const)(
  'repeats a refused request only if the main scene needs it: $lost',
  async ({ lost, isNeeded }) => {
    // The server refuses without a named request.
    const requests = recordRequests();
    vi.spyOn(world.server, 'defaultMessage').mockReturnValue({});
    world.server.faults.refuse(lost, 1);
    ports.open('UI_MAINCITYLOADING');
    await until(() => screens.get('UI_MAINSCENE') !== undefined);
    // A refused request doesn't reach handle(), so only repeats are counted. finish() finds
    // C2S_HEROS_REQ missing and asks once more, but opens the main scene without C2S_MAIL.
    expect(requests().filter((name) => name === lost)).toHaveLength(isNeeded ? 1 : 0);
  },
);

/**
 * Returns a copy, so that changes made while loading can't leak into the bundles that other tests
 * use.
 */
const bring = async (name: string) => structuredClone(bundles[name as keyof typeof bundles]());

/**
 * Starts at the first picture with a gate that answers an empty object. It returns the gate's spy,
 * and since the tables are awaited before the gate is called, a test can still change the answers
 * afterwards.
 */
const launch = (load = bring) => {
  Object.assign(loader, { load });
  const call = vi.spyOn(gate, 'call').mockResolvedValue({});
  ports.open('UI_LOADING');
  return call;
};

it('runs from the first picture to the login, and reports the progress to the app', async () => {
  const events: string[] = [];
  shell.post = (key, data) => {
    if (key === 'SendTrackerEvent' && 'event_id' in data) events.push(String(data.event_id));
    // False means that no app took the message, so nothing waits for a reply.
    return false;
  };
  launch();
  await until(() => screens.get('UI_LOGIN') !== undefined);
  // It is prepared while the full bar still shows.
  expect(await until(() => screens.get('UI_LOGIN')?.isOpened === true)).toBeCloseTo(0.8, 1);
  await world.step();
  // The event 3002 comes once for each of the eight steps of stepsFor(), including the quiet ones
  // that don't move the bar.
  expect(events).toEqual(['3001', '3008', ...Array(8).fill('3002'), '3003']);
});

it("offers a retry when the gate or a part of the game can't be loaded", async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only the first call fails; later ones fall through to bring().
  const load = vi.fn(bring).mockRejectedValueOnce(new Error('no connection'));
  const call = launch(load);
  // The gate's first answer is undefined, which counts as unreachable. The call after it gets the
  // empty object from launch().
  call.mockResolvedValueOnce(undefined);
  for (const failure of ['load', 'gate']) {
    await until(() => world.texts.includes('The server cannot be reached.'));
    await world.step(0.5);
    // The name of the round is part of the comparison only to show up in a failure message. In the
    // first round the tables fail, so the gate hasn't been called yet.
    expect([failure, call.mock.calls.length]).toEqual([failure, failure === 'load' ? 0 : 1]);
    const alert = screens.get('UI_Alert') as Alert;
    await world.tap(alert.ui.btn_confirm);
    // Lets the alert close, so that the next round can't mistake its text for a new one.
    await world.step(0.5);
  }
  await until(() => screens.get('UI_LOGIN') !== undefined);
  // One failed call and one that succeeded; the failure of the tables came before any call.
  expect(call).toHaveBeenCalledTimes(2);
});

it('retries loading the game in the background of the login', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  class Late extends view('UI_RULE', floating('Late', {})) {}
  // Fails once, then delivers a feature with a view that wasn't registered before.
  const game = vi
    .fn(async () => ({ features: [{ Late }], startNet: () => {} }))
    .mockRejectedValueOnce(new Error('no connection'));
  const { game: before } = loader;
  Object.assign(loader, { game, load: async () => ({}) });
  // The same promise has to survive the failure and resolve after the retry.
  const isHere = GameData.AppProxy.awaitGame();
  await until(() => world.texts.includes('The server cannot be reached.'));
  await world.step(0.5);
  await world.tap((screens.get('UI_Alert') as Alert).ui.btn_confirm);
  await isHere;
  loader.game = before;
  expect(game).toHaveBeenCalledTimes(2);
  ports.open('UI_RULE', { id: 0 });
  // An instance of Late proves that the features of the second attempt were registered.
  await until(() => screens.get('UI_RULE') instanceof Late);
});

it('offers a retry while the game is loading slowly, and continues when it has loaded', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Replaced by the resolver of the pending load, so the test decides when the game arrives.
  let arrive = (_: Awaited<ReturnType<NonNullable<typeof loader.game>>>) => {};
  const { game: before } = loader;
  Object.assign(loader, {
    game: () => new Promise((resolve) => (arrive = resolve)),
    load: async () => ({}),
  });
  let isIn = false;
  // The flag shows the state without awaiting the promise, which would block the test while the
  // load is pending.
  const entered = GameData.AppProxy.awaitGame().then(() => (isIn = true));
  // The alert must appear between 59 and 61 seconds, so a slow load gets about a minute before the
  // player is asked.
  await world.step(59);
  expect(world.texts).not.toContain('The server cannot be reached.');
  await world.step(2);
  expect(world.texts).toContain('The server cannot be reached.');
  arrive({ features: [], startNet: () => {} });
  expect(isIn).toBe(false);
  await world.tap((screens.get('UI_Alert') as Alert).ui.btn_confirm);
  await until(() => isIn);
  await entered;
  loader.game = before;
});

it.each([
  ['https://play.example/new', 8, true],
  ['market://details?id=new', 8, true],
  ['https://play.example/new', 9, false],
  ['javascript:alert(1)', 8, false],
  ['file:///etc/passwd', 8, false],
])('offers a package at %s to version %d: %s', async (NewPackageName, vc, isOffered) => {
  const opened: unknown[] = [];
  shell.post = (key, data) => {
    if (key === 'openurl') opened.push(data);
    // The app reports its own version. A package is offered only if this is below the gate's
    // VersionCode: 8 is below 9, but 9 isn't.
    if (key === 'GetDeviceInfo') replyFromApp(key, { id: '', vc });
    return key === 'GetDeviceInfo';
  };
  const alert = vi.spyOn(ports, 'alert').mockResolvedValueOnce(true);
  // The first alert is confirmed and later ones never settle, so the startup halts at the second
  // one instead of going round again.
  alert.mockReturnValue(new Promise(() => {}));
  launch().mockResolvedValue({ VersionCode: 9, NewPackageName });
  // Waits for either outcome, so that a wrong one fails in the checks below and not by a timeout.
  await until(() => opened.length > 0 || screens.isOpen('UI_LOGIN'));
  expect(opened).toEqual(isOffered ? [{ url: NewPackageName }] : []);
  expect(alert).toHaveBeenCalledTimes(isOffered ? 2 : 0);
});

it("uses the app's gate although the app is busy at the first start, and later replies too late", async () => {
  const { gateHttpAddr } = GameConfig;
  vi.spyOn(gate, 'call').mockResolvedValue({});
  const data = { gateHttpAddr: 'http://localhost:81' };
  // In the first round the app replies after 8 seconds and the check comes at 9. In the second the
  // check comes at 4, long before the reply at 60, so the address must be remembered from the
  // first round.
  for (const delay of [8, 60]) {
    GameConfig.gateHttpAddr = '';
    shell.post = (key) => {
      time.after(delay, () => replyFromApp(key, data));
      return true;
    };
    GameData.AppProxy.askGate();
    void GameData.AppProxy.requestAppGameInfo();
    await world.step(delay === 8 ? 9 : 4);
    expect([delay, GameConfig.gateHttpAddr]).toEqual([delay, data.gateHttpAddr]);
  }
  GameConfig.gateHttpAddr = gateHttpAddr;
});

it("asks the app for its gate again if the gate can't be reached", async () => {
  const { gateHttpAddr } = GameConfig;
  const call = launch();
  // The gate answers only at the address that the app gives after the first failure, so the login
  // can't open unless the retry asks the app again.
  call.mockImplementation(async () => (GameConfig.gateHttpAddr === 'http://localhost:82' ? {} : undefined));
  // The app takes each message but doesn't reply, so the first attempt has no address from it.
  shell.post = () => true;
  await until(() => world.texts.includes('The server cannot be reached.'));
  shell.post = (key) => {
    if (key === 'getEntryParams') replyFromApp(key, { gateHttpAddr: 'http://localhost:82' });
    return true;
  };
  await world.step(0.5);
  await world.tap((screens.get('UI_Alert') as Alert).ui.btn_confirm);
  await until(() => screens.get('UI_LOGIN') !== undefined);
  GameConfig.gateHttpAddr = gateHttpAddr;
});

it("doesn't offer a package to a busy app that has it already", async () => {
  shell.post = (key) => {
    // The reply takes 8 seconds and names the same version as the gate. If the startup decided
    // without it, it would offer a package that is already installed.
    if (key === 'GetDeviceInfo') time.after(8, () => replyFromApp(key, { id: 'device', vc: 9 }));
    return key === 'GetDeviceInfo';
  };
  launch().mockResolvedValue({ VersionCode: 9, NewPackageName: 'https://play.example/new' });
  await until(() => screens.isOpen('UI_LOGIN') || screens.isOpen('UI_Alert'));
  expect(screens.isOpen('UI_Alert')).toBe(false);
});

it("asks the reviewers' gate again while an app store reviews this version", async () => {
  const { isCheck, areaGates, reviewGates, gateHttpAddr } = GameConfig;
  Object.assign(GameConfig, { isCheck: true, reviewGates: { Asia: 'https://review' } });
  Object.assign(GameData.LoginProxy, { serverArea: 'Asia' });
  // The list contains this client's version as its second entry, so the check has to look at all
  // entries.
  const call = launch().mockResolvedValue({ ReviewVersions: `9,${GameData.AppProxy.localVersion}` });
  await until(() => screens.get('UI_LOGIN') !== undefined);
  // The first call finds the version in the list, and the second goes to the review gate of the
  // player's area.
  expect([call.mock.calls.length, GameConfig.gateHttpAddr]).toEqual([2, 'https://review']);
  Object.assign(GameConfig, { isCheck, areaGates, reviewGates, gateHttpAddr });
});

it('shows the progress of a download', async () => {
  // The tables never arrive, so load() stays at its first wait and can't overwrite what the event
  // shows.
  launch(() => new Promise(() => {}));
  await world.step(0.5);
  // With 1,048,576 bytes to a megabyte, this is 3.0 of 10.0MB, or 30.0%. The speed of 2560 bytes
  // per millisecond is 2.5MB/s.
  hub.send('HotUpdateProgress', 3_145_728, 10_485_760, 1, 4, '', 2560);
  expect(world.texts).toEqual(['Downloaded: 3.0MB/10.0MB', '2.5MB/s  30.0%', 'client 1']);
});

it('encodes requests to the app, and accepts only valid replies', async () => {
  const sent: string[] = [];
  // Only Android's object is present, so useApp() has to send through recvFromJS().
  const page = { JSBridge: { recvFromJS: (text: string) => sent.push(text) } };
  const { NativeBridgeProxy } = GameData;
  useApp((text) => NativeBridgeProxy.receive(text), page);
  const receiveMessage = (message: unknown) =>
    (page as AppPage).recvFromNative?.(encodeURIComponent(JSON.stringify(message)));

  const first = vi.fn();
  void NativeBridgeProxy.send('LoginWithQRN', {}).then(first);
  // The same request again while the first is pending: the reply goes to the newer call, and the
  // older promise stays unresolved.
  const second = NativeBridgeProxy.send('LoginWithQRN', {});
  const area = NativeBridgeProxy.send('ip2location', {});
  expect(sent[0]).toBe(
    '%7B%22key%22%3A%22LoginWithQRN%22%2C%22type%22%3A%22normal%22%2C%22data%22%3A%7B%7D%7D',
  );
  // A lone percent sign can't be decoded, and "null" is valid JSON but no message. Neither may
  // throw.
  NativeBridgeProxy.receive('%');
  NativeBridgeProxy.receive('null');
  receiveMessage({ key: 'LoginWithQRN', type: 'callback', data: { code: 0, account: 'wen', token: 't' } });
  // The area should be a string. With a number, readAs() rejects the reply and the caller gets
  // undefined.
  receiveMessage({ key: 'ip2location', type: 'callback', data: { area: 7 } });
  expect(await Promise.all([second, area])).toEqual([{ code: 0, account: 'wen', token: 't' }, undefined]);
  expect(first).not.toHaveBeenCalled();

  const sendEvent = vi.spyOn(hub, 'send');
  // None of these three may become an event: a token of the wrong type, a name that plain objects
  // inherit, and a reply that belongs to the game server.
  receiveMessage({ key: 'SwitchAccount', type: 'normal', data: { code: 0, account: 'li', token: 7 } });
  receiveMessage({ key: 'constructor', type: 'normal' });
  receiveMessage({ key: 'S2C_ROLE_INFO', type: 'normal', data: { rid: 1 } });
  expect(sendEvent).not.toHaveBeenCalled();
  receiveMessage({ key: 'EnterBackground', type: 'normal' });
  receiveMessage({ key: 'SwitchAccount', type: 'normal', data: { code: 0, account: 'li', token: 't' } });
  // Null counts as missing and the token is absent, so both are filled with empty strings, while
  // the code is passed on.
  receiveMessage({ key: 'SwitchAccount', type: 'normal', data: { code: 7, account: null } });
  expect(sendEvent.mock.calls).toEqual([
    ['EnterBackground'],
    ['SwitchAccount', { code: 0, account: 'li', token: 't' }],
    ['SwitchAccount', { code: 7, account: '', token: '' }],
  ]);

  GameConfig.isNative = true;
  copyToClipBoard('10012');
  expect(decodeURIComponent(sent.at(-1)!)).toBe(
    '{"key":"copyToClipboard","type":"normal","data":{"content":"10012"}}',
  );
});

it('starts even if the app never replies', async () => {
  shell.post = () => true;
  launch();
  // The app took the messages, so the startup first waits for replies, for more than 3 seconds in
  // all, and then goes on without them.
  expect(await until(() => screens.get('UI_LOGIN') !== undefined)).toBeGreaterThan(3);
});

it("falls back to system fonts when the web fonts don't load", async () => {
  // The promise never settles, so the step that loads the fonts must give up waiting by itself, or
  // the login would never open.
  vi.spyOn(document.fonts, 'load').mockReturnValue(new Promise(() => {}));
  launch();
  await until(() => screens.get('UI_LOGIN') !== undefined);
});

it('resolves all requests at once without an app', async () => {
  // Here shell.post is the browser's fallback, which returns false, so no reply is awaited.
  expect(await GameData.NativeBridgeProxy.send('GetDeviceInfo', {})).toBeUndefined();
});

it("reports the role without characters that receivers can't handle", () => {
  const post = vi.spyOn(shell, 'post');
  // The type 5 is DataType.Exit. The other values come from the LoginProxy and UserProxy above,
  // with emoney reported as money.
  GameData.StatisticProxy.submitExtraData(5);
  expect(post).toHaveBeenCalledWith('submitExtraData', {
    data_type: 5,
    server_id: 7,
    server_name: 'Rain Hall',
    role_id: 1001,
    role_name: '문 Wen',
    create_role_time: 1,
    role_lv: 4,
    lv_up_time: Math.floor(clock.now() / 1000),
    money: 30,
    vip: 2,
  });
});

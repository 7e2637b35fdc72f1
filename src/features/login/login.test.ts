/*
 * Drives the login through its real screens against a simulated gate, server and app, and checks
 * what the player sees, which account and server are used, and whether he is online. A test
 * usually opens a page, taps through the login, changes the gate's replies or the app's answers,
 * breaks something and lets the clock run before it looks at the result. Time moves through
 * `world.step`, so many calls are started without awaiting them and awaited only after a step.
 * Storage, settings and the shell are shared between tests and are reset after each one, while the
 * storage survives a new page within a test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { replyFromApp } from '../../../test/app';
import { TestWorld } from '../../../test/world';
import { clock } from '../../core/clock';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { secrets } from '../../core/secrets';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { MemoryStore, storage } from '../../core/storage';
import type { EditBox } from '../../engine/editBox';
import type { Node } from '../../engine/node';
import { time } from '../../engine/time';
import type { DebugText } from '../../parts/DebugText';
import { screens } from '../../ui/screens';
import { shell } from '../startup/shell';
import type { QVLogin } from './QVLogin';
import { listedServers, usualServer, withRecent } from './rules';

let world: TestWorld;
const deviceKey = crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);

/** Reloads the page. The device's storage is kept. */
async function openPage(): Promise<void> {
  world = await TestWorld.arrive();
  await secrets.open(() => deviceKey);
  void screens.open('UI_LOGIN');
  await world.step(0.5);
}

/**
 * A shallow copy is enough, since the tests replace whole settings such as `areaGates` and don't
 * change their contents.
 */
const config = { ...GameConfig };
const regions = { America: 'http://america', Asia: 'http://asia' };
afterEach(() => {
  world.end();
  // Without a new store, the next test would start with the accounts of this one.
  storage.store = new MemoryStore();
  Object.assign(GameConfig, config);
  vi.unstubAllGlobals();
});

type Screen = 'UI_LOGIN' | 'UI_LOGINDIALOG' | 'UI_REGISTDIALOG' | 'UI_CREATEROLE' | 'UI_Alert';
/**
 * Fails if the screen isn't open, so a tap also checks that the expected screen has appeared.
 */
const button = (screen: Screen, name: string): Node =>
  (screens.get(screen)!.ui as Record<string, Node>)[name]!;

/**
 * The wait is in seconds and runs after the tap. Entering a server needs more than the default,
 * hence the 1.5 in many tests.
 */
async function tap(screen: Screen, name: string, wait = 0.6): Promise<void> {
  await world.tap(button(screen, name));
  await world.step(wait);
}

async function type(
  screen: 'UI_LOGINDIALOG' | 'UI_REGISTDIALOG',
  account: string,
  password: string,
): Promise<void> {
  (button(screen, 'input_account') as EditBox).type(account);
  (button(screen, 'input_password') as EditBox).type(password);
  await world.step();
}

/** Enters as a new guest, who has no role yet. */
async function enterAsGuest(): Promise<void> {
  // The first tap logs the guest in, the second one enters the server, which then asks for a role.
  await openPage();
  await tap('UI_LOGIN', 'btn_quicklogin');
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
}

async function playAsGuest(wait?: number): Promise<void> {
  await enterAsGuest();
  await tap('UI_CREATEROLE', 'btn_ok', wait);
}

type Reply = Awaited<ReturnType<TestWorld['gate']['answer']>>;

/** Changes the gate's replies to calls whose path ends with `call`. */
function changeReplies(
  call: string,
  change: (reply: Reply, query: Readonly<Record<string, string>>) => Partial<Reply> | Promise<Partial<Reply>>,
): void {
  const { gate } = world;
  const { answer } = gate;
  // The original answer runs first, so the gate's own state changes even if the client is told
  // something else. Repeated calls wrap each other, so changes for several paths can be combined.
  gate.answer = async (path, query, ...more) => {
    const reply = await answer.call(gate, path, query, ...more);
    // Fields that `change` leaves out keep their values, so an empty object leaves the reply as it
    // was. An empty `call` matches every path.
    return path.endsWith(call) ? { ...reply, ...(await change(reply, query)) } : reply;
  };
}

const failure = { code: 1, message: 'ErrSystem' };

it('registers, shows an error after a wrong password, and enters as a new role', async () => {
  await openPage();
  await tap('UI_LOGIN', 'btn_entergame');
  await tap('UI_LOGINDIALOG', 'registBtn');
  await type('UI_REGISTDIALOG', 'wen', 'jade');
  await tap('UI_REGISTDIALOG', 'registBtn');
  expect(GameData.LoginProxy.serverInfo?.ServName).toBe('Rain Hall');

  GameData.LoginProxy.back2Login();
  expect(await GameData.LoginProxy.logInWithPassword('wen', 'glass')).toBe(false);
  await world.step(0.5);
  expect(world.texts).toContain('Account validation failed ');
  await tap('UI_Alert', 'btn_confirm');

  // The refused password must not have harmed the account that was registered before: a single tap
  // still enters with it.
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
  expect(GameData.LoginProxy.isNewRole).toBe(true);
});

it('registers although the reply to the first request is lost, but not with the name of another player', async () => {
  await openPage();
  const { fetch } = globalThis;
  let isLost = false;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address) => {
    // The gate handles the request before the reply is thrown away, so the name is already taken
    // when the client asks again.
    const reply = await fetch(address);
    if (isLost) return reply;
    isLost = true;
    throw new Error('connection lost');
  });
  const registration = GameData.LoginProxy.register('wen', 'jade');
  // The registration can't be awaited before this step, because its second attempt needs the clock
  // to move.
  await world.step(5);
  expect([await registration, GameData.LoginProxy.account?.name]).toEqual([true, 'wen']);
  // Repeating the name with the same password counts as the same player. With another password it
  // must be refused.
  expect(await GameData.LoginProxy.register('wen', 'glass')).toBe(false);
  await world.step(0.5);
  expect(world.texts).toContain('Account is existing. ');
});

it('enters with one tap if a returning player starts before the account is logged in', async () => {
  await openPage();
  await GameData.LoginProxy.register('wen', 'jade');
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  // Eight seconds are enough to create the role and to reach the main scene, so the account
  // returns with a role.
  await tap('UI_CREATEROLE', 'btn_ok', 8);
  await world.reload();
  // Without news from the gate, nothing logs the player in automatically.
  changeReplies('notice_list', () => failure);
  void screens.open('UI_LOGIN');
  await world.step(0.5);
  await tap('UI_Alert', 'btn_confirm');
  // This one tap has to log in, enter the server and load the main scene, which is why the wait is
  // long.
  await tap('UI_LOGIN', 'btn_entergame', 10);
  expect(ports.isOpen('UI_MAINSCENE')).toBe(true);
});

it('recognizes a returning guest with one tap', async () => {
  await openPage();
  await tap('UI_LOGIN', 'btn_quicklogin');
  const { account } = GameData.LoginProxy;
  expect(account?.name).toMatch(/^[0-9a-f]{32}$/);
  // The name alone identifies a guest, so the store may contain it only in encrypted form.
  expect(JSON.stringify(storage.store)).not.toContain(account?.name);
  GameData.LoginProxy.back2Login();
  // The start button must reuse the guest here. Nothing taps the guest button a second time.
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
});

it('logs a returning guest in with either button, and shows the account', async () => {
  await openPage();
  const hands = () => {
    const { node_guestHand, node_hand } = (screens.get('UI_LOGIN') as QVLogin).ui;
    return [node_guestHand.active, node_hand.active];
  };
  // A hint shows new players how to begin.
  expect([world.texts.includes('Jade Court'), ...hands()]).toEqual([true, true, false]);
  await tap('UI_LOGIN', 'btn_quicklogin');
  expect(hands()).toEqual([false, true]);
  const guest = GameData.LoginProxy.account;
  // Secrets are written in order, so the guest's has been written after this one.
  await secrets.set('PlatformToken', '');
  // Ending the world and opening a page again keeps the storage, so the guest must be found there.
  world.end();
  await openPage();
  await tap('UI_LOGIN', 'btn_entergame');
  expect(GameData.LoginProxy.account).toEqual(guest);
  expect(world.texts).toContain('Account: Guest');
  // The guest is logged in by now, so the same button that created the account enters the server
  // this time.
  await tap('UI_LOGIN', 'btn_quicklogin', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
});

it('keeps the guest of a busy device that decrypts its name only after a new guest has entered', async () => {
  await openPage();
  await tap('UI_LOGIN', 'btn_quicklogin');
  const name = GameData.LoginProxy.account?.name;
  await secrets.set('PlatformToken', '');
  await world.reload();
  // Receives the resolver of the key's promise below, which lets the test decide when the device
  // delivers its key.
  let respond = (_: CryptoKey) => {};
  // Only setTimeout is faked, so that the wait for the key passes without taking five real
  // seconds. Real timers must be back before the page opens.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const opening = secrets.open(() => new Promise((resolve) => (respond = resolve)));
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  await opening;
  void screens.open('UI_LOGIN');
  await world.step(0.5);
  // The stored name can't be read yet, so this tap creates another guest, who then enters the
  // game.
  await tap('UI_LOGIN', 'btn_quicklogin');
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  await tap('UI_CREATEROLE', 'btn_ok');
  respond(await deviceKey);
  await vi.waitFor(() => expect(secrets.get('QuickLoginAccount')).toBe(name), 60_000);
  world.server.drop();
  await world.step(5);
  // The second guest stays online after the reconnect, but the first one's name must remain stored
  // for the next start.
  expect([world.server.world.online.length, secrets.get('QuickLoginAccount')]).toEqual([1, name]);
});

it('lets a guest enter although the storage is full', async () => {
  const fail = () => {
    throw new Error('full');
  };
  // Replaced before the page opens, so every write of this test fails. Reading still works.
  Object.assign(storage.store, { setItem: fail, removeItem: fail });
  await openPage();
  await GameData.LoginProxy.initServerArea();
  await tap('UI_LOGIN', 'btn_quicklogin');
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
});

it('shows news from the gate to returning players', async () => {
  await openPage();
  const list = [{ Title: 'Market day', Content: 'Bring a basket.', Icon: '' }];
  changeReplies('notice_list', () => ({ data: { list } }));
  // The login must be opened again, because the first page has already asked for its news.
  screens.close('UI_LOGIN');
  void screens.open('UI_LOGIN');
  await world.step(0.5);
  expect(world.texts).toEqual(expect.arrayContaining(['Market day', 'Bring a basket.']));
});

it('reconnects to the server that was entered, even after looking at others', async () => {
  await openPage();
  GameConfig.areaGates = regions;
  await GameData.LoginProxy.logInAsGuest();
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  await tap('UI_CREATEROLE', 'btn_ok');
  const { serverID } = GameData.LoginProxy;
  expect(await GameData.LoginProxy.changeArea('Asia')).toBe(true);
  GameData.LoginProxy.chooseServer(2);
  void screens.open('UI_SettingAccount');
  await world.step(0.5);
  expect(world.texts).toContain('Rain Hall');
  // Watched only from here on, since changing the area above legitimately calls the gate in Asia.
  const called = vi.spyOn(globalThis, 'fetch');
  world.server.drop();
  await world.step(5);
  // The reconnect must use neither the area nor the server that the player has merely looked at.
  expect(called.mock.calls.map(([address]) => String(address)).join()).not.toMatch(/asia|serv_id=2/);
  expect([GameData.LoginProxy.serverID, world.server.world.online.length]).toEqual([serverID, 1]);
});

it("corrects the clock after the device's date has changed, but not while a role is created", async () => {
  await enterAsGuest();
  const { world: court } = world.server;
  const day = 86_400;
  // Rounded to whole days, so small delays between the two clocks don't matter.
  const daysAhead = () => Math.round((clock.now() - court.now) / 1000 / day);
  time.setWall(time.wall + day * 1000);
  court.moveClock(-day);
  await world.step(10);
  // The wrong date is still in place after ten seconds, and the screen for the role hasn't been
  // disturbed.
  expect([ports.isOpen('UI_CREATEROLE'), daysAhead()]).toEqual([true, 1]);
  await tap('UI_CREATEROLE', 'btn_ok', 15);
  // Math.round can return -0, which toEqual distinguishes from 0. Math.abs removes the sign.
  expect([ports.isOpen('UI_MAINSCENE'), Math.abs(daysAhead())]).toEqual([true, 0]);
});

it('buys for the server that is played, even after looking at others', async () => {
  vi.stubGlobal('navigator', { userAgent: 'Android' });
  await openPage();
  Object.assign(GameConfig, { isNative: true, areaGates: regions });
  await GameData.LoginProxy.logInAsGuest();
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  await tap('UI_CREATEROLE', 'btn_ok', 4);
  expect(await GameData.LoginProxy.changeArea('Asia')).toBe(true);
  GameData.LoginProxy.chooseServer(2);
  const called = vi.spyOn(globalThis, 'fetch');
  const post = vi.spyOn(shell, 'post');
  const signed = { original_json: '{}', signature: 's', purchase_token: 't' };
  hub.send('ReCheckPurchase', [{ product_id: 'court.10001', order_id: 'o', ...signed }]);
  void GameData.RechargeProxy.requestRecharge(10001);
  await world.step(0.5);
  // The first request after the spy is the order. It must name server 1, which is played, and not
  // server 2, which was chosen afterwards.
  expect(String(called.mock.calls[0]?.[0])).toMatch(/^\/api\/get_new_order.*serv_id=1&/);
  expect(post).toHaveBeenCalledWith('BillingInAndroid', expect.objectContaining({ server_id: 1 }));
});

it('explains a connection lost while a role is created, and keeps the name', async () => {
  await enterAsGuest();
  // A function, because entering again opens a new screen with a new box. A stored node would
  // belong to the closed one.
  const box = () => button('UI_CREATEROLE', 'input_name') as EditBox;
  box().type('Lan of Xu');
  world.server.drop();
  await world.step(0.5);
  expect(world.texts).toContain('The line was cut. Enter again: your name has been kept.');
  await tap('UI_Alert', 'btn_confirm');
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  await world.step(0.5);
  expect(box().text).toBe('Lan of Xu');
});

// The delays place the loss before, during and after the server's handling of the new role. Each
// moment leaves the client with different knowledge.
it.each([0, 0.02, 0.05, 0.1, 0.3, 0.6])(
  'lets a new player enter although the connection is lost %d s after creating the role',
  async (seconds) => {
    await enterAsGuest();
    // The helper `tap` would add its own wait of 0.6 seconds and spoil the short delays.
    await world.tap(button('UI_CREATEROLE', 'btn_ok'));
    await world.step(seconds);
    world.server.drop();
    await world.step(1);
    // Depending on the delay, the client either reconnects on its own or explains the loss and
    // needs another tap. Both must end in the main scene.
    if (ports.isOpen('UI_Alert')) {
      await tap('UI_Alert', 'btn_confirm');
      await tap('UI_LOGIN', 'btn_entergame', 1.5);
    }
    await world.step(8);
    expect(ports.isOpen('UI_MAINSCENE')).toBe(true);
  },
);

it("restores the previous area when the new one can't be reached", async () => {
  await openPage();
  await GameData.LoginProxy.logInAsGuest();
  const { serverID, serverArea } = GameData.LoginProxy;
  world.isGateOpen = false;
  const change = GameData.LoginProxy.changeArea('Asia');
  // Long enough for the client to give up on the closed gate. Until then, the change is still
  // pending.
  await world.step(16);
  expect(await change).toBe(false);
  // The failed change must leave the old server selected and usable, not just its name on display.
  expect(GameData.LoginProxy).toMatchObject({ serverID, serverArea, isKnown: true });
});

it('keeps the guest of each gate when the area changes', async () => {
  await openPage();
  GameConfig.areaGates = regions;
  const { LoginProxy } = GameData;
  await LoginProxy.initServerArea();
  await LoginProxy.logInAsGuest();
  const guest = LoginProxy.account;
  // Secrets belong to the gate that is current when they are written. Switching the address by
  // hand stores a guest for Asia without logging in there.
  GameConfig.gateHttpAddr = 'http://asia';
  await secrets.set('QuickLoginAccount', 'another');
  await LoginProxy.changeArea('Asia');
  expect(LoginProxy.account?.name).toBe('another');
  await LoginProxy.changeArea('America');
  expect([LoginProxy.account, secrets.get('QuickLoginAccount')]).toEqual([guest, guest?.name]);
});

it.each([
  ['UI_MAINSCENE', 8],
  ['UI_MAINCITYLOADING', 0.4],
] as const)('returns from %s to the login if the server has lost the role', async (screen, wait) => {
  await playAsGuest(wait);
  expect(screens.opened).toContain(screen);
  // A member id of 0 stands for a player without a role, as if the server had forgotten it while
  // the client still believes in it.
  world.server.world.online[0]!.person.memberId = 0;
  world.server.drop();
  await world.step(5);
  expect(world.texts).toContain("Role isn't existing.");
  await tap('UI_Alert', 'btn_confirm', 1);
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
});

it.each([
  ['permanent', -1, 'Your account is banned for ever.'],
  ['temporary', Date.UTC(2026, 4, 13), 'Your account is banned until 13, 05, 2026, 08:00:00.'],
])('shows a %s ban on every attempt', async (_, BanExpire, words) => {
  await openPage();
  changeReplies('account_login', ({ data }) => ({ data: { ...Object(data), BanExpire } }));
  await tap('UI_LOGIN', 'btn_quicklogin');
  expect(world.texts).toContain(words);
  await tap('UI_Alert', 'btn_confirm');
  // The start button must not get around a ban that the guest button has already reported.
  await tap('UI_LOGIN', 'btn_entergame');
  expect(world.texts).toContain(words);
});

it('returns to the login when another device enters with the same role', async () => {
  await openPage();
  await GameData.LoginProxy.logInAsGuest();
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  // The server reports this code to every connected client, here while the guest is still choosing
  // a role.
  world.server.world.pushAll('S2C_ERROR', { code: 204 });
  await world.step(0.5);
  await tap('UI_Alert', 'btn_confirm');
  // The screen for the role must be gone, since its connection no longer counts. Only a new tap on
  // start may bring it back.
  expect(screens.opened).not.toContain('UI_CREATEROLE');
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
});

it('lets a guest choose another server after a refusal, and stores the choice', async () => {
  await openPage();
  await tap('UI_LOGIN', 'btn_quicklogin');
  GameData.LoginProxy.chooseServer(3);
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(world.texts).toContain('The server is under maintenance');
  await tap('UI_Alert', 'btn_confirm');
  GameData.LoginProxy.chooseServer(2);
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
  // The latest choice comes first. Server 3 stays in the list although it refused the player.
  expect(storage.ofDevice.get<number[]>('ServerID', [])).toEqual([2, 3, 1]);
});

it.each([
  ['the gate is closed', 'The server cannot be reached.'],
  ['no server is left', 'Failed to get server list'],
  ['the app never completes a platform login', 'The server cannot be reached.'],
])('returns to the login after an alert when %s during a reconnect', async (reason, words) => {
  await playAsGuest();
  world.isGateOpen = reason !== 'the gate is closed';
  changeReplies('serv_list', () => ({ data: [] }));
  // With type 6, the gate claims that the account belongs to a platform, so the reconnect has to
  // ask the app for a login.
  const LoginType = reason.includes('platform') ? 6 : 0;
  changeReplies('account_login', ({ data }) => ({ data: { ...Object(data), LoginType } }));
  // The app accepts every request but never answers, so only the client's own time limit can end
  // the wait.
  vi.spyOn(shell, 'post').mockReturnValue(true);
  world.server.drop();
  // Waiting for the app takes over a minute here, while the two problems with the gate show up
  // within 11 seconds.
  await world.step(reason.includes('platform') ? 65 : 11);
  expect(world.texts).toContain(words);
  await tap('UI_Alert', 'btn_confirm');
  expect(screens.get('UI_LOGIN')).toBeDefined();
});

it('reconnects without an alert although the player leaves the page and returns meanwhile', async () => {
  await playAsGuest();
  // The gate is closed first, so the reconnect is still struggling when the player leaves the
  // page.
  world.isGateOpen = false;
  world.server.drop();
  await world.step(1);
  hub.send('EnterBackground');
  hub.send('EnterForeground');
  world.isGateOpen = true;
  await world.step(8);
  expect([ports.isOpen('UI_Alert'), world.server.world.online.length]).toEqual([false, 1]);
});

it('notifies the app of every login that enters the game, but not of reconnects', async () => {
  await openPage();
  const post = vi.spyOn(shell, 'post');
  // Other messages to the app may have no `data_type` at all, so its presence is checked before
  // its value.
  const reportCount = () =>
    post.mock.calls.filter(([, data]) => 'data_type' in data && data.data_type === 1).length;
  await tap('UI_LOGIN', 'btn_quicklogin');
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  await tap('UI_CREATEROLE', 'btn_ok');
  // Watched only after the first entry, so the single call that is expected below is the
  // reconnect.
  const greeted = vi.spyOn(world.server, 'connect');
  world.server.drop();
  await world.step(5);
  // One new connection, but still the one report from the first entry.
  expect([greeted.mock.calls.length, reportCount()]).toEqual([1, 1]);
  GameData.LoginProxy.back2Login();
  await world.step(0.5);
  void GameData.LoginProxy.enter();
  await world.step(0.5);
  expect(reportCount()).toBe(2);
});

it('reconnects with the platform account after a guest was bound to it', async () => {
  await playAsGuest();
  // The app writes the account with capitals, while the gate's token is for the lower-case name.
  // Both must count as the same account when reconnecting.
  const data = { code: 0, account: 'Ann@Home', token: world.gate.platformLogin(6, 'ann@home') };
  vi.spyOn(shell, 'post').mockImplementation((key) => {
    // The answer comes only after `post` has returned, so the caller is already waiting for it.
    queueMicrotask(() => replyFromApp(key, data));
    return true;
  });
  void GameData.LoginProxy.bindAccount(6);
  await world.step(0.5);
  expect(world.texts).toContain('Bound successfully!');
  await tap('UI_Alert', 'btn_confirm');
  world.server.drop();
  await world.step(5);
  expect(world.server.world.online).toHaveLength(1);
});

it('gets a new token from the app after the platform login has expired', async () => {
  await openPage();
  let token = '';
  vi.spyOn(shell, 'post').mockImplementation((key) => {
    if (key !== 'LoginWithQRN') return false;
    // Every login gets a new token, so the test can tell the expired one from its successor.
    token = world.gate.platformLogin(9, 'ann');
    replyFromApp(key, { code: 0, account: 'ann', token });
    return true;
  });
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  await tap('UI_CREATEROLE', 'btn_ok');
  const expired = token;
  // The empty path covers all calls to the gate. Only those with the old token are refused, so the
  // reconnect succeeds once the app has supplied another.
  changeReplies('', (_, query) => (query.token === expired ? { code: 1, message: 'ErrInvalidToken' } : {}));
  world.server.drop();
  await world.step(5);
  expect([ports.isOpen('UI_Alert'), world.server.world.online.length]).toEqual([false, 1]);
});

it('reconnects although the guest is bound to a platform meanwhile', async () => {
  await playAsGuest();
  const login = { code: 0, account: 'ann', token: world.gate.platformLogin(6, 'ann') };
  vi.spyOn(GameData.NativeBridgeProxy, 'send').mockResolvedValue(login);
  // The reply with the servers is held back until the binding is complete. The account therefore
  // changes its type in the middle of the reconnect.
  changeReplies('serv_list', async () => {
    await GameData.LoginProxy.bindAccount(6);
    return {};
  });
  world.server.drop();
  await world.step(5);
  expect([GameData.LoginProxy.loginType, world.server.world.online.length]).toEqual([6, 1]);
});

it('returns to the login if the app reports another account during a reconnect', async () => {
  await playAsGuest();
  const login = { code: 0, account: 'ann', token: world.gate.platformLogin(6, 'ann') };
  vi.spyOn(GameData.NativeBridgeProxy, 'send').mockResolvedValue(login);
  // Logins of type 8 are answered as if the account belonged to platform 6. The app then reports
  // "ann", who isn't the guest that was playing.
  changeReplies('account_login', ({ data }, query) =>
    query.login_type === '8' ? { data: { ...Object(data), LoginType: 6 } } : {},
  );
  world.server.drop();
  await world.step(5);
  // Entering as somebody else without asking would be wrong, so nobody is online until the player
  // starts again.
  expect(world.server.world.online).toEqual([]);
  await tap('UI_Alert', 'btn_confirm');
  expect(world.texts).toContain('Account: ann');
});

it('enters with a platform account that takes minutes to register', async () => {
  await openPage();
  // The app takes the request and leaves it open. The answer is sent by hand below, after the
  // client has shown its alert.
  vi.spyOn(shell, 'post').mockImplementation((key) => key === 'LoginWithQRN');
  await tap('UI_LOGIN', 'btn_entergame', 65);
  expect(world.texts).toContain('The server cannot be reached.');
  replyFromApp('LoginWithQRN', { code: 0, account: 'ann', token: world.gate.platformLogin(9, 'ann') });
  await world.step(2);
  // The late answer still counts: it removes the alert and continues to the role without another
  // tap.
  expect([ports.isOpen('UI_Alert'), ports.isOpen('UI_CREATEROLE')]).toEqual([false, true]);
});

it('restores the guest of a reinstalled app, even if the busy device identifies itself late', async () => {
  await openPage();
  vi.spyOn(shell, 'post').mockImplementation((key) => key === 'GetDeviceInfo');
  // The client must still be waiting for the device after eight seconds. Had it given up, the
  // guest would have a random name.
  await tap('UI_LOGIN', 'btn_quicklogin', 8);
  replyFromApp('GetDeviceInfo', { id: 'device', vc: 1 });
  await world.step(0.5);
  expect(GameData.LoginProxy.account?.name).toBe('device');
});

it('starts a reinstalled app in the region of its player, even if the app locates the busy device late', async () => {
  await openPage();
  GameConfig.areaGates = regions;
  vi.spyOn(shell, 'post').mockImplementation((key) => key === 'ip2location');
  // Not awaited yet, because it ends only after the app's answer, which is sent eight seconds
  // later.
  const selection = GameData.LoginProxy.initServerArea();
  await world.step(8);
  replyFromApp('ip2location', { area: 'Asia' });
  await selection;
  // The region is stored for the next start, and the gate's address follows it at once.
  expect([storage.store.getItem('ServerArea'), GameConfig.gateHttpAddr]).toEqual(['Asia', 'http://asia']);
});

it("asks the app for its player's region again if the device is offline at the first start", async () => {
  // The login isn't opened here, because the region is settled before it, while the app starts.
  world = await TestWorld.arrive();
  GameConfig.areaGates = regions;
  let isOnline = false;
  vi.spyOn(shell, 'post').mockImplementation((key) => {
    if (isOnline && key === 'ip2location') replyFromApp(key, { area: 'Asia' });
    // The app accepts the question even while it is offline. It just doesn't answer then.
    return key === 'ip2location';
  });
  world.isGateOpen = false;
  GameData.AppProxy.askGate();
  const isAccepted = GameData.AppProxy.requestAppGameInfo();
  await world.step(60);
  isOnline = true;
  world.isGateOpen = true;
  // Confirming the alert starts another attempt, which must include the question for the region
  // and not only the call to the gate.
  await tap('UI_Alert', 'btn_confirm');
  await isAccepted;
  expect(GameConfig.gateHttpAddr).toBe('http://asia');
});

// The expected values are the gate after the first start, the area after registering and the gate
// after a reload. In the first case the named address matches Asia apart from its final slash, so
// the region's spelling is used. After changing to America, the reload gives its gate instead of
// the named one.
it.each([
  [
    'returns to the region that the player has chosen',
    'http://localhost:2',
    ['http://localhost:2/', 'Asia', 'http://localhost:1/'],
  ],
  [
    "returns to the app's gate if it isn't a region",
    'http://localhost:3',
    ['http://localhost:3', 'America', 'http://localhost:3'],
  ],
])('%s, although the app names its gate', async (_, named, expected) => {
  world = await TestWorld.arrive();
  const { areaGates, gateHttpAddr } = GameConfig;
  GameConfig.areaGates = { America: 'http://localhost:1/', Asia: 'http://localhost:2/' };
  vi.spyOn(shell, 'post').mockImplementation((key) => {
    if (key === 'getEntryParams') replyFromApp(key, { gateHttpAddr: named });
    return key === 'getEntryParams';
  });
  const start = async () => {
    GameData.AppProxy.askGate();
    await GameData.AppProxy.requestAppGameInfo();
    void screens.open('UI_LOGIN');
    await world.step(0.5);
    return GameConfig.gateHttpAddr;
  };
  const first = await start();
  await GameData.LoginProxy.register('wen', 'jade');
  // Read before the area changes, since the next call overwrites it.
  const { serverArea } = GameData.LoginProxy;
  await GameData.LoginProxy.changeArea('America');
  await world.reload();
  const second = await start();
  Object.assign(GameConfig, { areaGates, gateHttpAddr });
  expect([first, serverArea, second]).toEqual(expected);
});

it("doesn't enter with another account while the app identifies the guest", async () => {
  await openPage();
  await GameData.LoginProxy.register('wen', 'jade');
  vi.spyOn(shell, 'post').mockImplementation((key) => key === 'GetDeviceInfo');
  await tap('UI_LOGIN', 'btn_quicklogin');
  // While the app is being asked, something covers the start button. Otherwise this tap would
  // enter as "wen", who is still logged in.
  await expect(tap('UI_LOGIN', 'btn_entergame')).rejects.toThrow('covered');
  // Without an answer from the app, the client stops waiting within this time and logs in a guest
  // anyway.
  await world.step(9);
  expect(world.texts).toContain('Account: Guest');
});

it('ignores a platform login that ends after the guest login', async () => {
  await openPage();
  vi.spyOn(shell, 'post').mockImplementation((key) => key === 'LoginWithQRN');
  await tap('UI_LOGIN', 'btn_entergame');
  await tap('UI_LOGIN', 'btn_entergame');
  await tap('UI_LOGIN', 'btn_quicklogin');
  const guest = GameData.LoginProxy.account;
  replyFromApp('LoginWithQRN', { code: 0, account: 'ann', token: world.gate.platformLogin(9, 'ann') });
  await world.step(1);
  // The late login must neither replace the guest nor open the dialog for passwords.
  expect([GameData.LoginProxy.account, ports.isOpen('UI_LOGINDIALOG')]).toEqual([guest, false]);
});

it('leaves the game if the servers of the account to which the player switches are missing', async () => {
  await playAsGuest();
  const login = { code: 0, account: 'ann', token: world.gate.platformLogin(6, 'ann') };
  vi.spyOn(GameData.NativeBridgeProxy, 'send').mockResolvedValue(login);
  // Logging in to the platform still works. Only the list of servers fails, so the client has an
  // account but no place to enter.
  changeReplies('serv_list', () => failure);
  GameData.LoginProxy.switchLoginType(6);
  await world.step(0.5);
  await tap('UI_Alert', 'btn_confirm');
  expect(world.texts).toContain('Account: ann');
});

it("takes the account to which the app has switched, although the gate can't be reached", async () => {
  await enterAsGuest();
  world.isGateOpen = false;
  hub.send('SwitchAccount', { code: 0, account: 'Ann', token: world.gate.platformLogin(9, 'ann') });
  // The gate stays closed long enough for the alert to appear. The account from the app must be
  // kept all the same.
  await world.step(15);
  world.isGateOpen = true;
  await tap('UI_Alert', 'btn_confirm');
  expect(world.texts).toContain('Account: ann');
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
});

it('enters with one tap after the server list had failed to load', async () => {
  await openPage();
  let isListed = false;
  // The flag is read on each call, so the same wrapper fails at first and later passes the real
  // list.
  changeReplies('serv_list', () => (isListed ? {} : failure));
  await tap('UI_LOGIN', 'btn_quicklogin');
  await tap('UI_Alert', 'btn_confirm');
  isListed = true;
  await tap('UI_LOGIN', 'btn_entergame', 1.5);
  expect(screens.get('UI_CREATEROLE')).toBeDefined();
});

it('shows the text preview only in debug mode', async () => {
  const test = () => (screens.get('UI_LOGIN')!.ui as unknown as { node_text: DebugText }).node_text;
  await openPage();
  expect(test().isVisibleInTree).toBe(false);
  world.end();
  GameConfig.debugMode = true;
  await openPage();
  // The page has opened with the setting, so it can be reset at once and doesn't depend on the
  // rest of the test.
  GameConfig.debugMode = false;
  screens.close('UI_SysNotice');
  await world.step(0.5);
  // The typed text contains a backslash and an n, not a line break. The preview must turn both
  // escapes into characters, put "aaa" in place of {0}, and show the result with and without its
  // tags.
  test().ui.input_test.type('<u>{0}</u>\\n\\U2068');
  await world.tap(test().ui.btn_test);
  expect(world.texts).toEqual(expect.arrayContaining(['<u>aaa</u>\n\u2068', 'aaa\n\u2068']));
});

// The numbers are the last logins on the three servers. With 0, 5, 0 only the second was ever
// played. With 7, 5, 9 the third is the latest, so the first, with 7, is the one before it.
it.each([
  ['the only role', [0, 5, 0], 'Role: Two'],
  ['the role on the server before the last one', [7, 5, 9], 'Role: One'],
])('shows %s above the server list', async (_, logins, words) => {
  await openPage();
  const names = ['One', 'Two', 'Three'];
  changeReplies('serv_list', ({ data }) => ({
    data: (data as object[]).map((server, at) => ({
      ...server,
      RoleName: names[at],
      LastLoginTime: logins[at],
    })),
  }));
  await GameData.LoginProxy.logInAsGuest();
  ports.open('UI_SERVERLISTNEW');
  await world.step(0.5);
  expect(world.texts).toContain(words);
});

it('selects and lists servers', () => {
  // The arguments are the id, the sort value and the last login, where 0 means that the server was
  // never played.
  const server = (ServId: number, Sort: number, LastLoginTime = 0) => ({
    ServId,
    Sort,
    LastLoginTime,
    ServName: '',
    GameIp: '',
    GamePort: 0,
    OpenDate: '',
    Status: 0,
    StopMessage: '',
  });
  const fresh = [server(2, 3), server(10_000, 1), server(1, 5), server(3, 2)];
  // Without a login, the smallest sort value wins. Server 10,000 has it with 1, but is left out
  // unless the second argument is true, so server 3 with 2 is next.
  expect(usualServer(fresh, false)?.ServId).toBe(3);
  expect(usualServer(fresh, true)?.ServId).toBe(10_000);
  // The latest login outweighs the sort values of unplayed servers. Servers 9 and 8 share the time
  // 70 and the sort value 9, and 8 is chosen.
  expect(usualServer([...fresh, server(9, 9, 70), server(8, 9, 70), server(7, 9, 60)], true)?.ServId).toBe(8);
  expect(listedServers(fresh, false).map(({ ServId }) => ServId)).toEqual([1, 2, 3]);
  expect(listedServers(fresh, true)[0]?.ServId).toBe(10_000);
  // A server that is already in the list moves to the front and doesn't appear twice.
  expect(withRecent([4, 7, 9], 7)).toEqual([7, 4, 9]);
  // A new one pushes out the oldest, here 9, so the list keeps its three entries.
  expect(withRecent([4, 7, 9], 1)).toEqual([1, 4, 7]);
});

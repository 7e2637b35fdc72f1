/*
 * Plays login sessions made of seeded random events and checks that one tap on the start button
 * brings the player back into the game once all faults have stopped. `live` builds the world,
 * wraps fetch, the server and the app's bridge with faults that depend on `chance`, and then
 * alternates `enter` with a round of events. `watchRole` listens to the server meanwhile and
 * leaves its finding in `fault`, which `enter` throws at its end. The variables below are shared
 * by all of these functions, so `live` must set them before anything runs, and `log` tells what
 * preceded a failure.
 */
import { afterEach, it } from 'vitest';
import { Random } from '../../../server/random';
import { replyFromApp } from '../../../test/app';
import { TestWorld } from '../../../test/world';
import { hub } from '../../core/hub';
import { ports } from '../../core/ports';
import { secrets } from '../../core/secrets';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { hour } from '../../core/spans';
import { MemoryStore, storage } from '../../core/storage';
import { waits } from '../../core/waits';
import type { Node } from '../../engine/node';
import { stage } from '../../engine/stage';
import { time } from '../../engine/time';
import { isPlatform } from '../../game/loginTypes';
import { floating } from '../../ui/frames';
import type { UIID } from '../../ui/registry';
import { screens } from '../../ui/screens';
import { view } from '../../ui/view';
import { shell } from '../startup/shell';

/**
 * An empty scene is enough, since the checks here ask only whether it is open.
 */
class Main extends view('UI_MAINSCENE', floating('Canvas', {})) {}

/** Seconds per step of the clock. */
const interval = 0.1;
/** In seconds. */
const day = 86_400;
/**
 * The login type for each request to the app that is a platform login. Other keys get the device's
 * data in `answerInApp`.
 */
const platforms = { LoginWithFacebook: 6, LoginWithGooglePlay: 7, LoginWithQRN: 9 };

let world: TestWorld;
let random: Random;
/** Until this is true, gate, server and app do anything. */
let isHealthy: boolean;
/**
 * While this is true, the server's frames are dropped on their way to the client. The client's
 * frames still arrive.
 */
let isSilent: boolean;
let hasApp: boolean;
let appAccount: string;
let log: string[];
let role: string;
let fault: string;

/**
 * One key serves all pages, so secrets that were stored before a reload can be decrypted after it.
 */
const deviceKey = crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
const { post } = shell;
const { areaGates } = GameConfig;
afterEach(() => {
  world.end();
  shell.post = post;
  GameConfig.areaGates = areaGates;
  storage.store = new MemoryStore();
});

/**
 * While everything is healthy, this returns false without drawing a number. Otherwise
 * `chance(0.3)` is true in about three of ten calls.
 */
const chance = (share: number) => !isHealthy && random.next() < share;

/**
 * Gives an empty text if nobody is online. Two sessions would be joined by a comma, so they never
 * equal the text for a single role.
 */
const online = () =>
  world.server.world.online.map(({ uid, person }) => `account ${uid}, server ${person.serverId}`).join();

/** The role that the login screen offers. */
function offered(): string {
  // Accounts are found by type and name. For one that the server doesn't know, the uid reads
  // "undefined", which matches no role that is online.
  const { account, serverID } = GameData.LoginProxy;
  const { uid } = world.server.world.shared.accounts.get(`${account?.type}/${account?.name}`) ?? {};
  return `account ${uid}, server ${serverID}`;
}

const isPlaying = () =>
  screens.get('UI_MAINSCENE') !== undefined && !waits.isVisible && !ports.isConnecting() && online() !== '';

/**
 * Returns false, instead of failing, if the screen is closed or the button is hidden or covered.
 * Random events may therefore try any button at any time.
 */
async function tap(id: UIID, name: string): Promise<boolean> {
  const button = (screens.get(id)?.ui as Record<string, Node> | undefined)?.[name];
  // Players can't tap what is covered.
  const isTapped =
    button?.isVisibleInTree === true &&
    (await world.tap(button).then(
      () => true,
      () => false,
    ));
  if (isTapped) log.push(`tap ${name}`);
  return isTapped;
}

function breakGate(): void {
  const { fetch } = globalThis;
  globalThis.fetch = async (address, options) => {
    // This local `fault` hides the outer one: a broken request is part of the game, not a failure
    // of the test.
    const fault = chance(0.3) && random.pick(['closed', 'silent', 'refused', 'late', 'lost']);
    if (fault) log.push(`${String(address).replace(/\?.*/, '')} ${fault}`);
    if (fault === 'closed') throw new Error(fault);
    // Settles only when the caller aborts, so the request lasts until the client's own time limit.
    if (fault === 'silent')
      return new Promise((_, reject) => options!.signal!.addEventListener('abort', reject));
    if (fault === 'refused') return Response.json({ code: 1, message: 'ErrInvalidToken' });
    if (fault === 'late') await time.wait(random.int(1, 12));
    const reply = await fetch(address, options);
    // The gate has already handled this request, unlike a closed one, which never reached it. A
    // repeated request must cope with that.
    if (fault === 'lost') throw new Error(fault);
    return reply;
  };
}

function breakServer(): void {
  const { server } = world;
  const { connect } = server;
  server.connect = ({ send, close }) => {
    // `isSilent` is read for every frame, so a change also affects connections that are already
    // open.
    const session = connect.call(server, { send: (frame) => isSilent || send(frame), close });
    if (chance(0.2)) session.end();
    return session;
  };
  const { newPlayer } = server.world;
  server.world.newPlayer = (...home) => {
    const player = newPlayer.apply(server.world, home);
    // Half of the players create their roles themselves.
    if (random.next() < 0.5) Object.assign(player.person, { memberId: 1001, name: 'Wen' });
    return player;
  };
}

const platformLogin = (type: number) => ({
  code: chance(0.2) ? 7 : 0,
  account: appAccount,
  token: world.gate.platformLogin(type, appAccount),
});

function answerInApp(key: string): boolean {
  if (!hasApp) return false;
  const type = platforms[key as keyof typeof platforms];
  const data = type ? platformLogin(type) : { id: 'device', vc: 1 };
  const answer = () => replyFromApp(key, data);
  // The app accepts the request but never answers it, which differs from the false above.
  if (chance(0.2)) return true;
  if (chance(0.3)) time.after(random.int(1, 80), answer);
  else answer();
  // A second answer with the same data. It can even arrive before the first one, if that was
  // delayed.
  if (chance(0.1)) answer();
  return true;
}

/**
 * Opens a second session with a valid ticket for the role that is online, and ends it at once.
 * Without a player online there is nothing to displace.
 */
function enterElsewhere(): void {
  const [player] = world.server.world.online;
  if (!player) return;
  const { serverId: serv_id } = player.person;
  const { Uid: uid, Rid: rid, Ts: ts, Token: token } = world.server.issueTicket(player.uid, serv_id);
  const other = world.server.connect({ send: () => {}, close: () => {} });
  other.receive(world.server.protocol.encode('C2S_AUTH', { uid, rid, ts, token, serv_id }));
  other.end();
}

async function openPage(): Promise<void> {
  await secrets.open(() => deviceKey);
  void GameData.LoginProxy.initServerArea();
  void screens.open('UI_LOGIN');
  await world.step(0.5, interval);
}

const isInGame = () => screens.isOpen('UI_MAINSCENE');
/**
 * The keys are the pool for the random choice and the words in the log. The "again" entries make
 * taps on start and confirm twice as likely as other events.
 */
const events: Record<string, () => unknown> = {
  'lose the connection': () => world.server.drop(),
  'silence the server': () => (isSilent = !isSilent),
  'restart the gate': () => Reflect.get(world.gate, 'logins').clear(),
  'enter elsewhere': enterElsewhere,
  hide: () => hub.send('EnterBackground'),
  show: () => hub.send('EnterForeground'),
  'change the clock'() {
    const days = random.pick([-1, 1]);
    // The device's clock counts milliseconds and the server's seconds. For one day ahead, the
    // first gains 86,400,000 and the second is moved by -86,400.
    time.setWall(time.wall + days * day * 1000);
    world.server.world.moveClock(-days * day);
  },
  // The gate's passes expire after eight.
  'wait for nine hours': () => time.setWall(time.wall + 9 * hour),
  'press back': () => stage.back(),
  'switch in the app'() {
    if (!hasApp) return;
    appAccount = random.pick(['ann', 'bob']);
    const { loginType } = GameData.LoginProxy;
    hub.send('SwitchAccount', platformLogin(isPlatform(loginType) ? loginType : 9));
  },
  'log out in the app': () => hasApp && hub.send('Logout'),
  'switch the account': () => isInGame() && GameData.LoginProxy.switchLoginType(6),
  'bind the account': () => void (isInGame() && GameData.LoginProxy.bindAccount(7)),
  'look at an area': () => void GameData.LoginProxy.changeArea(random.pick(['Asia', 'America'])),
  'look at a server': () => GameData.LoginProxy.account && GameData.LoginProxy.chooseServer(random.int(1, 2)),
  leave: () => GameData.LoginProxy.back2Login(),
  async reload() {
    // The test world doesn't cancel the requests of the old page.
    if (!waits.isEmpty) return;
    await world.reload();
    await openPage();
  },
  'tap start': () => tap('UI_LOGIN', 'btn_entergame'),
  'tap start again': () => tap('UI_LOGIN', 'btn_entergame'),
  'tap guest': () => tap('UI_LOGIN', 'btn_quicklogin'),
  'create the role': () => tap('UI_CREATEROLE', 'btn_ok'),
  'tap confirm': () => tap('UI_Alert', 'btn_confirm'),
  'tap confirm again': () => tap('UI_Alert', 'btn_confirm'),
};

/** A lost connection must lead back to the same role. */
function watchRole(): void {
  // The role may have entered elsewhere at this moment.
  if (online() === '') return;
  // Before the main scene is open, another role is acceptable and simply becomes the one to watch.
  if (isInGame() && online() !== role) fault = `${role} became ${online()}`;
  role = online();
}

/**
 * Lets the player return to the game: the client has a minute for it, then he taps the start button once, if it is
 * there. Before, he reads all alerts.
 */
async function enter(): Promise<void> {
  log.push('healthy');
  isHealthy = true;
  isSilent = false;
  // An earlier event may have left the page in the background.
  hub.send('EnterForeground');
  let wanted: string | undefined;
  for (let seconds = 0; seconds < 120 && !isPlaying(); seconds++) {
    await world.step(1, interval);
    if ((await tap('UI_Alert', 'btn_confirm')) || (await tap('UI_CREATEROLE', 'btn_ok'))) continue;
    // After a successful tap, `wanted` is set and the loop only waits. A missing server also
    // counts as waiting, because undefined differs from the empty name.
    const { account, serverInfo } = GameData.LoginProxy;
    // Accounts without a role may choose a server first.
    if (wanted !== undefined && serverInfo?.RoleName !== '') continue;
    screens.close('UI_SysNotice');
    // Until then, the dialog logs in with a stored password.
    if (seconds > 20) screens.close('UI_LOGINDIALOG');
    // Read before the tap, because entering may change what the screen offers.
    const shown = account && serverInfo ? offered() : '';
    if (await tap('UI_LOGIN', 'btn_entergame')) wanted = shown;
  }
  if (!isPlaying()) fault = `not in the game: ${screens.opened}, ${world.texts}`;
  else if (wanted && online() !== wanted) fault = `${wanted} became ${online()}`;
  if (fault) throw new Error(fault);
}

/** Plays several rounds of random events. After each round, everything works again, and the player must get in. */
async function live(seed: number): Promise<void> {
  world = await TestWorld.arrive({ also: [{ Main }] });
  random = new Random(seed);
  hasApp = random.next() < 0.5;
  appAccount = 'ann';
  log = [];
  fault = '';
  role = '';
  breakGate();
  breakServer();
  shell.post = answerInApp;
  GameConfig.areaGates = { America: 'http://america', Asia: 'http://asia' };
  hub.on('S2C_ENTER_GAME', watchRole, world.scope);
  // The first page and the first login run without faults, so that there is an account to return
  // to.
  isHealthy = true;
  await openPage();
  if (random.next() < 0.5) await GameData.LoginProxy.register('wen', 'jade');
  else await tap('UI_LOGIN', 'btn_quicklogin');
  await world.step(1, interval);
  for (let round = 0; round < 20; round++) {
    await enter();
    isHealthy = false;
    log = [];
    for (let count = 0; count < 15; count++) {
      const name = random.pick(Object.keys(events));
      log.push(name);
      await events[name]!();
      // Half of the pauses are so short that the next event hits work still in progress. The
      // others let timeouts and reconnects run.
      await world.step(random.next() < 0.5 ? 0.2 : random.int(1, 15), interval);
    }
  }
}

it.each([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])(
  'lets players enter with one tap, in their last role, whatever has happened before (seed %d)',
  (seed) =>
    live(seed).catch((error) => {
      throw new Error(`${error.message}, after: ${log.join(', ')}`);
    }),
  120_000,
);

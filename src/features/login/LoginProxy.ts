import { clock } from '../../core/clock';
import { isDevice } from '../../core/device';
import { hub, on } from '../../core/hub';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { entryParams, GameConfig, type ServerArea, socketAddress } from '../../core/settings';
import { storage } from '../../core/storage';
import { waits } from '../../core/waits';
import { time } from '../../engine/time';
import { isPlatform, LoginType, type Platform } from '../../game/loginTypes';
import { gate, type ServerRow } from '../../net/gate';
import { link } from '../../net/link';
import { Failure, leaveGame, login, showFailure } from '../../net/login';
import { Attempt } from './Attempt';
import { type Account, guest, hasGuest, processPWD, remember, rememberServer } from './memory';
import { areaNames } from './rules';
import {
  accountParams,
  authenticate,
  Ban,
  canTest,
  isReady,
  loadServers,
  type Place,
  requestTicket,
  type Session,
  serverOf,
  type Ticket,
} from './steps';

declare module '../../core/services' {
  interface Services {
    LoginProxy: LoginProxy;
  }
}

const areaOf = (name: string | null): ServerArea =>
  name && Object.hasOwn(GameConfig.areaGates, name) ? (name as ServerArea) : 'America';

const gateOf = (area: ServerArea): string =>
  entryParams.get('gateHttpAddr') ?? (GameConfig.areaGates[area] || GameConfig.gateHttpAddr);

/** Returns the last region if the gate belongs to it or to none. The native app may have named another one's. */
const areaAt = (gate: string, last: ServerArea): ServerArea =>
  [last, ...(Object.keys(GameConfig.areaGates) as ServerArea[])].find(
    (area) => GameConfig.areaGates[area] === gate,
  ) ?? last;

const platformLogouts = {
  [LoginType.Facebook]: 'LogoutWithFacebook',
  [LoginType.GooglePlay]: 'LogoutWithGooglePlay',
} as const;
/**
 * In seconds. Timeout of the native app's replies after its installation: without them, a returning player would get
 * another region or a new guest. The waiting indicator disappears after 10.
 */
const nativeTimeout = 9;

/**
 * The player's account and server. The login screen shows the chosen ones; a lost connection leads back to those
 * that are played. Every login is an `Attempt`, and a newer choice ends the last one.
 */
export class LoginProxy extends Service {
  static override readonly survivesReset = true;
  /** Days since the server opened. */
  serverOpenDay = 0;
  /** The role has just been created. */
  isNewRole = false;
  /** Without a pass, the account still has to log in. */
  private chosen: Place & Partial<Session> = {
    area: areaOf(storage.store.getItem('ServerArea')),
    gate: '',
    servers: [],
    serverID: 0,
  };
  /** What was entered last. */
  private played: Session | undefined;
  /** Unlike `home`, changes only when the server has admitted the player. */
  admittedBy = '';
  private ticket: Ticket | undefined;
  /** The last choice of the player or the app. */
  private choice = new Attempt(true);
  /** The login after a lost connection. */
  private rejoining = new Attempt(false);

  protected override on = on({
    S2C_CONNECTED: () => {
      const { ticket } = this;
      if (ticket) time.after(0.1, () => link.send('C2S_AUTH', ticket), this.scope);
    },
    S2C_AUTH: ({ serv_ts, offset, open_server_day }) => {
      clock.set(serv_ts, offset / 3_600_000);
      this.serverOpenDay = open_server_day;
    },
    S2C_ENTER_GAME: ({ is_created }) => {
      clock.enterGame();
      this.admittedBy = this.home.serverName;
      // The first time, the login screen continues.
      if (!ports.isOpen('UI_MAINSCENE') && !ports.isOpen('UI_MAINCITYLOADING')) return;
      if (is_created) hub.send('EnterGameForHasRole');
      // The server has restored an older world.
      else if (this.played) void leaveGame('error_server_206');
    },
    // Reconnecting would discard the choices made for a new role.
    DeviceClockChange: () => ports.isOpen('UI_CREATEROLE') || link.reconnect(),
    Logout: () => void this.logout(),
    ExitGame: () => void this.exitGame(),
    SwitchAccount: ({ code, account, token }) => {
      const { loginType } = this;
      const type = isPlatform(loginType) ? loginType : LoginType.QRN;
      if (code !== 0) ports.toast('common_11', [code]);
      // While the client starts, it is too early: the login screen will ask the app for its account.
      else if (ports.isOpen('UI_LOGIN') || this.played)
        this.switchTo({ type, name: account.toLowerCase(), password: '', token });
    },
  });

  override start(): void {
    login.retry = () => void this.rejoin();
    login.end = () => this.end();
    login.alert = async (text, values) => void (await ports.alert(text, { values }));
    login.leave = () => this.openLogin();
    this.scope.add(() => this.end());
  }

  // The selected account and server

  get account(): Account | undefined {
    return this.chosen.account;
  }

  get loginType(): number {
    return this.account?.type ?? storage.ofGate.get<number>('LoginType', LoginType.QRN);
  }

  get serverArea(): ServerArea {
    return this.chosen.area;
  }

  /** Servers of the selected area. */
  get servers(): readonly ServerRow[] {
    return this.chosen.servers;
  }

  get serverID(): number {
    return this.chosen.serverID;
  }

  get serverInfo(): ServerRow | undefined {
    return serverOf(this.chosen);
  }

  /** Whether the account may enter the test server. */
  get isOldUser(): boolean {
    return canTest(this.chosen.pass);
  }

  /** Whether the account can enter without another login. */
  get isKnown(): boolean {
    return isReady(this.chosen);
  }

  /**
   * The server that is or was played; before that, the selected one. Stays the same while the player looks at
   * other servers.
   */
  get home(): Place & { serverName: string } {
    const place = this.played ?? this.chosen;
    return { ...place, serverName: serverOf(place)?.ServName ?? '' };
  }

  get serverText(): string {
    const { area, serverName } = this.home;
    return phrase('server_17', { area: phrase(areaNames[area]), name: serverName });
  }

  private select(chosen: Place & Partial<Session>): void {
    this.chosen = chosen;
    GameConfig.gateHttpAddr = chosen.gate;
    // Players who look at another area during the game still find their role after a reload.
    if (!this.played || ports.isOpen('UI_LOGIN')) {
      storage.write('ServerArea', chosen.area);
      if (chosen.pass) storage.ofDevice.set('ChosenGate', chosen.gate);
    }
    hub.send('ServerListChange');
  }

  chooseServer(serverID: number): void {
    this.select({ ...this.chosen, serverID });
  }

  /** Selects the gate for the player's area. Before the first login, the native app may know the area. */
  async initServerArea(): Promise<void> {
    const isFirst = !storage.store.getItem('ServerArea');
    const found = isFirst && (await GameData.NativeBridgeProxy.send('ip2location', {}, nativeTimeout))?.area;
    const area = found ? areaOf(found) : this.serverArea;
    this.select({ ...this.chosen, area, gate: gateOf(area) });
    // The app may be offline: asks it again on a retry or at the next start.
    if (isFirst && !found) storage.write('ServerArea', '');
  }

  /** Logs in to another area and loads its servers. On failure, the previous one stays selected. */
  async changeArea(area: ServerArea): Promise<boolean> {
    const { account } = this;
    if (!account) return false;
    const place = { area, gate: gateOf(area), servers: [], serverID: 0 };
    const onFail = (failure: Failure) => {
      if (failure instanceof Ban) void leaveGame(failure.phrase, failure.values);
      else ports.toast('server_16');
      hub.send('ServerListChange');
    };
    // Each gate has its own guests.
    const there = account.type === LoginType.Quick ? guest(account.name, place.gate) : account;
    return this.choose(async (attempt) => {
      this.accept(await loadServers(attempt, await authenticate(attempt, place, there)));
    }, onFail);
  }

  // Logins

  /**
   * Runs the steps of a new choice, and ends the last one: then its promise never resolves. Shows why the steps
   * failed, and returns whether they succeeded.
   */
  private async choose(steps: (attempt: Attempt) => Promise<void>, onFail = showFailure): Promise<boolean> {
    // At the login screen, the last choice may be entering the game already.
    if (ports.isOpen('UI_LOGIN')) this.back2Login();
    this.choice.end();
    this.choice = new Attempt(true);
    const failure = await this.choice.run(steps);
    if (failure) onFail(failure);
    return !failure;
  }

  /** Ends the connection and all logins. */
  private end(): void {
    this.choice.end();
    this.rejoining.end();
    link.close();
    hub.send('GameLoginFailed');
  }

  private accept(session: Session): Session {
    this.select(session);
    remember(session.account);
    rememberServer(session.serverID);
    return session;
  }

  /** Logs in at the selected gate. */
  private async logIn(attempt: Attempt, account: Account, isConfirmed = false): Promise<Session> {
    const session = await authenticate(attempt, this.place, account, isConfirmed);
    const complete = loadServers(attempt, session).catch((failure) => {
      // The next start continues with this account.
      this.select(session);
      throw failure;
    });
    return this.accept(await complete);
  }

  private get place(): Place {
    const { area, serverID } = this.chosen;
    const gate = GameConfig.gateHttpAddr;
    return { area: areaAt(gate, area), gate, servers: [], serverID };
  }

  /** Creates an account and logs in with it. */
  register(name: string, password: string): Promise<boolean> {
    const account = { type: LoginType.AccountPwd, name, password, token: '' };
    return this.choose(async (attempt) => {
      const params = { ...accountParams(account), pwd: processPWD(password) };
      const registration = attempt.ask(GameConfig.gateHttpAddr, 'REG_GAME_ACOUNT', params);
      await registration.then(
        ({ Acount }) => this.logIn(attempt, { ...account, name: Acount }),
        (failure: Failure) => {
          if (failure.phrase !== 'ErrAccountExists') throw failure;
          // It may be the new account: its reply was lost, and the request repeated.
          return this.logIn(attempt, account).catch(() => Promise.reject(failure));
        },
      );
      ports.toast('login_8');
    });
  }

  logInWithPassword(name: string, password: string): Promise<boolean> {
    return this.choose(async (attempt) => {
      await this.logIn(attempt, { type: LoginType.AccountPwd, name, password, token: '' });
      ports.toast('login_8');
    });
  }

  /**
   * Logs in as the guest of this device. The native app knows the device's id, which restores the guest after
   * a reinstallation.
   */
  logInAsGuest(): Promise<boolean> {
    return this.choose(async (attempt) => {
      const device = () =>
        waits.showUntil(GameData.NativeBridgeProxy.send('GetDeviceInfo', {}, nativeTimeout));
      const id = hasGuest() ? undefined : (await attempt.step(device()))?.id;
      await this.logIn(attempt, guest(id));
      ports.toast('login_8');
    });
  }

  /**
   * Logs in with the platform account that the native app reports. Returns undefined if there is none, for
   * example outside of the app.
   */
  async logInByPlatform(type: Platform, isQuiet = false): Promise<boolean | undefined> {
    let account: Account | undefined;
    const isIn = await this.choose(async (attempt) => {
      account = await attempt.askPlatform(type);
      if (!account) return;
      await this.logIn(attempt, account, true);
      if (!isQuiet) ports.toast('login_8');
    });
    return account && isIn;
  }

  /** Logs in with the selected account, unless that has been done. */
  completeLogin(): void {
    const { account } = this;
    if (account && !this.isKnown)
      void this.choose(async (attempt) => void (await this.logIn(attempt, account)));
  }

  // Game

  /** Enters the game with the selected account. */
  async enter(): Promise<boolean> {
    const { account } = this;
    if (!account) return false;
    return this.choose(async (attempt) => {
      // The player is here, even if the app hasn't reported it.
      link.resume();
      await attempt.step(GameData.AppProxy.awaitGame());
      const { chosen } = this;
      const session = isReady(chosen) ? chosen : await this.logIn(attempt, account);
      await this.connect(attempt, session).catch(async (failure: Failure) => {
        // The gate may have forgotten an older login.
        if (session !== chosen || failure.isUnreachable) throw failure;
        await this.connect(attempt, await this.logIn(attempt, account));
      });
      GameData.StatisticProxy.submitExtraData(1);
    });
  }

  private async connect(attempt: Attempt, session: Session): Promise<void> {
    this.ticket = await requestTicket(attempt, session);
    this.select(session);
    rememberServer(session.serverID);
    this.played = session;
    gate.home = session.gate;
    const { GameIp, GamePort } = serverOf(session)!;
    link.connect(socketAddress(GameIp, GamePort));
  }

  /** Returns to the role that is played, after a lost connection. */
  private async rejoin(): Promise<void> {
    const { played } = this;
    if (!played) return;
    this.rejoining.end();
    this.rejoining = new Attempt(false);
    const failure = await this.rejoining.run(async (attempt) => {
      const session = await loadServers(attempt, await authenticate(attempt, played, played.account));
      // Doesn't replace a guest that a busy device has decrypted since.
      if (session.account.type === LoginType.Quick) this.select(session);
      else this.accept(session);
      // The player has chosen another account in the native app.
      if (session.pass.uid !== played.pass.uid) throw new Failure('ErrGuestAccountHasBind');
      if (session.serverID !== played.serverID) throw new Failure('ErrNotExistsServ');
      await this.connect(attempt, session);
    });
    if (failure) link.fail(failure);
  }

  /** Leaves the game, or ends a login, and opens the login screen. */
  back2Login(): void {
    this.end();
    this.openLogin();
  }

  private openLogin(): void {
    ports.close('UI_CREATEROLE');
    ports.close('UI_SysNotice');
    ports.open('UI_LOGIN');
  }

  /** Does nothing while an alert is open, such as its own. */
  async exitGame(): Promise<void> {
    if (ports.isOpen('UI_Alert') || !(await ports.alert('exit_1', { cancel: true }))) return;
    GameData.StatisticProxy.submitExtraData(5);
    if (isDevice('Native')) void GameData.NativeBridgeProxy.send('ExitGameComfirm', {});
    else this.back2Login();
  }

  // Platforms

  /** The native app requests a logout. */
  private async logout(): Promise<void> {
    if (!this.played) return;
    const { loginType } = this;
    if (loginType === LoginType.Facebook || loginType === LoginType.GooglePlay) {
      const answer = await GameData.NativeBridgeProxy.send(platformLogouts[loginType], {});
      if (answer?.code) ports.toast('common_8', [answer.code]);
      if (answer?.code !== 0) return;
    }
    const { account, pass, ...place } = this.chosen;
    if (loginType !== LoginType.QRN) return this.select({ ...place, account });
    this.select(place);
    this.back2Login();
  }

  /** Switches to another account by way of a platform. */
  switchLoginType(type: Platform): void {
    void this.choose(async (attempt) => {
      const account = await attempt.askPlatform(type);
      if (account && account.name === this.account?.name) void ports.alert('sdk_account_2');
      else if (account) this.switchTo(account);
    });
  }

  /** Selects the account first: the app has left the old one, even if the gate can't be reached now. */
  private switchTo(account: Account): void {
    // Otherwise the login screen logs in when it opens: an alert would close with the old screen.
    const isHere = ports.isOpen('UI_LOGIN');
    this.select({ ...this.place, account });
    this.back2Login();
    if (isHere) this.completeLogin();
  }

  /** Binds a guest to a platform account, which works on any device. */
  async bindAccount(type: Platform): Promise<void> {
    const { played } = this;
    if (played?.account.type !== LoginType.Quick) return;
    await this.choose(async (attempt) => {
      const account = await attempt.askPlatform(type);
      if (!account) return;
      const { package_type, acount } = accountParams(played.account);
      const params = { package_type, account: acount, pwd: '', login_type: type, token: account.token };
      await attempt.ask(played.gate, 'BindGameAccount', params);
      const { pass, ...place } = played;
      this.played = { ...played, account };
      this.select({ ...place, account });
      remember(account);
      ports.close('UI_SettingAccount');
      void ports.alert('sdk_account_1');
      // The guest can't log in any more.
      if (!this.rejoining.isOver) void this.rejoin();
    });
  }
}

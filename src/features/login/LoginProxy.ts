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
import { type GateFailure, gate, reportFailure, type ServerRow } from '../../net/gate';
import { link } from '../../net/link';
import { leaveGame, login } from '../../net/login';
import { type Account, guest, hasGuest, processPWD, remember, rememberServer } from './memory';
import { areaNames, isOldUser, isPassValid, usualServer } from './rules';

declare module '../../core/services' {
  interface Services {
    LoginProxy: LoginProxy;
  }
}

const areaOf = (name: string): ServerArea =>
  Object.hasOwn(GameConfig.areaGates, name) ? (name as ServerArea) : 'America';

/** Issued by the gate for an authenticated account. */
interface Pass {
  token: string;
  /** In seconds. */
  ts: number;
  createdAt: number;
}

/** Credentials for the game server, sent with C2S_AUTH. */
interface Ticket {
  uid: number;
  rid: number;
  ts: number;
  token: string;
  serv_id: number;
}

/** A server and the gate that lists it. */
interface Place {
  area: ServerArea;
  gate: string;
  serverID: number;
  serverName: string;
}

interface LogInOptions {
  /** Shows no message on success. */
  isQuiet?: boolean;
  onFail?: GateFailure;
  /** Refuses the account that is already logged in. */
  isSwitch?: boolean;
}

const permanentBan = -1;
const platformLogins = {
  [LoginType.Facebook]: 'LoginWithFacebook',
  [LoginType.GooglePlay]: 'LoginWithGooglePlay',
  [LoginType.QRN]: 'LoginWithQRN',
} as const;
const platformLogouts = {
  [LoginType.Facebook]: 'LogoutWithFacebook',
  [LoginType.GooglePlay]: 'LogoutWithGooglePlay',
} as const;
/** In seconds. Timeout of requests to the native app. */
const nativeTimeout = 3;
/** In seconds. The app may never reply, but the player may have to type a password. */
const platformTimeout = 60;

/**
 * Logs in and enters the game: account, gate pass, server, ticket, connection. `enter` runs only the steps
 * that are missing, at the first entry as well as after a lost connection.
 */
export class LoginProxy extends Service {
  static override readonly survivesReset = true;
  account: Account | undefined;
  /** Servers of the last requested area. */
  servers: readonly ServerRow[] = [];
  serverID = 0;
  /** Days since the server opened. */
  serverOpenDay = 0;
  /** The role has just been created. */
  isNewRole = false;
  private pass: Pass | undefined;
  private ticket: Ticket | undefined;
  /** End of the ban found by the last login, in ms; -1 if permanent. */
  private bannedUntil = 0;
  /** The app has been notified of this login. */
  private isReported = false;
  /** Number of returns to the login screen. Pending logins are dropped when it changes. */
  private exitCount = 0;
  private entered: Place | undefined;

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
      const isPlaying = ports.isOpen('UI_MAINSCENE') || ports.isOpen('UI_MAINCITYLOADING');
      if (is_created && isPlaying) hub.send('EnterGameForHasRole');
    },
    // Reconnecting would discard the choices made for a new role.
    DeviceClockChange: () => ports.isOpen('UI_CREATEROLE') || link.reconnect(),
    Logout: () => void this.logout(),
    ExitGame: () => void this.exitGame(),
    SwitchAccount: ({ code, account, token }) => {
      const { loginType } = this;
      const type = isPlatform(loginType) ? loginType : LoginType.QRN;
      if (code === 0) this.switchTo({ type, name: account.toLowerCase(), password: '', token });
      else ports.toast('common_11', [code]);
    },
  });

  override start(): void {
    login.retry = async () => {
      const { exitCount, ticket } = this;
      this.selectHome();
      const isEntered = await this.enter((text) => void leaveGame(text));
      if (exitCount !== this.exitCount) return;
      // Not every failure has shown an alert.
      if (!isEntered) void leaveGame('error_local_4');
      else if (ticket?.uid !== this.ticket?.uid) {
        // The guest is bound to a platform, where the player has chosen another account.
        link.close();
        void leaveGame('ErrGuestAccountHasBind');
      }
    };
    login.alert = async (text, values) => void (await ports.alert(text, { values }));
    login.leave = () => this.back2Login();
  }

  get loginType(): number {
    return this.account?.type ?? storage.ofGate.get<number>('LoginType', LoginType.QRN);
  }

  get serverInfo(): ServerRow | undefined {
    return this.servers.find((server) => server.ServId === this.serverID);
  }

  /**
   * The server that is or was played; before that, the selected one. Stays the same while the player looks at
   * other servers.
   */
  get home(): Place {
    return this.entered ?? this.place;
  }

  get serverText(): string {
    const { area, serverName } = this.home;
    return phrase('server_17', { area: phrase(areaNames[area]), name: serverName });
  }

  /** Whether the account may enter the test server. Reviewers of an app store may, too. */
  get isOldUser(): boolean {
    const isReviewer = GameConfig.isCheck && GameData.AppProxy.isInReview;
    return isReviewer || isOldUser(this.pass?.createdAt ?? 0);
  }

  /** Whether the gate still accepts the pass. */
  get isKnown(): boolean {
    return this.pass !== undefined && isPassValid(this.pass.ts * 1000, clock.now());
  }

  // Account

  /** Creates an account and logs in with it. */
  async register(name: string, password: string): Promise<boolean> {
    const account = { type: LoginType.AccountPwd, name, password, token: '' };
    const made = await gate.call('REG_GAME_ACOUNT', {
      ...this.accountParams(account),
      pwd: processPWD(password),
    });
    return made !== undefined && this.logIn({ ...account, name: made.Acount });
  }

  logInWithPassword(name: string, password: string): Promise<boolean> {
    return this.logIn({ type: LoginType.AccountPwd, name, password, token: '' });
  }

  /**
   * Logs in as the guest of this device. The native app knows the device's id, which restores the guest after
   * a reinstallation.
   */
  async logInAsGuest(): Promise<boolean> {
    const device = hasGuest()
      ? undefined
      : await waits.showUntil(GameData.NativeBridgeProxy.send('GetDeviceInfo', {}, nativeTimeout));
    return this.logIn(guest(device?.id));
  }

  /** Logs in with the platform account that the native app reports. Returns false outside of the app. */
  async logInByPlatform(type: Platform, options?: LogInOptions): Promise<boolean> {
    const before = this.account?.name;
    const answer = await GameData.NativeBridgeProxy.send(platformLogins[type], {});
    // The player may have logged in as a guest meanwhile.
    if (!answer || this.account?.name !== before) return false;
    if (answer.code !== 0) ports.toast('common_11', [answer.code]);
    const account = { type, name: answer.account.toLowerCase(), password: '', token: answer.token };
    if (options?.isSwitch && account.name === this.account?.name) {
      void ports.alert('sdk_account_2');
      return false;
    }
    return answer.code === 0 && this.logIn(account, options);
  }

  private accountParams({ type, name }: Account) {
    return {
      app_id: GameConfig.gameAppID,
      package_type: GameData.SDKProxy.sdkType,
      login_type: type,
      acount: name,
    };
  }

  private async logIn(account: Account, { isQuiet = false, onFail }: LogInOptions = {}): Promise<boolean> {
    const { exitCount } = this;
    const params = {
      ...this.accountParams(account),
      pwd: processPWD(account.password),
      token: account.token,
    };
    const known = await gate.call('AccountLogin', params, (text, code) => {
      // The platform's token may have expired: the next login gets a new one.
      if (code > 0 && isPlatform(account.type) && this.account === account) this.account = undefined;
      (onFail ?? reportFailure)(text, code);
    });
    if (!known || exitCount !== this.exitCount) return false;
    // This guest is bound to a platform by now: log in through it.
    if (known.LoginType && known.LoginType !== account.type) {
      const timeout = time.wait(platformTimeout).then(() => false);
      return (
        isPlatform(known.LoginType) &&
        Promise.race([this.logInByPlatform(known.LoginType, { isQuiet, onFail }), timeout])
      );
    }
    this.bannedUntil = known.BanExpire;
    if (this.alertBan()) return false;
    const loggedIn = { ...account, name: known.Account };
    this.account = loggedIn;
    this.pass = { token: known.Token, ts: known.Ts, createdAt: known.CreateTime * 1000 };
    if (!(await this.loadServers(onFail)) || exitCount !== this.exitCount) return false;
    remember(loggedIn);
    if (!isQuiet) ports.toast('login_8');
    return true;
  }

  /** Shows an alert if the account is banned, and returns whether it is. */
  alertBan(): boolean {
    const isForEver = this.bannedUntil === permanentBan;
    if (!isForEver && this.bannedUntil <= clock.now()) return false;
    const until = isForEver ? '' : clock.formatDate(this.bannedUntil, phrase('seal_2'));
    void leaveGame(isForEver ? 'seal_3' : 'seal_1', [until]);
    return true;
  }

  // Server

  get serverArea(): ServerArea {
    return areaOf(storage.store.getItem('ServerArea') ?? '');
  }

  /** Sets the gate for the player's area. At the first start, the native app may know the area. */
  async initServerArea(): Promise<void> {
    const isFirst = !storage.store.getItem('ServerArea');
    const place = isFirst && (await GameData.NativeBridgeProxy.send('ip2location', {}, nativeTimeout));
    this.setServerArea(place ? areaOf(place.area) : this.serverArea);
  }

  private get place(): Place {
    const { serverArea: area, serverID, serverInfo } = this;
    return { area, gate: GameConfig.gateHttpAddr, serverID, serverName: serverInfo?.ServName ?? '' };
  }

  private set place({ area, gate, serverID }: Place) {
    storage.write('ServerArea', area);
    GameConfig.gateHttpAddr = gate;
    this.serverID = serverID;
  }

  /**
   * Selects the server that is played again, after looking at others. Their gate may have issued the pass.
   */
  private selectHome(): void {
    this.pass = undefined;
    this.place = this.home;
  }

  private setServerArea(area: ServerArea): void {
    storage.write('ServerArea', area);
    GameConfig.gateHttpAddr =
      entryParams.get('gateHttpAddr') ?? (GameConfig.areaGates[area] || GameConfig.gateHttpAddr);
  }

  /** Logs in to another area and loads its servers. Restores the previous state on failure. */
  async changeArea(area: ServerArea): Promise<boolean> {
    const { account, pass, servers, place, bannedUntil } = this;
    this.setServerArea(area);
    this.serverID = 0;
    const onFail = () => ports.toast('server_16');
    if (account && (await this.logIn(account, { isQuiet: true, onFail }))) return true;
    Object.assign(this, { account, pass, servers, place, bannedUntil });
    hub.send('ServerListChange');
    return false;
  }

  chooseServer(id: number): void {
    this.serverID = id;
    hub.send('ServerListChange');
  }

  /** Leaves the game on failure by default, since its account may have been replaced. */
  private async loadServers(onFail: GateFailure = (text) => void leaveGame(text)): Promise<boolean> {
    const { account, pass } = this;
    if (!account || !pass) return false;
    const { package_type, login_type, acount } = this.accountParams(account);
    const params = { package_type, login_type, account: acount, token: pass.token, _time: pass.ts };
    const servers = await gate.call('APP_SERV_LIST', params, onFail);
    if (!servers) return false;
    this.servers = servers;
    if (!this.serverInfo) this.serverID = usualServer(servers, this.isOldUser)?.ServId ?? 0;
    if (this.serverID) rememberServer(this.serverID);
    else onFail('server_16', 0);
    hub.send('ServerListChange');
    return this.serverID !== 0;
  }

  // Game

  /** Runs the missing steps and connects. Returns false on failure. */
  async enter(onFail?: GateFailure): Promise<boolean> {
    const { exitCount } = this;
    const isReady = (this.isKnown && this.serverInfo !== undefined) || (await this.repeatLogin(onFail));
    const isCurrent = () => exitCount === this.exitCount;
    // Binding the account to a platform has discarded the pass meanwhile.
    if (isReady && isCurrent() && !this.pass) return this.enter(onFail);
    const { account, pass, serverInfo, place } = this;
    const ticket =
      isReady && isCurrent() && account && pass && serverInfo
        ? await gate.call(
            'GAME_LOGIN',
            { ...this.accountParams(account), token: pass.token, serv_id: serverInfo.ServId, _time: pass.ts },
            onFail,
          )
        : undefined;
    if (!isCurrent()) return false;
    if (!ticket || !serverInfo) {
      this.pass = undefined;
      // Ends a pending reconnect, which was waiting for this login.
      link.close();
      hub.send('GameLoginFailed');
      return false;
    }
    const { ServId: serv_id } = serverInfo;
    this.ticket = { uid: ticket.Uid, rid: ticket.Rid, ts: ticket.Ts, token: ticket.Token, serv_id };
    this.entered = place;
    gate.home = place.gate;
    rememberServer(serv_id);
    if (!this.isReported) GameData.StatisticProxy.submitExtraData(1);
    this.isReported = true;
    link.connect(socketAddress(serverInfo.GameIp, serverInfo.GamePort));
    return true;
  }

  /** Repeats the last login without messages. */
  private async repeatLogin(onFail?: GateFailure): Promise<boolean> {
    return this.account !== undefined && this.logIn(this.account, { isQuiet: true, onFail });
  }

  /** Closes the connection and opens the login screen. */
  back2Login(): void {
    this.exitCount++;
    this.isReported = false;
    link.close();
    hub.send('GameLoginFailed');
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

  /** The native app requests a logout. */
  private async logout(): Promise<void> {
    if (!this.ticket) return;
    const { loginType } = this;
    if (loginType === LoginType.Facebook || loginType === LoginType.GooglePlay) {
      const answer = await GameData.NativeBridgeProxy.send(platformLogouts[loginType], {});
      if (answer?.code) ports.toast('common_8', [answer.code]);
      if (answer?.code !== 0) return;
    }
    this.pass = undefined;
    if (loginType !== LoginType.QRN) return;
    this.account = undefined;
    this.back2Login();
  }

  // Platforms

  /** Switches to another account by way of a platform. */
  switchLoginType(type: Platform): void {
    void this.logInByPlatform(type, { isSwitch: true }).then((isIn) => isIn && this.back2Login());
  }

  /** Selects the account first: the app has left the old one, even if the gate can't be reached now. */
  private switchTo(account: Account): void {
    // While the client starts: the login screen will ask the app for its account.
    if (!ports.isOpen('UI_LOGIN') && !this.ticket) return;
    this.account = account;
    this.pass = undefined;
    this.back2Login();
    void this.logIn(account);
  }

  /** Binds a guest to a platform account, which works on any device. */
  async bindAccount(type: Platform): Promise<void> {
    const { account } = this;
    if (account?.type !== LoginType.Quick || !this.ticket) return;
    const answer = await GameData.NativeBridgeProxy.send(platformLogins[type], {});
    if (!answer) return;
    if (answer.code !== 0) ports.toast('common_11', [answer.code]);
    const { package_type } = this.accountParams(account);
    const params = { package_type, account: account.name, pwd: '', login_type: type, token: answer.token };
    if (answer.code !== 0 || !(await gate.call('BindGameAccount', params))) return;
    this.selectHome();
    this.account = { ...account, type, name: answer.account.toLowerCase(), token: answer.token };
    remember(this.account);
    ports.close('UI_SettingAccount');
    void ports.alert('sdk_account_1');
  }
}

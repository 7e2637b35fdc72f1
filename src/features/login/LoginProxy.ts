import { clock } from '../../core/clock';
import { isDevice } from '../../core/device';
import { hub, on } from '../../core/hub';
import { phrase } from '../../core/phrases';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { entryParams, GameConfig, type ServerArea, socketAddress } from '../../core/settings';
import { storage } from '../../core/storage';
import { time } from '../../engine/time';
import { type GateFailure, gate, type ServerRow } from '../../net/gate';
import { link } from '../../net/link';
import { leaveGame, login } from '../../net/login';
import { type Account, guest, hasGuest, processPWD, remember, rememberServer } from './memory';
import {
  areaNames,
  isOldUser,
  isPassValid,
  isPlatform,
  LoginType,
  type Platform,
  usualServer,
} from './rules';

declare module '../../core/services' {
  interface Services {
    LoginProxy: LoginProxy;
  }
}

const areaOf = (name: string): ServerArea =>
  Object.hasOwn(GameConfig.areaGates, name) ? (name as ServerArea) : 'America';

/** What the gate gives to somebody it knows. */
interface Pass {
  token: string;
  /** Seconds, as the gate counts. */
  ts: number;
  createdAt: number;
}

/** What the game server wants to see. */
interface Ticket {
  uid: number;
  rid: number;
  ts: number;
  token: string;
  serv_id: number;
}

/** A server, and the gate that knows it. */
interface Place {
  area: ServerArea;
  gate: string;
  serverID: number;
  serverName: string;
}

interface LogInOptions {
  /** Without a word when it succeeds. */
  isQuiet?: boolean;
  onFail?: GateFailure;
  /** The player wants another account than the one he has. */
  isSwitch?: boolean;
}

const forEver = -1;
const platformLogins = {
  [LoginType.Facebook]: 'LoginWithFacebook',
  [LoginType.GooglePlay]: 'LoginWithGooglePlay',
  [LoginType.QRN]: 'LoginWithQRN',
} as const;
const platformLogouts = {
  [LoginType.Facebook]: 'LogoutWithFacebook',
  [LoginType.GooglePlay]: 'LogoutWithGooglePlay',
} as const;
/** Seconds that an app has to tell where it runs. */
const patience = 3;

/**
 * The way into the game: account, pass of the gate, server, ticket, connection. There is one road, `enter`, and it
 * takes the steps that are still missing, at the first entry as after a lost link.
 */
export class LoginProxy extends Service {
  static override readonly survivesReset = true;
  account: Account | undefined;
  /** The servers of the area that was asked for last. */
  servers: readonly ServerRow[] = [];
  serverID = 0;
  /** Days since the server opened. */
  serverOpenDay = 0;
  /** The role has been made just now. */
  isNewRole = false;
  /** The version of the app around the client. */
  versionCode: number | undefined;
  private pass: Pass | undefined;
  private ticket: Ticket | undefined;
  /** The end of the ban that was met last; -1 for none that anybody will see. */
  private bannedUntil = 0;
  /** The app has been told that this login leads into the game. */
  private isCounted = false;
  /** Whoever leaves ends what is still under way. */
  private departures = 0;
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
    // Who makes a role would lose what he has chosen.
    DeviceClockChange: () => ports.isOpen('UI_CREATEROLE') || link.reconnect(),
    Logout: () => void this.logout(),
    ExitGame: () => void this.exitGame(),
    SwitchAccount: ({ code, account, token }) => {
      const { loginType } = this;
      const type = isPlatform(loginType) ? loginType : LoginType.QRN;
      if (code === 0) void this.switchTo({ type, name: account, password: '', token });
      else ports.toast('common_11', [code]);
    },
  });

  override start(): void {
    login.retry = () => {
      this.goHome();
      void this.enter((text) => void leaveGame(text));
    };
    login.alert = async (text) => void (await ports.alert(text));
    login.leave = () => this.back2Login();
  }

  get loginType(): number {
    return this.account?.type ?? storage.ofGate.get<number>('LoginType', LoginType.QRN);
  }

  get serverInfo(): ServerRow | undefined {
    return this.servers.find((server) => server.ServId === this.serverID);
  }

  /** Where the player is, or was last; before that, where he wants to go. He may look at other servers meanwhile. */
  get home(): Place {
    return this.entered ?? this.place;
  }

  /** The player's server and its part of the world. */
  get serverText(): string {
    const { area, serverName } = this.home;
    return phrase('server_17', { area: phrase(areaNames[area]), name: serverName });
  }

  get isOldUser(): boolean {
    return isOldUser(this.pass?.createdAt ?? 0);
  }

  /** The gate knows the player, and still remembers it. */
  get isKnown(): boolean {
    return this.pass !== undefined && isPassValid(this.pass.ts * 1000, clock.now());
  }

  // The account

  /** Makes an account and logs it in. */
  async register(name: string, password: string): Promise<boolean> {
    const account = { type: LoginType.AccountPwd, name, password, token: '' };
    const made = await gate.call('REG_GAME_ACOUNT', { ...this.named(account), pwd: processPWD(password) });
    return made !== undefined && this.logIn({ ...account, name: made.Acount });
  }

  logInWithPassword(name: string, password: string): Promise<boolean> {
    return this.logIn({ type: LoginType.AccountPwd, name, password, token: '' });
  }

  /** The guest of this device. An app knows its device, so he finds his role again after a new installation. */
  async logInAsGuest(): Promise<boolean> {
    const device = hasGuest()
      ? undefined
      : await GameData.NativeBridgeProxy.send('GetDeviceInfo', {}, patience);
    this.versionCode = device?.vc ?? this.versionCode;
    return this.logIn(guest(device?.id));
  }

  /** Asks the app around the client who is there. Where there is none, nobody has an account yet. */
  async logInByPlatform(type: Platform, options?: LogInOptions): Promise<boolean> {
    const answer = await GameData.NativeBridgeProxy.send(platformLogins[type], {});
    if (!answer) return false;
    if (answer.code !== 0) ports.toast('common_11', [answer.code]);
    const account = { type, name: answer.account.toLowerCase(), password: '', token: answer.token };
    if (options?.isSwitch && account.name === this.account?.name) {
      void ports.alert('sdk_account_2');
      return false;
    }
    return answer.code === 0 && this.logIn(account, options);
  }

  private named({ type, name }: Account) {
    return {
      app_id: GameConfig.gameAppID,
      package_type: GameData.SDKProxy.sdkType,
      login_type: type,
      acount: name,
    };
  }

  private async logIn(account: Account, { isQuiet = false, onFail }: LogInOptions = {}): Promise<boolean> {
    const { departures } = this;
    const params = { ...this.named(account), pwd: processPWD(account.password), token: account.token };
    const known = await gate.call('AccountLogin', params, onFail);
    if (!known || departures !== this.departures) return false;
    // A guest who belongs to a platform now comes in by its door.
    if (known.LoginType && known.LoginType !== account.type) {
      return isPlatform(known.LoginType) && this.logInByPlatform(known.LoginType, { isQuiet });
    }
    this.bannedUntil = known.BanExpire;
    if (this.tellBan()) return false;
    this.account = { ...account, name: known.Account };
    this.pass = { token: known.Token, ts: known.Ts, createdAt: known.CreateTime * 1000 };
    if (!(await this.bringServers(onFail)) || departures !== this.departures) return false;
    remember(this.account);
    if (!isQuiet) ports.toast('login_8');
    return true;
  }

  /** Tells a banned player until when, and answers whether he is. */
  tellBan(): boolean {
    const isForEver = this.bannedUntil === forEver;
    if (!isForEver && this.bannedUntil <= clock.now()) return false;
    const until = isForEver ? '' : clock.formatDate(this.bannedUntil, phrase('seal_2'));
    void ports.alert(isForEver ? 'seal_3' : 'seal_1', { values: [until] }).then(() => {
      if (!this.scope.isOver && !ports.isOpen('UI_LOGIN')) this.back2Login();
    });
    return true;
  }

  // The server

  get serverArea(): ServerArea {
    return areaOf(storage.store.getItem('ServerArea') ?? '');
  }

  /** Sets the gate of the player's part of the world. At the first start an app may know where he is. */
  async initServerArea(): Promise<void> {
    const isFirst = !storage.store.getItem('ServerArea');
    const place = isFirst && (await GameData.NativeBridgeProxy.send('ip2location', {}, patience));
    this.setServerArea(place ? areaOf(place.area) : this.serverArea);
  }

  private get place(): Place {
    const { serverArea: area, serverID, serverInfo } = this;
    return { area, gate: GameConfig.gateHttpAddr, serverID, serverName: serverInfo?.ServName ?? '' };
  }

  private set place({ area, gate, serverID }: Place) {
    storage.store.setItem('ServerArea', area);
    GameConfig.gateHttpAddr = gate;
    this.serverID = serverID;
  }

  /** Forgets what was looked at since the player entered. */
  private goHome(): void {
    this.pass = undefined;
    this.place = this.home;
  }

  private setServerArea(area: ServerArea): void {
    storage.store.setItem('ServerArea', area);
    GameConfig.gateHttpAddr =
      entryParams.get('gateHttpAddr') ?? (GameConfig.areaGates[area] || GameConfig.gateHttpAddr);
  }

  /** Looks for servers in another part of the world. When that fails, everything stays as it was. */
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

  private async bringServers(onFail?: GateFailure): Promise<boolean> {
    const { account, pass } = this;
    if (!account || !pass) return false;
    const { package_type, login_type, acount } = this.named(account);
    const params = { package_type, login_type, account: acount, token: pass.token, _time: pass.ts };
    const servers = await gate.call('APP_SERV_LIST', params, onFail);
    if (!servers) return false;
    this.servers = servers;
    if (!this.serverInfo) this.serverID = usualServer(servers, this.isOldUser)?.ServId ?? 0;
    if (this.serverID) rememberServer(this.serverID);
    else void ports.alert('server_16');
    hub.send('ServerListChange');
    return this.serverID !== 0;
  }

  // The game

  /** Leads into the game by the steps that are still missing. */
  async enter(onFail?: GateFailure): Promise<boolean> {
    const { departures } = this;
    const isReady = (this.isKnown && this.serverInfo !== undefined) || (await this.comeBack(onFail));
    const { account, pass, serverInfo, place } = this;
    const isHere = () => departures === this.departures;
    const ticket =
      isReady && isHere() && account && pass && serverInfo
        ? await gate.call(
            'GAME_LOGIN',
            { ...this.named(account), token: pass.token, serv_id: serverInfo.ServId, _time: pass.ts },
            onFail,
          )
        : undefined;
    if (!isHere()) return false;
    if (!ticket || !serverInfo) {
      this.pass = undefined;
      // A lost link has been waiting for this; nothing comes back by itself now.
      link.close();
      hub.send('GameLoginFailed');
      return false;
    }
    const { ServId: serv_id } = serverInfo;
    this.ticket = { uid: ticket.Uid, rid: ticket.Rid, ts: ticket.Ts, token: ticket.Token, serv_id };
    this.entered = place;
    gate.home = place.gate;
    rememberServer(serv_id);
    if (!this.isCounted) GameData.StatisticProxy.submitExtraData(1);
    this.isCounted = true;
    link.connect(socketAddress(serverInfo.GameIp, serverInfo.GamePort));
    return true;
  }

  /** Logs in again who was there before, without a word. */
  private async comeBack(onFail?: GateFailure): Promise<boolean> {
    return (
      this.account !== undefined && this.logIn(this.account, { isQuiet: true, ...(onFail && { onFail }) })
    );
  }

  /** Drops the connection and shows the login scene. */
  back2Login(isForced = false): void {
    this.departures++;
    this.isCounted = false;
    link.close();
    hub.send('GameLoginFailed');
    ports.close('UI_CREATEROLE');
    ports.close('UI_SysNotice');
    if (isForced || !ports.isOpen('UI_LOGIN')) ports.open('UI_LOGIN');
  }

  async exitGame(): Promise<void> {
    if (!(await ports.alert('exit_1', { cancel: true }))) return;
    GameData.StatisticProxy.submitExtraData(5);
    if (isDevice('Native')) void GameData.NativeBridgeProxy.send('ExitGameComfirm', {});
    else this.back2Login();
  }

  /** The app wants the player out of his account. */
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
    this.back2Login(true);
  }

  // Platforms

  /** Takes another account of the player, by way of a platform. */
  switchLoginType(type: Platform): void {
    void this.logInByPlatform(type, { isSwitch: true }).then((isIn) => isIn && this.back2Login(true));
  }

  private async switchTo(account: Account): Promise<void> {
    if (await this.logIn({ ...account, name: account.name.toLowerCase() })) this.back2Login(true);
  }

  /** Ties a guest to a platform, so that he can come back from any device. */
  async bindAccount(type: Platform): Promise<void> {
    const { account } = this;
    if (account?.type !== LoginType.Quick || !this.ticket) return;
    const answer = await GameData.NativeBridgeProxy.send(platformLogins[type], {});
    if (!answer) return;
    if (answer.code !== 0) ports.toast('common_11', [answer.code]);
    const { package_type } = this.named(account);
    const params = { package_type, account: account.name, pwd: '', login_type: type, token: answer.token };
    if (answer.code !== 0 || !(await gate.call('BindGameAccount', params))) return;
    this.goHome();
    this.account = { ...account, type, name: answer.account.toLowerCase(), token: answer.token };
    remember(this.account);
    ports.close('UI_SettingAccount');
    void ports.alert('sdk_account_1');
  }
}

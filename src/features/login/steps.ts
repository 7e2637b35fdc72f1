import { clock } from '../../core/clock';
import { phrase } from '../../core/phrases';
import { GameData } from '../../core/services';
import { GameConfig, type ServerArea } from '../../core/settings';
import { isPlatform, type Platform } from '../../game/loginTypes';
import type { ServerRow } from '../../net/gate';
import { Failure } from '../../net/login';
import type { Attempt } from './Attempt';
import { type Account, processPWD } from './memory';
import { isOldUser, isPassValid, usualServer } from './rules';

/** A gate with its servers, and the selected one. */
export interface Place {
  readonly area: ServerArea;
  /** URL of the gate. */
  readonly gate: string;
  readonly servers: readonly ServerRow[];
  /** 0 until the servers are known. */
  readonly serverID: number;
}

/** Issued by the gate for an authenticated account. */
interface Pass {
  token: string;
  /** In seconds. */
  ts: number;
  uid: number;
  createdAt: number;
  /** End of a ban in ms, -1 if permanent, otherwise 0. */
  bannedUntil: number;
}

/** An account that a gate has accepted. */
export interface Session extends Place {
  readonly account: Account;
  readonly pass: Pass;
}

/** Credentials for the game server, sent with C2S_AUTH. */
export interface Ticket {
  uid: number;
  rid: number;
  ts: number;
  token: string;
  serv_id: number;
}

export class Ban extends Failure {}

const permanentBan = -1;

export const serverOf = ({ servers, serverID }: Place): ServerRow | undefined =>
  servers.find((server) => server.ServId === serverID);

/** Whether the account may enter the test server. Reviewers of an app store may, too. */
export const canTest = (pass?: Pass): boolean =>
  (GameConfig.isCheck && GameData.AppProxy.isInReview) || isOldUser(pass?.createdAt ?? 0);

export const accountParams = ({ type, name }: Account) => ({
  app_id: GameConfig.gameAppID,
  package_type: GameData.SDKProxy.sdkType,
  login_type: type,
  acount: name,
});

/** Whether the session can be entered without another login. */
export const isReady = (chosen: Place & Partial<Session>): chosen is Session =>
  chosen.account !== undefined &&
  chosen.pass !== undefined &&
  isPassValid(chosen.pass.ts * 1000, clock.now()) &&
  serverOf(chosen) !== undefined;

/**
 * Logs in at a gate. Asks the native app for a new login if a guest is bound to a platform by now, or if the
 * platform's token has expired.
 */
export async function authenticate(
  attempt: Attempt,
  place: Place,
  account: Account,
  isConfirmed = false,
): Promise<Session> {
  const askApp = async (type: Platform, failure: Failure) => {
    const confirmed = isConfirmed ? undefined : await attempt.askPlatform(type);
    if (!confirmed) throw failure;
    return authenticate(attempt, place, confirmed, true);
  };
  const params = { ...accountParams(account), pwd: processPWD(account.password), token: account.token };
  const answer = await attempt.ask(place.gate, 'AccountLogin', params).catch((failure: Failure) => failure);
  if (answer instanceof Failure) {
    if (answer.isUnreachable || !isPlatform(account.type)) throw answer;
    return askApp(account.type, answer);
  }
  const { LoginType: type, Account: name, Token, Ts, Uid, CreateTime, BanExpire } = answer;
  if (type && type !== account.type) {
    const failure = new Failure('ErrGuestAccountHasBind');
    if (!isPlatform(type)) throw failure;
    return askApp(type, failure);
  }
  const pass = { token: Token, ts: Ts, uid: Uid, createdAt: CreateTime * 1000, bannedUntil: BanExpire };
  return { ...place, servers: [], account: { ...account, name }, pass };
}

/** Loads the servers, and selects one if the last one isn't listed. */
export async function loadServers(attempt: Attempt, session: Session): Promise<Session> {
  const { account, pass, gate } = session;
  const { bannedUntil } = pass;
  if (bannedUntil === permanentBan) throw new Ban('seal_3');
  if (bannedUntil > pass.ts * 1000)
    throw new Ban('seal_1', [clock.formatDate(bannedUntil, phrase('seal_2'))]);
  const { package_type, login_type, acount } = accountParams(account);
  const params = { package_type, login_type, account: acount, token: pass.token, _time: pass.ts };
  const servers = (await attempt.ask(gate, 'APP_SERV_LIST', params)) ?? [];
  const listed = { ...session, servers };
  const serverID = (serverOf(listed) ?? usualServer(servers, canTest(pass)))?.ServId;
  if (!serverID) throw new Failure('server_16');
  return { ...listed, serverID };
}

/** Requests admission to the selected server. */
export async function requestTicket(
  attempt: Attempt,
  { account, pass, gate, serverID }: Session,
): Promise<Ticket> {
  const params = { ...accountParams(account), token: pass.token, serv_id: serverID, _time: pass.ts };
  const { Uid, Rid, Ts, Token } = await attempt.ask(gate, 'GAME_LOGIN', params);
  return { uid: Uid, rid: Rid, ts: Ts, token: Token, serv_id: serverID };
}

import { entryParams, GameConfig } from '../core/settings';
import { waits } from '../core/waits';
import { time } from '../engine/time';
import { leaveGame, login } from './login';

const paths = {
  APP_GAME_INFO: '/api/get_app_game_info',
  APP_RES_DETAILS: '/api/get_app_res_details',
  APP_SERV_LIST: '/api/get_app_serv_list',
  APP_NOTICE_LIST: '/api/get_app_notice_list',
  REG_GAME_ACOUNT: '/api/reg_game_acount',
  AccountLogin: '/api/account_login',
  GAME_LOGIN: '/api/game_login',
  GET_NEW_ORDER: '/api/get_new_order',
  BindGameAccount: '/api/bind_game_account',
  RechargeGooglePlayCallback: '/recharge/googleplay/callback',
  RechargeIOSPlayCallback: '/recharge/iap/callback',
} as const;

/** What concerns the role that plays. Its gate hears it, whatever other gate was looked at since. */
const ofRole: readonly string[] = [
  'GET_NEW_ORDER',
  'BindGameAccount',
  'RechargeGooglePlayCallback',
  'RechargeIOSPlayCallback',
];

export interface ServerRow {
  GameIp: string;
  GamePort: number;
  OpenDate: string;
  ServId: number;
  ServName: string;
  Sort: number;
  Status: number;
  StopMessage: string;
  LastLoginTime?: number;
  RoleName?: string;
  Combat?: number;
}

interface AppParams {
  app_id: number;
  package_type: number;
}

interface LoginParams extends AppParams {
  login_type: number;
  /** Spelt so. */
  acount: string;
}

/** What each call takes and gives. Values go as they are: the gate link encodes them. */
interface GateCalls {
  APP_GAME_INFO: {
    params: AppParams;
    data: { ReviewVersions?: string; VersionCode?: number; NewPackageName?: string };
  };
  APP_RES_DETAILS: { params: AppParams; data: object };
  APP_SERV_LIST: {
    params: { package_type: number; login_type: number; account: string; token: string; _time: number };
    data: ServerRow[];
  };
  APP_NOTICE_LIST: {
    params: { lan?: string; app_id?: number; package_type: number };
    data: { list: { Title: string; Content: string; Icon: string }[] };
  };
  REG_GAME_ACOUNT: { params: LoginParams & { pwd: string }; data: { Acount: string } };
  AccountLogin: {
    params: LoginParams & { pwd: string; token: string };
    data: {
      Account: string;
      Token: string;
      Ts: number;
      Uid: number;
      CreateTime: number;
      BanExpire: number;
      LoginType: number;
    };
  };
  GAME_LOGIN: {
    params: LoginParams & { token: string; serv_id: number; _time: number };
    data: { Uid: number; Rid: number; Ts: number; Token: string };
  };
  GET_NEW_ORDER: {
    params: {
      lan: string;
      package_type: number;
      serv_id: number;
      rid: number;
      product_id: number;
      sdk_product_id: string;
      order_id: string;
      pay_type: number;
      amount: number;
      sign: string;
    };
    data: { OrderId: string };
  };
  BindGameAccount: {
    params: { package_type: number; account: string; pwd: string; login_type: number; token: string };
    data: object;
  };
  RechargeGooglePlayCallback: {
    params: { iapdata: string; sign: string; ext: string; package_type: number; purchase_token: string };
    data: { purchase_token: string };
  };
  RechargeIOSPlayCallback: { params: Record<string, string | number>; data: object };
}

/** The phrase that tells why, and the gate's code; -9999 when the gate can't be reached. */
export type GateFailure = (phrase: string, code: number) => void;

interface Reply {
  code: number;
  message: string;
  data: unknown;
}

const unreachable = -9999;
const retries = 3;
const retryDelay = 3.33;
const timeLimit = 10;
/** A wait outlasts one try and the pause after it. */
const waitLimit = timeLimit + retryDelay + 1;
const mostEntryRows = 50;

const underWay = new Set<string>();

const encode = (params: object): string =>
  Object.entries(params)
    .map((pair) => pair.map((part) => encodeURIComponent(String(part))).join('='))
    .join('&');

/** One try; nothing when it fails. An address holds secrets, so no error that names it leaves this place. */
async function request(address: string): Promise<Reply | undefined> {
  const abort = new AbortController();
  const cancel = time.after(timeLimit, () => abort.abort());
  try {
    const response = await fetch(address, { signal: abort.signal, cache: 'no-store' });
    const reply = response.ok ? await response.json() : undefined;
    return typeof reply?.code === 'number' ? reply : undefined;
  } catch {
    return undefined;
  } finally {
    cancel();
  }
}

function tell(phrase: string, code: number): void {
  if (code === unreachable) void leaveGame(phrase);
  else void login.alert(phrase);
}

/** The game server that the page's address names, as often as it asks for. */
function entryServers(): ServerRow[] {
  const text = (name: string) => entryParams.get(name) ?? '';
  const number = (name: string) => Number(text(name)) || 0;
  if (!text('GameIp') || !text('GamePort')) return [];
  return Array.from({ length: Math.min(mostEntryRows, number('multi') || 1) }, () => ({
    GameIp: text('GameIp'),
    GamePort: number('GamePort'),
    OpenDate: text('OpenDate'),
    ServId: number('ServId'),
    ServName: text('ServName'),
    Sort: number('Sort'),
    Status: number('Status'),
    StopMessage: text('StopMessage'),
  }));
}

/**
 * Calls the gate and gives its data, or nothing when that fails: then the player has been told, or `onFail` was
 * called. The same call made again while the first is under way is not sent, and ends at once.
 */
async function call<N extends keyof GateCalls>(
  name: N,
  params: GateCalls[N]['params'],
  onFail: GateFailure = tell,
): Promise<GateCalls[N]['data'] | undefined> {
  const path = paths[name];
  const host = ofRole.includes(name) ? gate.home : GameConfig.gateHttpAddr;
  const address = `${host}${path}?${encode(params)}`;
  if (underWay.has(address)) return undefined;
  underWay.add(address);
  let reply: Reply | undefined;
  for (let tried = 0; !reply && tried <= retries; tried++) {
    if (tried > 0) await time.wait(retryDelay);
    waits.add(path, { seconds: waitLimit });
    reply = await request(address);
  }
  underWay.delete(address);
  waits.remove(path);
  if (!reply) {
    onFail('error_local_4', unreachable);
    return undefined;
  }
  if (reply.code !== 0) {
    onFail(reply.message, reply.code);
    return undefined;
  }
  if (name === 'APP_SERV_LIST' && Array.isArray(reply.data)) reply.data.push(...entryServers());
  return reply.data as GateCalls[N]['data'];
}

/** The server before the game: accounts, servers, notices, payments. */
export const gate = {
  call,
  /** The address through which the game was entered. */
  home: '',
};

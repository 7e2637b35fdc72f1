import { entryParams, GameConfig } from '../core/settings';
import { waits } from '../core/waits';
import { Scope } from '../engine/scope';
import { time } from '../engine/time';
import { Failure, showFailure } from './login';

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

/**
 * Calls about the current role. They go to the gate of its login, even if another gate has been selected
 * since.
 */
const roleCalls: readonly string[] = [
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
  /** The API spells it like this. */
  acount: string;
}

/** Parameters and data of each call. The values needn't be encoded. */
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

interface Reply {
  code: number;
  message: string;
  data: unknown;
}

const retries = 3;
const retryDelay = 3.33;
const timeLimit = 10;
/** In seconds. Covers one attempt and the delay after it. */
const waitLimit = timeLimit + retryDelay + 1;
const maxEntryRows = 50;

const pending = new Set<string>();

const encode = (params: object): string =>
  Object.entries(params)
    .map((pair) => pair.map((part) => encodeURIComponent(String(part))).join('='))
    .join('&');

/** One attempt; undefined on failure. Errors are dropped, since the URL contains credentials. */
async function request(address: string, scope: Scope): Promise<Reply | undefined> {
  const controller = new AbortController();
  const abort = scope.add(() => controller.abort());
  const cancel = time.after(timeLimit, abort);
  try {
    const response = await fetch(address, { signal: controller.signal, cache: 'no-store' });
    const reply = response.ok ? await response.json() : undefined;
    return typeof reply?.code === 'number' ? reply : undefined;
  } catch {
    return undefined;
  } finally {
    cancel();
    scope.drop(abort);
  }
}

/** Returns the game server in the page's URL, repeated as often as the URL demands. */
function entryServers(): ServerRow[] {
  const text = (name: string) => entryParams.get(name) ?? '';
  const number = (name: string) => Number(text(name)) || 0;
  if (!text('GameIp') || !text('GamePort')) return [];
  return Array.from({ length: Math.min(maxEntryRows, number('multi') || 1) }, () => ({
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

const addressOf = (host: string, name: keyof typeof paths, params: object): string =>
  `${host.replace(/\/+$/, '')}${paths[name]}?${encode(params)}`;

/** Calls a gate and returns its data, or throws a `Failure`. Stops when the scope ends. */
async function ask<N extends keyof GateCalls>(
  host: string,
  name: N,
  params: GateCalls[N]['params'],
  scope = new Scope(),
): Promise<GateCalls[N]['data']> {
  const address = addressOf(host, name, params);
  const wait = { name };
  const stopWaiting = scope.add(() => waits.remove(wait));
  let reply: Reply | undefined;
  for (let tried = 0; !reply && tried <= retries; tried++) {
    if (tried > 0) await time.wait(retryDelay, scope);
    waits.add(wait, { seconds: waitLimit });
    reply = await request(address, scope);
  }
  stopWaiting();
  if (!reply) throw new Failure('error_local_4', undefined, Failure.unreachable);
  if (reply.code !== 0) throw new Failure(reply.message, undefined, reply.code);
  if (name === 'APP_SERV_LIST' && Array.isArray(reply.data)) reply.data.push(...entryServers());
  return reply.data as GateCalls[N]['data'];
}

/**
 * Calls the gate and returns its data. On failure, calls `onFail` or shows the error, and returns undefined.
 * Also returns undefined, without a request, while the same call is pending.
 */
async function call<N extends keyof GateCalls>(
  name: N,
  params: GateCalls[N]['params'],
  onFail?: (phrase: string, code: number) => void,
): Promise<GateCalls[N]['data'] | undefined> {
  const host = roleCalls.includes(name) ? gate.home : GameConfig.gateHttpAddr;
  const address = addressOf(host, name, params);
  if (pending.has(address)) return undefined;
  pending.add(address);
  try {
    return await ask(host, name, params).finally(() => pending.delete(address));
  } catch (error) {
    const failure = error as Failure;
    if (onFail) onFail(failure.phrase, failure.code);
    else showFailure(failure);
    return undefined;
  }
}

/** The HTTP server for accounts, the server list, notices and payments. */
export const gate = {
  ask,
  call,
  /** URL of the gate that was used for the login. */
  home: '',
};

/** Whether a host is reached with TLS or without. */
type Safety = 'secure' | 'plain';

export type ServerArea = 'Asia' | 'Europe' | 'America';

/** Settings of the deployment, loaded before the first scene. */
export const GameConfig = {
  /** Base URL of the gate; empty for the page's own server. */
  gateHttpAddr: '',
  /** Gates by region. Regions without one can't be chosen. */
  areaGates: { Asia: '', Europe: '', America: '' } as Partial<Record<ServerArea, string>>,
  /** Replace `areaGates` while a store reviews the app. */
  reviewGates: { Asia: '', Europe: '', America: '' } as Partial<Record<ServerArea, string>>,
  /** Salt of password hashes, the same as at the gate. Base64, since it consists of symbols. */
  loginSalt: 'Jn4rXSRbPyZ7OyQzOTE4MDYy',
  /** Hosts that entry parameters may use for the login, besides the page's own. */
  hosts: { localhost: 'plain', '127.0.0.1': 'plain' } as Record<string, Safety>,
  gameAppID: 1,
  /** Runs inside the native app. */
  isNative: false,
  /** Shows debug controls in the login and main scenes. */
  debugMode: false,
  /** 0 turns the tutorial off. */
  guideFlag: 1,
  EnableRecharge: true,
  /** Offers the Android products in desktop browsers. */
  sellsToDesktops: false,
  /** Salt of order signatures, the same as at the gate. */
  orderSalt: 'r7Kq2vXe9',
  /** A build for a store's review. */
  isCheck: false,
  /** URL of the `/share` page, which shared links open; empty for the gate's. */
  sharePageUrl: '',
  /** Hides the share buttons. */
  banShare: true,
  /** The game's id at the social network, and the URL of its SDK. Browsers on Windows need both to share. */
  socialAppId: '',
  socialSdkUrl: 'https://connect.facebook.net/en_US/sdk.js',
  /** Allows logins with an account and all languages. */
  EnableAccountLogin: false,
  /** The game's page on a social network. */
  socialPageUrl: '',
  openClientQuestion: false,
  clientQuestionUrl: '',
};

let page: URL | undefined;

/** Trusted parameters of the page's URL. */
export const entryParams = new Map<string, string>();

const isTrusted = (host: string): boolean => host === page?.hostname || Object.hasOwn(GameConfig.hosts, host);

function isSecure(host: string): boolean {
  if (host === page?.hostname) return page.protocol === 'https:';
  return !Object.hasOwn(GameConfig.hosts, host) || GameConfig.hosts[host] === 'secure';
}

/** WebSocket URL of a game server. */
export const socketAddress = (host: string, port: number | string): string =>
  `${isSecure(host) ? 'wss' : 'ws'}://${host}:${port}`;

function parseUrl(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}

/** Normalizes the URL of a gate; undefined if its host isn't trusted. */
export function trustedGate(address: string): string | undefined {
  const url = parseUrl(address);
  if (!url || !/^https?:$/.test(url.protocol) || !isTrusted(url.hostname)) return undefined;
  const { hostname, host, pathname } = url;
  return `${isSecure(hostname) ? 'https' : 'http'}://${host}${pathname.replace(/\/+$/, '')}`;
}

/** Reads the parameters of the page's URL. */
export function readEntryParams(address: string): void {
  page = new URL(address);
  entryParams.clear();
  for (const [name, value] of page.searchParams) entryParams.set(name, value);

  const gate = trustedGate(entryParams.get('gateHttpAddr') ?? '');
  if (gate === undefined) entryParams.delete('gateHttpAddr');
  else {
    entryParams.set('gateHttpAddr', gate);
    GameConfig.gateHttpAddr = gate;
  }
  if (!isTrusted(entryParams.get('GameIp') ?? '') || !/^\d+$/.test(entryParams.get('GamePort') ?? '')) {
    entryParams.delete('GameIp');
    entryParams.delete('GamePort');
  }
  if (entryParams.has('guideFlag'))
    GameConfig.guideFlag = Number.parseInt(entryParams.get('guideFlag') ?? '', 10) || 0;
}

/** Whether a host is spoken to over TLS or in the clear. */
type Safety = 'secure' | 'plain';

export type ServerArea = 'Asia' | 'Europe' | 'America';

/** What a deployment decides. Its values are set before the first scene opens. */
export const GameConfig = {
  /** Base address of the gate; empty for the server that the page came from. */
  gateHttpAddr: '',
  /** The gates by area of the world; without one, an area can't be chosen. */
  areaGates: { Asia: '', Europe: '', America: '' } as Partial<Record<ServerArea, string>>,
  /** Take their place while a store reviews a package made for it. */
  reviewGates: { Asia: '', Europe: '', America: '' } as Partial<Record<ServerArea, string>>,
  /** Goes into the digest of a password; the gate has the same. Kept encoded, for it is all signs. */
  loginSalt: 'Jn4rXSRbPyZ7OyQzOTE4MDYy',
  /** Hosts, besides the page's own, that an address with entry parameters may send the login to. */
  hosts: { localhost: 'plain', '127.0.0.1': 'plain' } as Record<string, Safety>,
  gameAppID: 1,
  /** The client runs inside an app of its own. */
  isNative: false,
  /** Shows the debug controls of the login and main scenes. */
  debugMode: false,
  /** 0 keeps the tutorial off. */
  guideFlag: 1,
  EnableRecharge: true,
  /** Offers browsers on a desktop what Android has. */
  sellsToDesktops: false,
  /** Goes into the sign of an order; the gate has the same. */
  orderSalt: 'r7Kq2vXe9',
  /** A package made for a store's review. */
  isCheck: false,
  /** Where `/share` shows the game to those who were sent a link; empty for the gate's address. */
  sharePageUrl: '',
  /** Hides the share buttons. */
  banShare: true,
  /** Login with an account of one's own, and the choice among all languages. */
  EnableAccountLogin: false,
  /** The page of the game on a social network. */
  socialPageUrl: '',
  openClientQuestion: false,
  clientQuestionUrl: '',
};

let page: URL | undefined;

/** What the address of the page asks for, as far as it may. */
export const entryParams = new Map<string, string>();

const isTrusted = (host: string): boolean => host === page?.hostname || Object.hasOwn(GameConfig.hosts, host);

function isSecure(host: string): boolean {
  if (host === page?.hostname) return page.protocol === 'https:';
  return !Object.hasOwn(GameConfig.hosts, host) || GameConfig.hosts[host] === 'secure';
}

/** The address of a game server. */
export const socketAddress = (host: string, port: number | string): string =>
  `${isSecure(host) ? 'wss' : 'ws'}://${host}:${port}`;

function parsed(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}

/** A gate that someone names from outside, or nothing when it isn't trusted. */
export function trustedGate(address: string): string | undefined {
  const url = parsed(address);
  if (!url || !/^https?:$/.test(url.protocol) || !isTrusted(url.hostname)) return undefined;
  const { hostname, host, pathname } = url;
  return `${isSecure(hostname) ? 'https' : 'http'}://${host}${pathname.replace(/\/+$/, '')}`;
}

/** Reads the entry parameters of the page's address. */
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

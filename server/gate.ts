/*
 * Answers the client's HTTP requests around the game connection: registration and login, the
 * server list, tickets for the game server, and purchases. `answer` looks up the action for a
 * path, runs it, and turns a `GateError` into a reply with a phrase. A client first logs in for a
 * token, then sends it with its time for the server list and for `/api/game_login`, which issues
 * the ticket. Logins and platform tokens live in the gate's own memory, while accounts, orders and
 * receipts belong to the shared world.
 */
import { createHash, randomBytes } from 'node:crypto';
import { LoginType } from '../src/game/loginTypes';
import type { ServerRow } from '../src/net/gate';
import { type Account, Accounts, checkPassword, hashPassword } from './accounts';
import { inSeconds } from './clock';
import { credit, productNamed } from './features/recharge/purchases';
import type { GameServer } from './game';
import notices from './notices.json';
import { appStoreReceipt, googlePlayReceipt, type Receipt } from './receipts';
import { servers } from './servers';
import { settings } from './settings';

/** `message` is a key of the client's phrases. */
interface GateReply {
  code: number;
  message: string;
  data?: unknown;
}

type Query = Readonly<Record<string, string>>;

class GateError extends Error {}
/**
 * Typed `never`, so that `?? fail(...)` leaves a plain value type. Callers write `return
 * fail(...)` where the compiler must narrow a variable afterwards, because it does not do so for a
 * bare call of this constant.
 */
const fail = (phrase: string): never => {
  throw new GateError(phrase);
};

/**
 * Values of a server's `Status`. Such a server accepts no login and is sorted behind the open
 * ones.
 */
const inMaintenance: readonly number[] = [1, 6];
const tokenSeconds = 8 * 3600;
/** With more players, another server is preselected for new ones. The bots can lead alliances for about 300. */
const playersPerServer = 150;

/** In characters. A receipt can contain all earlier purchases. */
const maxReceiptLength = 200_000;

/** Returns a query parameter. Fails if it is missing or too long. */
const text = (query: Query, name: string, maxLength = 200): string => {
  const value = query[name] ?? '';
  return value && value.length <= maxLength ? value : fail('ErrParameter');
};
/**
 * Accepts one to ten digits, so signs, fractions and exponents fail before `Number` could accept
 * them.
 */
const number = (query: Query, name: string): number => {
  const value = text(query, name);
  return /^\d{1,10}$/.test(value) ? Number(value) : fail('ErrParameter');
};

/** The HTTP API for accounts, server list, notices and orders. */
export class Gate {
  private readonly accounts: Accounts;
  /**
   * By token, oldest login first. `removeOldLogins` relies on this order to stop at the first
   * recent one.
   */
  private readonly logins = new Map<string, { account: Account; ts: number }>();
  /**
   * From token to `type/account`.
   */
  private readonly platformTokens = new Map<string, string>();

  constructor(
    private readonly game: GameServer,
    private readonly orderSalt = settings.orderSalt,
  ) {
    this.accounts = new Accounts(game.world.shared.accounts);
  }

  /**
   * @param host the request's host, at which the client also finds the game server
   * @param language of the player's device, such as `zh-CN`
   */
  async answer(path: string, query: Query, host = 'localhost:80', language = 'en'): Promise<GateReply> {
    // The own-property check keeps a path such as `constructor` from finding something inherited.
    const action = Object.hasOwn(this.actions, path) ? this.actions[path] : undefined;
    if (!action) return { code: 404, message: 'ErrParameter' };
    try {
      const data = await action(query, host, language);
      // Also raised by actions that just read; a failed action leaves it as it was.
      this.game.world.revision++;
      return { code: 0, message: '', data };
    } catch (error) {
      if (error instanceof GateError) return { code: 1, message: error.message };
      console.error(path, error);
      return { code: 1, message: 'ErrSystem' };
    }
  }

  /**
   * Returns the name of the guest that a request logs in. It is the one in the browser's cookie if the page has
   * lost its name and created a new one: Safari deletes stored data after a week without a visit.
   */
  guestOf(path: string, { login_type, acount }: Query, remembered = ''): string | undefined {
    if (path !== '/api/account_login' || Number(login_type) !== LoginType.Quick) return undefined;
    const isKnown = (name = '') => this.accounts.find(LoginType.Quick, name) !== undefined;
    // The cookie wins just when it names a known guest and the request doesn't. If both are known,
    // or neither, the request's name stands.
    return isKnown(remembered) && !isKnown(acount) ? remembered : acount;
  }

  /** Simulates a login at a platform. Returns the token that proves it to the gate. */
  platformLogin(type: number, account: string): string {
    const token = randomBytes(16).toString('hex');
    this.platformTokens.set(token, `${type}/${account}`);
    return token;
  }

  private readonly actions: Readonly<
    Record<string, (query: Query, host: string, language: string) => unknown>
  > = {
    '/api/get_app_game_info': () => ({ ReviewVersions: '', VersionCode: 0, NewPackageName: '' }),
    '/api/get_app_res_details': () => ({}),
    '/api/get_app_notice_list': ({ lan = 'en' }) => ({
      list: Object.hasOwn(notices, lan) ? notices[lan as keyof typeof notices] : notices.en,
    }),

    '/api/reg_game_acount': async (query) => {
      const name = text(query, 'acount');
      // Hashing comes before the lookup: nothing is awaited between the lookup and `add`, so two
      // requests at once can't both register the name.
      const secret = await hashPassword(text(query, 'pwd'));
      if (this.accounts.find(LoginType.AccountPwd, name)) fail('ErrAccountExists');
      this.accounts.add(LoginType.AccountPwd, name, this.game.world.now, secret);
      return { Acount: name };
    },

    '/api/account_login': async (query) => {
      const account = await this.accountOf(query);
      // A guest who has been bound gets no token here; the reply's `LoginType` tells which
      // platform to use instead.
      const isPlatformRequired = account.boundTo !== 0 && number(query, 'login_type') === LoginType.Quick;
      const Token = isPlatformRequired ? '' : randomBytes(16).toString('hex');
      const Ts = inSeconds(this.game.world.now);
      this.removeOldLogins();
      if (Token) this.logins.set(Token, { account, ts: Ts });
      return {
        Account: text(query, 'acount'),
        Token,
        Ts,
        Uid: account.uid,
        CreateTime: inSeconds(account.createdAt),
        BanExpire: 0,
        LoginType: isPlatformRequired ? account.boundTo : 0,
      };
    },

    '/api/get_app_serv_list': (query, host, language) => {
      const { uid } = this.requireLogin(query);
      // `URL` drops the default port: `localhost:80` gives an empty `port`, which becomes 80 again
      // below, while `localhost:8080` gives 8080.
      const { hostname, port } = new URL(`http://${host}`);
      return servers.map(({ names, ...server }) => {
        const player = this.game.playerOf(uid, server.ServId);
        return {
          ...server,
          Sort: this.sortValueOf(server),
          ServName: names[language.slice(0, 2) as keyof typeof names] ?? names.en,
          GameIp: hostname,
          GamePort: Number(port) || 80,
          OpenDate: '',
          StopMessage: '',
          LastLoginTime: player?.record.seenAt ?? 0,
          RoleName: player?.person.name ?? '',
          Combat: player ? this.game.world.powerOf(player.person) : 0,
        };
      });
    },

    '/api/game_login': (query) => {
      const { uid } = this.requireLogin(query);
      const server = servers.find(({ ServId }) => ServId === number(query, 'serv_id'));
      if (!server) return fail('ErrNotExistsServ');
      if (inMaintenance.includes(server.Status)) fail('ErrMaintain');
      return this.game.issueTicket(uid, server.ServId);
    },

    '/api/bind_game_account': (query) => {
      const guest =
        this.accounts.find(LoginType.Quick, text(query, 'account')) ?? fail('ErrAccountNotExists');
      if (guest.boundTo !== 0) fail('ErrGuestAccountHasBind');
      const type = number(query, 'login_type');
      // Fails unless the token was issued for this platform, so the name comes from the token and
      // not from the request.
      const name = this.platformAccount(type, text(query, 'token'));
      // A platform account that already leads to an account can't be bound to a second one.
      if (this.accounts.find(type, name)) fail('ErrThirdAccountHasExist');
      this.accounts.bind(guest, type, name);
      return {};
    },

    '/api/get_new_order': (query) => {
      const signed = ['package_type', 'serv_id', 'rid', 'product_id', 'sdk_product_id', 'pay_type', 'amount'];
      // The order of the names is part of the signature. For package type 1, server 1, `rid` 1001,
      // product 3, `p3`, pay type 1 and amount 6 the text is `1110013p316`, and the salt follows.
      const parts = signed.map((name) => text(query, name)).join('');
      const sign = createHash('md5')
        .update(parts + this.orderSalt)
        .digest('hex');
      if (text(query, 'sign').toLowerCase() !== sign) fail('ErrSign');
      const { now, shared } = this.game.world;
      // The number comes from the map's size, so orders must stay in the map; after a removal, an
      // ID could repeat and replace another order.
      const OrderId = `L${shared.orders.size + 1}`;
      shared.orders.set(OrderId, {
        rid: number(query, 'rid'),
        productId: number(query, 'product_id'),
        placedAt: now,
        storeId: query.order_id ? text(query, 'order_id') : '',
      });
      return { OrderId };
    },
    '/recharge/googleplay/callback': async (query) => {
      const data = text(query, 'iapdata', maxReceiptLength);
      await this.deliverPurchase(
        'googleplay',
        googlePlayReceipt(data, text(query, 'sign', maxReceiptLength)),
      );
      return { purchase_token: text(query, 'purchase_token', maxReceiptLength) };
    },
    '/recharge/iap/callback': async (query) => {
      await this.deliverPurchase('appstore', appStoreReceipt(text(query, 'receipt', maxReceiptLength)));
      return { transaction_id: text(query, 'transaction_id') };
    },
  };

  /**
   * Delivers a purchase at most once. Resolves after it is saved: the client then confirms the purchase, and
   * the store forgets it.
   */
  private async deliverPurchase(store: string, receipt: Receipt | undefined): Promise<void> {
    if (!receipt) return fail('ErrSign');
    const { world } = this.game;
    const { orders, receipts } = world.shared;
    // The store's name keeps equal IDs of different stores apart.
    const name = `${store}/${receipt.id}`;
    // A repeated callback skips the delivery but still waits for the save and succeeds, so the
    // client can confirm.
    if (!receipts.has(name)) {
      const order = [...orders.values()].findLast(({ storeId }) => storeId === receipt.id);
      const player = world.players.get(order?.rid ?? 0) ?? fail('ErrParameter');
      const { product_id } = productNamed(receipt.product) ?? fail('ErrParameter');
      // Player and product are resolved before this, so a failure there leaves the receipt
      // unrecorded and a later callback can still deliver. Nothing is awaited between the check of
      // `receipts` and this step, so simultaneous callbacks credit once.
      world.act(() => {
        receipts.add(name);
        credit(player, product_id);
      });
      this.game.sendChanges();
    }
    await world.saved();
  }

  private async accountOf(query: Query): Promise<Account> {
    const type = number(query, 'login_type');
    const name = text(query, 'acount');
    if (type === LoginType.AccountPwd) {
      const account = this.accounts.find(type, name) ?? fail('ErrAccountNotExists');
      return (await checkPassword(account, text(query, 'pwd'))) ? account : fail('ErrAccountVerify');
    }
    // `platformAccount` already fails for an unknown token or another platform; the comparison
    // rejects a valid token that belongs to a different name.
    if (type !== LoginType.Quick && this.platformAccount(type, text(query, 'token')) !== name) {
      fail('ErrInvalidToken');
    }
    // Guests and platform accounts need no registration.
    return this.accounts.find(type, name) ?? this.accounts.add(type, name, this.game.world.now);
  }

  private platformAccount(type: number, token: string): string {
    // The first slash separates the type, and later ones belong to the name: `6/a/b` is the
    // account `a/b` of type 6.
    const [knownType, ...name] = (this.platformTokens.get(token) ?? fail('ErrInvalidToken')).split('/');
    return Number(knownType) === type ? name.join('/') : fail('ErrInvalidToken');
  }

  /** Clients preselect the server with the lowest value for new players. */
  private sortValueOf({ ServId, Sort, Status }: Pick<ServerRow, 'ServId' | 'Sort' | 'Status'>): number {
    if (inMaintenance.includes(Status)) return 1_000_000 + Sort;
    const players = [...this.game.world.players.values()].filter(({ person }) => person.serverId === ServId);
    // With six servers, 149 players add nothing, 150 add 6 and 300 add 12. The step is the number
    // of servers, so a filled server moves behind emptier ones whose `Sort` is less than 6 higher.
    return Sort + servers.length * Math.floor(players.length / playersPerServer);
  }

  /** Forgets logins one day after they have expired. Until then, the player is told the reason. */
  private removeOldLogins(): void {
    const oldest = inSeconds(this.game.world.now) - tokenSeconds - 24 * 3600;
    for (const [token, { ts }] of this.logins) {
      if (ts >= oldest) return;
      this.logins.delete(token);
    }
  }

  private requireLogin(query: Query): Account {
    const login = this.logins.get(text(query, 'token'));
    // `_time` must repeat the `Ts` of the login reply.
    if (!login || login.ts !== number(query, '_time')) return fail('ErrInvalidToken');
    if (inSeconds(this.game.world.now) - login.ts >= tokenSeconds) fail('ErrTokenExpired');
    return login.account;
  }
}

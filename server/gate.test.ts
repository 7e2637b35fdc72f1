/*
 * Tests the HTTP API by calling `Gate.answer` with paths and queries, without a network. Each test
 * gets a new world and a gate with a known signing salt, and time stands still unless the test
 * sets `hours`. `login` and similar helpers fill in usual values, which a test overrides to
 * provoke a particular error. Tokens and times from a login reply are passed on to later requests,
 * as a client would do.
 */
import { beforeEach, expect, it } from 'vitest';
import { usualServer } from '../src/features/login/rules';
import type { ServerRow } from '../src/net/gate';
import type { GameServer } from './game';
import { Gate } from './gate';
import { openWorld } from './play';

let game: GameServer;
let gate: Gate;
let hours: number;

beforeEach(() => {
  hours = 0;
  ({ game } = openWorld({ now: () => 1_700_000_000_000 + hours * 3_600_000, after: () => () => {} }));
  gate = new Gate(game, 'salt');
});

type Query = Record<string, string | number>;
interface Data {
  Token: string;
  Ts: number;
  Uid: number;
  LoginType: number;
}

/**
 * Turns the values into strings, as they would arrive in a URL.
 */
const ask = (path: string, query: Query) =>
  gate.answer(path, Object.fromEntries(Object.entries(query).map(([name, value]) => [name, String(value)])));
const login = (query: Query) =>
  ask('/api/account_login', { login_type: 2, acount: 'ann', pwd: 'x', ...query });
const dataOf = (reply: { data?: unknown }) => reply.data as Data;

it('registers accounts, and checks their passwords', async () => {
  const register = (query: Query) => ask('/api/reg_game_acount', { acount: 'ann', pwd: 'x', ...query });
  expect((await login({})).message).toBe('ErrAccountNotExists');
  expect((await register({})).data).toEqual({ Acount: 'ann' });
  expect((await register({})).message).toBe('ErrAccountExists');
  // One character over the limit of 200.
  expect((await register({ acount: 'x'.repeat(201) })).message).toBe('ErrParameter');
  expect((await register({ acount: 'bob', pwd: '' })).message).toBe('ErrParameter');
  expect((await login({ pwd: 'y' })).message).toBe('ErrAccountVerify');
  // The minus sign fails the digits-only check, so no account is looked up.
  expect((await login({ login_type: -2 })).message).toBe('ErrParameter');
  expect(dataOf(await login({}))).toMatchObject({ Uid: 5001, Ts: 1_700_000_000, LoginType: 0 });
});

it('admits an account to an open server until its login expires', async () => {
  const { Token, Ts } = dataOf(await login({ login_type: 8, acount: 'device', pwd: '' }));
  const enter = (query: Query) => ask('/api/game_login', { token: Token, _time: Ts, serv_id: 1, ...query });
  const list = (await ask('/api/get_app_serv_list', { token: Token, _time: Ts })).data;
  expect(list).toHaveLength(6);
  expect(list).toMatchObject({ 0: { ServId: 1, GameIp: 'localhost', GamePort: 80, LastLoginTime: 0 } });
  expect((await enter({})).data).toMatchObject({ Uid: 5001, Rid: 1001 });
  const refusals: [Query, string][] = [
    [{ token: 'guessed' }, 'ErrInvalidToken'],
    [{ _time: Ts - 1 }, 'ErrInvalidToken'],
    [{ serv_id: 9 }, 'ErrNotExistsServ'],
    [{ serv_id: 3 }, 'ErrMaintain'],
  ];
  for (const [query, message] of refusals) expect(await enter(query)).toEqual({ code: 1, message });
  // Exactly eight hours is already too late.
  hours = 8;
  expect((await enter({})).message).toBe('ErrTokenExpired');
  // Otherwise, old logins would fill the memory.
  hours = 8 + 25;
  // Expired logins are removed when someone logs in. 33 hours is past the limit of 8 + 24, so the
  // first token is now unknown rather than expired.
  await login({ login_type: 8, acount: 'device', pwd: '' });
  expect((await enter({})).message).toBe('ErrInvalidToken');
});

it('leads new players to the next open server when one has many players', async () => {
  const { Token, Ts } = dataOf(await login({ login_type: 8, acount: 'device', pwd: '' }));
  const seen = [];
  for (let round = 0; round < 6; round++) {
    const { data } = await ask('/api/get_app_serv_list', { token: Token, _time: Ts });
    const { ServId } = usualServer(data as ServerRow[], false)!;
    seen.push(ServId);
    // 150 new players raise a server's sort value by 6, the number of servers, which puts it
    // behind the other open ones. Server 3 is in maintenance and is not chosen; after server 6 the
    // order begins again at 1.
    for (let uid = 0; uid < 150; uid++) game.world.newPlayer(1000 * round + uid, ServId);
  }
  expect(seen).toEqual([1, 2, 4, 5, 6, 1]);
});

it('binds a guest to a platform account that the platform has confirmed', async () => {
  const guest = { login_type: 8, acount: 'device', pwd: '' };
  const { Uid } = dataOf(await login(guest));
  const bind = (token: string) => ask('/api/bind_game_account', { account: 'device', login_type: 6, token });
  expect((await bind('made up')).message).toBe('ErrInvalidToken');
  // A real token, but for platform 7 while the request names 6.
  expect((await bind(gate.platformLogin(7, 'ann@home'))).message).toBe('ErrInvalidToken');
  expect((await bind(gate.platformLogin(6, 'ann@home'))).code).toBe(0);
  expect((await bind(gate.platformLogin(6, 'ann@home'))).message).toBe('ErrGuestAccountHasBind');

  // The guest must log in at the platform, and gets the same account there.
  expect(dataOf(await login(guest))).toMatchObject({ Token: '', LoginType: 6 });
  const platform = { login_type: 6, acount: 'ann@home', token: gate.platformLogin(6, 'ann@home') };
  expect(dataOf(await login(platform)).Uid).toBe(Uid);
  // The token proves `ann@home`, so it can't log in another name.
  expect((await login({ ...platform, acount: 'device' })).message).toBe('ErrInvalidToken');
});

it('accepts an order only with a valid signature', async () => {
  const order = { package_type: 1, serv_id: 1, rid: 1001, product_id: 3, sdk_product_id: 'p3', pay_type: 1 };
  // The signature belongs to amount 6 and the salt `salt`: a different amount changes the signed
  // text, and the check fails.
  const place = (amount: number) =>
    ask('/api/get_new_order', { ...order, amount, sign: '04f727853bf39c80069cf98e3c8ea401' });
  expect((await place(6)).data).toEqual({ OrderId: 'L1' });
  expect((await place(1)).message).toBe('ErrSign');
});

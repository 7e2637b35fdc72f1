import { createServer, get, type Server } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { json } from 'node:stream/consumers';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { WebSocket as NodeWebSocket } from 'ws';
import { ask } from '../src/core/ask';
import { hub } from '../src/core/hub';
import { GameConfig, socketAddress } from '../src/core/settings';
import { waits } from '../src/core/waits';
import { Scope } from '../src/engine/scope';
import { time } from '../src/engine/time';
import { gate } from '../src/net/gate';
import { link } from '../src/net/link';
import { login } from '../src/net/login';
import { startNet } from '../src/net/start';
import { bundles } from './data';
import { openWorld, serve } from './play';

const scope = new Scope();
const world = openWorld();
let http: Server;
let received: string[] = [];

/** Runs the client's clock at ten times the real speed until a condition is met. */
async function until(isDone: () => boolean): Promise<void> {
  for (let tries = 0; !isDone(); tries++) {
    if (tries > 2000) throw new Error(`timeout; received ${received}`);
    time.step(0.02);
    await new Promise((resolve) => setTimeout(resolve, 2));
  }
}

async function logIn(): Promise<void> {
  const app = { app_id: 1, package_type: 1, login_type: 2 };
  const account = await gate.call('AccountLogin', { ...app, acount: 'a & b', pwd: 'p%d', token: '' });
  const { Token = '', Ts = 0 } = account ?? {};
  const servers = await gate.call('APP_SERV_LIST', {
    package_type: 1,
    login_type: 2,
    account: 'a & b',
    token: Token,
    _time: Ts,
  });
  const server = servers![0]!;
  const ticket = await gate.call('GAME_LOGIN', {
    ...app,
    acount: 'a & b',
    token: Token,
    serv_id: server.ServId,
    _time: Ts,
  });
  const { Uid, Rid, Token: token, Ts: ts } = ticket!;
  const greeting = new Scope();
  const greet = () => {
    link.send('C2S_AUTH', { uid: Uid, rid: Rid, ts, token, serv_id: server.ServId });
    greeting.end();
  };
  hub.on('S2C_CONNECTED', greet, greeting);
  link.connect(socketAddress(server.GameIp, server.GamePort));
}

beforeAll(async () => {
  globalThis.WebSocket ??= NodeWebSocket as never;
  http = createServer();
  serve(http, (_request, response) => response.end('a page'), world);
  await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
  GameConfig.gateHttpAddr = `http://127.0.0.1:${(http.address() as AddressInfo).port}`;
  startNet(bundles.messages());
  login.retry = () => void logIn();
  for (const name of ['S2C_ENTER_GAME', 'S2C_HEARTBEAT', 'ConnectClosed'] as const) {
    hub.on(name, () => received.push(name), scope);
  }
});

afterAll(async () => {
  link.close();
  scope.end();
  time.clear();
  waits.clear();
  GameConfig.gateHttpAddr = '';
  await new Promise((resolve) => http.close(resolve));
});

it('logs in and plays over a real connection, and reconnects after it was lost', async () => {
  const app = { app_id: 1, package_type: 1, login_type: 2 };
  const account = await gate.call('REG_GAME_ACOUNT', { ...app, acount: 'a & b', pwd: 'p%d' });
  expect(account).toEqual({ Acount: 'a & b' });
  await logIn();
  await until(() => received.includes('S2C_ENTER_GAME'));

  time.step(30);
  await until(() => received.includes('S2C_HEARTBEAT'));

  received = [];
  world.game.drop();
  await until(() => received.includes('S2C_ENTER_GAME'));
  expect(received).toEqual(['ConnectClosed', 'S2C_ENTER_GAME']);

  let heroes = 0;
  void ask('C2S_HEROS_REQ', {}).then((reply) => {
    heroes = reply?.arr_hero.length ?? -1;
  });
  await until(() => heroes !== 0);
  expect(heroes).toBe(5);
});

it("lists servers in the player's language, with port 443 behind a TLS proxy", async () => {
  const call = (path: string, query: Record<string, string>) =>
    new Promise<{ data: Record<string, string> }>((resolve) => {
      const headers = { Host: 'court.example', 'X-Forwarded-Proto': 'https', 'Accept-Language': 'zh-CN,en' };
      get(
        `${GameConfig.gateHttpAddr}/api/${path}?${new URLSearchParams(query)}`,
        { headers },
        async (answer) => resolve((await json(answer)) as never),
      );
    });
  const { data } = await call('account_login', { login_type: '8', acount: 'anna' });
  const list = await call('get_app_serv_list', { token: String(data.Token), _time: String(data.Ts) });
  expect(list.data[0]).toMatchObject({ ServName: '听雨堂', GameIp: 'court.example', GamePort: 443 });
});

it("recognizes a guest whose page has lost its storage, but only for the game's own page", async () => {
  const logInAs = (acount: string, headers: Record<string, string>) =>
    new Promise<{ uid: number; name: string; cookie: string; caching: string }>((resolve) => {
      const url = `${GameConfig.gateHttpAddr}/api/account_login?login_type=8&acount=${acount}`;
      get(url, { headers }, async (answer) => {
        const { data } = (await json(answer)) as { data: { Uid: number; Account: string } };
        const { 'set-cookie': [cookie = ''] = [], 'cache-control': caching = '' } = answer.headers;
        resolve({ uid: data.Uid, name: data.Account, cookie, caching });
      });
    });
  const own = { 'Sec-Fetch-Site': 'same-origin' };
  // Native apps name guests after the device's id.
  const first = await logInAs('phone:1', own);
  expect(first).toMatchObject({ name: 'phone:1', caching: 'no-store' });
  expect(first.cookie).toMatch(/^guest\d+=phone%3A1; .*HttpOnly; SameSite=Lax$/);
  const Cookie = `other=1; ${first.cookie.split(';')[0]}`;
  expect(await logInAs('new', { ...own, Cookie })).toEqual(first);
  // Without TLS, browsers may omit the header.
  expect(await logInAs('new', { Accept: '*/*', Cookie })).toEqual(first);
  const tls = { Host: 'court.example', 'X-Forwarded-Proto': 'https' };
  const { cookie } = await logInAs('secure', { ...own, ...tls });
  expect(cookie).toMatch(/^__Host-guest=secure; Path=\/; .*HttpOnly; SameSite=Lax; Secure$/);

  const strangers: Record<string, string>[] = [
    { 'Sec-Fetch-Site': 'cross-site', Accept: '*/*' },
    { Accept: 'text/html,*/*' },
  ];
  for (const [index, headers] of strangers.entries()) {
    const name = `stranger${index}`;
    expect(await logInAs(name, { ...headers, Cookie })).toMatchObject({ name, cookie: '' });
  }
  // A page that still knows its guest keeps it.
  expect(await logInAs('stranger0', { ...own, Cookie })).toMatchObject({ name: 'stranger0' });
});

it('survives invalid frames and handshakes', async () => {
  const address = GameConfig.gateHttpAddr.replace('http', 'ws');
  const sendAlone = (data: string | Uint8Array) =>
    new Promise((resolve) => {
      const socket = new NodeWebSocket(address);
      socket.on('open', () => socket.send(data));
      socket.on('error', () => {});
      socket.on('close', resolve);
    });
  await Promise.all([
    sendAlone('a text'),
    sendAlone(new Uint8Array(0)),
    sendAlone(new Uint8Array([1, 2, 3, 4, 5])),
    sendAlone(new Uint8Array(1_000_000)),
  ]);
  // Closes its connection during a handshake with an unknown protocol.
  const { port } = http.address() as AddressInfo;
  await new Promise<void>((resolve) => {
    const guest = connect(port, '127.0.0.1', () => {
      guest.write('GET / HTTP/1.1\r\nHost: a\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n');
      guest.write('Sec-WebSocket-Protocol: other\r\n\r\n');
      setTimeout(() => guest.resetAndDestroy(), 50);
    });
    guest.on('close', () => setTimeout(resolve, 50));
  });
  expect(await (await fetch(GameConfig.gateHttpAddr)).text()).toBe('a page');
  expect(await (await fetch(`${GameConfig.gateHttpAddr}/api/nothing?%`)).json()).toMatchObject({ code: 404 });
  expect(world.game.world.online).toHaveLength(1);
});

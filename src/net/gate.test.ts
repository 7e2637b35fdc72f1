import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { entryParams, GameConfig } from '../core/settings';
import { waits } from '../core/waits';
import { time } from '../engine/time';
import { gate } from './gate';
import { login } from './login';

type Answer = object | string | number | undefined;

let sent: string[];
let events: string[];
/** Returns the gate's response: JSON, a text, a status, or undefined for a timeout. */
let answer: (address: string) => Answer;

const fetchStub = (address: string, { signal }: { signal: AbortSignal }) =>
  new Promise((resolve, reject) => {
    sent.push(address);
    const found = answer(address);
    signal.addEventListener('abort', () => reject(new Error(`no answer from ${address}`)));
    if (typeof found === 'number') resolve(new Response('', { status: found }));
    else if (found) resolve(new Response(typeof found === 'string' ? found : JSON.stringify(found)));
  });

async function pass(seconds: number): Promise<void> {
  for (let step = 0; step < seconds * 2; step++) {
    time.step(0.5);
    await new Promise(setImmediate);
  }
}

beforeEach(() => {
  sent = [];
  events = [];
  vi.stubGlobal('fetch', fetchStub);
  GameConfig.gateHttpAddr = 'https://gate';
  login.alert = async (phrase) => void events.push(phrase);
  login.leave = () => events.push('login scene');
});

afterEach(() => {
  vi.unstubAllGlobals();
  GameConfig.gateHttpAddr = '';
  entryParams.clear();
  time.clear();
  waits.clear();
});

const list = (account: string) =>
  gate.call('APP_SERV_LIST', { package_type: 1, login_type: 2, account, token: 't', _time: 0 });

it('encodes each value once and returns the data', async () => {
  answer = () => ({ code: 0, data: [] });
  expect(await list('a b&c=%20山')).toEqual([]);
  expect(sent).toEqual([
    'https://gate/api/get_app_serv_list?package_type=1&login_type=2&account=a%20b%26c%3D%2520%E5%B1%B1&token=t&_time=0',
  ]);
  expect(waits.isEmpty).toBe(true);
});

it('accepts a gate address that ends with a slash', async () => {
  GameConfig.gateHttpAddr = 'https://play.example/gate/';
  answer = () => ({ code: 0, data: [] });
  await list('a');
  expect(sent[0]).toContain('https://play.example/gate/api/get_app_serv_list?');
});

it('adds the game server from the page URL to the server list', async () => {
  answer = () => ({ code: 0, data: [] });
  entryParams.set('GameIp', 'localhost');
  expect(await list('a')).toEqual([]);
  entryParams.set('GamePort', '81').set('ServId', '7').set('multi', '2');
  expect((await list('a'))?.map(({ GamePort, ServId }) => [GamePort, ServId])).toEqual([
    [81, 7],
    [81, 7],
  ]);
});

it('reports a refusal once, to the caller or to the player', async () => {
  answer = () => ({ code: 1, message: 'ErrMaintain' });
  expect(await list('a')).toBeUndefined();
  const onFail = vi.fn();
  await gate.call('APP_GAME_INFO', { app_id: 1, package_type: 1 }, onFail);
  expect(events).toEqual(['ErrMaintain']);
  expect(onFail.mock.calls).toEqual([['ErrMaintain', 1]]);
  expect(sent).toHaveLength(2);
});

it('tries four times after any failure, independently for each call', async () => {
  const failures: Answer[] = [502, '<html>', undefined];
  answer = (address) => (address.includes('account=good') ? { code: 0, data: [] } : failures.shift());
  const outcomes: unknown[] = [];
  void list('bad').then((data) => outcomes.push(['bad', data]));
  // A pending call isn't sent again, and returns undefined at once.
  expect(await list('bad')).toBeUndefined();
  await pass(2);
  expect(await list('good')).toEqual([]);
  await pass(16);
  expect(sent.filter((address) => address.includes('account=bad'))).toHaveLength(3);
  expect([outcomes, events, waits.isVisible]).toEqual([[], [], true]);
  await pass(30);
  expect(sent).toHaveLength(5);
  expect(outcomes).toEqual([['bad', undefined]]);
  expect(events).toEqual(['error_local_4', 'login scene']);
});

it('returns to the login once when two calls fail', async () => {
  answer = () => 500;
  let close = () => {};
  login.alert = (phrase) => {
    events.push(phrase);
    return new Promise((resolve) => {
      close = resolve;
    });
  };
  void list('a');
  void list('b');
  waits.add('connection');
  await pass(15);
  expect([events, waits.isVisible]).toEqual([['error_local_4'], false]);
  close();
  await pass(1);
  expect(events).toEqual(['error_local_4', 'login scene']);
});

import { afterEach, expect, it } from 'vitest';
import { DeviceType, deviceType } from './device';
import { entryParams, GameConfig, readEntryParams, socketAddress } from './settings';

const defaults = structuredClone(GameConfig);
afterEach(() => {
  readEntryParams('https://play.example/');
  Object.assign(GameConfig, structuredClone(defaults));
});

const gateOf = (page: string): string => {
  GameConfig.gateHttpAddr = 'https://gate.example';
  readEntryParams(page);
  return GameConfig.gateHttpAddr;
};

it.each([
  ['https://play.example/', 'https://gate.example'],
  ['https://play.example/?gateHttpAddr=https://thief.example', 'https://gate.example'],
  ['https://play.example/?gateHttpAddr=https://play.example@thief.example', 'https://gate.example'],
  ['https://play.example/?gateHttpAddr=javascript:alert(1)', 'https://gate.example'],
  ['https://play.example/?gateHttpAddr=nonsense', 'https://gate.example'],
  ['https://play.example/?gateHttpAddr=http://play.example:81/gate/', 'https://play.example:81/gate'],
  ['http://play.example/?gateHttpAddr=http%3A%2F%2Fplay.example%3A81', 'http://play.example:81'],
  ['https://play.example/?gateHttpAddr=http://localhost:81', 'http://localhost:81'],
])('%s selects the gate %s', (page, gate) => {
  expect(gateOf(page)).toBe(gate);
});

it('allows logins only at hosts from the settings, and without TLS only where they say so', () => {
  const page = 'https://play.example/?GameIp=game.example&GamePort=9000';
  readEntryParams(page);
  expect(entryParams.has('GameIp')).toBe(false);

  GameConfig.hosts['game.example'] = 'secure';
  readEntryParams(page);
  expect(entryParams.get('GameIp')).toBe('game.example');
  expect(socketAddress('game.example', 9000)).toBe('wss://game.example:9000');
  GameConfig.hosts['game.example'] = 'plain';
  expect(socketAddress('game.example', 9000)).toBe('ws://game.example:9000');
});

it('rejects a host hidden in the port', () => {
  readEntryParams('https://play.example/?GameIp=localhost&GamePort=80@thief.example');
  expect(entryParams.has('GamePort')).toBe(false);
});

it('turns the tutorial off with a URL parameter', () => {
  readEntryParams('https://play.example/?guideFlag=0');
  expect(GameConfig.guideFlag).toBe(0);
});

it('detects the platform', () => {
  expect(deviceType('Mozilla/5.0 (Windows NT 10.0)')).toBe(17);
  expect(deviceType('Mozilla/5.0 (X11; Linux x86_64)')).toBe(DeviceType.Browser);
  GameConfig.isNative = true;
  expect(deviceType('Mozilla/5.0 (Linux; Android 14)')).toBe(10);
  const mac = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15)';
  expect([deviceType(mac, 0), deviceType(mac, 5)]).toEqual([9, 12]);
});

/*
 * Checks how `storage` separates its owners and copes with bad or refused data, then how `secrets`
 * behaves with a working, absent, late or failing key. `secrets.open` takes a function that
 * supplies the key, and opening again stands for a new visit over the same store. Store, role,
 * gate and secrets are module-wide, so the hooks reset them.
 */
import { webcrypto } from 'node:crypto';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { secrets } from './secrets';
import { GameConfig } from './settings';
import { MemoryStore, storage } from './storage';

beforeEach(() => {
  storage.store = new MemoryStore();
  GameConfig.gateHttpAddr = 'https://one.example';
});
afterEach(async () => {
  storage.store = new MemoryStore();
  storage.roleID = 0;
  GameConfig.gateHttpAddr = '';
  await secrets.open(noKey);
});

const noKey = async () => undefined;
/**
 * Each call makes a different key, so tests that reopen the same secrets create one key and reuse
 * it.
 */
const newKey = () =>
  webcrypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
const everything = (): string =>
  Array.from({ length: storage.store.length }, (_, at) => {
    const key = storage.store.key(at) ?? '';
    return `${key}=${storage.store.getItem(key)}`;
  }).join();

it('separates the values of roles and gates', () => {
  storage.roleID = 1001;
  expect(storage.ofRole.set('QuickPrisonPlay', true)).toBe(true);
  storage.ofGate.set('Account', 'anna');
  storage.ofDevice.set('LangKey', 'en_US');
  expect(storage.store.getItem('QuickPrisonPlay1001')).toBe('{"type":"boolean","data":true}');

  // The owner is read at each access: the key is now `QuickPrisonPlay1002`, which has no entry,
  // while the device's `LangKey` is found as before.
  storage.roleID = 1002;
  GameConfig.gateHttpAddr = 'https://two.example';
  expect(storage.ofRole.get('QuickPrisonPlay', false)).toBe(false);
  expect(storage.ofGate.get('Account', '')).toBe('');
  expect(storage.ofDevice.get('LangKey', '')).toBe('en_US');
});

// The first two aren't JSON, and `null` throws when its `data` is read. `7` has no `data`; in the
// others it is a string and an array. The `type` field isn't consulted.
it.each(['', 'on_update', 'null', '7', '{"type":"string","data":"5"}', '{"data":[5]}'])(
  'returns the fallback for a number stored as %j',
  (text) => {
    storage.store.setItem('TokenExpires', text);
    expect(storage.ofDevice.get('TokenExpires', 3)).toBe(3);
  },
);

it('returns false if nothing can be stored', () => {
  storage.store.setItem = () => {
    throw new Error('full');
  };
  expect(storage.ofDevice.set('LangKey', 'en_US')).toBe(false);
  // `JSON.stringify` throws for a bigint, so this fails before the store is reached.
  expect(storage.ofDevice.set('LangKey', 1n)).toBe(false);
});

it('encrypts secrets, also those that older clients stored in plain text', async () => {
  const key = await newKey();
  storage.ofGate.set('Password', 'old-password');
  await secrets.open(async () => key);
  expect(secrets.get('Password')).toBe('old-password');
  expect(everything()).not.toContain('old-password');

  GameConfig.gateHttpAddr = 'https://two.example';
  expect(secrets.get('Password')).toBe('');
  // Isn't awaited: of two overlapping calls, the later value must win.
  secrets.set('Password', 'first');
  await secrets.set('Password', 'pässword');
  // The quote limits the search to the end of a JSON text, since the name `Password` itself
  // contains `ssword`.
  expect(everything()).not.toContain('ssword"');

  await secrets.open(async () => key);
  expect(secrets.get('Password')).toBe('pässword');
  GameConfig.gateHttpAddr = 'https://one.example';
  expect(secrets.get('Password')).toBe('old-password');
  await secrets.set('Password', '');
  expect(everything()).not.toContain('one.example');
});

it('stores only the guest account if there is no key', async () => {
  storage.ofDevice.set('PlatformToken', 'old-token');
  await secrets.open(noKey);
  expect(secrets.get('PlatformToken')).toBe('old-token');
  await secrets.set('PlatformToken', 'new-token');
  await secrets.set('Password', 'password');
  await secrets.set('QuickLoginAccount', 'a1b2');
  expect([secrets.get('PlatformToken'), secrets.get('Password')]).toEqual(['new-token', 'password']);
  // The other two values can be read during this visit but aren't stored, and the old plain token
  // is gone.
  expect(storage.store.length).toBe(1);
  await secrets.open(noKey);
  expect(secrets.get('QuickLoginAccount')).toBe('a1b2');
});

it('keeps encrypted secrets while their key is unavailable', async () => {
  const key = await newKey();
  await secrets.open(async () => key);
  await secrets.set('QuickLoginAccount', 'a1b2');
  await secrets.open(() => Promise.reject(new Error('no database today')));
  expect(secrets.get('QuickLoginAccount')).toBe('');
  // This value must not replace the encrypted one, which is read again once the key is back.
  await secrets.set('QuickLoginAccount', 'c3d4');
  await secrets.open(async () => key);
  expect(secrets.get('QuickLoginAccount')).toBe('a1b2');
});

it("keeps the secrets of another tab that has a new key, since the browser's data was cleared", async () => {
  const listen = vi.fn();
  vi.stubGlobal('addEventListener', listen);
  // A second instance of the module, as in another tab.
  const module = './secrets?older';
  const { secrets: older } = await import(module);
  vi.unstubAllGlobals();
  await older.open(newKey);
  await secrets.open(newKey);
  await secrets.set('QuickLoginAccount', 'a1b2');
  const stored = everything();
  // Plays a storage event to the older instance, which has a different key and must leave the
  // entry as it is. The wait afterwards gives any write it might start time to finish.
  listen.mock.calls[0]?.[1]({ key: storage.store.key(0) });
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(everything()).toBe(stored);
});

it('starts although a full storage refuses to remove a damaged secret', async () => {
  storage.store.setItem('PlatformToken', 'damaged');
  storage.store.removeItem = () => {
    throw new Error('full');
  };
  await secrets.open(newKey);
  expect(secrets.get('PlatformToken')).toBe('');
});

it('starts while the database is slow, and decrypts the secrets later', async () => {
  const key = await newKey();
  await secrets.open(async () => key);
  await secrets.set('QuickLoginAccount', 'a1b2');
  let respond = (_: CryptoKey) => {};
  vi.useFakeTimers();
  // Fake timers must be installed by now, so that the time limit of `open` passes without real
  // waiting. The key stays pending until `respond` is called.
  const opening = secrets.open(() => new Promise((resolve) => (respond = resolve)));
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  await opening;
  expect(secrets.get('QuickLoginAccount')).toBe('');
  respond(key);
  await vi.waitFor(() => expect(secrets.get('QuickLoginAccount')).toBe('a1b2'), 60_000);
});

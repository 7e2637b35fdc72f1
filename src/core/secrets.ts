import { report } from '../engine/report';
import { GameConfig } from './settings';
import { storage } from './storage';

const names = ['Password', 'PlatformToken', 'QuickLoginAccount'] as const;
type SecretName = (typeof names)[number];

/** Platform tokens are valid at every gate, the others at one. */
const placeOf = (name: SecretName, gate = GameConfig.gateHttpAddr): string =>
  name === 'PlatformToken' ? name : `${name}${gate}`;

const isSecret = (place: string): boolean => names.some((name) => place.startsWith(name));

const cipher = 'AES-GCM';
const ivLength = 12;
/** In ms. A damaged database may never open. */
const keyTimeout = 3000;

let key: CryptoKey | undefined;
let values = new Map<string, string>();
let writing = Promise.resolve();

const toText = (bytes: Uint8Array): string => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));

async function seal(value: string, by: CryptoKey): Promise<string> {
  const iv = crypto.getRandomValues(new Uint8Array(ivLength));
  const sealed = await crypto.subtle.encrypt({ name: cipher, iv }, by, new TextEncoder().encode(value));
  return toText(new Uint8Array([...iv, ...new Uint8Array(sealed)]));
}

async function unseal(text: string, by: CryptoKey): Promise<string> {
  const bytes = toBytes(text);
  const iv = bytes.subarray(0, ivLength);
  return new TextDecoder().decode(
    await crypto.subtle.decrypt({ name: cipher, iv }, by, bytes.subarray(ivLength)),
  );
}

const isSealed = (place: string): boolean => storage.store.getItem(place)?.includes('"sealed"') ?? false;

async function write(place: string): Promise<void> {
  const { store } = storage;
  const value = values.get(place);
  const keep = (type: string, data: string) => storage.write(place, JSON.stringify({ type, data }));
  if (value && key) keep('sealed', await seal(value, key));
  // Keep the encrypted value: its key may be available again later.
  else if (value && isSealed(place)) return;
  else if (value && place.startsWith('QuickLoginAccount')) keep('string', value);
  else store.removeItem(place);
}

/** Reads a secret. Encrypts it if it was saved without a key. Rejects if it is damaged or has another key. */
async function read(place: string): Promise<void> {
  const { type, data } = JSON.parse(storage.store.getItem(place) ?? '{}');
  if (type !== 'sealed') {
    values.set(place, String(data ?? ''));
    await write(place);
  } else if (key) values.set(place, await unseal(data, key));
}

async function load(foundKey: CryptoKey | undefined): Promise<void> {
  key = foundKey;
  const { store } = storage;
  const places = Array.from({ length: store.length }, (_, at) => store.key(at) ?? '');
  // A full storage may refuse to remove values.
  await Promise.allSettled(
    places.filter(isSecret).map((place) => read(place).catch(() => store.removeItem(place))),
  );
}

// A stale tab would replace the guest that another tab has saved.
globalThis.addEventListener?.('storage', ({ key: place }: StorageEvent) => {
  // The other tab has another key if the browser's data was cleared meanwhile.
  if (place && isSecret(place)) read(place).catch(() => {});
});

/**
 * Stored credentials, encrypted with a non-extractable key. Pages without TLS have no such key: they store
 * only the guest account, in plain text, since it is the only way back to the guest's role.
 */
export const secrets = {
  /** Loads the stored secrets. Await it before the first scene. */
  async open(findKey: () => Promise<CryptoKey | undefined> = browserKey): Promise<void> {
    await writing;
    values = new Map();
    const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, keyTimeout));
    const search = findKey().catch(() => undefined);
    await load(await Promise.race([search, timeout]));
    // A busy device may find the key later.
    void search.then((late) => {
      if (late && late !== key) void load(late);
    });
  },

  get(name: SecretName, gate?: string): string {
    return values.get(placeOf(name, gate)) ?? '';
  },

  /** An empty value deletes the secret. Resolves when it is stored. */
  set(name: SecretName, value: string): Promise<void> {
    const place = placeOf(name);
    values.set(place, value);
    writing = writing.then(() => write(place)).catch((error) => report(error, 'secrets'));
    return writing;
  },
};

const done = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** This browser's key, created on the first visit. */
async function browserKey(): Promise<CryptoKey | undefined> {
  if (!globalThis.indexedDB || !globalThis.crypto?.subtle) return undefined;
  const opening = indexedDB.open('secrets');
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys');
  const database = await done(opening);
  const fresh = await crypto.subtle.generateKey({ name: cipher, length: 256 }, false, ['encrypt', 'decrypt']);
  const keys = database.transaction('keys', 'readwrite').objectStore('keys');
  const known: CryptoKey | undefined = await done(keys.get('own'));
  if (!known) await done(keys.put(fresh, 'own'));
  database.close();
  return known ?? fresh;
}

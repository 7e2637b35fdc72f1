import { report } from '../engine/report';
import { storage } from './storage';

const names = ['Password', 'PlatformToken', 'QuickLoginAccount'] as const;
type SecretName = (typeof names)[number];

/** A platform vouches for a player at every gate; the rest belongs to one. */
const placeOf = (name: SecretName): string =>
  (name === 'PlatformToken' ? storage.ofDevice : storage.ofGate).place(name);

const cipher = 'AES-GCM';
const ivLength = 12;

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
  const keep = (type: string, data: string) => store.setItem(place, JSON.stringify({ type, data }));
  if (value && key) keep('sealed', await seal(value, key));
  // Its key is out of reach today, and may come back.
  else if (value && isSealed(place)) return;
  else if (value && place.startsWith('QuickLoginAccount')) keep('string', value);
  else store.removeItem(place);
}

/** Reads a secret; one that was kept in the clear, before there was a key, is sealed now. */
async function read(place: string): Promise<void> {
  try {
    const { type, data } = JSON.parse(storage.store.getItem(place) ?? '{}');
    if (type !== 'sealed') {
      values.set(place, String(data ?? ''));
      await write(place);
    } else if (key) values.set(place, await unseal(data, key));
  } catch {
    storage.store.removeItem(place);
  }
}

/**
 * What lets a player in again without typing. It is kept encrypted with a key that no script can read out. A page
 * without TLS has no such key: there a guest's name is kept as it is, for nothing else leads back to his role, and
 * the rest is forgotten with the page.
 */
export const secrets = {
  /** Reads what is kept. To be awaited before the first scene. */
  async open(findKey: () => Promise<CryptoKey | undefined> = browserKey): Promise<void> {
    await writing;
    values = new Map();
    key = await findKey().catch(() => undefined);
    const { store } = storage;
    const places = Array.from({ length: store.length }, (_, at) => store.key(at) ?? '');
    await Promise.all(places.filter((place) => names.some((name) => place.startsWith(name))).map(read));
  },

  get(name: SecretName): string {
    return values.get(placeOf(name)) ?? '';
  },

  /** An empty text forgets the secret. The promise ends when it is on the device. */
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

/** The key of this browser, made at the first visit. */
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

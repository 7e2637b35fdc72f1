import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

/** A password, as a salted digest. */
interface Secret {
  salt: Uint8Array;
  hash: Uint8Array;
}

export interface Account {
  uid: number;
  name: string;
  type: number;
  /** A guest's platform, once it is bound to one. */
  boundTo: number;
  createdAt: number;
  /** Guests, and those whom a platform knows, have none. */
  secret: Secret | undefined;
}

/** The accounts by type and name. A guest who is bound stands there twice. */
export type AccountBook = Map<string, Account>;

// It takes its time, but nobody else's.
const digest = promisify<string, Uint8Array, number, Buffer>(scrypt);

export async function hashPassword(password: string): Promise<Secret> {
  const salt = randomBytes(16);
  return { salt, hash: await digest(password, salt, 32) };
}

export async function checkPassword({ secret }: Account, password: string): Promise<boolean> {
  return secret !== undefined && timingSafeEqual(secret.hash, await digest(password, secret.salt, 32));
}

const keyOf = (type: number, name: string): string => `${type}/${name}`;

/** The accounts, and the platform accounts that lead to one. */
export class Accounts {
  constructor(private readonly book: AccountBook) {}

  find(type: number, name: string): Account | undefined {
    return this.book.get(keyOf(type, name));
  }

  add(type: number, name: string, createdAt: number, secret?: Secret): Account {
    const uid = 5001 + new Set(this.book.values()).size;
    const account = { uid, name, type, boundTo: 0, createdAt, secret };
    this.book.set(keyOf(type, name), account);
    return account;
  }

  /** From now on a guest comes in by a platform account. */
  bind(guest: Account, type: number, name: string): void {
    guest.boundTo = type;
    this.book.set(keyOf(type, name), guest);
  }
}

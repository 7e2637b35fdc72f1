import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

/** A salted password hash. */
interface Secret {
  salt: Uint8Array;
  hash: Uint8Array;
}

export interface Account {
  uid: number;
  name: string;
  type: number;
  /** The platform to which a guest is bound, otherwise 0. */
  boundTo: number;
  createdAt: number;
  /** Undefined for guests and platform accounts. */
  secret: Secret | undefined;
}

/** By login type and name. A bound guest has a second entry for its platform account. */
export type AccountBook = Map<string, Account>;

// Runs in the thread pool: scrypt is slow by design.
const digest = promisify<string, Uint8Array, number, Buffer>(scrypt);

export async function hashPassword(password: string): Promise<Secret> {
  const salt = randomBytes(16);
  return { salt, hash: await digest(password, salt, 32) };
}

export async function checkPassword({ secret }: Account, password: string): Promise<boolean> {
  return secret !== undefined && timingSafeEqual(secret.hash, await digest(password, secret.salt, 32));
}

const keyOf = (type: number, name: string): string => `${type}/${name}`;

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

  /** Binds a guest to a platform account, which it then needs to log in. */
  bind(guest: Account, type: number, name: string): void {
    guest.boundTo = type;
    this.book.set(keyOf(type, name), guest);
  }
}

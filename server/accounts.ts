import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** How an account is logged in; the numbers go over the wire. */
export const LoginType = { AccountPwd: 2, Facebook: 6, GooglePlay: 7, Quick: 8, QRN: 9 } as const;

export interface Account {
  uid: number;
  name: string;
  type: number;
  /** A guest's platform, once it is bound to one. */
  boundTo: number;
  createdAt: number;
  salt: Buffer;
  hash: Buffer;
}

const digest = (password: string, salt: Buffer): Buffer => scryptSync(password, salt, 32);
/** The accounts by their keys; those that are bound stand there twice. */
export type AccountBook = Map<string, Account>;

const keyOf = (type: number, name: string): string => `${type}/${name}`;

/** The accounts, and the platform accounts that lead to one. Passwords are kept as salted digests. */
export class Accounts {
  constructor(private readonly byKey: AccountBook) {}

  find(type: number, name: string): Account | undefined {
    return this.byKey.get(keyOf(type, name));
  }

  add(type: number, name: string, password: string, createdAt: number): Account {
    const salt = randomBytes(16);
    const uid = 5001 + new Set(this.byKey.values()).size;
    const account = { uid, name, type, boundTo: 0, createdAt, salt, hash: digest(password, salt) };
    this.byKey.set(keyOf(type, name), account);
    return account;
  }

  isRight(account: Account, password: string): boolean {
    return timingSafeEqual(account.hash, digest(password, account.salt));
  }

  /** From now on a guest comes in by a platform account. */
  bind(guest: Account, type: number, name: string): void {
    guest.boundTo = type;
    this.byKey.set(keyOf(type, name), guest);
  }
}

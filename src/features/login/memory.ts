import { md5 } from 'js-md5';
import { secrets } from '../../core/secrets';
import { GameConfig } from '../../core/settings';
import { storage } from '../../core/storage';
import { isPlatform, LoginType } from '../../game/loginTypes';
import { withRecent } from './rules';

export interface Account {
  type: LoginType;
  name: string;
  /** As typed. Only its hash is sent. */
  password: string;
  /** Issued by the platform. */
  token: string;
}

/** Hashes a password as the gate expects it. */
export const processPWD = (password: string): string =>
  password && md5(password + atob(GameConfig.loginSalt));

/** The name is a guest's only credential, so it must be unguessable. */
const newGuestName = (): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  );

export const hasGuest = (): boolean => secrets.get('QuickLoginAccount') !== '';

/** Returns this device's guest at a gate, or a new one. */
export const guest = (newName?: string, gate?: string): Account => ({
  type: LoginType.Quick,
  name: secrets.get('QuickLoginAccount', gate) || newName || newGuestName(),
  password: '',
  token: '',
});

/** Returns the account that logged in last, with the saved secrets for an automatic login. */
export function lastAccount(): Account | undefined {
  const type = storage.ofGate.get<LoginType>('LoginType', LoginType.QRN);
  const name = storage.ofGate.get('Account', '');
  if (!name) return undefined;
  return { type, name, password: secrets.get('Password'), token: secrets.get('PlatformToken') };
}

/** Saves a successful login for the next visit. */
export function remember({ type, name, password, token }: Account): void {
  if (type === LoginType.Quick) {
    void secrets.set('QuickLoginAccount', name);
    return;
  }
  storage.ofGate.set('Account', name);
  storage.ofGate.set('LoginType', type);
  void secrets.set('Password', password);
  if (isPlatform(type)) void secrets.set('PlatformToken', token);
}

export function rememberServer(id: number): void {
  const single = storage.ofDevice.get('ServerID', 0);
  storage.ofDevice.set(
    'ServerID',
    withRecent(single ? [single] : storage.ofDevice.get<number[]>('ServerID', []), id),
  );
}

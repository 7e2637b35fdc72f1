import { md5 } from 'js-md5';
import { secrets } from '../../core/secrets';
import { GameConfig } from '../../core/settings';
import { storage } from '../../core/storage';
import { isPlatform, LoginType, remembered } from './rules';

/** With what a player logs in. */
export interface Account {
  type: LoginType;
  name: string;
  /** As it was typed; it leaves the device only as a digest. */
  password: string;
  /** What a platform vouches with. */
  token: string;
}

/** A password as the gate wants it. */
export const processPWD = (password: string): string =>
  password && md5(password + atob(GameConfig.loginSalt));

/** A guest's name is all he has, so nobody must be able to guess it. */
const newGuestName = (): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  );

export const hasGuest = (): boolean => secrets.get('QuickLoginAccount') !== '';

/** The guest of this device: the one who played before, or a new one. */
export const guest = (newName?: string): Account => ({
  type: LoginType.Quick,
  name: secrets.get('QuickLoginAccount') || newName || newGuestName(),
  password: '',
  token: '',
});

/** The account that logged in last, as far as it can do so again without the player. */
export function lastAccount(): Account | undefined {
  const type = storage.ofGate.get<LoginType>('LoginType', LoginType.QRN);
  const name = storage.ofGate.get('Account', '');
  if (!name) return undefined;
  return { type, name, password: secrets.get('Password'), token: secrets.get('PlatformToken') };
}

/** Keeps a login that has succeeded for the next visit. */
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
    remembered(single ? [single] : storage.ofDevice.get<number[]>('ServerID', []), id),
  );
}

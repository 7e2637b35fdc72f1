import { LoginType } from '../../game/loginTypes';
import { entry } from './Entry';

/** Platforms to which an account can be linked, with their login types. */
export const platforms = {
  btn_facebook: { type: LoginType.Facebook, name: 'Facebook' },
  btn_googleplay: { type: LoginType.GooglePlay, name: 'Google Play' },
} as const;

export const platformEntries = {
  btn_facebook: entry('friends', platforms.btn_facebook.name, { width: 420 }),
  btn_googleplay: entry('star', platforms.btn_googleplay.name, { width: 420 }),
};

import { entry } from './Entry';

/** The networks that an account can belong to, by their numbers among the ways to log in. */
export const platforms = {
  btn_facebook: { type: 6, name: 'Facebook' },
  btn_googleplay: { type: 7, name: 'Google Play' },
} as const;

export const platformEntries = {
  btn_facebook: entry('friends', platforms.btn_facebook.name, { width: 420 }),
  btn_googleplay: entry('star', platforms.btn_googleplay.name, { width: 420 }),
};

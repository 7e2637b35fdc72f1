import { GameConfig } from '../src/core/settings';

export const settings = {
  /** Purchases in a browser are free, to try out the shop. */
  givesPurchases: false,
  /** Appended to an order before it is signed. Clients use the same value. */
  orderSalt: process.env.ORDER_SALT ?? GameConfig.orderSalt,
  /** The stores' public keys, as PEM. Without its key, a store's receipts are refused. */
  googlePlayKey: process.env.GOOGLE_PLAY_KEY ?? '',
  appStoreKey: process.env.APP_STORE_KEY ?? '',
  /** Only receipts of this app count: the App Store signs those of all apps with the same key. */
  appStoreBundle: process.env.APP_STORE_BUNDLE ?? '',
};

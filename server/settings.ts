import { GameConfig } from '../src/core/settings';

/** What a deployment decides about its server. */
export const settings = {
  /** What is bought in a browser is given away, to try it out. */
  givesPurchases: false,
  /** Ends the text that an order's sign is made of. The clients have the same. */
  orderSalt: process.env.ORDER_SALT ?? GameConfig.orderSalt,
  /** The stores' public keys, as PEM. Without one, nobody can vouch for a receipt. */
  googlePlayKey: process.env.GOOGLE_PLAY_KEY ?? '',
  appStoreKey: process.env.APP_STORE_KEY ?? '',
  /** The app whose receipts count: the App Store signs those of all apps alike. */
  appStoreBundle: process.env.APP_STORE_BUNDLE ?? '',
};

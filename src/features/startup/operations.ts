type Nothing = Record<string, never>;

interface Purchase {
  money: number;
  price: number;
  ID: string;
  name: string;
  desc: string;
  role_id: number;
  lv: number;
  role_name: string;
  server_id: number;
  server_name: string;
  vip: number;
}

interface Statistics {
  data_type: number;
  server_id: number;
  server_name: string;
  role_id: number;
  role_name: string;
  create_role_time: number;
  role_lv: number;
  lv_up_time: number;
  money: number;
  vip: number;
}

/** Requests to the native app, with their parameters. */
export interface Operations {
  Hello: { test: string };
  SendTrackerEvent: { event_id: string; event_data: string };
  submitExtraData: Statistics;
  getEntryParams: Nothing;
  ip2location: Nothing;
  GetDeviceInfo: Nothing;
  LoginWithFacebook: Nothing;
  LoginWithGooglePlay: Nothing;
  LoginWithQRN: Nothing;
  LogoutWithFacebook: Nothing;
  LogoutWithGooglePlay: Nothing;
  ExitGameComfirm: Nothing;
  ExitGame: Nothing;
  customerService: { nickname: string; user_id: number };
  openurl: { url: string };
  copyToClipboard: { content: string };
  BillingInAndroid: Purchase;
  BillingInIOS: Purchase;
  GameStart: Nothing;
  RechargeSuccess: object;
  ShareContent: { type: 'link'; data: { url: string; quote: string } };
  launchAppDetail: Nothing;
}

/** A pending purchase on Google Play. `product_id` is the store's id of the product. */
export const playPurchase = {
  product_id: '',
  order_id: '',
  original_json: '',
  signature: '',
  purchase_token: '',
};
export type PlayPurchase = typeof playPurchase;

/** A pending purchase on the App Store. The gate gets all fields that the app sends. */
export const appleTransaction = { product_id: '', transaction_id: '', receipt: '' };
export type AppleTransaction = typeof appleTransaction;

/** Any code but 0 is a failure. */
const outcome = { code: -1 };
export const login = { ...outcome, account: '', token: '' };

/** Replies of the app, with defaults for missing fields. */
export const answers = {
  getEntryParams: { gateHttpAddr: '' },
  ip2location: { area: '' },
  GetDeviceInfo: { id: '', vc: 0 },
  LoginWithFacebook: login,
  LoginWithGooglePlay: login,
  LoginWithQRN: login,
  LogoutWithFacebook: outcome,
  LogoutWithGooglePlay: outcome,
  BillingInAndroid: outcome,
  BillingInIOS: outcome,
  /** The types differ between apps. */
  ShareContent: {} as { result?: unknown; version?: unknown },
} satisfies Partial<Record<keyof Operations, object>>;

export type Answer<K> = K extends keyof typeof answers ? (typeof answers)[K] : undefined;

/** Reads the fields of the sample; null counts as missing. Returns undefined if one has another type. */
export function readAs<T extends object>(sample: T, data: unknown): T | undefined {
  const given = Object.entries(Object(data)).filter(([, value]) => value !== null);
  const fields = { ...sample, ...Object.fromEntries(given) };
  const names = Object.keys(sample) as (keyof T)[];
  const isRight = names.every((name) => typeof fields[name] === typeof sample[name]);
  return isRight ? fields : undefined;
}

import { verify } from 'node:crypto';
import { settings } from './settings';

/** A verified purchase: the store's ids of the purchase and the product. */
export interface Receipt {
  id: string;
  product: string;
}

const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');
const receiptOf = (id: unknown, product: unknown): Receipt | undefined =>
  textOf(id) && textOf(product) ? { id: textOf(id), product: textOf(product) } : undefined;

const purchased = 0;

/** Reads a purchase that Google Play has signed. Undefined if the signature is invalid. */
export function googlePlayReceipt(data: string, signature: string): Receipt | undefined {
  const { googlePlayKey } = settings;
  if (!googlePlayKey) return undefined;
  if (!verify('sha1', Buffer.from(data), googlePlayKey, Buffer.from(signature, 'base64'))) return undefined;
  const { orderId, productId, purchaseState = purchased } = JSON.parse(data);
  return purchaseState === purchased ? receiptOf(orderId, productId) : undefined;
}

/** Reads a transaction that the App Store has signed for this app: header, content and signature. */
export function appStoreReceipt(text: string): Receipt | undefined {
  const { appStoreKey, appStoreBundle } = settings;
  const [header = '', content = '', signature = ''] = text.split('.');
  if (!appStoreKey) return undefined;
  const key = { key: appStoreKey, dsaEncoding: 'ieee-p1363' } as const;
  const isSigned = verify(
    'sha256',
    Buffer.from(`${header}.${content}`),
    key,
    Buffer.from(signature, 'base64url'),
  );
  if (!isSigned) return undefined;
  const { bundleId, transactionId, productId, revocationDate } = JSON.parse(
    Buffer.from(content, 'base64url').toString(),
  );
  if (bundleId !== appStoreBundle || revocationDate) return undefined;
  return receiptOf(transactionId, productId);
}

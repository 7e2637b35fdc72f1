/*
 * Passes purchases between the app, which talks to the store, and the gate, which credits them.
 * startPurchase is done once the app has answered; the paid purchase comes back later through the
 * events of RechargeProxy. Both settle functions then register an order, have the purchase
 * credited, and tell the app last. If a step fails, the app isn't told, so the purchase stays open
 * there and can be reported again.
 */
import { md5 } from 'js-md5';
import { isDevice } from '../../core/device';
import { language } from '../../core/language';
import { ports } from '../../core/ports';
import { GameData } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { gate } from '../../net/gate';
import type { AppleTransaction, PlayPurchase } from '../startup/operations';
import type { RechargeItemTplInfo } from './tables';

/** Starts a purchase in the app store. The result arrives later, as a purchase to be credited. */
export async function startPurchase(
  { name, explain, price, token }: RechargeItemTplInfo,
  ID: string,
): Promise<void> {
  const { serverID, serverName, roleID, roleName, lv, money, vip } = GameData.StatisticProxy.commonData;
  const isAndroid = isDevice('Android');
  // On Android, "{0} gems" with a token of 60 becomes "60 gems". Only the first placeholder is
  // replaced. On iOS, the text is passed as it is.
  const fill = (text: string) => (isAndroid ? text.replace('{0}', String(token)) : text);
  if (!isAndroid && !isDevice('IOS')) return;
  const answer = await GameData.NativeBridgeProxy.send(isAndroid ? 'BillingInAndroid' : 'BillingInIOS', {
    money,
    price,
    ID,
    name: fill(name),
    desc: fill(explain),
    role_id: roleID,
    lv,
    role_name: roleName,
    server_id: serverID,
    server_name: serverName,
    vip,
  });
  // No answer at all passes silently; the message needs an answer with a code other than 0.
  if (answer && answer.code !== 0) ports.toast('common_13');
}

/** Registers the player for a purchase at the gate. Returns false on failure. */
async function requestNewOrder(storeName: string, order_id: string): Promise<boolean> {
  const { RechargeProxy, LoginProxy, UserProxy } = GameData;
  const info = RechargeProxy.getRechargeItemInfoBySPI(storeName);
  const product = info && RechargeProxy.getRechargeItemTplInfo(info.product_id);
  // Stops if the server's data lacks the store's name, or if the product isn't offered on this
  // device.
  if (!product) return false;
  // The order of these keys matters: their values are joined in this order for the signature
  // below. Adding, removing or moving a key changes the signed text.
  const signed = {
    package_type: RechargeProxy.package_type,
    serv_id: LoginProxy.home.serverID,
    rid: UserProxy.userInfo.roleID,
    product_id: info.product_id,
    sdk_product_id: info.sdk_product_id,
  };
  const pay_type = Number(RechargeProxy.payType);
  const amount = product.price;
  // Joined without separators: a pay_type of 1 and an amount of 6 add "16".
  const text = [...Object.values(signed), pay_type, amount, GameConfig.orderSalt].join('');
  const order = await gate.call('GET_NEW_ORDER', {
    lan: language.locale.replace('_', '-'),
    ...signed,
    order_id,
    pay_type,
    amount,
    sign: md5(text),
  });
  return order !== undefined;
}

/** Credits a purchase on Google Play, then lets the store complete it. */
export async function settlePlay(purchase: PlayPurchase): Promise<void> {
  const { product_id, order_id, original_json, signature, purchase_token } = purchase;
  if (!(await requestNewOrder(product_id, order_id))) return;
  const settled = await gate.call('RechargeGooglePlayCallback', {
    iapdata: original_json,
    sign: signature,
    ext: order_id,
    package_type: GameData.RechargeProxy.package_type,
    purchase_token,
  });
  if (!settled) return;
  // Passes on the token from the gate's reply, not the one that the app reported.
  void GameData.NativeBridgeProxy.send('RechargeSuccess', { purchase_token: settled.purchase_token });
}

/** Credits a transaction of the App Store, then lets the store complete it. */
export async function settleApple(transaction: AppleTransaction): Promise<void> {
  if (!(await requestNewOrder(transaction.product_id, transaction.transaction_id))) return;
  const settled = await gate.call('RechargeIOSPlayCallback', { ...transaction });
  if (settled) void GameData.NativeBridgeProxy.send('RechargeSuccess', settled);
}

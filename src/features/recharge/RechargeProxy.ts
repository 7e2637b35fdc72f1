/*
 * Keeps the player's state for purchases with real money: the server's data of the products, the
 * number of purchases and whether the first gift was taken. An S2C_PRODUCT reply replaces all of
 * it, while S2C_RECHARGE_NOTIFY changes one product in place. A purchase leaves through
 * requestRecharge, to the server or to the app store, and this state changes when the notification
 * arrives. Purchases reported by the app are handed to the billing functions, which look up their
 * products here, so a product reply must have come first.
 */
import { ask } from '../../core/ask';
import { clock } from '../../core/clock';
import { isDevice } from '../../core/device';
import { hub, on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { GameConfig } from '../../core/settings';
import type { Messages } from '../../net/protocol/messages';
import { settleApple, settlePlay, startPurchase } from './billing';
import { cardEnd } from './rules';
import { firstGifts, products, pushDays, type RechargeItemTplInfo } from './tables';

declare module '../../core/services' {
  interface Services {
    RechargeProxy: RechargeProxy;
  }
}

export const PayType = { Default: '', Android: '1', IOS: '0' } as const;

/** The server's data of a product. */
export interface RechargeItemInfo {
  sdk_product_id: string;
  product_id: number;
  /** True until the first purchase, which contains more. */
  first_flag: boolean;
  /** The last ms at which a card is valid. */
  card_expire_time: number;
}

/** Some products are only sold on one platform. */
function isOffered({ ios_show, android_show }: RechargeItemTplInfo): boolean {
  if (GameConfig.debugMode || (isDevice('IOS') && ios_show)) return true;
  // An iOS device fails both tests here, so a product without ios_show isn't offered there even if
  // android_show is set. A desktop is neither platform and follows android_show if sellsToDesktops
  // is on.
  return android_show && (isDevice('Android') || (GameConfig.sellsToDesktops && !isDevice('IOS')));
}

/** Products for real money. */
export class RechargeProxy extends Service {
  hasGetFirstGift = false;
  rechargeCount = 0;
  hasProductData = false;
  /**
   * Keyed by product_id. A product reply puts new objects in place of the old ones, so an entry
   * that was kept from before goes stale.
   */
  private readonly infos = new Map<number, RechargeItemInfo>();

  protected override on = on({
    EnterGameForHasRole: () => this.requestProductInfos(),
    MainSceneLoaded: () => this.requestProductInfos(),
    S2C_PRODUCT: (reply) => this.setProductInfos(reply),
    S2C_RECHARGE_NOTIFY: ({ product_id }) => this.onPurchase(product_id),
    S2C_FIRST_RECHARGE_GIFT: ({ code }) => {
      if (code === 0) this.hasGetFirstGift = true;
    },
    ReCheckPurchase: (purchases) => {
      // The purchases aren't awaited, so one that fails or is slow doesn't hold up the others, and
      // they may finish in any order.
      for (const purchase of purchases) void settlePlay(purchase);
    },
    ReCheckIAP: (transaction) => void settleApple(transaction),
  });

  override start(): void {
    // The reminder is on between the first purchase and the claim of its gift. The three events
    // are the ones on which this class changes the two fields that the condition reads.
    GameData.ReminderProxy.registerCommand(
      'WelfareFirstRecharge',
      () => !this.hasGetFirstGift && this.rechargeCount > 0,
      ['S2C_PRODUCT', 'S2C_RECHARGE_NOTIFY', 'S2C_FIRST_RECHARGE_GIFT'],
    );
  }

  get package_type(): number {
    return GameData.SDKProxy.sdkType;
  }

  get payType(): string {
    // This test comes first, so a browser on a phone gets the default too.
    if (!isDevice('Native')) return PayType.Default;
    return isDevice('Android') ? PayType.Android : isDevice('IOS') ? PayType.IOS : PayType.Default;
  }

  get firstRechargeCfgInfo() {
    return firstGifts.all[0];
  }

  /** Login days on which the first gift is recommended. */
  get openFirstRechageViewDay(): number[] {
    return pushDays.all.flatMap(({ data2 }) => data2);
  }

  requestProductInfos(package_type = this.package_type, pay_type = this.payType): void {
    void ask('C2S_PRODUCT', { package_type, pay_type });
  }

  getRechargeItemTplInfo(productId: number): RechargeItemTplInfo | undefined {
    const product = products.get(productId);
    // An unknown product and one that isn't offered on this device look the same to callers: both
    // give undefined.
    return product && isOffered(product) ? product : undefined;
  }

  getRechargeItemTplInfos(type: number): RechargeItemTplInfo[] {
    return products.with('product_type', type).filter(isOffered);
  }

  getRechargeItemInfo(productId: number): RechargeItemInfo | undefined {
    return this.infos.get(productId);
  }

  /** Finds a product by its id in the app store. */
  getRechargeItemInfoBySPI(storeName: string): RechargeItemInfo | undefined {
    return [...this.infos.values()].find(({ sdk_product_id }) => sdk_product_id === storeName);
  }

  getCardInfo(card: number): RechargeItemInfo | undefined {
    return this.infos.get(card);
  }

  hasCard(card: number): boolean {
    // A product without an entry counts as expired at 0, so the result is false.
    return (this.infos.get(card)?.card_expire_time ?? 0) > clock.now();
  }

  /**
   * In a browser, the server grants the product if it may. In an app, the store sells it and sends a receipt
   * later.
   */
  async requestRecharge(
    productId: number,
    package_type = this.package_type,
    pay_type = this.payType,
  ): Promise<void> {
    const info = this.infos.get(productId);
    const product = this.getRechargeItemTplInfo(productId);
    // The purchase isn't resumed after the refetch; the player has to tap again. A known product
    // that isn't offered here ends at the next check without a message.
    if (!info) {
      ports.toast('recharge_15');
      this.requestProductInfos();
    }
    if (!info || !product) return;
    const { sdk_product_id } = info;
    if (isDevice('Browser')) await ask('C2S_PRODUCT_BUY', { package_type, pay_type, sdk_product_id });
    else await startPurchase(product, sdk_product_id);
  }

  requestFirstRechargeGift() {
    return ask('C2S_FIRST_RECHARGE_GIFT', {}, { reload: () => this.requestProductInfos() });
  }

  private setProductInfos({ items, recharge_count, get_first_gift }: Messages['S2C_PRODUCT']): void {
    // Products missing from the reply disappear. The map has to be refilled before GameStart is
    // sent below, because a reported purchase whose product isn't found is dropped.
    this.infos.clear();
    for (const item of items) {
      // The stored time is 1 ms before the server's. onPurchase adds that 1 back before it
      // calculates, so both places must change together.
      this.infos.set(item.product_id, { ...item, card_expire_time: item.card_expire_time - 1 });
    }
    this.rechargeCount = recharge_count;
    this.hasGetFirstGift = get_first_gift;
    this.hasProductData = true;
    // The app replies with the purchases that haven't been credited yet.
    void GameData.NativeBridgeProxy.send('GameStart', {});
  }

  private onPurchase(productId: number): void {
    const info = this.infos.get(productId);
    // Read from the table directly, so the price counts even if the product isn't offered on this
    // device.
    const { card_day = 0, price = 0 } = products.get(productId) ?? {};
    GameData.UserProxy.userInfo.recharge_amount += price;
    // Gifts depend on the total, which would be wrong if a purchase was reported twice.
    GameData.UserProxy.requestInfos();
    if (!info) return;
    info.first_flag = false;
    if (card_day > 0) {
      // Example with 30 days and midnight M: a card that the server ends at M + 5 days now ends at
      // M + 35 days, while an expired one gets M + 30 days. Either is stored less 1 ms.
      info.card_expire_time = cardEnd(clock.midnight(), card_day, info.card_expire_time + 1) - 1;
    }
    this.rechargeCount++;
    // Sent last, so that listeners read the new count and expiry.
    hub.send('RechargeSuccess', productId);
  }
}

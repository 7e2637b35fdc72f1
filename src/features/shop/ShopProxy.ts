import { ask } from '../../core/ask';
import { Batch } from '../../core/batch';
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { itemInfo } from '../../game/items';
import { costOf, furtherShops, type Goods, mallShops, obstacleTo } from '../../game/shop';
import type { ShopObj } from '../../net/protocol/messages';
import { offerTopUp } from './offerTopUp';
import { mallGoods, seasonalGoods } from './tables';

declare module '../../core/services' {
  interface Services {
    ShopProxy: ShopProxy;
  }
}

/** Goods from the server, with their price before the discount. */
export interface ListedGoods extends Goods {
  readonly oldPrice: number;
}

interface Listing {
  goods: Map<number, ListedGoods>;
  /** When the shop gets new goods; 0 if there is no such time, or it has passed. */
  time: number;
}

const keyOf = (type: number, id: number) => `${type}/${id}`;

const obstacles = { limit: 'shop_3', vip: 'shop_9', topUps: 'shop_17' } as const;

/** Goods and purchases of all shops. */
export class ShopProxy extends Service {
  /** Goods of shops whose tables the client has, by shop type. Set by features. */
  readonly shelves = new Map<number, () => readonly Goods[]>();
  private readonly listings = new Map<number, Listing>();
  private counts = new Map<string, number>();
  private readonly purchases = new Batch(this.scope, {
    send: (count, type: number, id: number) => this.send(type, id, count),
    reload: () => this.reload(),
    // The server counts purchases around midnight for its own day.
    snapshotEvent: 'NEW_DAY_COME',
  });

  override readonly initialRequests = { C2S_USER_SHOP_REQ: {} };
  protected override on = on({
    OnViewOpened: () => this.purchases.flush(),
    S2C_USER_SHOP_RET: ({ data }) => {
      this.counts = new Map(
        Object.entries(data?.map_info ?? {}).flatMap(([type, { map_info }]) =>
          Object.entries(map_info).map(([id, count]) => [`${type}/${id}`, count] as const),
        ),
      );
    },
    S2C_SHOP_INFO_RET: ({ code, type, time, map_goods }) => {
      if (code !== 0) return;
      const goods = Object.values(map_goods).map(goodsOf);
      goods.sort((a, b) => a.id - b.id);
      this.listings.set(type, {
        goods: new Map(goods.map((each) => [each.id, each])),
        time: clock.hasReached(time) ? 0 : time,
      });
    },
    S2C_SHOP_GOODS_RET: ({ code, type, goods_id, goods }) => {
      const listed = this.listings.get(type)?.goods;
      if (code === 0 && goods && listed?.has(goods_id)) listed.set(goods_id, goodsOf(goods));
    },
    NEW_DAY_COME: () => this.counts.clear(),
  });

  requestShopInfo(type: number): void {
    void ask('C2S_SHOP_INFO_REQ', { type });
  }

  requestGMShopInfo(): void {
    for (const type of furtherShops) this.requestShopInfo(type);
  }

  requestShopStatus(): void {
    this.refetch();
  }

  HasGMShopGoods(type: number): boolean {
    return this.getGoods(type).length > 0;
  }

  /** Whether the server has sent the goods. */
  isListed(type: number): boolean {
    return this.listings.has(type);
  }

  /** When the shop gets new goods; 0 if there is no such time, or it has passed. */
  getRefreshTime(type: number): number {
    return this.listings.get(type)?.time ?? 0;
  }

  getGoods(type: number): readonly Goods[] {
    return this.shelves.get(type)?.() ?? this.getListedGoods(type);
  }

  getListedGoods(type: number): readonly ListedGoods[] {
    return [...(this.listings.get(type)?.goods.values() ?? [])];
  }

  getShopItemInfo(type: number, id: number): Goods | undefined {
    return this.getGoods(type).find((goods) => goods.id === id);
  }

  /** The name in the mall, or that of the item for other shops. */
  getShopName(id: number): string {
    return (seasonalGoods.get(id) ?? mallGoods.get(id))?.name ?? GameData.ItemProxy.getItemName(id);
  }

  /** Today's purchases. */
  getBuyCount(type: number, id: number): number {
    return (this.counts.get(keyOf(type, id)) ?? 0) + this.purchases.pending(type, id);
  }

  /** Remaining purchases for today. */
  canBuyCount(type: number, id: number): number {
    const { limit = 0 } = this.getShopItemInfo(type, id) ?? {};
    return Math.max(0, limit - this.getBuyCount(type, id));
  }

  /** Cost of the next purchase. Prices may rise with each one. */
  getCost(type: number, goods: Goods, count = 1) {
    return costOf(goods, this.getBuyCount(type, goods.id), count);
  }

  /**
   * Buys goods, and applies the gain without waiting for the server. Shows a toast and returns false if that
   * isn't possible.
   */
  requestBuy(type: number, id: number, count = 1): boolean {
    const { ItemProxy } = GameData;
    const { vipLevel: vip, recharge_amount: topUps } = GameData.UserProxy.userInfo;
    const goods = this.getShopItemInfo(type, id);
    if (!goods) {
      ports.toast('shop_1');
      return false;
    }
    const bought = this.getBuyCount(type, id);
    const obstacle = obstacleTo(goods, count, { bought, vip, topUps });
    if (obstacle) {
      ports.toast(obstacles[obstacle], [goods.topUps ?? 0]);
      return false;
    }
    const cost = costOf(goods, bought, count);
    const isMall = mallShops.includes(type);
    if (!ItemProxy.hasEnoughItem(cost.id, cost.amount, !isMall)) {
      if (isMall && GameConfig.EnableRecharge) void offerTopUp();
      else if (isMall) ports.toast('clan_18');
      return false;
    }
    const purchase = this.purchases.add(count, type, id).spend(cost.id, cost.amount);
    for (const item of goods.items) purchase.gain(item.id, item.amount * count);
    return true;
  }

  private async send(type: number, goods_id: number, count: number) {
    const reply = await ask('C2S_BUY_REQ', { type, goods_id, count });
    if (!reply) return undefined;
    const key = keyOf(type, goods_id);
    this.counts.set(key, (this.counts.get(key) ?? 0) + reply.count);
    if (this.listings.get(type)?.goods.has(goods_id)) {
      void ask('C2S_SHOP_GOODS_REQ', { type, goods_id }, { isQuiet: true });
    }
    return reply;
  }

  /** Refetches everything when the outcome of a purchase is unknown. */
  private reload(): void {
    this.requestShopStatus();
    for (const type of this.listings.keys()) this.requestShopInfo(type);
  }
}

const goodsOf = ({
  id,
  mapGoods,
  cur_price,
  orign_price,
  limit_count,
  vip,
  rmb_limit,
}: ShopObj): ListedGoods => ({
  id,
  items: Object.entries(mapGoods)
    .map(([item, amount]) => [Number(item), amount] as const)
    .sort(([a], [b]) => a - b)
    .map(([item, amount]) => itemInfo(item, amount)),
  price: itemInfo(cur_price?.item_id ?? 'emoney', cur_price?.item_num ?? 0),
  oldPrice: orign_price?.item_num ?? 0,
  limit: limit_count || Infinity,
  vip,
  topUps: rmb_limit,
});

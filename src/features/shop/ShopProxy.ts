import { ask } from '../../core/ask';
import { Batch } from '../../core/batch';
import { clock } from '../../core/clock';
import { on } from '../../core/hub';
import { type ItemId, itemInfo } from '../../core/items';
import { ports } from '../../core/ports';
import { GameData, Service } from '../../core/services';
import { GameConfig } from '../../core/settings';
import { costOf, furtherShops, type Goods, mallShops, obstacleTo } from '../../core/shop';
import type { ShopObj } from '../../net/protocol/messages';
import { offerTopUp } from './offerTopUp';
import { mallGoods, seasonalGoods } from './tables';

declare module '../../core/services' {
  interface Services {
    ShopProxy: ShopProxy;
  }
}

/** Goods that the server lists may also tell what they cost before. */
export interface ListedGoods extends Goods {
  readonly oldPrice: number;
}

interface Listing {
  goods: Map<number, ListedGoods>;
  /** When the shop gets other goods; 0 for a time that has passed, or none. */
  time: number;
}

const keyOf = (type: number, id: number) => `${type}/${id}`;

const obstacles = { limit: 'shop_3', vip: 'shop_9', topUps: 'shop_17' } as const;

/** Every shop of the game: what it sells, what has been bought today, and buying. */
export class ShopProxy extends Service {
  /** The goods of shops whose rows the client has. Each feature puts its own there, by the type of its shop. */
  readonly shelves = new Map<number, () => readonly Goods[]>();
  private readonly listings = new Map<number, Listing>();
  private counts = new Map<string, number>();
  /** Purchases that the server hasn't answered. */
  private unanswered: { readonly key: string; readonly count: number }[] = [];
  private readonly purchases = new Batch(
    (count, type: number, id: number) => this.send(type, id, count),
    this.scope,
  );
  /** What was paid and gained for purchases that wait to be sent. */
  private readonly early = new Map<string, Map<ItemId, number>>();

  protected override on = on({
    EnterGameForHasRole: () => this.requestShopStatus(),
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
        time: time > clock.now() ? time : 0,
      });
    },
    S2C_SHOP_GOODS_RET: ({ code, type, goods_id, goods }) => {
      const listed = this.listings.get(type)?.goods;
      if (code === 0 && goods && listed?.has(goods_id)) listed.set(goods_id, goodsOf(goods));
    },
    S2C_BUY_RET: ({ code, type, goods_id, count }) => {
      const key = keyOf(type, goods_id);
      this.answered(this.unanswered.find((purchase) => purchase.key === key));
      if (code === 0) this.counts.set(key, (this.counts.get(key) ?? 0) + count);
    },
    NEW_DAY_COME: () => {
      this.counts.clear();
      // What was bought around midnight counts for the day that the server had then.
      if (this.purchases.isOpen) void this.purchases.settle().then(() => this.reload());
    },
  });

  requestShopInfo(type: number): void {
    void ask('C2S_SHOP_INFO_REQ', { type }, { matches: (reply) => reply.type === type });
  }

  requestGMShopInfo(): void {
    for (const type of furtherShops) this.requestShopInfo(type);
  }

  requestShopStatus(): void {
    void ask('C2S_USER_SHOP_REQ', {});
  }

  HasGMShopGoods(type: number): boolean {
    return this.getGoods(type).length > 0;
  }

  /** Whether the server has told what a shop sells. */
  isListed(type: number): boolean {
    return this.listings.has(type);
  }

  /** When a shop gets other goods; 0 for a time that has passed, or none. */
  getRefreshTime(type: number): number {
    return this.listings.get(type)?.time ?? 0;
  }

  /** What a shop sells, in its order. */
  getGoods(type: number): readonly Goods[] {
    return this.shelves.get(type)?.() ?? this.getListedGoods(type);
  }

  getListedGoods(type: number): readonly ListedGoods[] {
    return [...(this.listings.get(type)?.goods.values() ?? [])];
  }

  getShopItemInfo(type: number, id: number): Goods | undefined {
    return this.getGoods(type).find((goods) => goods.id === id);
  }

  /** What goods of the mall are called. */
  getShopName(id: number): string {
    return (seasonalGoods.get(id) ?? mallGoods.get(id))?.name ?? '';
  }

  /** How many have been bought today. */
  getBuyCount(type: number, id: number): number {
    const key = keyOf(type, id);
    const sent = this.unanswered.filter((purchase) => purchase.key === key);
    const early = sent.reduce((sum, { count }) => sum + count, this.purchases.pending(type, id));
    return (this.counts.get(key) ?? 0) + early;
  }

  /** How many can still be bought today. */
  canBuyCount(type: number, id: number): number {
    const { limit = 0 } = this.getShopItemInfo(type, id) ?? {};
    return Math.max(0, limit - this.getBuyCount(type, id));
  }

  /** What the next pieces cost. */
  getCost(type: number, goods: Goods, count = 1) {
    return costOf(goods, this.getBuyCount(type, goods.id), count);
  }

  /** Buys goods, at once in the eyes of the player. Gives whether that could be; if not, he has been told why. */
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
    const key = keyOf(type, id);
    this.spend(key, cost.id, cost.amount);
    for (const item of goods.items) this.spend(key, item.id, -item.amount * count);
    this.purchases.add(count, type, id);
    return true;
  }

  /** Books something before the server knows of it: what is gained counts below 0. */
  private spend(key: string, id: ItemId, amount: number): void {
    const sums = this.early.get(key) ?? new Map<ItemId, number>();
    this.early.set(key, sums.set(id, (sums.get(id) ?? 0) + amount));
    GameData.ItemProxy.spendEarly(id, amount);
  }

  private async send(type: number, goods_id: number, count: number): Promise<void> {
    const key = keyOf(type, goods_id);
    for (const [id, amount] of this.early.get(key) ?? []) GameData.ItemProxy.told(id, amount);
    this.early.delete(key);
    const purchase = { key, count };
    this.unanswered.push(purchase);
    const matches = (reply: { type: number; goods_id: number }) =>
      reply.type === type && reply.goods_id === goods_id;
    const reply = await ask('C2S_BUY_REQ', { type, goods_id, count }, { matches }, () => this.reload());
    this.answered(purchase);
    if (reply && this.listings.get(type)?.goods.has(goods_id)) {
      void ask('C2S_SHOP_GOODS_REQ', { type, goods_id }, { isQuiet: true });
    }
  }

  private answered(purchase: (typeof this.unanswered)[number] | undefined): void {
    this.unanswered = this.unanswered.filter((other) => other !== purchase);
  }

  /** Nobody knows what was bought: asks for purse, goods and counts. */
  private reload(): void {
    GameData.UserProxy.requestInfos();
    GameData.ItemProxy.requestInfos();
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

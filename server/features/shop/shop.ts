/*
 * Sells goods and counts what each player has bought today. Requests find goods through `goodsIn`,
 * which asks all features, so another feature can add to a shop type by declaring `shops`. `buy`
 * then checks the obstacles, takes the price, hands over the items and raises the count. That
 * count feeds back into the limit and the price until `newDay` clears it.
 */
import { day } from '../../../src/core/spans';
import { type MallGoods, mallGoods, packs, seasonalGoods } from '../../../src/features/shop/tables';
import { itemInfo, itemNumber } from '../../../src/game/items';
import { costOf, type Goods, obstacleTo, ShopType } from '../../../src/game/shop';
import type { ShopObj } from '../../../src/net/protocol/messages';
import { feature } from '../../feature';
import { features } from '../../features';
import type { Player } from '../../player';
import { refuse, requireInt } from '../../refusal';
import type { World } from '../../world';

declare module '../../player' {
  interface PlayerState {
    /** Today's purchases by shop type and goods. */
    bought: Map<number, Map<number, number>>;
    /** Total amount paid. */
    topUps: number;
  }
}

declare module '../../feature' {
  interface Feature {
    /** Goods that a player can buy now, by shop type. */
    shops?: Readonly<Record<number, (player: Player) => readonly Goods[]>>;
  }
}

declare module '../../world' {
  interface Deeds {
    purchases: number;
  }
}

/**
 * Apart from `missing`, the keys are the obstacles that `obstacleTo` reports. A VIP level and a
 * paid total that are too low share one code.
 */
const codes = { missing: 3900, limit: 3901, vip: 3902, topUps: 3902 } as const;
/** Maximum amount per request. */
const maxCount = 1000;
/**
 * Worked out on each call, because the goods depend on the player and the day. An unknown type
 * gives an empty list, which the callers that want one article turn into a refusal.
 */
const goodsIn = (player: Player, type: number): readonly Goods[] =>
  features.flatMap(({ shops }) => shops?.[type]?.(player) ?? []);

const boughtOf = ({ state }: Player, type: number, id: number): number =>
  state.bought.get(type)?.get(id) ?? 0;

/**
 * Expects `count` to be a whole number of at least 1, which the handler has ensured.
 */
function buy(player: Player, type: number, id: number, count: number): void {
  const { person, state, world } = player;
  const goods = goodsIn(player, type).find((each) => each.id === id) ?? refuse(codes.missing);
  const bought = boughtOf(player, type, id);
  const obstacle = obstacleTo(goods, count, { bought, vip: person.vip, topUps: state.topUps });
  if (obstacle) refuse(codes[obstacle]);
  // Payment comes before the goods and the count, because it throws when the player has too
  // little. The pieces already bought today enter into the price.
  player.pay(costOf(goods, bought, count));
  player.give(...goods.items.map((item) => itemInfo(item.id, item.amount * count)));
  // The first purchase of a type creates its inner map.
  state.bought.set(type, (state.bought.get(type) ?? new Map()).set(id, bought + count));
  world.did(player, 'purchases', count);
}

/** Converts a row of the mall's table. */
const mallRow = (row: MallGoods): Goods & { oldPrice: number } => ({
  id: row.shop_id,
  items: packs.with('reward_id', row.reward_id).map(({ item_id, number }) => itemInfo(item_id, number)),
  price: itemInfo('emoney', row.emoney_price),
  oldPrice: row.original_price,
  limit: row.limit_buy || Infinity,
  vip: row.vip_lv,
  topUps: row.rmb,
});

/**
 * The table is read when the returned function is called, not when the feature is set up.
 */
const mall = (type: number) => () => mallGoods.with('type', type).map(mallRow);

/** Sunday is 0. */
const weekday = (world: World): number => (world.day + 4) % 7;

/** Ids of packs start with their day: 21 on Monday, 27 on Sunday. */
const packsOfToday = ({ world }: Player) =>
  mallGoods
    .with('type', ShopType.DiscountShop)
    .filter(({ shop_id }) => Math.floor(shop_id / 100) === 20 + (weekday(world) || 7))
    .map(mallRow);

/**
 * The remainder is 0 for Sunday (0) and Saturday (6) alone. Seasonal rows get zeros for the
 * original price and the paid total that `mallRow` reads.
 */
const weekendGoods = ({ world }: Player) =>
  weekday(world) % 6 === 0
    ? seasonalGoods.all.map((row) => mallRow({ ...row, original_price: 0, rmb: 0 }))
    : [];

const priceOf = ({ id, amount }: Goods['price']) => ({ item_id: itemNumber(id), item_num: amount });

/**
 * The result is personal, since the price depends on what this player has bought today. An
 * unlimited article is sent with a limit of 0, which reverses the `Infinity` set in `mallRow`.
 */
function toShopObj(goods: Goods & { oldPrice?: number }, player: Player, type: number): ShopObj {
  const price = costOf(goods, boughtOf(player, type, goods.id));
  // An old price of 0, as weekend goods have, is kept by `??`. Only goods without the field show
  // the current price as the original one.
  return {
    id: goods.id,
    mapGoods: Object.fromEntries(goods.items.map(({ id, amount }) => [itemNumber(id), amount])),
    cur_price: priceOf(price),
    orign_price: priceOf({ id: price.id, amount: goods.oldPrice ?? price.amount }),
    limit_count: Number.isFinite(goods.limit) ? goods.limit : 0,
    vip: goods.vip ?? 0,
    expire_time: 0,
    rmb_limit: goods.topUps ?? 0,
  };
}

export default feature({
  newState: () => ({ bought: new Map(), topUps: 0 }),
  // Clears the counts of all shop types. `topUps` stays, as it is a total over all days.
  newDay: ({ state }) => state.bought.clear(),
  shops: {
    [ShopType.CommonShop]: mall(ShopType.CommonShop),
    [ShopType.DiscountShop]: packsOfToday,
    [ShopType.GM1]: mall(ShopType.GM1),
    [ShopType.GM2]: mall(ShopType.GM2),
    [ShopType.GM3]: weekendGoods,
  },
  handlers: {
    C2S_USER_SHOP_REQ: ({ rid, state }) => ({
      data: {
        rid,
        map_info: Object.fromEntries(
          [...state.bought].map(([type, counts]) => [type, { map_info: Object.fromEntries(counts) }]),
        ),
      },
    }),

    // Ids must be unique within a shop type: of two equal ones this list keeps the last, while
    // `buy` takes the first.
    C2S_SHOP_INFO_REQ(player, { type }) {
      const { world } = player;
      // `time` is the end of the world's current day, with the zone's offset taken off. Shops
      // other than the one with daily packs send 0.
      return {
        type,
        map_goods: Object.fromEntries(
          goodsIn(player, type).map((goods) => [goods.id, toShopObj(goods, player, type)]),
        ),
        time: type === ShopType.DiscountShop ? (world.day + 1) * day - world.zone : 0,
      };
    },

    C2S_SHOP_GOODS_REQ(player, { type, goods_id }) {
      const goods = goodsIn(player, type).find(({ id }) => id === goods_id) ?? refuse(codes.missing);
      return { type, goods_id, goods: toShopObj(goods, player, type) };
    },

    C2S_BUY_REQ(player, { type, goods_id, count }) {
      // Zero, negative numbers and fractions must not reach the calculation of price, items and
      // limit.
      buy(player, type, goods_id, requireInt(count, 1, maxCount));
      return { type, goods_id, count };
    },
  },
});

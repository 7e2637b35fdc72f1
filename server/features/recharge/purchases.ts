/*
 * Keeps track of what a player has bought and grants the contents of products, cards and gifts.
 * Purchases go through credit, which gives gems and items, extends cards and updates the counters
 * that other parts read: the total paid unlocks gifts, today's counts limit combo offers, and card
 * expiry times drive two quest conditions. The request handlers mostly check whether something may
 * be bought or claimed before they change any state. Credited receipts are kept in data shared by
 * the whole world.
 */
import { day } from '../../../src/core/spans';
import { cardEnd, purchaseSource } from '../../../src/features/recharge/rules';
import {
  CardProductID,
  firstGifts,
  itemsOf,
  products,
  RechrageProductType,
  totalGifts,
} from '../../../src/features/recharge/tables';
import { giftOf } from '../../../src/game/gift';
import { itemInfo, itemNumber } from '../../../src/game/items';
import { feature } from '../../feature';
import type { Player } from '../../player';
import { codes, refuse } from '../../refusal';
import { settings } from '../../settings';
import { handOver } from '../player/handOver';
import { conditions } from '../quests/quests';
import { raiseVip } from '../vip/vip';
import { hasLeft, runningCombos } from './combos';

declare module '../../player' {
  interface PlayerState {
    recharge: {
      /** Number of purchases by product, in total and today. */
      ever: Map<number, number>;
      /**
       * Emptied every day; hasLeft compares these counts with the limits of the running combo.
       */
      today: Map<number, number>;
      /** Expiry times of the cards. */
      cards: Map<number, number>;
      hasFirstGift: boolean;
      /**
       * The thresholds whose gifts have been claimed.
       */
      totalGifts: Set<number>;
    };
  }
}

declare module '../../world' {
  interface Shared {
    /** Receipts that have been credited. */
    receipts: Set<string>;
  }
  interface Deeds {
    monthCard: number;
    yearCard: number;
  }
}

const giftTaken = 4200;
const notEarned = 4201;
const noTrials = 4202;
const soldOut = 4203;

/** The id of a product in the app stores. */
export const storeNameOf = (productId: number): string => `court.${productId}`;
/**
 * Compares complete store names instead of parsing the number out, so a malformed name simply
 * finds nothing.
 */
export const productNamed = (storeName: string) =>
  products.all.find(({ product_id }) => storeNameOf(product_id) === storeName);

const purchasesOf = ({ state }: Player): number =>
  [...state.recharge.ever.values()].reduce((sum, times) => sum + times, 0);

/**
 * A card never bought counts as expired at 0, which is also what the product list sends.
 */
const runsUntil = ({ state }: Player, card: number): number => state.recharge.cards.get(card) ?? 0;
/**
 * A card is over at the very moment of its expiry, not after it.
 */
const hasCard = (player: Player, card: number): boolean => runsUntil(player, card) > player.world.now;

const addOne = (counts: Map<number, number>, id: number) => counts.set(id, (counts.get(id) ?? 0) + 1);

/** Grants everything that a purchase contains, even if the player is offline. Used for all purchases. */
export function credit(player: Player, productId: number): void {
  const { state, world } = player;
  const { recharge } = state;
  // An unknown product is refused before anything changes, so no purchase is left half granted.
  const product = products.get(productId) ?? refuse(codes.wrongAmount);
  // Must be decided before addOne records the purchase below. A product without a first_token
  // gives its normal amount even the first time.
  const isFirst = !recharge.ever.has(productId) && product.first_token > 0;
  const gems = isFirst ? product.first_token : product.token;
  // A product without gems gets no gem entry, so its gains consist of its items alone.
  const gains = [...(gems > 0 ? [itemInfo('emoney', gems)] : []), ...itemsOf(productId)];
  player.give(...gains);
  if (product.card_day > 0) {
    // Extends a card that is still valid.
    const today = world.next('00:00') - day;
    recharge.cards.set(productId, cardEnd(today, product.card_day, runsUntil(player, productId)));
    // Every card product other than the yearly one counts as a monthly card.
    world.did(player, productId === CardProductID.YearCard ? 'yearCard' : 'monthCard');
  }
  // Adds the price, not the gems. Gifts for the total compare their threshold with this sum.
  state.topUps += product.price;
  addOne(recharge.ever, productId);
  addOne(recharge.today, productId);
  raiseVip(player, { exp: product.vip_exp });
  player.push('S2C_RECHARGE_NOTIFY', { product_id: productId });
  if (product.product_type === RechrageProductType.Emoney) {
    player.push('S2C_REWARD_NOTIFY', {
      action_source: purchaseSource,
      items: gains.map(({ id, amount }) => ({ id: itemNumber(id), num: amount })),
    });
  }
}

// Conditions are numbers, so a valid card reads as 1 and a missing or expired one as 0.
conditions.monthCard = (player) => Number(hasCard(player, CardProductID.MonthCard));
conditions.yearCard = (player) => Number(hasCard(player, CardProductID.YearCard));

export default feature({
  shared: () => ({ receipts: new Set() }),
  newState: () => ({
    recharge: {
      ever: new Map(),
      today: new Map(),
      cards: new Map(),
      hasFirstGift: false,
      totalGifts: new Set(),
    },
  }),
  newDay: ({ state }) => state.recharge.today.clear(),
  commands: {
    topup: {
      help: 'topup ID             buy a product for all players, such as 10001',
      run: credit,
    },
  },
  handlers: {
    C2S_PRODUCT: (player) => ({
      items: products.all.map(({ product_id }) => ({
        sdk_product_id: storeNameOf(product_id),
        product_id,
        first_flag: !player.state.recharge.ever.has(product_id),
        card_expire_time: runsUntil(player, product_id),
      })),
      recharge_count: purchasesOf(player),
      get_first_gift: player.state.recharge.hasFirstGift,
    }),

    C2S_PRODUCT_BUY(player, { sdk_product_id }) {
      if (!settings.givesPurchases) refuse(noTrials);
      const { product_id, card_day } = productNamed(sdk_product_id) ?? refuse(codes.wrongAmount);
      // Stricter than credit, which would extend a valid card: here a card can be bought again
      // only once it has expired.
      if (card_day > 0 && hasCard(player, product_id)) refuse(soldOut);
      if (!hasLeft(player, product_id)) refuse(soldOut);
      credit(player, product_id);
      return {};
    },

    C2S_FIRST_RECHARGE_GIFT(player) {
      const { recharge } = player.state;
      if (recharge.hasFirstGift) refuse(giftTaken);
      // Any purchase qualifies, whatever its price or product.
      if (purchasesOf(player) === 0) refuse(notEarned);
      const gift = firstGifts.all[0] ?? refuse(notEarned);
      // Marked as taken before the gift is handed over, and after every check that can refuse the
      // claim.
      recharge.hasFirstGift = true;
      handOver(player, gift);
      return {};
    },

    C2S_GET_RUNNING_COMBO: ({ world }) => ({ data: runningCombos(world) }),
    C2S_GET_DAILY_RECHARGE: ({ state }) => ({
      data: [...state.recharge.today].map(([product_id, times]) => ({ product_id, times })),
    }),

    C2S_GET_TOTAL_RECHARGE_GIFT_STATUS: ({ state }) => ({ gift_lev: [...state.recharge.totalGifts] }),
    C2S_GET_TOTAL_RECHARGE_GIFT(player, { gift_lev }) {
      const { recharge, topUps } = player.state;
      // Several rows can share a threshold, and giftOf combines them into one gift. A threshold
      // without rows is refused like one that is not reached.
      const gifts = totalGifts.with('rmb', gift_lev);
      if (gifts.length === 0 || topUps < gift_lev) refuse(notEarned);
      if (recharge.totalGifts.has(gift_lev)) refuse(giftTaken);
      recharge.totalGifts.add(gift_lev);
      handOver(player, giftOf(gifts));
      return { gift_lev };
    },
  },
});

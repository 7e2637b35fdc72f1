import { tiersIn } from '../../game/activities/tiers';
import { type ItemInfo, itemInfo } from '../../game/items';
import type { Goods } from '../../game/shop';
import { prizes, type Tool, tools } from './tables';

/** Their shops, rankings and points are numbered in this order. */
export const digIds = [62_001, 62_002, 62_003, 62_004];
const ownNumber = (first: number) => (id: number) => first + digIds.indexOf(id);
export const toolShop = ownNumber(5);
export const prizeShop = ownNumber(9);
export const pointsOf = ownNumber(20);

/** Returns the types of a dig's rankings. */
export const rankingsOf = (digId: number) => {
  const personal = 45 + 2 * digIds.indexOf(digId);
  return { personal, team: personal + 1 };
};

/** Rewards for players, and for chiefs and members of alliances. */
export const digTiers = tiersIn('cfg_wabaozang_rank');

export const toolsOf = (digId: number): readonly Tool[] => tools.with('combo_data_id', digId);

const priceOf = ({ money_price, emoney_price }: Tool): ItemInfo =>
  money_price > 0 ? itemInfo('money', money_price) : itemInfo('emoney', emoney_price);

const offer = (tool: Tool): Goods => ({
  id: tool.item_id,
  items: [itemInfo(tool.item_id, 1)],
  price: priceOf(tool),
  limit: tool.limit_buy || Infinity,
});

/** The first two tools are sold at the dig, the third at the mall. The best one is a gift for top-ups. */
export const soldOnSpot = (digId: number): Goods[] => toolsOf(digId).slice(0, 2).map(offer);
export const soldAtMall = (digId: number): Goods[] => toolsOf(digId).slice(2, 3).map(offer);

/** Returns what the points of a dig buy. */
export const prizesOf = (digId: number): Goods[] =>
  prizes.with('combo_data_id', digId).map(({ item_id, number, integral, limit_number }) => ({
    id: item_id,
    items: [itemInfo(item_id, number)],
    price: itemInfo(pointsOf(digId), integral),
    limit: limit_number || Infinity,
  }));

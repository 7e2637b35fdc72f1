import { int, table } from '../../core/table';
import { type ItemInfo, itemInfo } from '../../game/items';

export const feastTypes = table('cfg_party', {
  type: int,
  /** Number of seats. */
  people_number: int,
  time: int,
  id1: int,
  number1: int,
  id2: int,
  number2: int,
  id3: int,
  number3: int,
  /** Probability of a second gift for a guest, in ten thousandths. */
  probability: int,
  /** The host's score per guest. */
  party_integral: int,
});
export type FeastType = (typeof feastTypes.all)[number];

export const costOf = ({ id1, number1, id2, number2, id3, number3 }: FeastType): ItemInfo[] => [
  itemInfo(id1, number1),
  itemInfo(id2, number2),
  itemInfo(id3, number3),
];

const gifts = table('cfg_party_reward', { id: int, type: int, item_id: int, number: int, weight: int });

/** Possible gifts for guests, with their weights. */
export const giftsOf = ({ type }: FeastType) => gifts.with('type', type);

export const feastShop = table('cfg_party_shop', {
  id: int,
  item_id: int,
  party_integral: int,
  limit_number: int,
});

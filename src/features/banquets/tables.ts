import { int, table } from '../../core/table';
import { type ItemInfo, itemInfo } from '../../game/items';

const types = table('cfg_party', {
  type: int,
  /** How many seats there are. */
  people_number: int,
  time: int,
  id1: int,
  number1: int,
  id2: int,
  number2: int,
  id3: int,
  number3: int,
  /** How likely a guest gets a second gift, of 10,000. */
  probability: int,
  /** What the host gets for each guest. */
  party_integral: int,
});
export type FeastType = (typeof types.all)[number];

export const feastTypes = types;

/** What has to be on the table. */
export const costOf = ({ id1, number1, id2, number2, id3, number3 }: FeastType): ItemInfo[] => [
  itemInfo(id1, number1),
  itemInfo(id2, number2),
  itemInfo(id3, number3),
];

const gifts = table('cfg_party_reward', { id: int, type: int, item_id: int, number: int, weight: int });

/** What guests may take home, and how likely each is. */
export const giftsOf = ({ type }: FeastType) => gifts.with('type', type);

export const feastShop = table('cfg_party_shop', {
  id: int,
  item_id: int,
  party_integral: int,
  limit_number: int,
});

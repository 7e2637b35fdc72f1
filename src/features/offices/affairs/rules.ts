import { type ItemInfo, itemInfo } from '../../../game/items';
import type { AffairRewards } from './tables';

/** Petition ids repeat every 12: one for each item, then three each for money, rice and soldiers. */
const kinds = ['item1', 'item2', 'item3', 'money', 'rice', 'soldier'] as const;
const kindOf = (petition: number): (typeof kinds)[number] => {
  const place = (petition - 1) % 12;
  return kinds[place < 3 ? place : 2 + Math.floor(place / 3)]!;
};

/** The item that adds a petition. */
export const affairOrder = 106007;

export interface Means {
  readonly brains: number;
  readonly politics: number;
  readonly charm: number;
}

const attributeOf = { money: 'brains', rice: 'politics', soldier: 'charm' } as const;

/** Returns the reward of the first answer. */
export function petitionReward(petition: number, rewards: AffairRewards, means: Means): ItemInfo {
  const kind = kindOf(petition);
  if (kind === 'item1' || kind === 'item2' || kind === 'item3') return rewards[kind];
  const amount = rewards[kind];
  return itemInfo(
    kind,
    amount === -1 ? Math.floor((means[attributeOf[kind]] * rewards.lv) / 10 + 5000) : amount,
  );
}

/** The weight of a reward kind, divided among its petitions. */
export const petitionWeight = (petition: number, rewards: AffairRewards): number => {
  const kind = kindOf(petition);
  const weight = rewards[`${kind}_weight`];
  return kind.startsWith('item') ? weight : weight / 3;
};

import { formatRewardResourceNum } from '../core/numbers';
import type { TextValues } from '../core/phrases';

/** What an item can raise: the phrase that says so, and the name of its value. */
const gains = {
  force: ['itemUse_3', 'force'],
  brains: ['itemUse_4', 'brains'],
  politics: ['itemUse_5', 'politics'],
  charm: ['itemUse_6', 'charm'],
  skillExp: ['itemUse_1', 'skillExp'],
  bookExp: ['itemUse_2', 'bookExp'],
  intimacy: ['itemUse_11', 'intimacy'],
  beautyCharm: ['itemUse_10', 'charm'],
} as const;

export type GainName = keyof typeof gains;

/** Returns a text for `ports.flyTexts`. */
export const gainText = (gain: GainName, amount: number): readonly [phrase: string, values: TextValues] => {
  const [phrase, value] = gains[gain];
  return [phrase, { [value]: formatRewardResourceNum(amount) }];
};

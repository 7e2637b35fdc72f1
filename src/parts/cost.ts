import { formatItemNum } from '../core/numbers';
import { phrase } from '../core/phrases';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import type { Run } from '../engine/text/markup';
import type { ItemInfo } from '../game/items';
import { itemAndResourceIcon } from '../game/paths';
import { tones } from '../widgets/roles';

declare module '../core/ports' {
  interface ScreenParams {
    UI_UseItem: {
      itemInfo: ItemInfo;
      /** A phrase or a finished text. */
      contentOrID: string;
      onConfirm?: () => void;
      onCancel?: () => void;
    };
  }
}

/** Whether the player can pay all of it; on demand he is told what is short, in words of its own if need be. */
export const canPay = (cost: readonly ItemInfo[], tells: boolean | string = false): boolean =>
  GameData.ItemProxy.hasEnoughItems(cost, tells);

/**
 * Asks the player whether to spend this, with a question that may name {name} and {num}. Whoever can't pay learns the
 * price, too. True when he agrees and can; the server takes it with the request that follows.
 */
export function pay(cost: ItemInfo, question: string, short: boolean | string = true): Promise<boolean> {
  return new Promise((resolve) => {
    ports.open('UI_UseItem', {
      itemInfo: cost,
      contentOrID: question,
      onConfirm: () => resolve(canPay([cost], short)),
      onCancel: () => resolve(false),
    });
  });
}

const signSize = 36;

/**
 * A price for a label or the caption of a button: `btn_buy.caption.runs = price(cost)`. It shows what is paid and
 * how much; with `held` also how much there is: 12/10.
 */
export function price({ id, amount }: ItemInfo, held = false): Run[] {
  if (amount === 0) return [{ text: phrase('find_33') }];
  const stock = held ? `${formatItemNum(GameData.ItemProxy.getItemCount(id))}/` : '';
  return [
    { text: '', image: itemAndResourceIcon(id), size: signSize },
    { text: ` ${stock}${formatItemNum(amount)}` },
  ];
}

/** The colour of a price on paper: whether there is enough. */
export const priceTone = (cost: ItemInfo): string => (canPay([cost]) ? tones.good : tones.bad);

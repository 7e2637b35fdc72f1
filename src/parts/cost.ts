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
      /** A phrase or a plain text. */
      contentOrID: string;
      onConfirm?: () => void;
      onCancel?: () => void;
    };
  }
}

/**
 * Whether the player can pay all items. `toast` shows a message if not, optionally with its own phrase.
 */
export const canPay = (cost: readonly ItemInfo[], toast: boolean | string = false): boolean =>
  GameData.ItemProxy.hasEnoughItems(cost, toast);

/**
 * Asks the player to confirm a cost, with a phrase that can contain `{name}` and `{num}`. Also asks if the
 * player can't pay, to show the price. Returns true if the player agrees and can pay. The server deducts the
 * items with the request that follows.
 */
export function pay(cost: ItemInfo, question: string, toast: boolean | string = true): Promise<boolean> {
  return new Promise((resolve) => {
    ports.open('UI_UseItem', {
      itemInfo: cost,
      contentOrID: question,
      onConfirm: () => resolve(canPay([cost], toast)),
      onCancel: () => resolve(false),
    });
  });
}

const signSize = 36;

/**
 * Returns a price for a label or a button: `btn_buy.caption.runs = price(cost)`. With `held`, it includes the
 * owned amount: 12/10.
 */
export function price({ id, amount }: ItemInfo, held = false): Run[] {
  if (amount === 0) return [{ text: phrase('find_33') }];
  const stock = held ? `${formatItemNum(GameData.ItemProxy.getItemCount(id))}/` : '';
  return [
    { text: '', image: itemAndResourceIcon(id), size: signSize },
    { text: ` ${stock}${formatItemNum(amount)}` },
  ];
}

/** Returns the color of a price on paper, depending on whether the player can pay it. */
export const priceTone = (cost: ItemInfo): string => (canPay([cost]) ? tones.good : tones.bad);

import type { ItemInfo } from '../core/items';
import { ports } from '../core/ports';
import { GameData } from '../core/services';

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

/** Whether the player can pay all of it; on demand, he is told what is short. */
export const canPay = (cost: readonly ItemInfo[], tells = false): boolean =>
  GameData.ItemProxy.hasEnoughItems(cost, tells);

/**
 * Asks the player whether to spend this, with a phrase that may name {name} and {num}. True when he agrees and
 * can pay; the server takes it with the request that follows.
 */
export function pay(cost: ItemInfo, phrase: string): Promise<boolean> {
  if (!canPay([cost], true)) return Promise.resolve(false);
  return new Promise((resolve) => {
    ports.open('UI_UseItem', {
      itemInfo: cost,
      contentOrID: phrase,
      onConfirm: () => resolve(canPay([cost], true)),
      onCancel: () => resolve(false),
    });
  });
}

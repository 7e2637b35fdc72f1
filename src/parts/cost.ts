import { on } from '../core/hub';
import type { ItemInfo } from '../core/items';
import { formatItemNum } from '../core/numbers';
import { itemAndResourceIcon } from '../core/paths';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import { label, picture, row } from '../widgets/build';
import { piece } from '../widgets/piece';
import { ink, tones } from '../widgets/roles';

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

const layout = row({ img_icon: picture('', { size: [36, 36] }), lab_amount: label('number') }, { gap: 8 });

/** What something costs, in red when the player can't pay it. */
export class CostLine extends piece(layout) {
  private cost: ItemInfo | undefined;

  protected override on = on({ ItemChange: () => this.refresh() });

  show(cost: ItemInfo): void {
    this.cost = cost;
    this.refresh();
  }

  override refresh(): void {
    if (!this.cost) return;
    const { img_icon: icon, lab_amount: amount } = this.ui;
    icon.path = itemAndResourceIcon(this.cost.id);
    amount.text = formatItemNum(this.cost.amount);
    amount.color = canPay([this.cost]) ? ink : tones.bad;
  }
}

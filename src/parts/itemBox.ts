import { formatItemNum, formatRewardResourceNum } from '../core/numbers';
import { ports } from '../core/ports';
import { GameData } from '../core/services';
import { play } from '../engine/clips';
import { setGrey } from '../engine/grey';
import type { MotionHandle } from '../engine/motion';
import { type ItemId, isResource, itemNumber } from '../game/items';
import { imgFilePath, itemIcon } from '../game/paths';
import { pulse } from '../widgets/clips';
import { ItemCell } from '../widgets/itemCell';
import { type Part, type Place, part } from '../widgets/part';

export interface BoxLook {
  /** Hides the amount, but an amount of 0 still greys the item out. */
  hidesNumber?: boolean;
  /** Never grey. */
  staysBright?: boolean;
  /** Draws attention, since the item can be claimed. */
  isPulsing?: boolean;
  /** A tap shows details about the item. */
  opensDetail?: boolean;
}

const contribution = imgFilePath('vamdo/clan/lm_cfkq');

/** The usual look of an item, a resource or a title. */
export class ItemBox extends ItemCell {
  private pulsing: MotionHandle | undefined;

  /** Without an amount, no number is shown; without an item, the cell is empty. */
  setItem(item?: { readonly id: ItemId; readonly amount?: number }, look: BoxLook = {}): void {
    const { id = 0, amount } = item ?? {};
    const { icon, quality } =
      GameData.ItemProxy.getItemTemplate(id) ?? GameData.TitleProxy.getTitleInfo(Number(id)) ?? {};
    const format = isResource(id) ? formatRewardResourceNum : formatItemNum;
    this.show({
      icon: id === 'personal_contribution' ? contribution : icon ? itemIcon(icon) : '',
      quality: quality ?? 1,
      text: amount === undefined || look.hidesNumber ? '' : format(amount),
    });
    const isGrey = amount === 0 && !look.staysBright;
    for (const part of [this.background, this.icon]) setGrey(part, isGrey);
    const canOpen = look.opensDetail && item && !isGrey;
    this.onTap = canOpen ? () => ports.open('UI_ItemDetail', { id: itemNumber(id) }) : undefined;
    this.pulsing?.stop();
    this.icon.scale = 1;
    if (look.isPulsing) this.pulsing = play(this.icon, pulse, { isLooped: true });
  }
}

export const itemBox = (size?: number, where: Place = {}): Part<ItemBox> =>
  part(() => new ItemBox(size), where);

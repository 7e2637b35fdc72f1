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
  /** Shows no number, though it is grey when there are none. */
  hidesNumber?: boolean;
  /** Never grey. */
  staysBright?: boolean;
  /** Draws the eye: it can be taken now. */
  isCalling?: boolean;
  /** A tap tells more about the item. */
  opensDetail?: boolean;
}

const contribution = imgFilePath('vamdo/clan/lm_cfkq');

/** An item, a resource or a title, as it looks wherever there are any. */
export class ItemBox extends ItemCell {
  private calling: MotionHandle | undefined;

  /** Shows so many of an item; without an amount no number, without an item an empty place. */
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
    for (const part of [this.ground, this.icon]) setGrey(part, isGrey);
    const canOpen = look.opensDetail && item && !isGrey;
    this.onTap = canOpen ? () => ports.open('UI_ItemDetail', { id: itemNumber(id) }) : undefined;
    this.calling?.stop();
    this.icon.scale = 1;
    if (look.isCalling) this.calling = play(this.icon, pulse, { isLooped: true });
  }
}

export const itemBox = (size?: number, where: Place = {}): Part<ItemBox> =>
  part(() => new ItemBox(size), where);

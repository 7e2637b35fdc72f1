/*
 * Fills the shared gains dialog after an item was used on all beauties: a note with the item's
 * name and count, then a picture and a gain for each entry.
 */
import { GameData } from '../../core/services';
import { gainText } from '../../game/gains';
import { beautyBody } from '../../game/paths';
import { gainsDialog } from '../../parts/gainsDialog';
import { beautyTemplates } from './tables';

/** What each beauty has gained from an item for all of them. */
export const QVBeautyUserItemQuick = gainsDialog('UI_BeautyUserItemQuick', {
  node: 'QVUIBeautyUserItemQuick',
  title: 'homeTip_23',
  note: ({ data, itemID }) => [
    'itemUse_7',
    { name: GameData.ItemProxy.getItemName(itemID), num: data.count },
  ],
  // Without a template, the target itself serves as the icon.
  each: ({ data }) =>
    data.gains.map(({ target, gain, amount }) => ({
      picture: beautyBody(beautyTemplates.get(target)?.icon ?? target),
      gain: gainText(gain, amount),
    })),
});

import { gainText } from '../../core/gains';
import { formatRewardResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import type { Node } from '../../engine/node';
import { type UseResult, UseType } from './rules';
import { itemTemplates } from './tables';

/** Shows what the use of an item has brought. Little flies up from a node, more gets a screen. */
export function showUse(result: UseResult, from?: Node): void {
  const { itemId, count, gains, items, wealth } = result;
  const { name = '', use_type } = itemTemplates.get(itemId) ?? {};
  if (use_type === UseType.AllHeroes) ports.open('UI_HeroQuick', { data: result, itemID: itemId });
  else if (use_type === UseType.AllBeauties)
    ports.open('UI_BeautyUserItemQuick', { data: result, itemID: itemId });
  else if (gains.length > 0)
    ports.flyTexts(
      gains.map(({ gain, amount }) => gainText(gain, amount)),
      from,
    );
  else if (wealth > 0) ports.flyTexts([['item_27', { num: formatRewardResourceNum(wealth) }]], from);
  else if (items.length > 1)
    ports.open('UI_ActivityGetReward', { rewards: items, desc: 'item_36', values: [name, count] });
  else ports.flyItems(items, from);
}

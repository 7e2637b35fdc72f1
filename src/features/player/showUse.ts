import { formatRewardResourceNum } from '../../core/numbers';
import { ports } from '../../core/ports';
import type { Node } from '../../engine/node';
import { gainText } from '../../game/gains';
import { flyItems } from '../../ui/feedback/FlyItem';
import { type UseResult, UseType } from './rules';
import { itemTemplates } from './tables';

/** From this amount on, gains get a larger animation. */
const largeAmount = 10;

/** Shows the result of a use: small gains fly up from a node, larger ones open a screen. */
export function showUse(result: UseResult, from?: Node): void {
  const { itemID, count, gains, items, wealth } = result;
  const { name = '', use_type } = itemTemplates.get(itemID) ?? {};
  if (use_type === UseType.AllHeroes) ports.open('UI_HeroQuick', { data: result, itemID: itemID });
  else if (use_type === UseType.AllBeauties)
    ports.open('UI_BeautyUserItemQuick', { data: result, itemID: itemID });
  else if (gains.length > 0)
    ports.flyTexts(
      gains.map(({ gain, amount }) => gainText(gain, amount)),
      from,
    );
  else if (wealth > 0) ports.flyTexts([['item_27', { num: formatRewardResourceNum(wealth) }]], from);
  else if (items.length > 1)
    ports.open('UI_ActivityGetReward', { rewards: items, desc: 'item_36', values: [name, count] });
  else void flyItems(items, { isGreat: count >= largeAmount, from });
}

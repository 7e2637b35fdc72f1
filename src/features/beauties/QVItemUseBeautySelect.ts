/*
 * Offers the player's beauties as receivers of an item and passes the chosen one on as `beautyID`.
 * The gains of the item decide which value is shown and sorted by.
 */
import { GameData } from '../../core/services';
import { descending, sortBy } from '../../core/sort';
import { beautyHead } from '../../game/paths';
import { type ItemTarget, itemTargets } from '../../parts/ItemTargets';
import type { BeautyInfo } from './BeautyInfo';

/** Sorted by the value that the item raises, highest first. */
function targets(itemID: number): ItemTarget[] {
  const gains = GameData.ItemProxy.getItemTemplate(itemID)?.gains.map(({ gain }) => gain) ?? [];
  // An item that raises both values counts as one for intimacy, and so does an unknown item, whose
  // gains are empty.
  const isCharm = gains.includes('beautyCharm') && !gains.includes('intimacy');
  const raised = (beauty: BeautyInfo) => (isCharm ? beauty.charm : beauty.intimacy);
  // The rank joins grades in pairs: 1 and 2 give 1, 3 and 4 give 2. The lower bound lifts grade 0
  // to 1.
  return sortBy(GameData.BeautyProxy.beautyInfos.values(), descending(raised)).map((beauty) => ({
    id: beauty.id,
    picture: beautyHead(beauty.template.icon),
    rank: Math.max(1, Math.ceil(beauty.grade / 2)),
    name: beauty.template.name,
    value: [isCharm ? 'beauty_42' : 'beauty_41', [raised(beauty)]],
  }));
}

/** Chooses the beauty who receives an item. */
export const QVItemUseBeautySelect = itemTargets('UI_ItemUseBeautySelect', {
  node: 'QVUIItemUseBeautySelect',
  title: 'itemUse_14',
  targets,
  context: (beautyID) => ({ beautyID }),
});

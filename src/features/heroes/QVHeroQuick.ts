/*
 * Lists what each hero gained from an item that was used for all heroes, on top of the shared
 * dialog for gains.
 */
import { GameData } from '../../core/services';
import { heroPath } from '../../game/paths';
import { gainsDialog } from '../../parts/gainsDialog';

/** Each hero's gain from an item for all heroes. */
export const QVHeroQuick = gainsDialog('UI_HeroQuick', {
  node: 'QVUIHeroQuick',
  title: 'heroList_3',
  note: ({ data, itemID }) => [
    'itemUse_7',
    { name: GameData.ItemProxy.getItemName(itemID), num: data.count },
  ],
  // One entry per hero. If a hero occurs twice in the gains, the later gain replaces the earlier
  // one but keeps its place in the list.
  each: ({ data }) =>
    [...new Map(data.gains.map((gain) => [gain.target, gain])).values()].map(({ target, gain, amount }) => ({
      picture: heroPath(GameData.HeroProxy.getHeroTemplate(target)?.icon ?? target),
      gain: gain === 'bookExp' ? ['itemUse_8', { bookExp: amount }] : ['itemUse_9', { skillExp: amount }],
    })),
});
